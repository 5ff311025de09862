#pragma once
#include <vector>

#include "tables/missions/ActivityMission.h"

namespace game {

/// The player's state of an opened mission of an event map, or of a trial.
struct ActivityMission {
    int MissionId{};
    std::vector<int> CompleteCondition; // the ids of the star conditions that are met
    int Star{};
    pb::MissionStatus Status{};
    const ActivityMissionColumns* row{}; // never null

    /// Reads it from any of the three messages that describe one.
    static ActivityMission From(const auto& message, const ActivityMissionColumns& row) {
        const auto& met = message.complete_condition();
        return {message.mission_id(), {met.begin(), met.end()}, message.star(), message.status(), &row};
    }

    bool Finished() const { return Status == pb::MISSION_STATUS_FINISH; }
    operator Imission() const { return {MissionId, Status, *row->Consume, row->Star()}; }
};

} // namespace game
