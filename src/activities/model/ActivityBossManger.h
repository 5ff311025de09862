#pragma once
#include <map>

#include "framework/base/DataModel.h"
#include "proto/activity_boss.pb.h"
#include "tables/missions/ActivityMission.h"

namespace game {

/// The player's state of one boss.
struct ActivityBossMission {
    int MissionId{};
    pb::MissionStatus Status{};
    int ChallengeCount{}; // the challenges that are left
    int KillNum{};
    int CurBossHp{};

    /// Describes the boss as a mission whose cost are the tickets of its row. Bosses have no stars.
    operator Imission() const;
};

struct ActivityBossInfo {
    int ActivityId{};
    std::map<int, ActivityBossMission> missions;
};

/// The bosses of the second event map.
class ActivityBossManger final : public DataModel<ActivityBossManger> {
public:
    /// The boss that the player opened last, to come back to after a fight. Set by the pages.
    const ActivityBossMissionCSVDataInfo* mSelectMissionDataInfo = nullptr;

    const ActivityBossInfo* GetActivityBossInfo(int activityId) const;
    const ActivityBossMission* GetActivityBossMission(int missionId) const;
    /// Returns the held record, or else one with full health and all challenges of the row.
    ActivityBossMission StateOf(const ActivityBossMissionCSVDataInfo& boss) const;
    /// Tells whether the boss is held and its mission of the map is finished. Otherwise its icon is grey.
    bool IsReached(const ActivityBossMissionCSVDataInfo& boss) const;
    /// Tells whether its page may open: the activity is open, and its mission of the map and the boss before it are
    /// finished.
    bool CanOpen(const ActivityBossMissionCSVDataInfo& boss) const;
    /// Returns true for any boss without a limit.
    bool HasChallengeLeft(const ActivityBossMissionCSVDataInfo& boss) const;

    // Called by the dispatcher.
    /// Replaces the named activities. Posts no event, and neither does OpenMissions.
    void SetBosses(const pb::S2CNotifyActivityBossInfo& push);
    void OpenMissions(const pb::S2CNotifyActivityBossMissionOpen& push);
    /// Posts NOTICE_ACTIVITY_BOSS_STATUS_CHANGE.
    void UpdateActivityBossMission(const pb::S2CNotifyActivityBossMissionChange& push);

private:
    ActivityBossInfo* InfoOfMission(int missionId);

    std::map<int, ActivityBossInfo> infos_;
};

} // namespace game
