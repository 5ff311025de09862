#include "proto/event_missions.pb.h"
#include "proto/explore_events.pb.h"
#include "proto/hidden_missions.pb.h"
#include "server/Handler.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"

namespace server {
namespace {

void StartMapEvents(Player& player) {
    player.Get<pb::S2CNotifyEventDungeonInit>();
    player.Get<pb::S2CNotifyHideDungeonInit>();
    player.Get<pb::S2CNotifyExpolreEventInit>();
}

void PlaceMapEvents(Player& player) {
    auto& passing = *player.Get<pb::S2CNotifyEventDungeonInit>().add_missions();
    passing.set_uid(player.NewUid());
    passing.set_mission_id(Rows<EventMissionCSVData>().front().ID);
    passing.set_position_id(Rows<EventMissionPositionCSVData>().front().ID);
    passing.set_status(pb::MISSION_STATUS_OPEN);

    auto& hidden = *player.Get<pb::S2CNotifyHideDungeonInit>().add_mission();
    hidden.set_mission_id(Rows<HideMissionCSVData>().front().ID);
    hidden.set_status(pb::MISSION_STATUS_OPEN);

    for (const auto& row : Rows<ExploreEventCSVData>()) {
        if (!Condition(row.ConditionType, row.ConditionParams).Met(player)) continue;
        auto& event = *player.Get<pb::S2CNotifyExpolreEventInit>().add_events();
        event.set_id(row.EventId);
        event.set_status(Condition(row.CompleteConditionType, row.CompleteConditionParams).Met(player) ? pb::COMPLETE
                                                                                                       : pb::DOING);
    }
}

const Feature kMapEvents([](Rules& rules) {
    rules.Newcomer(StartMapEvents);
    rules.Veteran(PlaceMapEvents);
});

} // namespace
} // namespace server
