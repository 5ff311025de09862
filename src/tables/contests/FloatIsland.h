#pragma once
#include "tables/TaskParams.h"
#include "tables/contests/RankReward.h"
#include "tables/core/CsvTable.h"

/// The map on which players fly from island to island and earn points where they stay.
namespace game {

struct FloatIslandCSVDataInfo {
    int ID{};
    LocalText Name;
    Cell<Floats> Position; // x, y and scale
    int Level{};           // 5 is where players begin, 4 is safe, all others lie in the fog
    int Score{}, Third{}, Doubled{};
    TABLE_COLUMNS(ID, Name, Position, Level, Score, Third, Doubled)
};
class FloatIslandCSVData final : public CsvTable<FloatIslandCSVData, FloatIslandCSVDataInfo> {};

/// The ids run from 1 without a gap, and the rows of type 2 come last.
struct FloatIslandRankCSVDataInfo : RankRewardColumns {
    int ID{}, Type{};
    TABLE_COLUMNS(ID, Type, RankRange, Rewards)
};
class FloatIslandRankCSVData final : public CsvTable<FloatIslandRankCSVData, FloatIslandRankCSVDataInfo> {};

struct FloatIslandTaskCSVDataInfo {
    int ID{};
    int Type{}; // its tab
    std::string ConditionType;
    Cell<TaskParams, ','> ConditionParams;
    LocalText Name, Desc;
    RewardCell Rewards;
    int PreId{}, Sort{};
    int JumpTo{}; // a row of Source
    TABLE_COLUMNS(ID, Type, ConditionType, ConditionParams, Name, Desc, Rewards, PreId, Sort, JumpTo)
};
class FloatIslandTaskCSVData final : public CsvTable<FloatIslandTaskCSVData, FloatIslandTaskCSVDataInfo> {};

} // namespace game
