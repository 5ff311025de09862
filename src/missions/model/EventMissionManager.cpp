/*
 * Keeps the event missions in step with the server. The first push replaces the list, later ones
 * add to it, and a deletion goes through MarkFinished, after which RemoveMission takes the mission
 * out. TriggerMission is a separate copy beside the list, so the handlers have to clear it
 * themselves when its mission goes.
 */
#include "missions/model/EventMissionManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "missions/model/HideMissionManager.h"

namespace game {
namespace {

void AnnounceEventMissions() { EventManager::Instance().PostNotification(SharedEventMsg::EVENT_MISSION_FRESH); }

} // namespace

int EventMissionManager::EventCount(EventMissionType type) const {
    return static_cast<int>(GetTypeMissions(type).size() + HideMissionManager::Instance().GetTypeMissions(type).size());
}

void EventMissionManager::RemoveMission() {
    if (RemoveFinished()) AnnounceEventMissions();
}

void EventMissionManager::S2CNotifyEventDungeonInit_init(const pb::S2CNotifyEventDungeonInit& push) {
    RemoveAll();
    for (const auto& record : push.missions()) AddEventMission(record);
    // Has to follow the loop: in the list just emptied, Find would miss even a mission that the
    // server sent again.
    if (TriggerMission && !Find(TriggerMission->Uid)) TriggerMission.reset();
    AnnounceEventMissions();
}

void EventMissionManager::S2CNotifyGetEventMission_handler(const pb::S2CNotifyGetEventMission& push) {
    // Each record overwrites the last, so of three new missions the third stays as the trigger.
    for (const auto& record : push.mission()) TriggerMission = AddEventMission(record);
    AnnounceEventMissions();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP);
}

void EventMissionManager::S2CNotifyDeleteEventMission_handler(const pb::S2CNotifyDeleteEventMission& push) {
    if (TriggerMission && TriggerMission->Uid == push.uid()) TriggerMission.reset();
    if (MarkFinished(push.uid())) AnnounceEventMissions();
}

EventMission EventMissionManager::AddEventMission(const pb::MsgEventMission& record) {
    const EventMission mission{record.uid(), record.mission_id(), record.status(), record.position_id()};
    Add(mission);
    return mission;
}

} // namespace game
