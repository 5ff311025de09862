/*
 * Lets roles wear and take off equipment, and lets players lock, strengthen and forge it. A worn
 * piece is linked from both sides: the item holds the uid of the role, and the role lists the uid
 * of the item under its part. WearEquip and UnloadEquip both go through TakeOffPiece to undo this
 * link, and then have the power of the role worked out again. Strengthening a worn piece updates
 * that power as well.
 */
#include "proto/equipment.pb.h"
#include "server/Handler.h"
#include "server/services/Attributes.h"
#include "tables/items/Item.h"
#include "tables/items/Strengthening.h"

namespace server {
namespace {

// An item that exists but is no equipment gets the same code as one that is missing.
pb::MsgItemInfo& NeedPiece(Player& player, std::int64_t uid, int code) {
    auto& item = Need(FindItem(player, uid), code);
    Require(item.has_equip(), code);
    return item;
}

/// Returns the uid of the piece that was worn there, or 0. The client learns of it from the response.
std::int64_t TakeOffPiece(Player& player, pb::MsgRoleInfo& role, pb::EquipPart part) {
    const auto* worn = Find(role.mutable_part(), &pb::MsgRolePart::part, part);
    // Read before the entry is erased, because worn points into that list.
    const std::int64_t uid = worn ? worn->equip_id() : 0;
    // Both sides of the link have to go. With the role still set here, the piece would count as
    // worn and could not be put on, forged or sold.
    if (auto* item = FindItem(player, uid)) item->mutable_equip()->set_role_id(0);
    Erase(role.mutable_part(), &pb::MsgRolePart::part, part);
    return uid;
}

void WearEquip(Player& player, const pb::ReqEquipWear& request, pb::ResEquipWear& response) {
    auto& role = Need(FindRole(player, request.uid()), response.ROLE_NOT_EXSIT);
    auto& item = NeedPiece(player, request.eid(), response.EQUIP_NOT_EXSIT);
    const auto& row = Row<EquipCSVData>(item.def_id(), response.EQUIP_CONF_NOT_EXSIT);
    // A limit of 0 lets any role wear the piece. Otherwise it names the kind of role, not the uid
    // of one.
    Require(row.LimitRoleId == 0 || row.LimitRoleId == role.role_id(), response.EQUIP_CANNOT_WEAR);
    // A piece is not moved from one role to another. It has to be unloaded first, even when the
    // same role wears it.
    Require(item.equip().role_id() == 0, response.EQUIP_IS_WEARED);
    Require(role.liking_lv() >= row.WearLevel, response.ROLE_LEVEL_NOT_ENOUGH);

    const auto part = static_cast<pb::EquipPart>(row.EquipPart);
    // The old piece goes before the new one is added, which leaves one entry per part. The answer
    // is 0 when the part was empty.
    response.set_replace_id(TakeOffPiece(player, role, part));
    item.mutable_equip()->set_role_id(role.uid());
    auto& worn = *role.add_part();
    worn.set_part(part);
    worn.set_equip_id(item.uid());
    UpdateRolePower(player, role);
    response.set_uid(role.uid());
    response.set_eid(item.uid());
}

void UnloadEquip(Player& player, const pb::ReqEquipUnload& request, pb::ResEquipUnload& response) {
    auto& role = Need(FindRole(player, request.uid()), response.ROLE_NOT_EXSIT);
    // A uid of 0 means that nothing was worn on this part.
    Require(TakeOffPiece(player, role, request.part()) != 0, response.EQUIP_NOT_EXSIT);
    UpdateRolePower(player, role);
    response.set_uid(role.uid());
    response.set_part(request.part());
}

void LockEquip(Player& player, const pb::ReqLockEquip& request, pb::ResLockEquip& response) {
    // The flag is what ForgeEquip and SellItems test before they use up a piece.
    NeedPiece(player, request.equip_id(), response.EQUIP_NOT_EXSIT).mutable_equip()->set_bind(request.be_lock());
    response.set_equip_id(request.equip_id());
    response.set_be_lock(request.be_lock());
}

void StrengthenEquip(Player& player, const pb::ReqEquipStrengthen& request, pb::ResEquipStrengthen& response) {
    auto& item = NeedPiece(player, request.uid(), response.EQUIP_NOT_EXSIT);
    auto& piece = *item.mutable_equip();
    const auto& row = Row<EquipCSVData>(item.def_id(), response.EQUIP_CONF_NOT_EXSIT);
    Require(piece.level() < row.UpLevel, response.EQUIP_MAX_LEVEL);
    Require(!request.items().empty(), response.EQUIP_NEED_SELECT);

    std::int64_t added = 0;
    for (const auto& part : request.items()) {
        // The kind is copied out before the items are taken, since taking the last of them may
        // remove the entry.
        const int id = Need(FindItem(player, part.item_uid()), response.EQUIP_STRENGTHEN_MATERIAL_NOT_ENOUGH).def_id();
        const auto& material = Row<ItemCSVData>(id, response.CANNOUT_USE_EQUIP_AS_MATERIAL);
        Require(material.ItemType == pb::ITEM_EQUIP_STRENGTHEN, response.EQUIP_MATERIAL_NOT_MATCH);
        TakeItems(player, part.item_uid(), part.num(), response.EQUIP_STRENGTHEN_MATERIAL_NOT_ENOUGH);
        // Widened before the multiplication, so a large count does not overflow an int. A material
        // worth 100, given 30 times, adds 3000.
        added += std::int64_t{material.Effects().at(0)} * part.num();
    }
    // The gold depends on the levels gained, so the result is worked out before anything is paid.
    const auto result = NextEquipLevel(row, piece.level(), piece.exp(), added);
    Pay(player, Gold(result.gold), response.EQUIP_GOLD_NOT_ENOUGH);
    piece.set_level(result.level);
    // Experience is a running total that is not reduced by a level gained: 150 with 3000 added is
    // stored as 3150. At the top level it is set to the total of that level's row, and what goes
    // beyond is dropped.
    piece.set_exp(result.top ? EquipLevelRow(row, result.level)->Exp : static_cast<int>(piece.exp() + added));

    auto& push = player.Push<pb::S2CNotifyEquipStrengthenLvExpChange>();
    push.set_uid(item.uid());
    push.set_level(piece.level());
    push.set_exp(piece.exp());
    // A piece that nobody wears has role 0, and then there is no power to update.
    if (auto* wearer = FindRole(player, piece.role_id())) UpdateRolePower(player, *wearer);
    Report(player, pb::STRENTHEN_EQUIP_COUNT);
}

/// The client shows the new piece by itself.
void ForgeEquip(Player& player, const pb::ReqEquipForge& request, pb::ResEquipForge& response) {
    const auto& recipe = Row<EquipForgeCSVData>(request.equip_id(), response.CONF_NOT_EXSIT);
    Pay(player, Gold(recipe.Gold), response.GOLD_NOT_ENOUGH);
    Pay(player, recipe.Materials.As<std::optional<Resource>>(), response.MATERIAL_NOT_ENOUGH);
    // Some recipes also use up a finished piece, which must be of the right kind, unlocked and not
    // worn.
    if (recipe.EquipId > 0) {
        const auto& base = NeedPiece(player, request.material_equip_id(), response.MATERIAL_EQUIP_NOT_EXSIT);
        Require(base.def_id() == recipe.EquipId, response.MATERIAL_EQUIP_NOT_EXSIT);
        Require(!base.equip().bind(), response.EQUIP_IS_BIND);
        Require(base.equip().role_id() == 0, response.EQUIP_IS_WEAR);
        TakeItems(player, base.uid(), 1, response.MATERIAL_EQUIP_NOT_EXSIT);
    }
    // This is a new piece and not the base changed in place, so nothing here carries over the
    // level or experience of the base.
    Grant(player, Items(recipe.ID, 1));
}

const Feature kEquipment([](Rules& rules) {
    rules.Answer(WearEquip);
    rules.Answer(UnloadEquip);
    rules.Answer(LockEquip);
    rules.Answer(StrengthenEquip);
    rules.Answer(ForgeEquip);
});

} // namespace
} // namespace server
