/*
 * Leads tasks from their first listing to the claimed reward. FillTasks lists the head of each
 * chain, CountForTasks moves the open ones on with each deed it observes, and ClaimQuest closes a
 * complete one, lists its successors and pays. The status goes from DOING through COMPLETE to
 * FINISH, and RenewTasks starts daily and weekly tasks over. Claiming those also earns activity
 * points, which open the tiers of ClaimActivityTier.
 */
#include "proto/tasks.pb.h"
#include "server/Handler.h"
#include "tables/system/Quest.h"

namespace server {
namespace {

/// The first task of each chain, as far as all that the player has done takes it.
void FillTasks(Player& player) {
    auto& tasks = player.Get<pb::S2CNotifyTaskInit>();
    // This is registered for newcomers and veterans alike. Clearing first means that a second run
    // replaces the list and does not double it.
    tasks.Clear();
    for (const auto& row : Rows<QuestCSVData>()) {
        if (row.PreId != 0) continue;
        const Condition goal(row.ConditionType, *row.ConditionParams);
        auto& task = *tasks.add_info();
        task.set_task_id(row.ID);
        task.set_progress(goal.Total(player));
        task.set_status(goal.Met(player) ? pb::TASK_STATUS_COMPLETE : pb::TASK_STATUS_DOING);
    }
}

Condition GoalOf(const QuestCSVDataInfo& row) { return Condition(row.ConditionType, *row.ConditionParams); }

// The status follows from the progress alone: with a target of 5, 4 is DOING and 5 is COMPLETE. An
// earlier FINISH is overwritten, which is how a restarted task can be earned again.
void SetTaskProgress(pb::MsgTaskInfo& task, const Condition& goal, int progress) {
    task.set_progress(progress);
    task.set_status(progress >= goal.Target() ? pb::TASK_STATUS_COMPLETE : pb::TASK_STATUS_DOING);
}

void CountForTasks(Player& player, const Deed& deed) {
    pb::S2CNotifyTaskChange change;
    for (auto& task : *player.Get<pb::S2CNotifyTaskInit>().mutable_info()) {
        // Complete and claimed tasks take no more progress.
        if (task.status() != pb::TASK_STATUS_DOING) continue;
        const Condition goal = GoalOf(Row<QuestCSVData>(task.task_id()));
        if (!goal.AdvanceTask(player, deed, task)) continue;
        if (task.progress() >= goal.Target()) task.set_status(pb::TASK_STATUS_COMPLETE);
        *change.add_tasks() = task;
    }
    // Deeds that moved no task send no message.
    if (change.tasks_size() > 0) player.Push<pb::S2CNotifyTaskChange>() = change;
}

void RestartTasks(Player& player, pb::TaskType type) {
    for (auto& task : *player.Get<pb::S2CNotifyTaskInit>().mutable_info())
        if (const auto& row = Row<QuestCSVData>(task.task_id()); row.Type == type)
            SetTaskProgress(task, GoalOf(row), GoalOf(row).Start(player));
}

void RenewTasks(Player& player) {
    auto& tasks = player.Get<pb::S2CNotifyTaskInit>();
    RestartTasks(player, pb::TASK_TYPE_DAILY);
    tasks.set_daily_active(0);
    tasks.clear_daily_active_complete();
    // The exchange stores the current week and hands back the stored one. If they are equal, only
    // the daily part is renewed; the first new day in another week goes on to the weekly part.
    if (std::exchange(player.Counter("tasks.week"), WeekOf()) == WeekOf()) return;
    RestartTasks(player, pb::TASK_TYPE_WEEK);
    tasks.set_week_active(0);
    tasks.clear_week_active_complete();
}

void AddActivityPoints(Player& player, const QuestCSVDataInfo& row) {
    // Main tasks earn no points, so whatever passes here and is not daily counts as weekly.
    if (row.Type == pb::TASK_TYPE_MAIN || row.Active <= 0) return;
    auto& tasks = player.Get<pb::S2CNotifyTaskInit>();
    const bool daily = row.Type == pb::TASK_TYPE_DAILY;
    const int points = (daily ? tasks.daily_active() : tasks.week_active()) + row.Active;
    daily ? tasks.set_daily_active(points) : tasks.set_week_active(points);
    auto& change = player.Push<pb::S2CNotifyActiveChange>();
    change.set_type(daily ? pb::DAILY_TASK : pb::WEEK_TASK);
    change.set_value(points);
}

void ClaimQuest(Player& player, const pb::ReqReceiveTaskReward& request, pb::ResReceiveTaskReward& response) {
    auto* tasks = player.Get<pb::S2CNotifyTaskInit>().mutable_info();
    const auto& row = Row<QuestCSVData>(request.task_id(), response.TASK_CONFIG_NOT_EXSIT);
    auto& task = Need(Find(tasks, &pb::MsgTaskInfo::task_id, row.ID), response.TASK_NOT_EXSIT);
    Require(task.status() == pb::TASK_STATUS_COMPLETE, response.TASK_NOT_COMPLETE);
    // A second claim finds FINISH and stops at the check above.
    task.set_status(pb::TASK_STATUS_FINISH);
    for (const auto& next : Rows<QuestCSVData>()) {
        // Several tasks may name the same predecessor, and all of them are added. A daily task
        // claimed again after a restart finds its successors listed already, and they are not
        // added twice.
        if (next.PreId != row.ID || Find(tasks, &pb::MsgTaskInfo::task_id, next.ID)) continue;
        // The repeated field holds its messages by pointer, so the reference to the claimed task
        // stays valid while the list grows.
        auto& added = *tasks->Add();
        added.set_task_id(next.ID);
        // The starting value may already reach the target, and then the new task is added as
        // complete.
        SetTaskProgress(added, GoalOf(next), GoalOf(next).Start(player));
        *player.Push<pb::S2CNotifyAddTask>().add_tasks() = added;
    }
    *player.Push<pb::S2CNotifyTaskChange>().add_tasks() = task;
    AddActivityPoints(player, row);
    Grant(player, row.Award());
    response.set_task_id(row.ID);
}

void ClaimActivityTier(Player& player, const pb::ReqReceiveActiveReward& request,
                       pb::ResReceiveActiveReward& response) {
    auto& tasks = player.Get<pb::S2CNotifyTaskInit>();
    const auto& row = Row<QuestActiveCSVData>(request.active_id(), response.ACTIVE_CONFIG_NOT_EXSIT);
    const bool daily = row.Type == pb::TASK_TYPE_DAILY;
    // Points are compared and not spent: 60 points open the tiers at 20, 40 and 60. The list of
    // claimed tiers keeps each from paying twice until RenewTasks clears it.
    Require((daily ? tasks.daily_active() : tasks.week_active()) >= row.Active, response.ACTIVE_NOT_COMPLETE);
    Require(AddOnce(daily ? tasks.mutable_daily_active_complete() : tasks.mutable_week_active_complete(), row.ID),
            response.REWARD_RECEVEID);
    Grant(player, row.Award());
    response.set_active_id(row.ID);
}

const Feature kTasks([](Rules& rules) {
    rules.Newcomer(FillTasks);
    // Marks the current week as begun, so that a new day within it leaves the weekly tasks alone.
    rules.Newcomer([](Player& player) { player.Counter("tasks.week") = WeekOf(); });
    rules.Veteran(FillTasks);
    rules.NewDay(RenewTasks);
    rules.Observe(CountForTasks);
    rules.Answer(ClaimQuest);
    rules.Answer(ClaimActivityTier);
});

} // namespace
} // namespace server
