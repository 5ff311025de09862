/*
 * Ties each trial of its table to at most one map mission, the gate, and asks
 * ActivitySandTableManager how far that mission has come.
 */
#include "activities/model/ActivityTrialManager.h"

#include "activities/model/ActivitySandTableManager.h"

namespace game {

const ActivityTrialMissionCSVDataInfo* ActivityTrialManager::Row(int missionId) const {
    return ActivityTrialMissionCSVData::Instance().getInfoByID(missionId);
}

std::vector<const TrialColumns*> ActivityTrialManager::Rows(int activityId) const {
    const auto& rows = ActivityTrialMissionCSVData::Instance().SetActivityTrialMission(activityId);
    return {rows.begin(), rows.end()};
}

bool ActivityTrialManager::GateIsPassed(int missionId) const {
    const auto* row = Row(missionId);
    if (!row) return false;
    const int gate = *row->SandTablePreId;
    // A gate of 0 means that no mission stands before the trial. Otherwise the mission must be
    // passed; holding it is not enough.
    return !gate || ActivitySandTableManager::Instance().GetMaxPassActivitySandMission(gate);
}

std::optional<TrialStart> ActivityTrialManager::FindStart(int activityId) const {
    // The first row with a gate but no PreId wins. An ungated row is skipped, as it names no map
    // mission to start from.
    for (const auto* row : ActivityTrialMissionCSVData::Instance().SetActivityTrialMission(activityId))
        if (!row->PreId && *row->SandTablePreId) return TrialStart{row, *row->SandTablePreId};
    return {};
}

bool ActivityTrialManager::IsWithinReach(int missionId) const {
    const auto* row = Row(missionId);
    if (!row) return false;
    const int gate = *row->SandTablePreId;
    // Weaker than GateIsPassed: the gate mission only has to be held, so a trial can be within
    // reach before it can be entered.
    return !gate || ActivitySandTableManager::Instance().GetActivitySandMission(gate);
}

} // namespace game
