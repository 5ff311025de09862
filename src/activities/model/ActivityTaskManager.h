#pragma once
#include <map>
#include <set>
#include <vector>

#include "activities/model/ActivityTaskInfo.h"
#include "framework/base/DataModel.h"
#include "proto/activity_tasks.pb.h"
#include "tables/activities/ActivityTasks.h"

namespace game {

/// The `TagType` of a task or of a count reward.
enum class ActivityTaskType1 { Brance = 1, Achievement };

/// The tasks of one activity.
struct ActivityTaskList {
    int ActivityId{};
    std::vector<ActivityTaskInfo> Tasks; // in the order in which they came; each has a row
    std::set<int> CompleteExtend;        // the count rewards that are collected

    /// Returns the largest progress of a task; at least 0.
    int GetMaxProgress() const;
};

/// The tasks of the task activities, and the count rewards that are given for so many collected tasks of one kind.
class ActivityTaskManager final : public DataModel<ActivityTaskManager> {
public:
    using CountReward = ActivityTaskCompleteCountRewardCSVDataInfo;

    const ActivityTaskList* GetActivityTaskList(int activityId) const;
    const ActivityTaskInfo* GetActivityTask(int taskId) const;
    std::vector<ActivityTaskInfo> GetTasksByType(int activityId, ActivityTaskType1 kind) const;
    /// Returns how many tasks of the kind are collected. Those that only can be collected do not count.
    int GetCompleteTaskCount(int activityId, ActivityTaskType1 kind) const;

    /// Returns the count rewards in table order. Branch tasks have one at most, achievements have rising tiers.
    static std::vector<const CountReward*> CountRewards(int activityId, ActivityTaskType1 kind);
    ActivityTaskState StateOf(const CountReward& reward) const;
    bool CanReceiveBranceReward(int activityId) const { return CanReceive(activityId, ActivityTaskType1::Brance); }
    bool CanReceiveAchievementReward(int activityId) const {
        return CanReceive(activityId, ActivityTaskType1::Achievement);
    }
    /// Tells whether a task or a count reward can be collected.
    bool HasCompletedTask(int activityId) const;

    // Called by the dispatcher.
    /// Replaces the named lists. Posts no event.
    void SetLists(const pb::S2CNotifyActivityTaskList& push);
    /// Replaces the named lists, and posts ACTIVITY_TASK_RESET with the activity id (int) after each list.
    void ResetLists(const pb::S2CNotifyActivityTaskReset& push);
    /// Posts NOTICE_ADD_ACTIVITY_TASK.
    void AddTasks(const pb::S2CNotifyAddActivityTask& push);
    /// Posts NOTICE_UPDATE_ACTIVITY_TASK.
    void UpdateTasks(const pb::S2CNotifyActivityTaskChange& push);
    /// Posts NOTICE_UPDATE_ACTIVITY_TASK and then shows the reward.
    void CollectTask(const pb::ResReceiveActivityTaskReward& answer);
    /// Posts NOTICE_UPDATE_ACTIVITY_TASK_COMPLETE_PROGRESS_REWARD and then shows the reward.
    void CollectCountReward(const pb::ResCompleteCountTaskReward& answer);

private:
    bool CanReceive(int activityId, ActivityTaskType1 kind) const;
    void SetList(const pb::MsgActivityTaskList& message);
    ActivityTaskList* ListToChange(int activityId);
    ActivityTaskInfo* TaskToChange(int taskId);

    std::map<int, ActivityTaskList> taskLists_;
};

} // namespace game
