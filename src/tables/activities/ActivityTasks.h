#pragma once
#include "tables/TaskParams.h"
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

namespace game {

/// The tasks of the task activities.
struct ActivityTaskCSVDataInfo {
    int ID{};
    int TagType{}; // its tab
    LocalText TagName;
    std::string ConditionType;
    Cell<TaskParams> ConditionParams;
    LocalText Name, Desc;
    RewardCell Rewards;
    int PreId{};
    int JumpTo{}; // a Source
    int ActivityId{};
    bool DailyReset{};
    TABLE_COLUMNS(ID, TagType, TagName, ConditionType, ConditionParams, Name, Desc, Rewards, PreId, JumpTo, ActivityId,
                  DailyReset)

    const std::optional<Resource>& Award() const { return *Rewards; }
    const Strings& Paramters() const { return ConditionParams->all; }
    /// The count to reach, as the player sees it.
    int Progress() const { return ConditionCSVHelper::Progress(ConditionType, ConditionParams->target); }
};
class ActivityTaskCSVData final : public CsvTable<ActivityTaskCSVData, ActivityTaskCSVDataInfo> {
public:
    GroupBy<&ActivityTaskCSVDataInfo::ActivityId> GetActivityConfs{*this};
    /// The highest Progress among those; at least 0.
    int MaxProgressAcitivtyTask(int activityId) const;
};

/// What a task activity gives for so many completed tasks of one tab.
struct ActivityTaskCompleteCountRewardCSVDataInfo {
    int ID{}, ActivityId{}, TagType{}, CompleteCount{};
    RewardCell Reward;
    LocalText Title, Desc;
    TABLE_COLUMNS(ID, ActivityId, TagType, CompleteCount, Reward, Title, Desc)

    const std::optional<Resource>& Award() const { return *Reward; }
};
class ActivityTaskCompleteCountRewardCSVData final
    : public CsvTable<ActivityTaskCompleteCountRewardCSVData, ActivityTaskCompleteCountRewardCSVDataInfo> {};

/// The tasks of the growth funds.
struct ActivityGrowTaskCSVDataInfo {
    int ID{};
    std::string ConditionType;
    Cell<TaskParams> ConditionParams;
    LocalText Name, Desc;
    RewardCell Rewards;
    int JumpTo{}; // a Source
    int ActivityId{};
    TABLE_COLUMNS(ID, ConditionType, ConditionParams, Name, Desc, Rewards, JumpTo, ActivityId)

    const std::optional<Resource>& Award() const { return *Rewards; }
    const Strings& Paramters() const { return ConditionParams->all; }
    /// The count to reach, as it is written, also for recharges.
    int Progress() const { return ConditionParams->target; }
};
class ActivityGrowTaskCSVData final : public CsvTable<ActivityGrowTaskCSVData, ActivityGrowTaskCSVDataInfo> {};

/// The purchase that opens a growth fund.
struct ActivityGrowBuyCSVDataInfo {
    int ID{}, ActivityId{};
    RewardCell Consume, Rewards;
    bool RealMoney{}; // then the player need not have what Consume names
    float MoneyNum{};
    int MoneyValue{};
    TABLE_COLUMNS(ID, ActivityId, Consume, Rewards, RealMoney, MoneyNum, MoneyValue)

    const std::optional<Resource>& Consumes() const { return *Consume; }
};
class ActivityGrowBuyCSVData final : public CsvTable<ActivityGrowBuyCSVData, ActivityGrowBuyCSVDataInfo> {};

} // namespace game
