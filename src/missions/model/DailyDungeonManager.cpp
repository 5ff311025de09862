/*
 * Keeps the daily missions in step with the server's pushes and picks the one to preselect. Newly
 * opened missions are noted in newMissionIds_, which overrules the player's last choice until he
 * requests a fight.
 */
#include "missions/model/DailyDungeonManager.h"

#include "missions/model/MissionDispatchers.h"

namespace game {

int DailyDungeonManager::GetCurTypeMaxMission() {
    // With no last choice OpenNewMission isn't called, so the list of new missions stays as it is.
    if (curSelectMissonID != 0 && !OpenNewMission()) return curSelectMissonID;
    for (const auto& [id, mission] : Missions())
        if (mission.Status == pb::MISSION_STATUS_OPEN && IsOfCurrentType(id)) return id;
    // Reached when no mission of this kind is open, for example when all are cleared.
    return GetMaxMissId(curDailyMissonType);
}

int DailyDungeonManager::GetMaxMissId(int type) {
    int highest = 0;
    for (const auto& row : DailyMissionCSVData::Instance().mDataInfoList())
        if (row.Type == type) highest = std::max(highest, row.ID);
    return highest;
}

bool DailyDungeonManager::OpenNewMission() {
    // A match leaves the whole list in place, so asking again gives the same answer.
    if (std::ranges::any_of(newMissionIds_, [this](int id) { return IsOfCurrentType(id); })) return true;
    newMissionIds_.clear();
    return false;
}

void DailyDungeonManager::SendEnterFightDailyMission(int groupId, int missionId, int type, int index, int position) {
    newMissionIds_.clear();
    DailyMissionRequestDispatcher::Instance().ReqEnterFightDailyMission(groupId, missionId, type, index, position);
}

void DailyDungeonManager::S2CNotifyDailyDungeonInit_init(const pb::S2CNotifyDailyDungeonInit& push) {
    ReplaceMissions(push.missions());
}

void DailyDungeonManager::S2CNotifyDailyMissionOpen_add(const pb::S2CNotifyDailyMissionOpen& push) {
    for (const auto& record : push.mission()) {
        AddMission(record);
        newMissionIds_.push_back(record.mission_id());
    }
}

void DailyDungeonManager::S2CNotifyDailyMissionChange_add(const pb::S2CNotifyDailyMissionChange& push) {
    ChangeMission(push.mission());
}

// An id that the table doesn't know belongs to no kind.
bool DailyDungeonManager::IsOfCurrentType(int missionId) const {
    const auto* row = DailyMissionCSVData::Instance().Lookup(missionId);
    return row && row->Type == curDailyMissonType;
}

} // namespace game
