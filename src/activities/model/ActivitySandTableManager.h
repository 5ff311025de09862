#pragma once
#include <map>
#include <vector>

#include "activities/model/ActivityMission.h"
#include "framework/base/DataModel.h"
#include "proto/activity_sand_table.pb.h"

namespace game {

using ActivitySandTableMission = ActivityMission;

/// The progress in one opened area.
struct ActivitySandAreaStruct {
    int AreaId{};
    int TotalStar{};
    std::vector<int> FinishStar; // the thresholds whose rewards were received: numbers of stars, not indices

    bool Received(int threshold) const;
};

/// The progress on the map of one activity. The markers are mission ids, 0 for none.
struct ActivitySandTable {
    int ActivityId{};
    std::map<int, ActivitySandTableMission> missions; // the opened ones
    std::map<int, ActivitySandAreaStruct> AreaStar;   // the opened areas
    std::vector<int> CurMissionId;                    // the front; the newest mission is the last
    int LastFightMissionId{};                         // at first the start of the front
    int UnLockMission{};                              // the one opened last; 0 after a fight was asked for

    // Set by the pages.
    int CurSelectMissionId{}; // the one tapped last
    int JumpMission{};        // where a jump wants the leader to stand
    bool HaveNewMission{};    // set when a mission opens; the map clears it when it has placed the leader
};

/// The player's progress on the event maps. A mission belongs to the activity that the row of its area names.
class ActivitySandTableManager final : public DataModel<ActivitySandTableManager> {
public:
    ActivitySandTable* GetActivitySandTable(int activityId);
    ActivitySandTable* GetActivitySandTableFromAarea(int areaId);
    ActivitySandTable* GetActivitySandTableOfMission(int missionId);
    /// Returns null for an area that is not open.
    const ActivitySandAreaStruct* GetActivitySandArea(int areaId) const;
    /// Returns null for 0 and for a mission that is not open.
    const ActivitySandTableMission* GetActivitySandMission(int missionId) const;
    /// Returns the mission only when it is finished, and otherwise null.
    const ActivitySandTableMission* GetMaxPassActivitySandMission(int missionId) const;
    /// Returns the highest opened mission id of the area, or 0.
    int GetMaxMission(int areaId) const;
    /// Returns the area of the first mission of the front that has this difficulty, else that of its last mission, else
    /// 0.
    int GetNewsetArea(int activityId, pb::MissionDifficultyType diffType) const;
    /// Tells whether a star reward of the area is reached and not yet received.
    bool AreaStarFinish(int areaId) const;

    // Called by the dispatcher.
    /// Replaces the named activities, markers included. Posts no event.
    void SetTables(const pb::S2CNotifyActivitySandtableInfo& push);
    /// The new missions take the place of the one fought last in the front. Posts no event.
    void OpenMissions(const pb::S2CNotifyActivitySandOpen& push);
    /// Posts NOTICE_ACTIVITY_SAND_AREA_ADD.
    void OpenArea(const pb::S2CNotifyActivitySandAreaOpen& push);
    /// Posts NOTICE_ACTIVITY_SAND_AREA_STAR_CHANGE.
    void SetAreaStars(const pb::S2CNotifyActivitySandAreaStarChange& push);
    /// The dispatcher then posts NOTICE_ACTIVITY_SAND_MISSION_STAR_CHANGE or ..._STATUS_CHANGE.
    void updateActivitySandTableMission(const pb::MsgActivitySandMission& mission);
    /// Posts Activity_SandtableAreaStarChange, shows the reward, and posts
    /// NOTICE_ACTIVITY_SAND_AREA_STAR_RECEIVE_REWARD. Each event is followed by its twin for the boss map.
    void ReceiveStarReward(const pb::ResReceiveActivitySandStarReward& answer);
    /// Moves the markers to the mission for which a fight was asked.
    void MarkFought(int missionId);

private:
    const ActivitySandTable* TableOfArea(int areaId) const;
    const ActivitySandTable* TableOfMission(int missionId) const;
    ActivitySandAreaStruct* AreaToChange(int areaId);

    std::map<int, ActivitySandTable> tables_;
};

} // namespace game
