#pragma once
#include "framework/base/DataModel.h"
#include "missions/model/DungeonMissions.h"
#include "proto/exp_missions.pb.h"

namespace game {

/// The unlocked missions of the experience dungeon, and the one that its page preselects. It posts no events.
class ExpDungeonManager final : public DataModel<ExpDungeonManager>, public DungeonMissions<ExpMission> {
public:
    /// The mission whose fight the player last started, or 0. Set by the page.
    int curSelectMissonID = 0;

    /// Returns the first mission that isn't cleared, or else the highest cleared one, or 0.
    int maxMissionId() const;
    /// Returns the mission to preselect: the last choice, unless a new mission was unlocked since.
    int GetCurTypeMaxMission() const;
    /// Tells whether a mission was unlocked since the last request for a fight.
    bool OpenNewMission() const { return openedNewMission_; }

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyExpDungeonInit_init(const pb::S2CNotifyExpDungeonInit& push);
    void S2CNotifyExpMissionOpen_add(const pb::S2CNotifyExpMissionOpen& push);
    void S2CNotifyExpMissionChange_add(const pb::S2CNotifyExpMissionChange& push);
    void ForgetNewMissions() { openedNewMission_ = false; }

private:
    bool openedNewMission_ = false;
};

} // namespace game
