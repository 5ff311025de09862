#pragma once
#include <map>
#include <set>

#include "framework/base/DataModel.h"
#include "proto/sand_table.pb.h"
#include "tables/Descriptions.h"

namespace game {

/// A mission of the chapter map that the player has unlocked.
struct SandTableMission {
    int MissionId = 0;
    /// The rows of SandTableStarCondition that it has met, as the server judges them.
    std::set<int> CompleteCondition{};
    int Star = 0;
    pb::MissionStatus Status{};

    /// Adds the cost and the star rewards of its row.
    operator Imission() const;
};

/// An area (a chapter at one difficulty) that the player has unlocked.
struct SandTableArea {
    int AreaId = 0;
    int Star = 0;
    /// The star thresholds whose reward has been claimed.
    std::set<int> FinishStar;

    bool CanClaim(int threshold) const { return Star >= threshold && !FinishStar.contains(threshold); }
};

/// Returns the area in which a mission lies, or 0 when the mission or its area has no row.
int AreaOfMission(int missionId);

/// The player's progress on the chapter map, and the mission on which the map centres when it opens.
///
/// Posts on the scene bus, without payload:
///  - "SAND_TABLE_MISSION_CHANGE": missions were unlocked, or one has changed.
///  - "SANDTABLE_AREA_STAR_CHANGE": an area has another number of stars.
///  - "SandtableAreaStarChange": a star reward was claimed.
///  - "SANDTABLE_AREA_STAR_REWARD_RECEIVE": follows that, after the reward has been handed to the reward window.
class SandTableManager final : public DataModel<SandTableManager> {
public:
    /// The missions at the front of the player's progress.
    std::vector<int> CurMissionId;
    /// The mission of the last fight, or the first current one when there has been no fight yet.
    int LastFightMissionId = 0;
    /// The mission that the player has tapped on the map, or 0. The pages set it, and clear it when he confirms a team.
    int CurSelectMissionId = 0;
    /// The mission that was unlocked last. It is 0 after a fight was entered, so it says nothing about progress.
    int UnLockMission = 0;
    /// The mission on which a jump wants the map centred. The caller sets it, and clears it in the next frame.
    int JumpMission = 0;
    /// Set when missions are unlocked, and cleared by the map when it places the player's figure.
    bool HaveNewMission = false;
    /// Makes the map centre on an event or hidden mission when it next opens. Cleared by the map.
    bool IsLocationEnentOrHideMission = false;

    // Both return null for what is still locked. A reconnect replaces the records, so keep the id.
    const SandTableMission* GetMission(int missionId) const;
    const SandTableArea* GetArea(int areaId) const;

    /// Tells whether the first area of a difficulty is unlocked.
    bool UnlockHardModel(pb::MissionDifficultyType diffType) const;
    /// Tells whether the player has reached the last mission of an area. Features that wait for a chapter ask this.
    bool ChapterPassed(int areaId) const;

    /// Tells whether a star reward of the area can be claimed.
    bool AreaStarFinish(int areaId) const;
    /// Returns the areas of a difficulty in which a star reward can be claimed. The list is empty while the difficulty
    /// is locked.
    std::set<int> DiffStarFinish(pb::MissionDifficultyType type) const;
    bool HasCanReciveStarRewards() const;

    /// Returns the highest unlocked mission of an area, or 0.
    int FindCurrentMission(int areaId) const;
    /// Returns the mission of the last fight if it lies in the area, else the highest unlocked one.
    int GetBestMission(int areaId) const;
    /// Returns the area of the first current mission of a difficulty. When it is 0, take the first area of that
    /// difficulty.
    int GetNewsetArea(pb::MissionDifficultyType diffType) const;
    /// Counts the missions of a difficulty that have met at least `starCount` conditions.
    int GetThreeStarsCount(pb::MissionDifficultyType diffType, int starCount) const;

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifySandTableInit_init(const pb::S2CNotifySandTableInit& push);
    void S2CNotifySandTableOpen_open(const pb::S2CNotifySandTableOpen& push);
    void S2CNotifySandTableCondition_open(const pb::S2CNotifySandTableCondition& push);
    void S2CNotifySandTableAreaOpen_open(const pb::S2CNotifySandTableAreaOpen& push);
    void S2CNotifySandTableAreaStarChange_change(const pb::S2CNotifySandTableAreaStarChange& push);
    void S2CNotifySandTableMissionStarChange_change(const pb::S2CNotifySandTableMissionStarChange& push);
    void S2CNotifySandMissionChange_change(const pb::S2CNotifySandMissionChange& push);
    void RecevReceiveSandTableStarReward(const pb::ResReceiveSandTableStarReward& answer);

private:
    void AddArea(const pb::SandTableAreaStruct& record);
    void AddMission(const pb::MsgSandTableMission& record);
    /// Tells whether the mission is held.
    bool ChangeMission(const pb::MsgSandTableMission& record);

    std::map<int, SandTableMission> missions_;
    std::map<int, SandTableArea> areas_;
};

} // namespace game
