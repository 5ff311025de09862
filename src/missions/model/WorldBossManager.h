#pragma once
#include <optional>
#include <vector>

#include "framework/base/DataModel.h"
#include "framework/util/Freshness.h"
#include "proto/world_boss.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The boss that the server opens and closes for all players at once, and its ranking. Ranks count from 0, and -1 is
/// not ranked.
///
/// Posts on the scene bus, without payload:
///  - "WORLD_BOSS_CHANGE": the boss was opened or closed.
///  - "WORLD_BOSS_RANK_FLUSH": `ranks` and `mineRank` were fetched.
///  - "WORLD_BOSS_RANK_LITH": `RankLith` was fetched.
class WorldBossManager final : public DataModel<WorldBossManager> {
public:
    /// Tells when the ranking must be fetched again.
    Freshness ranksAge{2 * MiscUtil::MILLIS_PER_MINUTE};
    /// The ranking as it was last fetched. Both are dropped when the boss opens anew.
    std::vector<pb::MsgWorldBossRank> ranks;
    std::optional<pb::MsgMineWorldBossRank> mineRank;
    /// The best players, for the portrait page. It is empty until they have been fetched.
    std::optional<std::vector<pb::MsgWorldBossPlayerLith>> RankLith;

    /// The current row of the WorldBossMission table. Its status is FINISH once the player has cleared it.
    int MissionId = 0;
    pb::MissionStatus Status{};
    /// The boss can be fought now.
    bool Open = false;
    bool SystemOpen = false, Cross = false;

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void InitWorldBoss(const pb::S2CNotifyWorldBossInit& push);
    void UpdateWorldBossStatus(const pb::S2CNotifyWorldBossChange& push);
    void FlushRank(const pb::ResWorldBossRank& answer);
    void UpdateWorldBossRankLith(const pb::ResWorldBossPlayerRankLith& answer);
};

} // namespace game
