/*
 * Keeps the player's handbook state as the server reports it and answers questions about it.
 * HandBookInit and InitHistoryInfo replace the state as a whole, and the other message handlers
 * then change single parts. Equipment changes reach listeners through each group's OnDataChange
 * and through EquipTotal. The history holds a record for each unit plus running gift totals and a
 * highest level, which must be updated together with the records.
 */
#include "card_detail/model/HandBookManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/LogUtil.h"
#include "framework/base/SharedEventMsg.h"
#include "tables/dormitory/Units.h"
#include "tables/system/HandBook.h"

namespace game {

// The pointer leads into the map. It stays valid until HandBookInit drops the group.
HandBookEquipData* HandBookManager::GetEquipData(int group) {
    const auto found = groups_.find(group);
    return found == groups_.end() ? nullptr : &found->second;
}

bool HandBookManager::HasEquipComplete() const {
    return std::ranges::any_of(groups_,
                               [](const auto& entry) { return entry.second.Status() == pb::HANDBOOK_EQUIP_COMPLETE; });
}

const pb::MsgHistoryUnit* HandBookManager::GetHistoryUnitByUnitId(int unitId) const {
    const auto found = history_.units.find(unitId);
    return found == history_.units.end() ? nullptr : &found->second;
}

bool HandBookManager::CheckCardFetterLvCondtion(int cardId, int value) const {
    const auto* unit = GetHistoryUnitByUnitId(cardId);
    return unit && unit->fetter_lv() >= value;
}

bool HandBookManager::CheckCardLevelUpCondition(int cardId, int value) const {
    // No record is searched for card 0: the highest level kept in the history answers at once.
    if (cardId == 0) return history_.maxLevel >= value;
    const auto* unit = GetHistoryUnitByUnitId(cardId);
    return unit && unit->level() >= value;
}

bool HandBookManager::CheckGiftCountCondition(int receivers, int value) const {
    switch (receivers) {
        case 0:
            return history_.allGifts >= value;
        case pb::UNIT_TYPE_CARD:
            return history_.cardGifts >= value;
        case pb::UNIT_TYPE_ROLE:
            return history_.roleGifts >= value;
        default:
            return false;
    }
}

void HandBookManager::HandBookInit(const pb::S2CNotifyHandBookInit& init) {
    std::map<int, const pb::MsgHandBookEquip*> records;
    // Each group of the table starts with an empty default record, which the server's record
    // replaces if there is one. So a group the server doesn't mention still exists, with no parts.
    // The pointers are used only during this call.
    for (const auto* row : HandBookEquipCSVData::Instance().Qualitys())
        records[row->GroupId] = &pb::MsgHandBookEquip::default_instance();
    for (const auto& record : init.equip()) records[record.group_id()] = &record;

    // The groups that stay are changed in place, because an open page listens to them.
    std::erase_if(groups_, [&](const auto& entry) { return !records.contains(entry.first); });
    int total = 0;
    for (const auto& [id, record] : records) {
        // try_emplace returns the existing object when the group is known, and makes a new one
        // otherwise.
        auto& group = groups_.try_emplace(id, id).first->second;
        group.parts_ = {record->part().begin(), record->part().end()};
        group.status_ = record->status();
        total += record->part_size();
    }
    travels_ = {init.hand_book_tranvel().begin(), init.hand_book_tranvel().end()};
    partners_ = {init.hand_book_partner().begin(), init.hand_book_partner().end()};
    species_ = {init.hand_book_species().begin(), init.hand_book_species().end()};

    // Listeners are called only after all groups and entry sets are filled, so none of them sees a
    // half-updated book. EquipTotal follows last.
    for (const auto& [id, group] : groups_) group.OnDataChange();
    EquipTotal.SetValue(total);
}

void HandBookManager::OnHandBookEquipChange(const pb::S2CNotifyHandBookEquipChange& change) {
    auto* group = ExpectGroup(change.group_id());
    if (!group) return;
    group->status_ = change.status();
    group->OnDataChange();
    EventManager::Instance().PostNotification(SharedEventMsg::HANDBOOK_EQUIP_RP_REFRESH_MSG);
}

void HandBookManager::OnHandBookEquipOpenPart(const pb::S2CNotifyHandBookEquipOpenPart& opened) {
    auto* group = ExpectGroup(opened.group_id());
    if (!group) return;
    // The message may repeat parts that are already known, and the set ignores those. Only its
    // growth is added to the total: 3 known parts and 2 sent, one of them known, add 1.
    const auto known = std::ssize(group->parts_);
    group->parts_.insert(opened.part().begin(), opened.part().end());
    group->OnDataChange();
    EquipTotal.SetValue(EquipTotal.Value() + static_cast<int>(std::ssize(group->parts_) - known));
    EventManager::Instance().PostNotification(SharedEventMsg::HANDBOOK_EQUIP_RP_REFRESH_MSG);
}

void HandBookManager::OnHandBookTravelChange(const pb::S2CNotifyUnlockHandBookTravel& unlocked) {
    travels_.insert(unlocked.travel_id().begin(), unlocked.travel_id().end());
}

void HandBookManager::OnHandBookPartnerChange(const pb::S2CNotifyUnlockHandBookPartner& unlocked) {
    partners_.insert(unlocked.partner_id().begin(), unlocked.partner_id().end());
}

void HandBookManager::OnHandBookSpeciesChange(const pb::S2CNotifyUnlockHandBookSpecies& unlocked) {
    species_.insert(unlocked.species_id().begin(), unlocked.species_id().end());
}

void HandBookManager::InitHistoryInfo(const pb::S2CNotifyHistoryInfo& history) {
    // AddUnit adds differences to the totals, so records and totals have to be cleared together
    // before the units are counted anew.
    history_ = {};
    for (const auto& unit : history.units()) AddUnit(unit);
}

void HandBookManager::OnHistoryUnitAdd(const pb::S2CNotifyHistoryUnitAdd& added) {
    for (const auto& unit : added.units()) AddUnit(unit);
}

void HandBookManager::OnHistoryCardLevelChange(const pb::S2CNotifyHistoryUnitLevelChange& change) {
    UnitRecord(change.unit_id()).set_level(change.level());
    // The record takes the new level as it is, while the highest level can only rise.
    history_.maxLevel = std::max(history_.maxLevel, change.level());
}

void HandBookManager::OnHistoryCardFetterLvChange(const pb::S2CNotifyHistoryUnitFetterLvChange& change) {
    UnitRecord(change.unit_id()).set_fetter_lv(change.fetter_lv());
}

void HandBookManager::OnHistoryCardGiftCountChange(const pb::S2CNotifyHistoryUnitGiftCountChange& change) {
    auto& unit = UnitRecord(change.unit_id());
    // The message carries the new count, not the gain, so the difference is taken before the
    // record is overwritten. With 3 stored and 5 sent, the totals grow by 2.
    CountGifts(change.unit_id(), std::int64_t{change.gift_count()} - unit.gift_count());
    unit.set_gift_count(change.gift_count());
}

// Logs an error for an unknown group and returns null, on which the handlers drop the message.
HandBookEquipData* HandBookManager::ExpectGroup(int group) {
    auto* data = GetEquipData(group);
    if (!data) log::Error("The handbook has no equipment group {}", group);
    return data;
}

void HandBookManager::AddUnit(const pb::MsgHistoryUnit& unit) {
    // The new record goes in and the old gift count comes out in one step. A unit seen for the
    // first time had 0, so its whole count is added; a repeated one adds only the difference.
    const auto known = std::exchange(history_.units[unit.unit_id()], unit).gift_count();
    // CountGifts must run for each unit, as it also updates the totals. Only a card raises the
    // highest level here; an unknown unit returns no kind and so doesn't.
    if (CountGifts(unit.unit_id(), std::int64_t{unit.gift_count()} - known) == pb::UNIT_TYPE_CARD)
        history_.maxLevel = std::max(history_.maxLevel, unit.level());
}

pb::MsgHistoryUnit& HandBookManager::UnitRecord(int unitId) {
    auto& unit = history_.units[unitId];
    unit.set_unit_id(unitId);
    return unit;
}

std::optional<pb::UnitType> HandBookManager::CountGifts(int unitId, std::int64_t gifts) {
    // Counted before the lookup, so gifts to a unit that the tables don't know still enter the
    // overall total, but neither of the other two.
    history_.allGifts += gifts;
    const auto unit = GetAsset(unitId);
    if (!unit) {
        LogUtil::LogFormat("Get Asset Info Is Null With UnitID:{0}", unitId);
        return {};
    }
    (unit->UnitType == pb::UNIT_TYPE_ROLE ? history_.roleGifts : history_.cardGifts) += gifts;
    return unit->UnitType;
}

} // namespace game
