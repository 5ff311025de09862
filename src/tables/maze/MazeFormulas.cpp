/*
 * Combines settings, map rows and morale bands into the numbers of a maze run, keeping no state
 * between calls.
 */
#include "tables/maze/MazeFormulas.h"

#include "framework/util/MiscUtil.h"
#include "tables/core/CellText.h"

namespace game {

int MazeSetting(std::string_view key) {
    const auto* row = DiscreteCSVData::Instance().getInfoByID(key);
    return row ? ParseNumber<int>(row->Value).value_or(0) : 0;
}

float ExploredShare(const MarzeCSVDataInfo& maze, int completedBoxes) {
    const auto boxes = std::ssize(MarzeMapBoxCSVData::Instance().GetCurMapDataInfo(maze.MapId));
    return MiscUtil::Share(completedBoxes, static_cast<double>(boxes - 1));
}

int MoralePenalty(const std::vector<MoraleBand>& bands, int morale) {
    // Widened before taking the absolute value, because the lowest int has no positive
    // counterpart.
    const std::int64_t depth = std::abs(std::int64_t{morale});
    // With bands 0 to 20 and 20 to 40, morale -20 takes the first and -21 the second, while morale
    // 5 stops at the first and costs nothing.
    for (const MoraleBand& band : bands) {
        if (morale >= band.threshold) break;
        if (band.nextThreshold == MoraleBand::kNoEnd || (depth > band.threshold && depth <= band.nextThreshold))
            return band.value;
    }
    return 0;
}

int StartingMorale(int cards) {
    constexpr int kCardsWithoutBonus = 6;
    // Eight cards earn two bonuses; the cap then applies to the sum.
    const int bonus = MazeSetting("MARZE_SINGLE_CARD_MORALE") * std::max(cards - kCardsWithoutBonus, 0);
    return std::min(MazeSetting("MARZE_INIT_MORALE") + bonus, MazeSetting("MARZE_SINGLE_GROUP_MAX_MORALE"));
}

int ReviveCost(const Ints& costs, int revivals) { return GetValueByIndex(costs, revivals); }

} // namespace game
