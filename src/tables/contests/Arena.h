#pragma once
#include "tables/contests/RankReward.h"
#include "tables/core/CsvTable.h"

namespace game {

/// The lowest and the highest score: "1000;1999".
struct ScoreRange {
    /// Two numbers or none.
    Ints ends;
};
void ReadCell(const CellText& cell, ScoreRange& range);

/// The grades of the arena. That of a player is the first whose range holds the score.
struct BattleCloudDanLevelCSVDataInfo {
    int ID{};
    LocalText Name;
    std::string BundleImg, Img;
    Cell<ScoreRange> Score;
    int ResetScore{};
    TABLE_COLUMNS(ID, Name, BundleImg, Img, Score, ResetScore)

    const Ints& ScoreLimit() const { return Score->ends; }
};
class BattleCloudDanLevelCSVData final : public CsvTable<BattleCloudDanLevelCSVData, BattleCloudDanLevelCSVDataInfo> {};

/// For the ranks at the end of a season.
struct BattleCloudRankRewardCSVDataInfo : RankRewardColumns {
    TABLE_COLUMNS(RankRange, Rewards)
};
class BattleCloudRankRewardCSVData final
    : public CsvTable<BattleCloudRankRewardCSVData, BattleCloudRankRewardCSVDataInfo> {};

/// Opponents that the server makes up.
struct BattleCloudRobotCSVDataInfo {
    int RobotId{}, HeadFrame{}, Portrait{}, Level{};
    std::string Score, CardIds, Powers;
    int Count{};
    TABLE_COLUMNS(RobotId, HeadFrame, Portrait, Level, Score, CardIds, Powers, Count)
};
class BattleCloudRobotCSVData final : public CsvTable<BattleCloudRobotCSVData, BattleCloudRobotCSVDataInfo> {};

} // namespace game
