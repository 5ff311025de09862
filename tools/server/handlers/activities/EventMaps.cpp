#include "proto/activity_boss.pb.h"
#include "proto/activity_sand_table.pb.h"
#include "proto/activity_trial.pb.h"
#include "proto/activity_trial2.pb.h"
#include "server/Handler.h"
#include "tables/fights/Enemy.h"
#include "tables/missions/ActivityMission.h"

namespace server {
namespace {

/// The record of an activity in a list, which is added if need be.
template <class Info>
Info& InfoOfActivity(List<Info>* list, int activityId) {
    auto* info = Find(list, &Info::activity_id, activityId);
    if (!info) info = list->Add();
    info->set_activity_id(activityId);
    return *info;
}

auto& AddOpenMission(auto& info, int missionId) {
    auto& mission = *info.add_mission();
    mission.set_mission_id(missionId);
    mission.set_status(pb::MISSION_STATUS_OPEN);
    return mission;
}

void OpenEventMaps(Player& player) {
    auto* maps = player.Get<pb::S2CNotifyActivitySandtableInfo>().mutable_sandtable();
    for (const auto& row : Rows<ActivitySandTableMissionCSVData>()) {
        if (row.PreId != 0) continue;
        auto& map = InfoOfActivity(maps, Row<ActivitySandTableAreaCSVData>(row.AreaId).ActivityId);
        AddOpenMission(map, row.ID);
        map.add_cur_mission_id(row.ID);
        map.add_area_star()->set_area_id(row.AreaId);
    }
}

template <class Table>
void OpenFirstTrials(auto* trials) {
    for (const auto& row : Rows<Table>())
        if (row.PreId == 0) AddOpenMission(InfoOfActivity(trials, row.ActivityId), row.ID);
}

void OpenExtraFights(Player& player) {
    OpenFirstTrials<ActivityTrialMissionCSVData>(player.Get<pb::S2CNotifyActivityTrialInfo>().mutable_trials());
    OpenFirstTrials<ActivityTrialMission2CSVData>(player.Get<pb::S2CNotifyActivityTrial2Info>().mutable_trials());
    auto* bosses = player.Get<pb::S2CNotifyActivityBossInfo>().mutable_bosses();
    for (const auto& row : Rows<ActivityBossMissionCSVData>())
        if (row.PreId == 0)
            AddOpenMission(InfoOfActivity(bosses, row.ActivityId), row.ID).set_hp(Row<EnemyCSVData>(row.BossId).MaxHP);
}

const Feature kEventMaps([](Rules& rules) {
    rules.Newcomer(OpenEventMaps);
    rules.Newcomer(OpenExtraFights);
});

} // namespace
} // namespace server
