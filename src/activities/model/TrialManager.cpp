/*
 * Looks up, opens and updates trial missions, which are held by activity. A mission id does not
 * tell where its record lies, so the lookups go through the table row to the activity and from
 * there to the mission.
 */
#include "activities/model/TrialManager.h"

#include "activities/model/Records.h"

namespace game {

const ActivityTrialInfo* TrialManager::GetActivityTrialInfo(int activityId) const {
    return records::Find(trialInfos_, activityId);
}

const ActivityTrialMission* TrialManager::GetActivityTrialMission(int missionId) const {
    const auto* row = Row(missionId);
    const auto* info = row ? GetActivityTrialInfo(row->ActivityId) : nullptr;
    return info ? info->missions.Find(missionId) : nullptr;
}

const ActivityTrialMission* TrialManager::GetLastActivityTrialMission(int activityId) const {
    const auto* info = GetActivityTrialInfo(activityId);
    if (!info) return nullptr;
    for (const auto& [id, mission] : info->missions)
        if (mission.Status == pb::MISSION_STATUS_OPEN && IsWithinReach(id)) return &mission;

    const ActivityTrialMission* last = nullptr;
    // Unlike the loop above, this one follows table order. It stops at the first gap: for
    // finished, finished, open, finished it returns the second.
    for (const auto* row : Rows(activityId)) {
        const auto* mission = info->missions.Find(row->ID);
        if (!mission || mission->Status == pb::MISSION_STATUS_OPEN) break;
        last = mission;
    }
    return last;
}

void TrialManager::Open(const ActivityTrialMission& mission) {
    // Read has already dropped missions without a row, so Row is not null here.
    const int activityId = Row(mission.MissionId)->ActivityId;
    auto* info = records::Named(records::Find(trialInfos_, activityId), "trial activity", activityId);
    if (!info) return;
    info->missions[mission.MissionId] = mission;
    if (GateIsPassed(mission.MissionId)) IsNewMission = true;
}

void TrialManager::Update(const ActivityTrialMission& mission) {
    const int id = mission.MissionId;
    // The check must come first, since operator[] would create a missing record.
    if (records::Named(GetActivityTrialMission(id), "trial", id))
        trialInfos_[Row(id)->ActivityId].missions[id] = mission;
}

} // namespace game
