/*
 * Keeps the player's tasks and activity points in step with the messages that arrive, and works
 * out what can be claimed. Init replaces the whole state without an event, while the later
 * messages change a part of it first and post afterwards, so that listeners read the new state.
 * Tasks enter the list through AddTask, which joins each one with its row in QuestCSVData. A
 * claimed reward for points is recorded here at once, whereas a claimed task reward leaves Tasks
 * as it is.
 */
#include "shop/model/TaskManager.h"

#include "common/model/CommonRewardManager.h"
#include "common/model/ModelManager.h"

namespace game {

bool TaskManager::hasComplete(pb::TaskType type) const {
    const auto claimable = [&](const TaskData& task) {
        return task.TaskType == type && task.Status == pb::TASK_STATUS_COMPLETE;
    };
    const auto ready = [&](const QuestActiveCSVDataInfo& tier) { return tier.Type == type && IsTierReady(tier); };
    // The tab is checked first, so a closed one reports nothing even if it holds finished tasks.
    // The check passes false because a mere query must not show a toast.
    return IsTabOpen(type, false) &&
           (std::ranges::any_of(Tasks, claimable) || QuestActiveCSVData::Instance().Find(ready));
}

bool TaskManager::hasComplete() const {
    // TASK_TYPE_NONE and TASK_TYPE_WEEK have no feature of their own in modelType, so for them
    // QUEST_MODEL is the only gate.
    static constexpr std::array kTypes{pb::TASK_TYPE_NONE, pb::TASK_TYPE_DAILY, pb::TASK_TYPE_WEEK, pb::TASK_TYPE_MAIN};
    return ModelManager::Instance().Check(pb::QUEST_MODEL, false) &&
           std::ranges::any_of(kTypes, [this](pb::TaskType type) { return hasComplete(type); });
}

pb::ModelType TaskManager::modelType(pb::TaskType type) {
    if (type == pb::TASK_TYPE_DAILY) return pb::DAILY_TASK_MODEL;
    return type == pb::TASK_TYPE_MAIN ? pb::MAIN_TASK_MODEL : pb::MODEL_TYPE_DEFAULT;
}

bool TaskManager::IsTabOpen(pb::TaskType type, bool toast) {
    const pb::ModelType feature = modelType(type);
    return feature == pb::MODEL_TYPE_DEFAULT || ModelManager::Instance().Check(feature, toast);
}

bool TaskManager::IsTierClaimed(const QuestActiveCSVDataInfo& tier) const {
    // Whatever is not daily falls to the weekly set, the same split as in ActivePoints. The two
    // must agree, or points and claims would be compared across periods.
    return (tier.Type == pb::TASK_TYPE_DAILY ? DailyActiveComplete : WeekActiveComplete).contains(tier.ID);
}

bool TaskManager::IsTierReady(const QuestActiveCSVDataInfo& tier) const {
    // Reaching the threshold exactly is enough: with 60 points a tier of 60 is ready, and one of
    // 80 is not.
    return ActivePoints(tier.Type) >= tier.Active && !IsTierClaimed(tier);
}

void TaskManager::S2CNotifyTaskInit_init(const pb::S2CNotifyTaskInit& data) {
    // Without this, tasks that are absent from a repeated init would stay in the list.
    Tasks.clear();
    for (const auto& task : data.info()) AddTask(task);
    DailyActive = data.daily_active();
    WeekActive = data.week_active();
    DailyActiveComplete = {data.daily_active_complete().begin(), data.daily_active_complete().end()};
    WeekActiveComplete = {data.week_active_complete().begin(), data.week_active_complete().end()};
}

void TaskManager::S2CNotifyAddTask_add(const pb::S2CNotifyAddTask& data) {
    for (const auto& task : data.tasks()) AddTask(task);
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToData_ADD_TASK);
}

void TaskManager::S2CNotifyTaskChange_change(const pb::S2CNotifyTaskChange& data) {
    for (const auto& task : data.tasks()) {
        // AddTask would append an unknown task, so a change is let through only for one that is
        // already held.
        if (Find(task.task_id()))
            AddTask(task);
        else
            log::Error("Task not exsit,id={}", task.task_id());
    }
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToData_CHANGE_TASK);
}

void TaskManager::S2CNotifyRemoveTask_remove(const pb::S2CNotifyRemoveTask& data) {
    std::erase_if(Tasks, [&](const TaskData& task) { return std::ranges::count(data.task_ids(), task.TaskId) > 0; });
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToData_CHANGE_TASK);
}

void TaskManager::S2CNotifyActiveChange_change(const pb::S2CNotifyActiveChange& data) {
    // A type that has no name reads as absent, and counts as weekly.
    const bool daily = data.has_type() && data.type() == pb::DAILY_TASK;
    (daily ? DailyActive : WeekActive) = data.value();
    // Zero points also empty the claimed set of that period, so its tiers can be claimed again
    // once the points return.
    if (data.value() == 0) (daily ? DailyActiveComplete : WeekActiveComplete).clear();
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToData_Active_Receive_TASK);
}

void TaskManager::RecevTaskReward(int taskId) {
    const auto* row = QuestCSVData::Instance().getInfoByID(taskId);
    if (!row) return;
    EventManager::Instance().PostNotification(SharedEventMsg::ReceiveTaskReward, *row);
    CommonRewardManager::Instance().Reward(row->Award());
}

void TaskManager::RecevActiveReward(int activeId) {
    const auto* row = QuestActiveCSVData::Instance().getInfoByID(activeId);
    if (!row) return;
    (row->Type == pb::TASK_TYPE_DAILY ? DailyActiveComplete : WeekActiveComplete).insert(activeId);
    // Posted after the insertion, so a listener that asks IsTierClaimed already gets true.
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToData_Active_Receive_TASK);
    CommonRewardManager::Instance().Reward(row->Award());
}

void TaskManager::AddTask(const pb::MsgTaskInfo& info) {
    const auto* row = QuestCSVData::Instance().getInfoByID(info.task_id());
    // A task without a row is dropped, which keeps the rule that each TaskData has one.
    if (!row) return log::Info("QuestCSVDataInfo not exsit, id={}", info.task_id());
    // A held task is overwritten in place. It keeps its position, and an id that arrives twice
    // still has one entry.
    TaskData* held = Find(row->ID);
    (held ? *held : Tasks.emplace_back()) = {.TaskId = row->ID,
                                             .TaskType = static_cast<pb::TaskType>(row->Type),
                                             .Sort = row->Sort,
                                             .Status = info.status(),
                                             .Progress = info.progress()};
}

// The pointer leads into Tasks and is good only until the vector grows or loses an element.
TaskData* TaskManager::Find(int taskId) {
    const auto found = std::ranges::find(Tasks, taskId, &TaskData::TaskId);
    return found == Tasks.end() ? nullptr : &*found;
}

} // namespace game
