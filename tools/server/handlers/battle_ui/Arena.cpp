#include "proto/arena.pb.h"
#include "proto/arena_lineup.pb.h"
#include "server/Handler.h"
#include "server/services/People.h"

namespace server {
namespace {

void RenewChallenges(Player& player) {
    auto& arena = player.Get<pb::S2CNotifyBCInit>();
    arena.set_chanlenge_count(Setting("RECOVER_CHANLLENGE_MAX_COUNT"));
    arena.set_buy_count(0);
}

void StartArena(Player& player) {
    auto& arena = player.Get<pb::S2CNotifyBCInit>();
    arena.set_season(1);
    arena.set_rank(static_cast<int>(MadeUpPeople().size()) + 1);
    RenewChallenges(player);
    player.Get<pb::S2CNotifySinglePvpGroupInit>();
}

void AdvanceArena(Player& player) {
    player.Get<pb::S2CNotifyBCInit>().set_rank(5);
    player.Get<pb::S2CNotifyBCInit>().set_score(240);
    auto& lineup = player.Get<pb::S2CNotifySinglePvpGroupInit>();
    const auto team = DefaultLineup(player);
    lineup.set_role_id(team.role.uid());
    constexpr int kLines = 3, kPlaces = 6;
    for (int index = 0; index < kLines; ++index) lineup.add_lines()->set_index(index);
    for (const auto& member : team.members)
        lineup.mutable_lines((member.position - 1) % kLines)->add_card_id(member.card.uid());
    for (auto& line : *lineup.mutable_lines()) line.mutable_card_id()->Resize(kPlaces, 0);
}

const Feature kArena([](Rules& rules) {
    rules.Newcomer(StartArena);
    rules.Veteran(AdvanceArena);
    rules.NewDay(RenewChallenges);
});

} // namespace
} // namespace server
