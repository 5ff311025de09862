#include "proto/assist.pb.h"
#include "server/Handler.h"
#include "tables/system/Player.h"

namespace server {
namespace {

void FillTeam(Player& player, int groupId, int roleId, const Ints& cardIds) {
    auto& team = *FindTeam(player, groupId);
    team.set_role_id(FindRoleOfKind(player, roleId)->uid());
    team.clear_card_id();
    for (const int id : cardIds) {
        auto& place = *team.add_card_id();
        place.set_index(team.card_id_size());
        place.set_card_id(FindCardOfKind(player, id)->uid());
    }
}

void StartTeams(Player& player) {
    for (const auto& row : Rows<GroupCSVData>())
        if (!row.Pay) Teams(player).add_group()->set_group_id(row.ID);
    Teams(player).set_default_group_id(1);
    FillTeam(player, 1, 1, {1001, 1002, 1003, 1004});
    player.Get<pb::S2CNotifyAssistFightInit>();
}

void AdvanceTeams(Player& player) {
    FillTeam(player, 1, 1, {1017, 1018, 1019, 1013, 1015, 1016});
    FillTeam(player, 2, 2, {1009, 1010, 1011, 1014, 1008});
    player.Get<pb::S2CNotifyAssistFightInit>().add_card_uid(FindCardOfKind(player, 1017)->uid());
}

const Feature kTeams([](Rules& rules) {
    rules.Newcomer(StartTeams, Rules::Early);
    rules.Veteran(AdvanceTeams, Rules::Early);
});

} // namespace
} // namespace server
