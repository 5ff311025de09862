/*
 * Holds the bosses of each activity as the server reports them and judges from them, the table and
 * the map what the player may do. SetBosses lays down whole activities; OpenMissions and
 * UpdateActivityBossMission only write into activities that are already held, so they have no
 * effect before it. Lookups by boss go from its table row to the activity and from there to the
 * record.
 */
#include "activities/model/ActivityBossManger.h"

#include "activities/model/ActivityManager.h"
#include "activities/model/ActivitySandTableManager.h"
#include "activities/model/Records.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

const ActivityBossMissionCSVDataInfo* BossRow(int missionId) {
    return ActivityBossMissionCSVData::Instance().getInfoByID(missionId);
}

// Adds the boss or overwrites its whole record. The values follow the field order of
// ActivityBossMission, and three of them are plain ints, so reordering those fields would mix up
// the numbers without an error.
void PutBoss(ActivityBossInfo& info, const pb::MsgActivityBossMission& boss) {
    info.missions[boss.mission_id()] = {boss.mission_id(), boss.status(), boss.count(), boss.kill_num(), boss.hp()};
}

// Takes MissionId, the mission of the map, and not ID, which is the boss itself.
bool MapLeadsTo(const ActivityBossMissionCSVDataInfo& boss) {
    return ActivitySandTableManager::Instance().GetMaxPassActivitySandMission(boss.MissionId);
}

} // namespace

ActivityBossMission::operator Imission() const {
    // Without a row the mission simply has no cost.
    const auto* row = BossRow(MissionId);
    return {.MissionId = MissionId, .Status = Status, .consumes = row ? row->Tickets() : std::nullopt};
}

const ActivityBossInfo* ActivityBossManger::GetActivityBossInfo(int activityId) const {
    return records::Find(infos_, activityId);
}

const ActivityBossMission* ActivityBossManger::GetActivityBossMission(int missionId) const {
    const auto* row = BossRow(missionId);
    const auto* info = row ? GetActivityBossInfo(row->ActivityId) : nullptr;
    return info ? records::Find(info->missions, missionId) : nullptr;
}

// Returns a copy, so the result outlives later messages. With no record, a limit of 3 and an enemy
// of 5000 health, it gives 3 challenges and 5000 health; without an enemy row the health is 0.
ActivityBossMission ActivityBossManger::StateOf(const ActivityBossMissionCSVDataInfo& boss) const {
    if (const auto* held = GetActivityBossMission(boss.ID)) return *held;
    const auto* enemy = EnemyCSVData::Instance().getInfoByID(boss.BossId);
    return {.MissionId = boss.ID, .ChallengeCount = boss.ChanlengeCount, .CurBossHp = enemy ? enemy->MaxHP : 0};
}

bool ActivityBossManger::IsReached(const ActivityBossMissionCSVDataInfo& boss) const {
    return GetActivityBossMission(boss.ID) && MapLeadsTo(boss);
}

bool ActivityBossManger::CanOpen(const ActivityBossMissionCSVDataInfo& boss) const {
    if (!MapLeadsTo(boss) || !ActivityManager::Instance().Open(boss.ActivityId)) return false;
    // A PreId of 0 marks a boss with no predecessor. Otherwise the one before must be both held
    // and finished, so a missing record blocks this boss too.
    if (!boss.PreId) return true;
    const auto* before = GetActivityBossMission(boss.PreId);
    return before && before->Status == pb::MISSION_STATUS_FINISH;
}

bool ActivityBossManger::HasChallengeLeft(const ActivityBossMissionCSVDataInfo& boss) const {
    // A limit of 0 means no limit, whatever the record says. With a limit of 3, a boss without a
    // record has 3 left and passes, while a held one with a count of 0 fails.
    return !boss.ChanlengeCount || StateOf(boss).ChallengeCount > 0;
}

void ActivityBossManger::SetBosses(const pb::S2CNotifyActivityBossInfo& push) {
    for (const auto& message : push.bosses()) {
        // The entry is emptied first, so bosses that the message leaves out disappear. Activities
        // that it doesn't name stay as they are.
        auto& info = infos_[message.activity_id()] = {message.activity_id(), {}};
        for (const auto& boss : message.mission())
            if (BossRow(boss.mission_id())) PutBoss(info, boss);
    }
}

void ActivityBossManger::OpenMissions(const pb::S2CNotifyActivityBossMissionOpen& push) {
    // An activity that is not held is not created here; its boss is passed over.
    for (const auto& boss : push.mission())
        if (auto* info = records::Named(InfoOfMission(boss.mission_id()), "activity of the boss", boss.mission_id()))
            PutBoss(*info, boss);
}

void ActivityBossManger::UpdateActivityBossMission(const pb::S2CNotifyActivityBossMissionChange& push) {
    for (const auto& boss : push.mission()) {
        const int id = boss.mission_id();
        // A held boss has a row and a held activity, since that is how it was found, so
        // InfoOfMission can't return null here.
        if (records::Named(GetActivityBossMission(id), "activity boss", id)) PutBoss(*InfoOfMission(id), boss);
    }
    // Sent once after the loop, so listeners see all changes of the message together.
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_ACTIVITY_BOSS_STATUS_CHANGE);
}

ActivityBossInfo* ActivityBossManger::InfoOfMission(int missionId) {
    const auto* row = BossRow(missionId);
    return row ? records::Find(infos_, row->ActivityId) : nullptr;
}

} // namespace game
