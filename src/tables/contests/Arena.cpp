/*
 * Registers the three arena tables and reads score ranges. Through a Cell, a text without exactly
 * two numbers is logged and gives an empty range.
 */
#include "tables/contests/Arena.h"

#include "framework/util/MiscUtil.h"

namespace game {

static const bool kArenaTables =
    RegisterTables<BattleCloudDanLevelCSVData, BattleCloudRankRewardCSVData, BattleCloudRobotCSVData>();

void ReadCell(const CellText& cell, ScoreRange& range) {
    range.ends = MiscUtil::ToIntArray(cell.text, MiscUtil::leve2split);
    if (range.ends.size() != 2) throw std::invalid_argument("a range of scores has two ends");
}

} // namespace game
