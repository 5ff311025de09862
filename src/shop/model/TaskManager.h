#pragma once
#include <set>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/tasks.pb.h"
#include "tables/system/Quest.h"

namespace game {

/// One task. Its id is that of its row in QuestCSVData, which always exists.
struct TaskData {
    int TaskId = 0;
    pb::TaskType TaskType{};
    int Sort = 0;
    /// COMPLETE means that its reward can be claimed, and FINISH that it was.
    pb::TaskStatus Status{};
    int Progress = 0;
};

/// The daily, weekly and main tasks, and the activity points that they earn. Its events are posted on the bus of the
/// scene.
class TaskManager final : public DataModel<TaskManager> {
public:
    /// All tasks, in the order of their arrival. A page keeps a copy.
    std::vector<TaskData> Tasks;
    int DailyActive = 0, WeekActive = 0;
    /// The rows of QuestActiveCSVData whose rewards were claimed.
    std::set<int> DailyActiveComplete, WeekActiveComplete;

    /// Tells whether the tab is open and has something to claim, be it a task or a reward for points.
    bool hasComplete(pb::TaskType type) const;
    /// Tells whether any open tab has something to claim.
    bool hasComplete() const;
    /// Returns the feature that has to be open for the tab. The weekly tab has none, and gives MODEL_TYPE_DEFAULT.
    static pb::ModelType modelType(pb::TaskType type);
    /// Tells whether that feature is open. With `toast`, the player reads why it isn't.
    static bool IsTabOpen(pb::TaskType type, bool toast);

    /// Returns the activity points of the daily or the weekly tasks.
    int ActivePoints(int type) const { return type == pb::TASK_TYPE_DAILY ? DailyActive : WeekActive; }
    /// These two tell whether the reward for so many points was claimed, and whether it can be.
    bool IsTierClaimed(const QuestActiveCSVDataInfo& tier) const;
    bool IsTierReady(const QuestActiveCSVDataInfo& tier) const;

    void S2CNotifyTaskInit_init(const pb::S2CNotifyTaskInit& data);
    /// Posts MgrToData_ADD_TASK.
    void S2CNotifyAddTask_add(const pb::S2CNotifyAddTask& data);
    /// This and S2CNotifyRemoveTask_remove post MgrToData_CHANGE_TASK.
    void S2CNotifyTaskChange_change(const pb::S2CNotifyTaskChange& data);
    void S2CNotifyRemoveTask_remove(const pb::S2CNotifyRemoveTask& data);
    /// Posts MgrToData_Active_Receive_TASK.
    void S2CNotifyActiveChange_change(const pb::S2CNotifyActiveChange& data);
    /// The reward of a task was claimed. Posts ReceiveTaskReward with the QuestCSVDataInfo, and shows the reward.
    void RecevTaskReward(int taskId);
    /// A reward for points was claimed. Posts MgrToData_Active_Receive_TASK, and shows the reward.
    void RecevActiveReward(int activeId);

private:
    void AddTask(const pb::MsgTaskInfo& info);
    TaskData* Find(int taskId);
};

} // namespace game
