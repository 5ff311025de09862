/*
 * Stores the experience missions that the server sends and works out which one to preselect. The
 * flag openedNewMission_ makes that choice: while it is set, the computed mission outranks the
 * player's last one.
 */
#include "missions/model/ExpDungeonManager.h"

namespace game {

int ExpDungeonManager::maxMissionId() const {
    int highestCleared = 0;
    for (const auto& [id, mission] : Missions()) {
        // The order is that of arrival, not of ids: with 1 FINISH, 3 OPEN and 2 OPEN, the result
        // is 3.
        if (mission.Status == pb::MISSION_STATUS_OPEN) return id;
        if (mission.Status == pb::MISSION_STATUS_FINISH) highestCleared = std::max(highestCleared, id);
    }
    return highestCleared;
}

int ExpDungeonManager::GetCurTypeMaxMission() const {
    return curSelectMissonID != 0 && !OpenNewMission() ? curSelectMissonID : maxMissionId();
}

void ExpDungeonManager::S2CNotifyExpDungeonInit_init(const pb::S2CNotifyExpDungeonInit& push) {
    ReplaceMissions(push.missions());
}

void ExpDungeonManager::S2CNotifyExpMissionOpen_add(const pb::S2CNotifyExpMissionOpen& push) {
    for (const auto& record : push.mission()) {
        AddMission(record);
        openedNewMission_ = true;
    }
}

void ExpDungeonManager::S2CNotifyExpMissionChange_add(const pb::S2CNotifyExpMissionChange& push) {
    ChangeMission(push.mission());
}

} // namespace game
