#pragma once
#include <map>
#include <optional>
#include <vector>

#include "activities/model/ActivityMission.h"
#include "engine/base/OrderedMap.h"

namespace game {

using ActivityTrialMission = ActivityMission;

/// The opened missions of one trial activity, in the order in which they came.
struct ActivityTrialInfo {
    int ActivityId{};
    OrderedMap<int, ActivityTrialMission> missions;
};

/// Where a jump to a trial leads: the trial to show, and the mission of the map at which the map starts.
struct TrialStart {
    const TrialColumns* trial{};
    int sandMissionId{};
};

/// The player's state of one kind of trial, a short list of extra fights on an event map. The two kinds,
/// ActivityTrialManager and ActivityTrial2Manager, differ in their table and in what opens a mission.
class TrialManager {
public:
    /// This becomes true when a mission opens that can be fought at once, and false when a fight of this kind is
    /// entered.
    bool IsNewMission = false;
    /// The trial whose icon the player opened last, to come back to after a fight. Set by the pages.
    const TrialColumns* mSelectMissionDataInfo = nullptr;
    /// The mission that is selected on the trial page. It may belong to another activity than the next one shown.
    const TrialColumns* curSelectMissionConf = nullptr;

    /// Returns null when the table lacks the mission, which is logged.
    virtual const TrialColumns* Row(int missionId) const = 0;
    /// Returns the rows of an activity in table order.
    virtual std::vector<const TrialColumns*> Rows(int activityId) const = 0;
    /// Tells whether the missions of the map that stand before this trial are finished.
    virtual bool GateIsPassed(int missionId) const = 0;
    /// Returns nothing when no first mission of the activity is tied to the map. The opener checks that the start is
    /// held.
    virtual std::optional<TrialStart> FindStart(int activityId) const = 0;

    const ActivityTrialInfo* GetActivityTrialInfo(int activityId) const;
    const ActivityTrialMission* GetActivityTrialMission(int missionId) const;
    /// Returns the mission to select by default: the first open one within reach, else the last of the finished ones at
    /// the top of the list, else null.
    const ActivityTrialMission* GetLastActivityTrialMission(int activityId) const;

    // Called by the dispatchers, each with the records of its own messages. Only they post events.
    /// Replaces the activity.
    void SetTrial(const auto& info) {
        auto& trial = trialInfos_[info.activity_id()] = {info.activity_id(), {}};
        for (const auto& message : info.mission())
            if (const auto mission = Read(message)) trial.missions[mission->MissionId] = *mission;
    }
    void OpenMission(const auto& message) {
        if (const auto mission = Read(message)) Open(*mission);
    }
    void UpdateMission(const auto& message) {
        if (const auto mission = Read(message)) Update(*mission);
    }

protected:
    ~TrialManager() = default;

    /// Tells whether an open mission may be the default one.
    virtual bool IsWithinReach(int missionId) const = 0;

private:
    std::optional<ActivityTrialMission> Read(const auto& message) const {
        const auto* row = Row(message.mission_id());
        if (!row) return {};
        return ActivityTrialMission::From(message, *row);
    }
    void Open(const ActivityTrialMission& mission);
    void Update(const ActivityTrialMission& mission);

    std::map<int, ActivityTrialInfo> trialInfos_;
};

} // namespace game
