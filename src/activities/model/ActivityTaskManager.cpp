/*
 * Holds the task list of each activity and works out which tasks and which rewards for a number of
 * collected tasks can be taken. SetLists and ResetLists store whole lists, and the other handlers
 * change a list only when it is held. A task enters a list only if it has a config row, and the
 * methods that read rows of held tasks depend on that. Handlers store the new state before they
 * post their event, so that listeners read the new state.
 */
#include "activities/model/ActivityTaskManager.h"

#include <algorithm>

#include "activities/model/Records.h"
#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"

namespace game {
namespace {

const ActivityTaskCSVDataInfo* ActivityTaskRow(int taskId) {
    return ActivityTaskCSVData::Instance().getInfoByID(taskId);
}

ActivityTaskInfo ReadActivityTask(const pb::MsgActivityTaskInfo& task, const ActivityTaskCSVDataInfo& row) {
    // The state is cast without a check, while the progress is converted by the condition type of
    // the row. A task can therefore not be read without its row.
    return {task.task_id(), static_cast<ActivityTaskState>(task.status()),
            ConditionCSVHelper::Progress(row.ConditionType, task.progress())};
}

} // namespace

int ActivityTaskList::GetMaxProgress() const {
    int most = 0;
    for (const auto& task : Tasks) most = std::max(most, task.Progress);
    return most;
}

const ActivityTaskList* ActivityTaskManager::GetActivityTaskList(int activityId) const {
    return records::Find(taskLists_, activityId);
}

const ActivityTaskInfo* ActivityTaskManager::GetActivityTask(int taskId) const {
    // The message of a task does not have to name its activity, because the row does. Null may
    // mean no row, no held list, or a task that is not in the list.
    const auto* row = ActivityTaskRow(taskId);
    const auto* list = row ? GetActivityTaskList(row->ActivityId) : nullptr;
    return list ? FindById(list->Tasks, taskId, &ActivityTaskInfo::TaskId) : nullptr;
}

std::vector<ActivityTaskInfo> ActivityTaskManager::GetTasksByType(int activityId, ActivityTaskType1 kind) const {
    const auto* list = GetActivityTaskList(activityId);
    if (!list) return {};
    // A copy, so that the filter below leaves the held list whole.
    auto tasks = list->Tasks;
    std::erase_if(tasks,
                  [&](const auto& task) { return ActivityTaskRow(task.TaskId)->TagType != static_cast<int>(kind); });
    return tasks;
}

int ActivityTaskManager::GetCompleteTaskCount(int activityId, ActivityTaskType1 kind) const {
    // Counts only tasks whose own reward was taken; one that is merely collectable does not count
    // yet.
    const auto tasks = GetTasksByType(activityId, kind);
    return static_cast<int>(std::ranges::count(tasks, ActivityTaskState::Collected, &ActivityTaskInfo::Status));
}

std::vector<const ActivityTaskManager::CountReward*> ActivityTaskManager::CountRewards(int activityId,
                                                                                       ActivityTaskType1 kind) {
    auto rewards = ActivityTaskCompleteCountRewardCSVData::Instance().FindAll(
        [&](const auto& row) { return row.ActivityId == activityId && row.TagType == static_cast<int>(kind); });
    // This kind offers a single reward, so only the first row found is kept.
    if (kind == ActivityTaskType1::Brance && rewards.size() > 1) rewards.resize(1);
    return rewards;
}

ActivityTaskState ActivityTaskManager::StateOf(const CountReward& reward) const {
    const auto* list = GetActivityTaskList(reward.ActivityId);
    if (!list) return ActivityTaskState::InProgress;
    // Must come before the count, which stays high enough after the reward is taken and would make
    // it look collectable again.
    if (list->CompleteExtend.contains(reward.ID)) return ActivityTaskState::Collected;
    const int collected = GetCompleteTaskCount(reward.ActivityId, static_cast<ActivityTaskType1>(reward.TagType));
    // With a CompleteCount of 5, four collected tasks give InProgress and five give Collectable.
    return collected >= reward.CompleteCount ? ActivityTaskState::Collectable : ActivityTaskState::InProgress;
}

bool ActivityTaskManager::HasCompletedTask(int activityId) const {
    const auto* list = GetActivityTaskList(activityId);
    return list && (AnyCollectable(list->Tasks) || CanReceiveBranceReward(activityId) ||
                    CanReceiveAchievementReward(activityId));
}

void ActivityTaskManager::SetLists(const pb::S2CNotifyActivityTaskList& push) {
    for (const auto& list : push.tasks_list()) SetList(list);
}

void ActivityTaskManager::ResetLists(const pb::S2CNotifyActivityTaskReset& push) {
    for (const auto& list : push.tasks_list()) {
        SetList(list);
        // Posted for each activity right after its own list is stored. Lists further on in the
        // push have not been replaced at that point.
        EventManager::Instance().PostNotification(SharedEventMsg::ACTIVITY_TASK_RESET, list.activity_id());
    }
}

void ActivityTaskManager::AddTasks(const pb::S2CNotifyAddActivityTask& push) {
    for (const auto& task : push.tasks()) {
        // A task without a row, or one whose activity is not held, is skipped, and the rest of the
        // push still counts.
        const auto* row = ActivityTaskRow(task.task_id());
        if (auto* list = row ? ListToChange(row->ActivityId) : nullptr)
            PutById(list->Tasks, ReadActivityTask(task, *row), &ActivityTaskInfo::TaskId);
    }
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_ADD_ACTIVITY_TASK);
}

