#pragma once
#include <vector>

namespace game {

struct BattleCloudDanLevelCSVDataInfo;

/// The first grade whose range holds the score, or null.
const BattleCloudDanLevelCSVDataInfo* DanLevelOf(int score);

/// The diamonds for `count` more challenges after `bought` of the day. The last price holds for all that follow it.
int PriceOfChallenges(const std::vector<int>& prices, int bought, int count);

} // namespace game
