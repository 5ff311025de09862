#pragma once
#include <functional>

#include "proto/battle.pb.h"
#include "server/services/Economy.h"
#include "server/services/Lineup.h"
#include "tables/core/CellText.h"

/// Fights against the stages of the tables. The server sets one up, the client plays it, and the server believes the
/// result. It remembers for every mission whether it was won and which stars it has earned.
namespace server {

/// How a fight has ended.
struct FightOutcome {
    bool won = false, firstWin = false;
    /// The ids of the star conditions that were met in this or an earlier fight.
    Ints stars;
    pb::MsgBattleRecord record;
};

struct Fight {
    pb::DungeonType dungeon = pb::DUNGEON_DEFAULT;
    int missionId = 0, stageId = 0;
    Lineup team;
    std::optional<Resource> firstReward, fixedReward;
    Ints starConditions;
    std::vector<std::optional<Resource>> starRewards;
    /// Is called after a win or a loss, when the rewards are given, but not when the player leaves. It opens what
    /// comes next, and may add to the result page. It must capture by value.
    std::function<void(Player&, const FightOutcome&, pb::S2CNotifyBalance&)> onSettled;
};

/// The fight of a row of any table of missions, with the rewards and stars that this table has.
Fight FightOf(pb::DungeonType dungeon, const auto& mission, Lineup team = {}) {
    Fight fight;
    fight.dungeon = dungeon;
    fight.missionId = mission.ID;
    fight.stageId = mission.StageId;
    fight.team = std::move(team);
    if constexpr (requires { mission.FirstReward; }) fight.firstReward = *mission.FirstReward;
    if constexpr (requires { mission.FixedReward; }) fight.fixedReward = *mission.FixedReward;
    if constexpr (requires { mission.StarCondition; }) {
        fight.starConditions = *mission.StarCondition;
        fight.starRewards = *mission.StarReward;
    }
    return fight;
}

/// Begins the fight in place of any other. The caller has taken its cost before. Returns the push that follows the
/// response, so that the caller can still change it: the health that is left, or buffs.
pb::S2CNotifyPveBattleInit& BeginFight(Player& player, Fight fight);
/// Ends a fight that the player has given up. Its cost is lost.
void GiveUpFight(Player& player);
/// Ends a fight that the client has lost, for example with its connection. Without a result its cost is given back.
void DropFight(Player& player);
/// Gives the rewards of the running fight and pushes the result page. A result that comes again gets the same page.
void SettleFight(Player& player, const pb::C2SNotifyBattleResult& result);
/// Settles a fight as won with all stars, without playing it or pushing its result page: for sweeps, for missions that
/// are only a story, and for the veteran's past.
pb::S2CNotifyBalance WinAtOnce(Player& player, const Fight& fight);

bool HasWon(const Player& player, pb::DungeonType dungeon, int missionId);
/// Makes the next win of this mission its first once more, and its stars earn their rewards again.
void ForgetWins(Player& player, const Fight& fight);
/// Whether the player is in a fight that has no result yet.
bool IsFighting(const Player& player);
/// Tells a client that logs in whether the server waits for a result, or has one that may not have arrived.
pb::S2CNotifyRoleInFight FightState(const Player& player);

/// What the client is sent for this stage and team.
pb::S2CNotifyPveBattleInit BattleInitOf(int stageId, const Lineup& team);
/// Whether a fight that was won fulfils a row of SandTableStarCondition.
bool EarnsStar(int conditionId, const Lineup& team, const pb::MsgBattleRecord& record);

} // namespace server
