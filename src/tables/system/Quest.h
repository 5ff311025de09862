#pragma once
#include "tables/TaskParams.h"
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

namespace game {

/// A task. The server decides when it appears and how far it has come.
struct QuestCSVDataInfo {
    int ID{};
    int Type{}; // a pb::TaskType
    std::string ActiveConditionType, ActiveParams;
    std::string ConditionType;
    Cell<TaskParams, ','> ConditionParams;
    LocalText Name, Desc;
    RewardCell Rewards;
    int Active{}; // the activity points that it gives
    int PreId{}, Sort{};
    int JumpTo{}; // a Source
    TABLE_COLUMNS(ID, Type, ActiveConditionType, ActiveParams, ConditionType, ConditionParams, Name, Desc, Rewards,
                  Active, PreId, Sort, JumpTo)

    const std::optional<Resource>& Award() const { return *Rewards; }
};
class QuestCSVData final : public CsvTable<QuestCSVData, QuestCSVDataInfo> {};

/// A reward for the activity points of a day or a week. Those of one type stand in rising order.
struct QuestActiveCSVDataInfo {
    int ID{};
    int Type{};   // a pb::TaskType
    int Active{}; // the points that it takes
    RewardCell Reward;
    int PreId{};
    TABLE_COLUMNS(ID, Type, Active, Reward, PreId)

    const std::optional<Resource>& Award() const { return *Reward; }
};
class QuestActiveCSVData final : public CsvTable<QuestActiveCSVData, QuestActiveCSVDataInfo> {};

} // namespace game
