#include "proto/daily_missions.pb.h"
#include "proto/exp_missions.pb.h"
#include "proto/line_dungeon.pb.h"
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "tables/missions/Dungeon.h"

namespace server {
namespace {

/// Lists the missions of a table that have no predecessor or whose predecessor is won.
template <class Table, class Mission>
void ListReachedMissions(const Player& player, pb::DungeonType dungeon, List<Mission>* missions) {
    missions->Clear();
    for (const auto& row : Rows<Table>()) {
        if (row.PreId != 0 && !HasWon(player, dungeon, row.PreId)) continue;
        auto& mission = *missions->Add();
        mission.set_mission_id(row.ID);
        mission.set_status(HasWon(player, dungeon, row.ID) ? pb::MISSION_STATUS_FINISH : pb::MISSION_STATUS_OPEN);
    }
}

void ListDungeons(Player& player) {
    ListReachedMissions<DailyMissionCSVData>(player, pb::DUNGEON_DAILY,
                                             player.Get<pb::S2CNotifyDailyDungeonInit>().mutable_missions());
    ListReachedMissions<ExpMissionCSVData>(player, pb::DUNGEON_EXP_DUNGEON,
                                           player.Get<pb::S2CNotifyExpDungeonInit>().mutable_missions());
    ListReachedMissions<LineDungeonCSVData>(player, pb::DUNGEON_LINE,
                                            player.Get<pb::S2CNotifyMsgLineDungeonInit>().mutable_mission());
}

void StartLineTasks(Player& player) {
    for (const auto& row : Rows<LineDungeonTaskCSVData>()) {
        auto& task = *player.Get<pb::S2CNotifyMsgLineDungeonInit>().add_task();
        task.set_id(row.ID);
        task.set_status(pb::LINE_TASK_ACCEPT);
    }
}

template <class Table>
void WinFirstMissions(Player& player, pb::DungeonType dungeon) {
    for (const auto& row : Rows<Table>())
        if (row.PreId == 0) WinAtOnce(player, FightOf(dungeon, row));
}

void AdvanceDungeons(Player& player) {
    WinFirstMissions<DailyMissionCSVData>(player, pb::DUNGEON_DAILY);
    WinFirstMissions<ExpMissionCSVData>(player, pb::DUNGEON_EXP_DUNGEON);
    WinFirstMissions<LineDungeonCSVData>(player, pb::DUNGEON_LINE);
}

const Feature kDungeons([](Rules& rules) {
    rules.Newcomer(StartLineTasks);
    rules.Veteran(AdvanceDungeons, Rules::Early);
    rules.LogIn(ListDungeons);
});

} // namespace
} // namespace server
