/*
 * Applies the server's pushes to the list of hidden missions. The first push replaces the list and
 * later ones add to it, while a deletion goes through MarkFinished and leaves the removal to
 * RemoveHideMission.
 */
#include "missions/model/HideMissionManager.h"

#include "framework/base/EventManager.h"

namespace game {
namespace {

void AnnounceHideMissions() { EventManager::Instance().PostNotification(SharedEventMsg::HIDE_MISSION_REFRESH); }

} // namespace

void HideMissionManager::S2CNotifyHideDungeonInit_Init(const pb::S2CNotifyHideDungeonInit& push) {
    RemoveAll();
    for (const auto& record : push.mission()) Add({record.mission_id(), record.status()});
    // Posted once after the loop, so a listener that reads the list finds it complete.
    AnnounceHideMissions();
}

void HideMissionManager::S2CNotifyHideMissionOpen_Handler(const pb::S2CNotifyHideMissionOpen& push) {
    for (const auto& record : push.mission()) Add({record.mission_id(), record.status()});
    AnnounceHideMissions();
}

void HideMissionManager::S2CNotifyDeleteHideMission_Handler(const pb::S2CNotifyDeleteHideMission& push) {
    if (MarkFinished(push.mission_id())) AnnounceHideMissions();
}

} // namespace game
