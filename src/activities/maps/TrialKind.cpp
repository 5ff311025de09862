/*
 * Decides for both sorts of trial where the marker stands on the event map, when it leads on,
 * which trials can be fought and who sends the fight. TrialKind::Of picks one of two objects by
 * activity type, and callers work through the base class from then on. Neither object keeps state
 * of its own: each answer is read afresh from the trial's manager, the map and the activities, so
 * it can change between two calls. The first kind ties a trial to one mission of the map, the
 * second asks its own manager whether the gate is passed.
 */
#include "activities/maps/TrialKind.h"

#include "activities/model/ActivityManager.h"
#include "activities/model/ActivitySandTableManager.h"
#include "activities/model/ActivityTrial2Manager.h"
#include "activities/model/ActivityTrialManager.h"
#include "activities/model/MapDispatchers.h"

namespace game {
namespace {

// The root is the first row whose PreId is 0, so a trial with a predecessor never carries the
// marker. Null when the activity has no rows or no such row.
const TrialColumns* RootTrial(const TrialManager& trials, int activityId) {
    const auto rows = trials.Rows(activityId);
    const auto root = std::ranges::find(rows, 0, &TrialColumns::PreId);
    return root == rows.end() ? nullptr : *root;
}

/// Each trial stands behind one mission of the map, or behind none.
class TrialBehindMission final : public TrialKind {
public:
    // The braces fill Names in the order of its fields: page, lockedKey, dungeon, feature. The two
    // strings share a type, so swapping them would still compile.
    TrialBehindMission()
        : TrialKind(
              {"Page_ActivityTrial_1", "UI_MISSION_NOT_OPEN", pb::DUNGEON_ACTIVITY_TRIAL, pb::ACTIVITY_SANDTABLE}) {}

    // Returns the derived type, so that the methods below can call GetActivityTrialMission without
    // a cast.
    ActivityTrialManager& Manager() const override { return ActivityTrialManager::Instance(); }

    // If the root's mission lies in area 3, area 3 gets the root and area 4 gets null.
    const TrialColumns* MarkerOn(int areaId, int activityId) const override {
        const auto* root = RootTrial(Manager(), activityId);
        return root && AreaOf(*root) == areaId ? root : nullptr;
    }
    // The area belongs to the mission at which the road starts, not to the trial, and is 0 when
    // that mission has no row.
    int AreaOf(const TrialColumns& trial) const override {
        const auto* gate = ActivitySandTableMissionCSVData::Instance().Lookup(RoadFrom(trial));
        return gate ? gate->AreaId : 0;
    }
    // Both the row and its SandTablePreId are dereferenced unchecked, so the trial must come from
    // this manager's table and have that column filled.
    int RoadFrom(const TrialColumns& trial) const override { return *Manager().Row(trial.ID)->SandTablePreId; }
    bool IsOpen(const TrialColumns& marker) const override {
        return ActivitySandTableManager::Instance().GetMaxPassActivitySandMission(RoadFrom(marker)) &&
               ActivityManager::Instance().Open(marker.ActivityId);
    }

    // A trial without a road only has to be held by the manager. One with a road must meet the
    // same conditions as for being lit.
    bool MayPlay(const TrialColumns& trial) const override {
        return RoadFrom(trial) == 0 ? Manager().GetActivityTrialMission(trial.ID) != nullptr : IsLit(trial);
    }
    bool IsLit(const TrialColumns& trial) const override {
        const auto* gate = ActivitySandTableManager::Instance().GetActivitySandMission(RoadFrom(trial));
        // A mission that is merely open does not light the trial; its status must have moved on
        // from there.
        return Manager().GetActivityTrialMission(trial.ID) && gate && gate->Status != pb::MISSION_STATUS_OPEN;
    }
    pb::AtkElement TeamElement(const TrialColumns&) const override { return pb::NONE; }
    void SendEnterFight(int groupId, int missionId, int index, int position) const override {
        ActivityTrialDispatcher::Instance().SendEnterFight(groupId, missionId, index, position);
    }
};

/// Each trial stands behind a number of missions of the map, and the marker is on all its areas.
class TrialBehindCount final : public TrialKind {
public:
    TrialBehindCount()
        : TrialKind({"Page_ActivityTrial_2", "UI_Activity_SandTable_3_Tips", pb::DUNGEON_ACTIVITY_TRIAL2,
                     pb::ACTIVITY_SANDTABLE_3}) {}

    ActivityTrial2Manager& Manager() const override { return ActivityTrial2Manager::Instance(); }

    // The area is ignored, so each area gets the same answer. The root counts only if its own row
    // has a LineCount of 1.
    const TrialColumns* MarkerOn(int, int activityId) const override {
        const auto* root = RootTrial(Manager(), activityId);
        return root && Manager().Row(root->ID)->LineCount == 1 ? root : nullptr;
    }
    int AreaOf(const TrialColumns&) const override { return 0; }
    int RoadFrom(const TrialColumns&) const override { return 0; }
    bool IsOpen(const TrialColumns& marker) const override {
        return Manager().TrailOpen() && ActivityManager::Instance().Open(marker.ActivityId);
    }

    bool MayPlay(const TrialColumns& trial) const override { return Manager().GateIsPassed(trial.ID); }
    bool IsLit(const TrialColumns& trial) const override { return MayPlay(trial); }
    pb::AtkElement TeamElement(const TrialColumns& trial) const override { return trial.GetAtkEle(); }
    void SendEnterFight(int groupId, int missionId, int index, int position) const override {
        ActivityTrial2Dispatcher::Instance().SendEnterFight(groupId, missionId, index, position);
    }
};

} // namespace

// Both objects are built once, on the first call, and live until the program ends, so callers may
// keep the pointer. They can't delete it, since the destructor of the base is protected.
const TrialKind* TrialKind::Of(pb::ActivityType type) {
    static const TrialBehindMission first;
    static const TrialBehindCount second;
    if (type == pb::ACTIVITY_TRIAL) return &first;
    return type == pb::ACTIVITY_TRIAL2 ? &second : nullptr;
}

} // namespace game
