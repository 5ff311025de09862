/*
 * Works out arena grades and challenge prices from table data alone.
 */
#include "battle_ui/arena/ArenaRules.h"

#include "tables/contests/Arena.h"

namespace game {

const BattleCloudDanLevelCSVDataInfo* DanLevelOf(int score) {
    for (const auto& row : BattleCloudDanLevelCSVData::Instance().mDataInfoList()) {
        // Both ends count as inside.
        const Ints& limits = row.ScoreLimit();
        if (!limits.empty() && score >= limits.front() && score <= limits.back()) return &row;
    }
    return nullptr;
}

int PriceOfChallenges(const std::vector<int>& prices, int bought, int count) {
    if (prices.empty()) return 0;
    int total = 0;
    // With prices {10, 20, 30}, 1 bought and 3 wanted, this adds 20, 30 and 30, making 80. The
    // 64-bit sum can't overflow before it is clamped.
    for (int i = 0; i < count; ++i)
        total += prices[std::clamp<std::int64_t>(std::int64_t{bought} + i, 0, std::ssize(prices) - 1)];
    return total;
}

} // namespace game
