/*
 * Starts a fight by command, and settles, gives up or drops the running one on the client's word
 * or at log-in.
 */
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "tables/fights/Stage.h"

namespace server {
namespace {

// An unknown stage or a default team without a role starts nothing, and no error is sent.
void FightStage(Player& player, const Rules::Numbers& numbers) {
    Fight fight;
    fight.stageId = numbers[0];
    fight.team = DefaultLineup(player);
    if (FindRow<StageCSVData>(fight.stageId) && fight.team.HasRole()) BeginFight(player, std::move(fight));
}

// The notice is pushed back as well, once the fight has been given up.
void LeaveFight(Player& player, const pb::C2SNotifyExitBattle&) {
    GiveUpFight(player);
    player.Push<pb::S2CNotifyExitBattle>();
}

/// The server may have been started anew since the fight began.
void DropForgottenFight(Player& player) {
    if (!player.fight) DropFight(player);
}

const Feature kFighting([](Rules& rules) {
    rules.Hear(SettleFight);
    rules.Hear(LeaveFight);
    rules.Hear([](Player& player, const pb::C2SNotifyRoleNotInFight&) { DropFight(player); });
    rules.LogIn(DropForgottenFight);
    rules.Command("fight STAGE", FightStage);
});

} // namespace
} // namespace server
