#pragma once
#include "framework/base/DataModel.h"
#include "missions/model/DungeonMissions.h"
#include "proto/daily_missions.pb.h"

namespace game {

/// The unlocked missions of the daily dungeon, and the one that its page preselects. It posts no events.
class DailyDungeonManager final : public DataModel<DailyDungeonManager>, public DungeonMissions<DailyMission> {
public:
    /// The kind that is shown: a `Type` of the DailyMission table. Set by the page and by jumps.
    int curDailyMissonType = 1;
    /// The mission that was last chosen for a fight. Whoever changes the kind sets it to 0.
    int curSelectMissonID = 0;

    /// Returns the mission to preselect in the current kind: the last choice, unless a new mission was unlocked since.
    /// Otherwise it is the first that isn't cleared, or the last of the kind.
    int GetCurTypeMaxMission();
    /// Returns the highest id that the table has for a kind, or 0.
    static int GetMaxMissId(int type);
    /// Tells whether a mission of the current kind was unlocked since the last fight. If none was, it forgets the new
    /// missions of the other kinds.
    bool OpenNewMission();

    /// `type` is the kind, for which the team is remembered. `index` and `position` are those of the assist card, or
    /// -1.
    void SendEnterFightDailyMission(int groupId, int missionId, int type, int index, int position);

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyDailyDungeonInit_init(const pb::S2CNotifyDailyDungeonInit& push);
    void S2CNotifyDailyMissionOpen_add(const pb::S2CNotifyDailyMissionOpen& push);
    void S2CNotifyDailyMissionChange_add(const pb::S2CNotifyDailyMissionChange& push);

private:
    bool IsOfCurrentType(int missionId) const;

    /// Unlocked since the last request for a fight.
    std::vector<int> newMissionIds_;
};

} // namespace game