void ActivityTaskManager::UpdateTasks(const pb::S2CNotifyActivityTaskChange& push) {
    // A held task is replaced whole, with state and progress; one that is not held is not added,
    // which is left to AddTasks. TaskToChange finds a task through its row, so the row read here
    // exists.
    for (const auto& task : push.tasks())
        if (auto* held = TaskToChange(task.task_id())) *held = ReadActivityTask(task, *ActivityTaskRow(task.task_id()));
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_UPDATE_ACTIVITY_TASK);
}

void ActivityTaskManager::CollectTask(const pb::ResReceiveActivityTaskReward& answer) {
    auto* task = TaskToChange(answer.task_id());
    if (!task) return;
    // Only the state changes here. It also raises the number that StateOf compares, so this step
    // can make a reward for collected tasks available.
    task->Status = ActivityTaskState::Collected;
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_UPDATE_ACTIVITY_TASK);
    CommonRewardManager::Instance().Reward(ActivityTaskRow(answer.task_id())->Award());
}

void ActivityTaskManager::CollectCountReward(const pb::ResCompleteCountTaskReward& answer) {
    const auto* row = ActivityTaskCompleteCountRewardCSVData::Instance().getInfoByID(answer.id());
    auto* list = row ? ListToChange(row->ActivityId) : nullptr;
    if (!list) return;
    // The ids form a set, so a repeated answer leaves a single entry. From here on StateOf reports
    // the reward as collected.
    list->CompleteExtend.insert(row->ID);
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_UPDATE_ACTIVITY_TASK_COMPLETE_PROGRESS_REWARD);
    CommonRewardManager::Instance().Reward(row->Award());
}

bool ActivityTaskManager::CanReceive(int activityId, ActivityTaskType1 kind) const {
    return std::ranges::any_of(CountRewards(activityId, kind), [this](const auto* reward) {
        return StateOf(*reward) == ActivityTaskState::Collectable;
    });
}

void ActivityTaskManager::SetList(const pb::MsgActivityTaskList& message) {
    const auto& collected = message.complete_extend();
    // The old list is dropped whole, so pointers from GetActivityTask into it must not be kept
    // across this call.
    auto& list = taskLists_[message.activity_id()] = {message.activity_id(), {}, {collected.begin(), collected.end()}};
    for (const auto& task : message.tasks()) {
        // Leaving out a task without a row keeps the rule that GetTasksByType relies on when it
        // reads the row of each held task without a null check.
        if (const auto* row = ActivityTaskCSVData::Instance().Lookup(task.task_id()))
            PutById(list.Tasks, ReadActivityTask(task, *row), &ActivityTaskInfo::TaskId);
        else
            log::Error("ActivityTask config Not Found!, taskId = {}", task.task_id());
    }
}

ActivityTaskList* ActivityTaskManager::ListToChange(int activityId) {
    return records::Named(records::Find(taskLists_, activityId), "task activity", activityId);
}

ActivityTaskInfo* ActivityTaskManager::TaskToChange(int taskId) {
    // The task lies in a list that this non-const method may change; only the lookup made it
    // const.
    return records::Named(const_cast<ActivityTaskInfo*>(GetActivityTask(taskId)), "activity task", taskId);
}

} // namespace game
