/*
 * Sets up the player's teams and answers requests to change or rename them. StartTeams creates the
 * groups that need no payment and fills the first; AdvanceTeams refills the first and fills the
 * second. Both go through FillTeam, which works with table ids, while SetTeam receives the ids of
 * the player's own roles and cards.
 */
#include <set>

#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/system/Player.h"

namespace server {
namespace {

constexpr int kTeamPositions = 6, kLongestTeamName = 4;

// The team, the role and all the cards must already be the player's, as the lookups are used
// unchecked. Table ids go in, uids are stored.
void FillTeam(Player& player, int groupId, int roleId, const Ints& cardIds) {
    auto& team = *FindTeam(player, groupId);
    team.set_role_id(FindRoleOfKind(player, roleId)->uid());
    team.clear_card_id();
    for (const int id : cardIds) {
        auto& place = *team.add_card_id();
        // The entry is already added when the size is read, so positions run from 1: the first
        // card gets 1, the fourth gets 4.
        place.set_index(team.card_id_size());
        place.set_card_id(FindCardOfKind(player, id)->uid());
    }
}

void StartTeams(Player& player) {
    for (const auto& row : Rows<GroupCSVData>())
        if (!row.Pay) Teams(player).add_group()->set_group_id(row.ID);
    Teams(player).set_default_group_id(1);
    FillTeam(player, 1, 1, {1001, 1002, 1003, 1004});
}

void AdvanceTeams(Player& player) {
    FillTeam(player, 1, 1, {1017, 1018, 1019, 1013, 1015, 1016});
    // Role 2 comes from AdvanceLeaders, which therefore has to run before this.
    FillTeam(player, 2, 2, {1009, 1010, 1011, 1014, 1008});
}

void SetTeam(Player& player, const pb::ReqSetGroup& request, pb::ResSetGroup& response) {
    const auto& wanted = request.group();
    auto& team = Need(FindTeam(player, wanted.group_id()), response.GROUP_NOT_EXSIT);
    Require(wanted.role_id() == 0 || FindRole(player, wanted.role_id()), response.GROUP_ROLE_NOT_EXSIT);
    team.set_role_id(wanted.role_id());
    team.clear_card_id();

    std::set<int> positions, kinds;
    for (const auto& place : wanted.card_id()) {
        Require(place.index() >= 1 && place.index() <= kTeamPositions, response.GROUP_CARD_MAX_NUM);
        Require(positions.insert(place.index()).second, response.GROUP_CARD_REPEAT);
        // An empty place still uses up its position, but is not stored.
        if (place.card_id() == 0) continue;
        const int kind = Need(FindCard(player, place.card_id()), response.GROUP_CARD_NOT_EXSIT).def_id();
        Require(Row<CardCSVData>(kind).CardType == pb::CARD_TYPE_NOMARL, response.MATERIAL_CARD_CANNOT_GROUP);
        // The set holds kinds and not uids, so two separate copies of one card are refused as
        // well.
        Require(kinds.insert(kind).second, response.CARD_CONF_CANNOT_REPEAT);
        *team.add_card_id() = place;
    }
    *response.mutable_group() = team;
}

void RenameTeam(Player& player, const pb::ReqEditGroupName& request, pb::ResEditGroupName& response) {
    auto& team = Need(FindTeam(player, request.group_id()), response.GROUP_NOT_OPEN);
    Require(!request.name().empty(), response.NAME_ERROR);
    Require(engine::utf8::Count(request.name()) <= kLongestTeamName, response.NAME_TOO_LONG);
    team.set_group_name(request.name());
    response.set_group_id(team.group_id());
    response.set_name(request.name());
}

const Feature kTeams([](Rules& rules) {
    rules.Newcomer(StartTeams, Rules::Early);
    rules.Veteran(AdvanceTeams, Rules::Early);
    rules.Answer(SetTeam);
    rules.Answer(RenameTeam);
});

} // namespace
} // namespace server
