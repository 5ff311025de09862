#pragma once
#include "activities/model/TrialManager.h"
#include "framework/base/DataModel.h"

namespace game {

/// The trials of the first event map. Each stands behind one mission of the map, or behind none.
class ActivityTrialManager final : public DataModel<ActivityTrialManager>, public TrialManager {
public:
    const ActivityTrialMissionCSVDataInfo* Row(int missionId) const override;
    std::vector<const TrialColumns*> Rows(int activityId) const override;
    bool GateIsPassed(int missionId) const override;
    std::optional<TrialStart> FindStart(int activityId) const override;

private:
    bool IsWithinReach(int missionId) const override;
};

} // namespace game
