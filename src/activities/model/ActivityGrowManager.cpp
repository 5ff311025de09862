/*
 * Keeps the growth funds with their tasks and pays out what the server confirms. SetFunds must
 * come first, because the other messages only change funds and tasks that are already held. A task
 * is found through its table row, which names the fund, and then by its id within that fund.
 */
#include "activities/model/ActivityGrowManager.h"

#include "activities/model/Records.h"
#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"

namespace game {
namespace {

const ActivityGrowTaskCSVDataInfo* FundTaskRow(int taskId) {
    return ActivityGrowTaskCSVData::Instance().getInfoByID(taskId);
}

// The status is cast by number, so the values of ActivityTaskState must agree with those of the
// message.
AGTask ReadFundTask(const pb::MsgAGTaskInfo& task) {
    return {task.task_id(), static_cast<ActivityTaskState>(task.status()), task.progress()};
}

} // namespace

const ActivityGrowInfo* ActivityGrowManager::GetGrow(int activityId) const { return records::Find(grows_, activityId); }

// Null when the row, the fund or the task itself is missing.
const AGTask* ActivityGrowManager::GetActivityTask(int taskId) const {
    const auto* row = FundTaskRow(taskId);
    const auto* fund = row ? GetGrow(row->ActivityId) : nullptr;
    return fund ? FindById(fund->Tasks, taskId, &AGTask::TaskId) : nullptr;
}

bool ActivityGrowManager::HasReward(int activityId) const {
    const auto* fund = GetGrow(activityId);
    // A task that is reached in a fund not yet bought does not count.
    return fund && fund->Accept && AnyCollectable(fund->Tasks);
}

const ActivityGrowBuyCSVDataInfo* ActivityGrowManager::PriceRow(int activityId) {
    // Searches by the activity's column, as the caller has no id of a price row.
    return ActivityGrowBuyCSVData::Instance().Find([&](const auto& row) { return row.ActivityId == activityId; });
}

void ActivityGrowManager::SetFunds(const pb::S2CNotifyAGList& push) {
    for (const auto& message : push.grow_info()) {
        // Starts from an empty task list, so tasks that the message leaves out are dropped. Funds
        // that it doesn't name are kept.
        auto& fund = grows_[message.activity_id()] = {message.activity_id(), {}, message.accept()};
        // Tasks without a table row are left out, so each held task has one. Lookups by task id
        // and the reward in CollectTask depend on that.
        for (const auto& task : message.tasks())
            if (FundTaskRow(task.task_id())) PutById(fund.Tasks, ReadFundTask(task), &ActivityTaskInfo::TaskId);
    }
}

void ActivityGrowManager::UpdateTasks(const pb::S2CNotifyAGTaskChange& push) {
    // Overwrites status and progress together; a task that is not held is skipped rather than
    // added.
    for (const auto& task : push.tasks())
        if (auto* held = TaskToChange(task.task_id())) *held = ReadFundTask(task);
    // Posted once for the whole message, even if no task in it was held.
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_UPDATE_ACTIVITY_GROW_TASK);
}

void ActivityGrowManager::SetBought(const pb::S2CNotifyAGInfoChange& push) {
    auto* fund = records::Named(records::Find(grows_, push.activity_id()), "growth fund", push.activity_id());
    if (!fund) return;
    fund->Accept = push.accept();
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_ACTIVITY_GROW_ACCEPT_CHANGE);
}

void ActivityGrowManager::CollectTask(const pb::ResReceiveAGTaskReward& answer) {
    auto* task = TaskToChange(answer.task_id());
    if (!task) return;
    // Only the status changes and the progress stays. It is set before the event, so listeners no
    // longer see the task as collectable.
    task->Status = ActivityTaskState::Collected;
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_UPDATE_ACTIVITY_GROW_TASK);
    // The row can't be null, since TaskToChange found the task through it.
    CommonRewardManager::Instance().Reward(FundTaskRow(answer.task_id())->Award());
}

AGTask* ActivityGrowManager::TaskToChange(int taskId) {
    // Reuses the const lookup. Casting const away is legal because the tasks lie in grows_, which
    // is not const in this method.
    return records::Named(const_cast<AGTask*>(GetActivityTask(taskId)), "task of a growth fund", taskId);
}

} // namespace game
