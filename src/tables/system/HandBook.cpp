/*
 * Registers the four handbook tables and answers the queries for their entries. Entries of a tab
 * are filtered and sorted by one shared template, while equipment is arranged by group.
 */
#include "tables/system/HandBook.h"

#include "tables/cards/Card.h"

namespace game {

static const bool kHandBookTables =
    RegisterTables<HandBookEquipCSVData, HandBookPartnerCSVData, HandBookSpeciesCSVData, HandBookTravelCSVData>();

template <class Row>
static std::vector<const Row*> EntriesOfTab(const TableOf<Row>& table, int tab) {
    auto entries = table.FindAll([tab](const Row& entry) { return entry.TagType == tab; });
    std::ranges::sort(entries, {}, &Row::ID);
    return entries;
}

HandBookEquipCSVData::Rows HandBookEquipCSVData::Qualitys() const {
    // Compares addresses, so one row passes for each group, however many parts it has.
    Rows groups = FindAll([this](const auto& row) { return &row == ofGroup_.First(row.GroupId); });
    // The group id breaks ties, which keeps the order fixed among groups of equal quality.
    std::ranges::sort(groups, {}, [](const auto* row) { return std::pair(row->Quality, row->GroupId); });
    return groups;
}

std::map<int, const HandBookEquipCSVDataInfo*> HandBookEquipCSVData::GetQulityData(int group) const {
    std::map<int, const HandBookEquipCSVDataInfo*> parts;
    // If a part occurs twice in a group, emplace keeps the earlier row.
    for (const auto* row : ofGroup_(group)) parts.emplace(row->EquipPart, row);
    return parts;
}

HandBookPartnerCSVData::Rows HandBookPartnerCSVData::GetTypeInfo(int type, int quality) const {
    // Quality is ignored for roles.
    if (type == HandBookPartnerCSVDataInfo::kRole) return EntriesOfTab(*this, type);

    Rows entries = EntriesOfTab(*this, HandBookPartnerCSVDataInfo::kCard);
    std::erase_if(entries, [quality](const auto* entry) {
        const auto* card = CardCSVData::Instance().getInfoByID(entry->UnitId);
        // An entry whose card has no row is dropped even when quality is 0.
        return !card || (quality != 0 && card->Rank != quality);
    });
    return entries;
}

HandBookSpeciesCSVData::Rows HandBookSpeciesCSVData::GetTypeData(int type) const { return EntriesOfTab(*this, type); }
HandBookTravelCSVData::Rows HandBookTravelCSVData::GetTypeData(int type) const { return EntriesOfTab(*this, type); }

} // namespace game
