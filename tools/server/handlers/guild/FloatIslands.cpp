#include "proto/float_island.pb.h"
#include "server/Handler.h"
#include "tables/contests/FloatIsland.h"

namespace server {
namespace {

void OpenIslands(Player& player) {
    auto& islands = player.Get<pb::S2CNotifyFIInit>();
    islands.set_open(true);
    for (const auto& row : Rows<FloatIslandTaskCSVData>()) {
        auto& task = *islands.add_tasks();
        task.set_task_id(row.ID);
        task.set_status(pb::FITASK_STATUS_DOING);
    }
}

void SetIslandTimes(Player& player) {
    player.Get<pb::S2CNotifyFIInit>().set_start_time(StartOfDay());
    player.Get<pb::S2CNotifyFIInit>().set_time(NextMidnight() + kDay);
}

const Feature kFloatIslands([](Rules& rules) {
    rules.Newcomer(OpenIslands);
    rules.LogIn(SetIslandTimes);
});

} // namespace
} // namespace server
