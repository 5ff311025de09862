#include "proto/maze.pb.h"
#include "server/Handler.h"
#include "tables/maze/Maze.h"
#include "tables/maze/MazeContent.h"

namespace server {
namespace {

void RenewMazeRuns(Player& player) {
    auto& maze = player.Get<pb::S2CNotifyMarzeInit>();
    maze.set_count(Setting("MARZE_EXPLORE_RESET_COUNT"));
    maze.set_limit_count(Setting("MARZE_ONE_RESET_COUNT"));
}

void OpenFirstMazes(Player& player) {
    for (const auto& row : Rows<MarzeCSVData>())
        if (row.PreId == 0) player.Get<pb::S2CNotifyMarzeInit>().add_marzes()->set_marze_id(row.ID);
    RenewMazeRuns(player);
}

void OpenAllMazes(Player& player) {
    for (const auto& row : Rows<MarzeCSVData>())
        if (row.PreId != 0) player.Get<pb::S2CNotifyMarzeInit>().add_marzes()->set_marze_id(row.ID);
    for (const auto& item : Rows<MarzeItemCSVData>()) Grant(player, Resource().AddMarzeItem(item.ID, 3));
}

void SetMazeTimes(Player& player) {
    player.Get<pb::S2CNotifyMarzeInit>().set_next_flush_time(NextMidnight() + kDay);
    player.Get<pb::S2CNotifyMarzeInit>().set_limit_next_time(NextMidnight() + 6 * kDay);
}

const Feature kMazeEntrance([](Rules& rules) {
    rules.Newcomer(OpenFirstMazes);
    rules.Veteran(OpenAllMazes);
    rules.NewDay(RenewMazeRuns);
    rules.LogIn(SetMazeTimes);
});

} // namespace
} // namespace server
