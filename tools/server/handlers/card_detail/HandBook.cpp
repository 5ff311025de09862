/*
 * Keeps the player's hand book: entries that unlock by conditions, and groups of equipment that
 * fill up piece by piece. Deeds drive both: a collected item goes to CollectPiece, while other
 * deeds have the conditions looked through again. A group goes from not complete to complete with
 * its last part, and to finished when ClaimCollection hands out the reward.
 */
#include "tables/system/HandBook.h"

#include "proto/handbook.pb.h"
#include "server/Handler.h"
#include "tables/items/Equip.h"

namespace server {
namespace {

/// Unlocks the entries of a table whose conditions are met, and returns their ids.
template <class Table>
Ints UnlockEntries(const Player& player, google::protobuf::RepeatedField<int>* unlocked) {
    Ints added;
    // Entries already unlocked are skipped, so they stay even if their condition no longer holds,
    // and a repeated call returns nothing new to push.
    for (const auto& row : Rows<Table>())
        if (!Holds(*unlocked, row.ID) && Condition(row.ConditionType, row.Params).Met(player)) added.push_back(row.ID);
    unlocked->Add(added.begin(), added.end());
    return added;
}

void UnlockHandBook(Player& player) {
    auto& book = player.Get<pb::S2CNotifyHandBookInit>();
    for (const int id : UnlockEntries<HandBookPartnerCSVData>(player, book.mutable_hand_book_partner()))
        player.Push<pb::S2CNotifyUnlockHandBookPartner>().add_partner_id(id);
    for (const int id : UnlockEntries<HandBookSpeciesCSVData>(player, book.mutable_hand_book_species()))
        player.Push<pb::S2CNotifyUnlockHandBookSpecies>().add_species_id(id);
    for (const int id : UnlockEntries<HandBookTravelCSVData>(player, book.mutable_hand_book_tranvel()))
        player.Push<pb::S2CNotifyUnlockHandBookTravel>().add_travel_id(id);
}

// The groups must exist before pieces are collected, since CollectPiece passes over a group it
// doesn't find.
void StartHandBook(Player& player) {
    for (const auto* row : HandBookEquipCSVData::Instance().Qualitys()) {
        auto& group = *player.Get<pb::S2CNotifyHandBookInit>().add_equip();
        group.set_group_id(row->GroupId);
        group.set_status(pb::HANDBOOK_EQUIP_NOT_COMPLETE);
    }
}

void SetGroupStatus(Player& player, pb::MsgHandBookEquip& group, pb::HandBookEquipStatus status) {
    group.set_status(status);
    auto& change = player.Push<pb::S2CNotifyHandBookEquipChange>();
    change.set_group_id(group.group_id());
    change.set_status(status);
}

void CollectPiece(Player& player, int itemId) {
    auto* groups = player.Get<pb::S2CNotifyHandBookInit>().mutable_equip();
    for (const auto& row : Rows<HandBookEquipCSVData>()) {
        auto* group = Find(groups, &pb::MsgHandBookEquip::group_id, row.GroupId);
        // AddOnce stands last because it changes the group: it may run only for a piece that
        // belongs there. It fails for a part already noted, so a repeated piece can't turn a
        // finished group back to complete.
        if (!group || !Holds(row.EquipLists(), itemId) || !AddOnce(group->mutable_part(), row.EquipPart)) continue;
        auto& opened = player.Push<pb::S2CNotifyHandBookEquipOpenPart>();
        opened.set_group_id(row.GroupId);
        opened.mutable_part()->Add(row.EquipPart);
        // Complete once there are as many parts as the group has rows: with four rows, the third
        // part goes on and the fourth completes it.
        if (group->part_size() < std::ssize(HandBookEquipCSVData::Instance().GetQulityData(row.GroupId))) continue;
        SetGroupStatus(player, *group, pb::HANDBOOK_EQUIP_COMPLETE);
    }
}

void ClaimCollection(Player& player, const pb::ReqReceiveHandBookEquipReward& request,
                     pb::ResReceiveHandBookEquipReward& response) {
    auto* groups = player.Get<pb::S2CNotifyHandBookInit>().mutable_equip();
    auto& group =
        Need(Find(groups, &pb::MsgHandBookEquip::group_id, request.group_id()), response.HANDBOOK_EQUIP_CONF_NOT_EXSIT);
    // The reward is read from the row of part 1, on behalf of the whole group.
    const auto& row = Need(HandBookEquipCSVData::Instance().GetEquipInfo(request.group_id(), 1),
                           response.HANDBOOK_EQUIP_CONF_NOT_EXSIT);
    Require(group.status() == pb::HANDBOOK_EQUIP_COMPLETE, response.HANDBOOK_EQUIP_STATUS_ERROR);
    // The status moves on before the reward is given, so a second claim fails the check above.
    SetGroupStatus(player, group, pb::HANDBOOK_EQUIP_FINISH);
    GrantAndShow(player, *row.Reward);
}

const Feature kHandBook([](Rules& rules) {
    rules.Answer(ClaimCollection);
    rules.Newcomer(StartHandBook, Rules::Early);
    rules.Observe([](Player& player, const Deed& deed) {
        if (deed.type == pb::COLLECT_ITEM) return CollectPiece(player, deed.subjects.at(0));
        UnlockHandBook(player);
    });
});

} // namespace
} // namespace server
