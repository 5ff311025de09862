#pragma once
#include "framework/base/DataModel.h"
#include "missions/model/PlacedMissions.h"
#include "proto/event_missions.pb.h"

namespace game {

/// The event missions that the player has been given.
///
/// Posts "EVENT_MISSION_FRESH" on the scene bus when missions have come or gone, and "TRIGGER_EVENT_MISSION_TIP" on the
/// application bus when new ones have come. Neither has a payload.
class EventMissionManager final : public DataModel<EventMissionManager>, public PlacedMissions<EventMission> {
public:
    /// The newest mission, until the city has offered to go there or the mission is done.
    std::optional<EventMission> TriggerMission;

    std::optional<EventMission> GetEventMission(std::int64_t uid) const { return Find(uid); }
    /// Counts the event missions and hidden missions that stand in a place.
    int EventCount(EventMissionType type) const;
    bool EventRed(EventMissionType type) const { return EventCount(type) > 0; }

    /// Removes FinishMission, if there is one. Called by the page that shows its marker.
    void RemoveMission();

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyEventDungeonInit_init(const pb::S2CNotifyEventDungeonInit& push);
    void S2CNotifyGetEventMission_handler(const pb::S2CNotifyGetEventMission& push);
    void S2CNotifyDeleteEventMission_handler(const pb::S2CNotifyDeleteEventMission& push);

private:
    EventMission AddEventMission(const pb::MsgEventMission& record);
};

} // namespace game
