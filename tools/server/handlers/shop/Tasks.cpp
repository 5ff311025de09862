#include "proto/tasks.pb.h"
#include "server/Handler.h"
#include "tables/system/Quest.h"

namespace server {
namespace {

/// The first task of each chain, as far as all that the player has done takes it.
void FillTasks(Player& player) {
    auto& tasks = player.Get<pb::S2CNotifyTaskInit>();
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

const Feature kTasks([](Rules& rules) {
    rules.Newcomer(FillTasks);
    rules.Veteran(FillTasks);
});

} // namespace
} // namespace server
