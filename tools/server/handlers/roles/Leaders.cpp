/*
 * Gives a new player role 1, then takes a veteran further: role 2 joins, and the role of kind 1
 * puts on equipment the player already owns. The veteran step uses that role without a check, so
 * it must have been added before.
 */
#include "server/Handler.h"
#include "server/services/Attributes.h"
#include "tables/items/Equip.h"
#include "tables/roles/Role.h"

namespace server {
namespace {

/// The first leader wears the plain equipment. The last one is still to be won.
void AdvanceLeaders(Player& player) {
    AddRole(player, 2);
    auto& leader = *FindRoleOfKind(player, 1);
    for (const auto& piece : Rows<EquipCSVData>()) {
        const auto part = static_cast<pb::EquipPart>(piece.EquipPart);
        auto* item = FindItemOfKind(player, piece.ID);
        // Rows come in table order, so the first owned piece without a suit takes its part and
        // later ones for that part are passed over.
        if (!item || piece.SuitId != 0 || Find(leader.mutable_part(), &pb::MsgRolePart::part, part)) continue;
        // The link is kept on both sides: the item names its wearer, and the part below names the
        // item.
        item->mutable_equip()->set_role_id(leader.uid());
        auto& worn = *leader.add_part();
        worn.set_part(part);
        worn.set_equip_id(item->uid());
    }
    AddRoleLiking(player, leader, Row<RoleLevelAttributeCSVData>(CompositeKey(1, 2)).Exp);
}

const Feature kLeaders([](Rules& rules) {
    rules.Newcomer([](Player& player) { AddRole(player, 1); }, Rules::Early);
    rules.Veteran(AdvanceLeaders, Rules::Early);
});

} // namespace
} // namespace server
