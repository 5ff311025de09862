#pragma once
#include "activities/model/TrialManager.h"
#include "framework/base/DataModel.h"

namespace game {

/// The trials of the third event map. Each stands behind a number of finished missions out of a list.
class ActivityTrial2Manager final : public DataModel<ActivityTrial2Manager>, public TrialManager {
public:
    const ActivityTrialMission2CSVDataInfo* Row(int missionId) const override;
    std::vector<const TrialColumns*> Rows(int activityId) const override;
    bool GateIsPassed(int missionId) const override;
    std::optional<TrialStart> FindStart(int activityId) const override;

    /// Tells whether the trial is held and `LineCount` of its map missions, at least one, are finished.
    bool TrailCanChanllenge(const ActivityTrialMission2CSVDataInfo& row) const;
    /// Tells whether any trial of any activity can be challenged.
    bool TrailOpen() const;

private:
    bool IsWithinReach(int missionId) const override { return GateIsPassed(missionId); }
};

} // namespace game
