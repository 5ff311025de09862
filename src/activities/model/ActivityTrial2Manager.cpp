/*
 * Tells which trials can be entered and where the way to them begins, by joining rows of the trial
 * table with the missions that ActivitySandTableManager holds. TrailCanChanllenge applies the
 * entry condition, and both GateIsPassed and TrailOpen go through it. These methods store nothing,
 * so each call judges by the present state of the map.
 */
#include "activities/model/ActivityTrial2Manager.h"

#include <algorithm>

#include "activities/model/ActivitySandTableManager.h"

namespace game {
namespace {

/// The lowest of these map missions that are held. While that is still open, the next held one in the list.
const ActivitySandTableMission* StartAmong(const Ints& missionIds) {
    const ActivitySandTableMission* lowest = nullptr;
    for (const int id : missionIds) {
        const auto* mission = ActivitySandTableManager::Instance().GetActivitySandMission(id);
        if (!mission) continue;
        // This test comes before the comparison, so the order of the list matters: for held
        // missions 12, 10, 11 with only 10 open, first 12 and then 10 become the lowest, and 11 is
        // returned.
        if (lowest && lowest->Status == pb::MISSION_STATUS_OPEN) return mission;
        if (!lowest || id < lowest->MissionId) lowest = mission;
    }
    return lowest;
}

} // namespace

const ActivityTrialMission2CSVDataInfo* ActivityTrial2Manager::Row(int missionId) const {
    return ActivityTrialMission2CSVData::Instance().getInfoByID(missionId);
}

std::vector<const TrialColumns*> ActivityTrial2Manager::Rows(int activityId) const {
    const auto& rows = ActivityTrialMission2CSVData::Instance().SetActivityTrial2Mission(activityId);
    return {rows.begin(), rows.end()};
}

bool ActivityTrial2Manager::GateIsPassed(int missionId) const {
    const auto* row = Row(missionId);
    return row && TrailCanChanllenge(*row);
}

std::optional<TrialStart> ActivityTrial2Manager::FindStart(int activityId) const {
    std::optional<TrialStart> last;
    for (const auto* row : ActivityTrialMission2CSVData::Instance().SetActivityTrial2Mission(activityId)) {
        if (row->PreId) continue;
        // A later match replaces an earlier one, so the last row without a PreId that has a held
        // map mission wins.
        if (const auto* mission = StartAmong(row->SandIds())) last = TrialStart{row, mission->MissionId};
    }
    return last;
}

bool ActivityTrial2Manager::TrailCanChanllenge(const ActivityTrialMission2CSVDataInfo& row) const {
    if (!GetActivityTrialMission(row.ID)) return false;
    const auto finished = std::ranges::count_if(row.SandIds(), [](int id) {
        return ActivitySandTableManager::Instance().GetMaxPassActivitySandMission(id) != nullptr;
    });
    // A LineCount of 0 still asks for one finished mission. With 2, one finished mission out of
    // three is not enough.
    return finished >= std::max(row.LineCount, 1);
}

bool ActivityTrial2Manager::TrailOpen() const {
    return ActivityTrialMission2CSVData::Instance().Find([this](const auto& row) { return TrailCanChanllenge(row); });
}

} // namespace game
