/*
 * Keeps a player's activity task lists and funds. BeginGoals builds the entries of one activity
 * from the tables, deeds then advance the tasks that are still open, and the claim requests pay
 * out what has been reached. Everything lives in the two notify messages that player.Get returns,
 * and it is changed in place. A task has three states, but the two kinds name them differently: in
 * a list COMPLETE means reached and FINISH means claimed, while in a fund FINISH means reached and
 * COMPLETE means claimed.
 */
#include "proto/activity_grow.pb.h"
#include "proto/activity_tasks.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"
#include "tables/activities/Activities.h"
#include "tables/activities/ActivityTasks.h"

namespace server {
namespace {

/// A task as it is when its activity begins. Levels and the like count as they are by then.
void BeginGoal(Player& player, const auto& row, auto& task, auto doing, auto reached) {
    const Condition goal(row.ConditionType, *row.ConditionParams);
    task.set_task_id(row.ID);
    task.set_progress(goal.Start(player));
    // With a target of 30, a start of 34 makes the task claimable at once, and a start of 12
    // leaves it open. No push goes out from here.
    task.set_status(task.progress() >= goal.Target() ? reached : doing);
}

/// Counts a deed for the tasks of a list or a fund, and tells of each that it advances in a `Change` push.
template <class Table, class Change>
void AdvanceGoals(Player& player, const Deed& deed, auto& list, auto doing, auto reached) {
    if (!IsRunning(player, list.activity_id())) return;
    for (auto& task : *list.mutable_tasks()) {
        // A reached or claimed task no longer counts, so a later deed can neither move its
        // progress nor make a claimed task claimable again.
        if (task.status() != doing) continue;
        const auto& row = Row<Table>(task.task_id());
        const Condition goal(row.ConditionType, *row.ConditionParams);
        if (!goal.AdvanceTask(player, deed, task)) continue;
        // Set before the push copies the task, so that the client gets the last progress and the
        // new status together.
        if (task.progress() >= goal.Target()) task.set_status(reached);
        *player.Push<Change>().add_tasks() = task;
    }
}

void CountDeedForGoals(Player& player, const Deed& deed) {
    for (auto& list : *player.Get<pb::S2CNotifyActivityTaskList>().mutable_tasks_list())
        AdvanceGoals<ActivityTaskCSVData, pb::S2CNotifyActivityTaskChange>(
            player, deed, list, pb::ACTIVITY_TASK_STATUS_NO_COMPLETE, pb::ACTIVITY_TASK_STATUS_COMPLETE);
    // Funds advance whether they are bought or not, since accept() is not asked here. A player who
    // buys late can claim at once what he reached before.
    for (auto& fund : *player.Get<pb::S2CNotifyAGList>().mutable_grow_info())
        AdvanceGoals<ActivityGrowTaskCSVData, pb::S2CNotifyAGTaskChange>(player, deed, fund, pb::GROW_TASK_DOING,
                                                                         pb::GROW_TASK_FINISH);
}

void ResetDailyGoals(Player& player) {
    for (auto& list : *player.Get<pb::S2CNotifyActivityTaskList>().mutable_tasks_list()) {
        for (auto& task : *list.mutable_tasks()) {
            if (!Row<ActivityTaskCSVData>(task.task_id()).DailyReset) continue;
            // Claimed tasks go back as well, so they can be reached and claimed anew. The list's
            // complete_extend stays, so a count reward already paid is not paid again.
            task.set_progress(0);
            task.set_status(pb::ACTIVITY_TASK_STATUS_NO_COMPLETE);
        }
    }
}

// The code in `closed` answers both for an activity that is not running and for one that has no
// list, so the client cannot tell the two apart.
pb::MsgActivityTaskList& RunningTaskList(Player& player, int activityId, int closed) {
    Require(IsRunning(player, activityId), closed);
    auto* lists = player.Get<pb::S2CNotifyActivityTaskList>().mutable_tasks_list();
    return Need(Find(lists, &pb::MsgActivityTaskList::activity_id, activityId), closed);
}

pb::MsgAGInfo& RunningFund(Player& player, int activityId, int closed) {
    Require(IsRunning(player, activityId), closed);
    auto* funds = player.Get<pb::S2CNotifyAGList>().mutable_grow_info();
    return Need(Find(funds, &pb::MsgAGInfo::activity_id, activityId), closed);
}

void ClaimActivityTask(Player& player, const pb::ReqReceiveActivityTaskReward& request,
                       pb::ResReceiveActivityTaskReward& response) {
    const auto& row = Row<ActivityTaskCSVData>(request.task_id(), response.TASK_CONFIG_NOT_EXSIT);
    auto& list = RunningTaskList(player, row.ActivityId, response.ACTIVITY_NOT_OPEN);
    auto& task = Need(Find(list.mutable_tasks(), &pb::MsgActivityTaskInfo::task_id, row.ID), response.TASK_NOT_EXSIT);
    Require(task.status() == pb::ACTIVITY_TASK_STATUS_COMPLETE, response.TASK_NOT_COMPLETE);
    // From here on a second request fails the status check above, which keeps the award to one
    // payment until a daily reset reopens the task.
    task.set_status(pb::ACTIVITY_TASK_STATUS_FINISH);
    Grant(player, row.Award());
    response.set_task_id(row.ID);
}

void ClaimCountReward(Player& player, const pb::ReqCompleteCountTaskReward& request,
                      pb::ResCompleteCountTaskReward& response) {
    const auto& row = Row<ActivityTaskCompleteCountRewardCSVData>(request.id(), response.REWARD_NOT_EXSIT);
    auto& list = RunningTaskList(player, row.ActivityId, response.ACTIVITY_NOT_OPEN);
    Require(!Holds(list.complete_extend(), row.ID), response.REWARD_RECEVEID);
    // Counts claimed tasks of the reward's TagType, not merely reached ones. With a CompleteCount
    // of 5, four claimed tasks and one still waiting to be claimed give 4, and the request is
    // refused.
    const auto claimed = std::ranges::count_if(list.tasks(), [&](const auto& task) {
        return task.status() == pb::ACTIVITY_TASK_STATUS_FINISH &&
               Row<ActivityTaskCSVData>(task.task_id()).TagType == row.TagType;
    });
    Require(claimed >= row.CompleteCount, response.COMPLETE_COUNT_NOT_COMPLETE);
    list.add_complete_extend(row.ID);
    Grant(player, row.Award());
    response.set_id(row.ID);
}

void BuyFund(Player& player, const pb::ReqBuyAGSystem& request, pb::ResBuyAGSystem& response) {
    auto& fund = RunningFund(player, request.activity_id(), response.ACTIVITY_NOT_OPEN);
    Require(!fund.accept(), response.BUY_BEFORE);
    const auto& price = Need(
        ActivityGrowBuyCSVData::Instance().Find([&](const auto& row) { return row.ActivityId == fund.activity_id(); }),
        response.ACTIVITY_CONF_NOT_EXSIT);
    // Payment comes before the rewards and the accept flag, so a player who is refused here gets
    // neither.
    if (!price.RealMoney) Pay(player, price.Consumes(), response.MONEY_NOT_ENOUGH);
    if (*price.Rewards) GrantAndShow(player, *price.Rewards);
    fund.set_accept(true);
    auto& change = player.Push<pb::S2CNotifyAGInfoChange>();
    change.set_activity_id(fund.activity_id());
    change.set_accept(true);
    response.set_activity_id(fund.activity_id());
}

void ClaimFundTask(Player& player, const pb::ReqReceiveAGTaskReward& request, pb::ResReceiveAGTaskReward& response) {
    const auto& row = Row<ActivityGrowTaskCSVData>(request.task_id(), response.TASK_CONFIG_NOT_EXSIT);
    auto& fund = RunningFund(player, row.ActivityId, response.ACTIVITY_NOT_OPEN);
    Require(fund.accept(), response.PLEASE_BUY);
    auto& task = Need(Find(fund.mutable_tasks(), &pb::MsgAGTaskInfo::task_id, row.ID), response.TASK_NOT_EXSIT);
    Require(task.status() == pb::GROW_TASK_FINISH, response.TASK_NOT_COMPLETE);
    task.set_status(pb::GROW_TASK_COMPLETE);
    Grant(player, row.Award());
    response.set_task_id(row.ID);
}

/// After the steps that give the veteran his level and his stars.
void BeginAllGoals(Player& player) {
    // Takes all activities, running or not. AdvanceGoals and the claims ask IsRunning themselves,
    // so the tasks of a closed activity just wait.
    for (const auto& row : Rows<ActivityCSVData>()) BeginGoals(player, row.ID);
}

const Feature kGoals([](Rules& rules) {
    rules.Veteran(BeginAllGoals);
    rules.NewDay(ResetDailyGoals);
    rules.Observe(CountDeedForGoals);
    rules.Answer(ClaimActivityTask);
    rules.Answer(ClaimCountReward);
    rules.Answer(BuyFund);
    rules.Answer(ClaimFundTask);
});

} // namespace

void BeginGoals(Player& player, int activityId) {
    auto* lists = player.Get<pb::S2CNotifyActivityTaskList>().mutable_tasks_list();
    // The old entry must go first, or a second beginning would add the same tasks again beside the
    // old ones.
    Erase(lists, &pb::MsgActivityTaskList::activity_id, activityId);
    // The entry is asked for only at a matching row, so an activity without tasks gets no list at
    // all.
    for (const auto& row : Rows<ActivityTaskCSVData>())
        if (row.ActivityId == activityId)
            BeginGoal(player, row, *InfoOfActivity(lists, activityId).add_tasks(), pb::ACTIVITY_TASK_STATUS_NO_COMPLETE,
                      pb::ACTIVITY_TASK_STATUS_COMPLETE);

    auto* funds = player.Get<pb::S2CNotifyAGList>().mutable_grow_info();
    // This drops the accept flag along with the tasks, so a fund that begins anew has to be bought
    // again.
    Erase(funds, &pb::MsgAGInfo::activity_id, activityId);
    for (const auto& row : Rows<ActivityGrowTaskCSVData>())
        if (row.ActivityId == activityId)
            BeginGoal(player, row, *InfoOfActivity(funds, activityId).add_tasks(), pb::GROW_TASK_DOING,
                      pb::GROW_TASK_FINISH);
}

} // namespace server
