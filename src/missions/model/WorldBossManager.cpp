/*
 * Copies what the server says about the boss and its ranking into the public fields. After a
 * change or a fetched answer the fields are set first and the event is posted last, so listeners
 * read the new state.
 */
#include "missions/model/WorldBossManager.h"

#include "framework/base/EventManager.h"

namespace game {

void WorldBossManager::InitWorldBoss(const pb::S2CNotifyWorldBossInit& push) {
    ranks.clear();
    ranksAge.Expire();
    MissionId = push.mission_id();
    Status = push.status();
    Open = push.open();
    SystemOpen = push.system_open();
    Cross = push.cross();
}

void WorldBossManager::UpdateWorldBossStatus(const pb::S2CNotifyWorldBossChange& push) {
    Open = push.open();
    ranksAge.Expire();
    // A closing push leaves the mission, the status and the ranking as they were.
    if (Open) {
        MissionId = push.mission_id();
        Status = push.status();
        ranks.clear();
        mineRank.reset();
    }
    EventManager::Instance().PostNotification(SharedEventMsg::WORLD_BOSS_CHANGE);
}

void WorldBossManager::FlushRank(const pb::ResWorldBossRank& answer) {
    const pb::MsgWorldBossRankList& list = answer.rank();
    ranks.assign(list.ranks().begin(), list.ranks().end());
    // An answer without an own entry clears the old one, so no outdated rank stays behind.
    mineRank = list.has_mine() ? std::optional(list.mine()) : std::nullopt;
    ranksAge.Answered();
    EventManager::Instance().PostNotification(SharedEventMsg::WORLD_BOSS_RANK_FLUSH);
}

void WorldBossManager::UpdateWorldBossRankLith(const pb::ResWorldBossPlayerRankLith& answer) {
    RankLith.emplace(answer.liths().begin(), answer.liths().end());
    EventManager::Instance().PostNotification(SharedEventMsg::WORLD_BOSS_RANK_LITH);
}

} // namespace game
