#include "proto/activity_grow.pb.h"
#include "proto/activity_tasks.pb.h"
#include "server/Handler.h"
#include "tables/activities/ActivityTasks.h"

namespace server {
namespace {

// Both kinds of tasks stand as far as all that the player has done takes them.

void FillActivityTasks(Player& player) {
    auto* lists = player.Get<pb::S2CNotifyActivityTaskList>().mutable_tasks_list();
    lists->Clear();
    for (const auto& row : Rows<ActivityTaskCSVData>()) {
        auto* list = Find(lists, &pb::MsgActivityTaskList::activity_id, row.ActivityId);
        if (!list) list = lists->Add();
        list->set_activity_id(row.ActivityId);
        const Condition goal(row.ConditionType, *row.ConditionParams);
        auto& task = *list->add_tasks();
        task.set_task_id(row.ID);
        task.set_progress(goal.Total(player));
        task.set_status(goal.Met(player) ? pb::ACTIVITY_TASK_STATUS_COMPLETE : pb::ACTIVITY_TASK_STATUS_NO_COMPLETE);
    }
}

void FillGrowthFunds(Player& player) {
    auto* funds = player.Get<pb::S2CNotifyAGList>().mutable_grow_info();
    funds->Clear();
    for (const auto& row : Rows<ActivityGrowTaskCSVData>()) {
        auto* fund = Find(funds, &pb::MsgAGInfo::activity_id, row.ActivityId);
        if (!fund) fund = funds->Add();
        fund->set_activity_id(row.ActivityId);
        const Condition goal(row.ConditionType, *row.ConditionParams);
        auto& task = *fund->add_tasks();
        task.set_task_id(row.ID);
        task.set_progress(goal.Total(player));
        task.set_status(goal.Met(player) ? pb::GROW_TASK_FINISH : pb::GROW_TASK_DOING);
    }
}

const Feature kGoals([](Rules& rules) {
    for (const auto fill : {FillActivityTasks, FillGrowthFunds}) {
        rules.Newcomer(fill);
        rules.Veteran(fill);
    }
});

} // namespace
} // namespace server
