#include "server/Handler.h"
#include "server/services/Fights.h"
#include "tables/fights/Stage.h"

namespace server {
namespace {

void FightStage(Player& player, const Rules::Numbers& numbers) {
    Fight fight;
    fight.stageId = numbers[0];
    fight.team = DefaultLineup(player);
    if (FindRow<StageCSVData>(fight.stageId) && fight.team.HasRole()) BeginFight(player, std::move(fight));
}

void LeaveFight(Player& player, const pb::C2SNotifyExitBattle&) {
    player.fight = nullptr;
    player.Push<pb::S2CNotifyExitBattle>();
}

const Feature kFighting([](Rules& rules) {
    rules.Hear(SettleFight);
    rules.Hear(LeaveFight);
    rules.Hear([](Player& player, const pb::C2SNotifyRoleNotInFight&) { player.fight = nullptr; });
    rules.Command("fight STAGE", FightStage);
});

} // namespace
} // namespace server
