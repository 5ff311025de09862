#pragma once
#include <map>
#include <vector>

#include "activities/model/ActivityTaskInfo.h"
#include "framework/base/DataModel.h"
#include "proto/activity_grow.pb.h"
#include "tables/activities/ActivityTasks.h"

namespace game {

using AGTask = ActivityTaskInfo;

/// One growth fund.
struct ActivityGrowInfo {
    int ActivityId{};
    std::vector<AGTask> Tasks; // in the order in which they came
    bool Accept{};             // the fund is bought
};

/// The growth funds: bought once, they pay a reward for each task that is reached.
class ActivityGrowManager final : public DataModel<ActivityGrowManager> {
public:
    const ActivityGrowInfo* GetGrow(int activityId) const;
    const AGTask* GetActivityTask(int taskId) const;
    /// Tells whether the fund is bought and one of its tasks can be collected.
    bool HasReward(int activityId) const;
    /// Returns null when the fund has no price.
    static const ActivityGrowBuyCSVDataInfo* PriceRow(int activityId);

    // Called by the dispatcher.
    /// Replaces the named funds. Posts no event.
    void SetFunds(const pb::S2CNotifyAGList& push);
    /// Posts NOTICE_UPDATE_ACTIVITY_GROW_TASK.
    void UpdateTasks(const pb::S2CNotifyAGTaskChange& push);
    /// Posts NOTICE_ACTIVITY_GROW_ACCEPT_CHANGE.
    void SetBought(const pb::S2CNotifyAGInfoChange& push);
    /// Posts NOTICE_UPDATE_ACTIVITY_GROW_TASK and then shows the reward.
    void CollectTask(const pb::ResReceiveAGTaskReward& answer);

private:
    AGTask* TaskToChange(int taskId);

    std::map<int, ActivityGrowInfo> grows_;
};

} // namespace game
