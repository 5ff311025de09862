/*
 * Builds the team that enters a fight from a stored group. Place keeps the members in order, and
 * the overloads of LineupOf differ in whether gaps are tolerated or refused.
 */
#include "server/services/Lineup.h"

#include "server/Handler.h"

namespace server {

int Lineup::Power() const {
    int power = role.power();
    for (const auto& [position, card, attributes] : members)
        power += PowerOf(card, attributes, roleAttributes, LeaderGives::Attack);
    return power;
}

void Lineup::Place(Member member) {
    // Each position holds one member, so a newcomer replaces the old one. The list stays sorted,
    // as lower_bound requires.
    std::erase_if(members, [&](const Member& other) { return other.position == member.position; });
    members.insert(std::ranges::lower_bound(members, member.position, {}, &Member::position), std::move(member));
}

Lineup LineupOf(Player& player, const pb::MsgGroupInfo& team) {
    Lineup lineup;
    if (const auto* role = FindRole(player, team.role_id())) {
        lineup.role = *role;
        lineup.roleAttributes = AttributesOf(player, *role);
    }
    for (const auto& place : team.card_id())
        if (const auto* card = FindCard(player, place.card_id()))
            lineup.Place({place.index(), *card, AttributesOf(player, *card)});
    return lineup;
}

Lineup LineupOf(Player& player, int groupId, int noTeam, int noCard, int noRole) {
    // The checks run in this order, so a group without cards and role is refused with noCard.
    auto lineup = LineupOf(player, Need(FindTeam(player, groupId), noTeam));
    Require(!lineup.members.empty(), noCard);
    Require(lineup.HasRole(), noRole);
    return lineup;
}

Lineup DefaultLineup(Player& player) {
    const auto* team = FindTeam(player, Teams(player).default_group_id());
    return team ? LineupOf(player, *team) : Lineup();
}

} // namespace server
