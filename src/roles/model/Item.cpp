/*
 * Sorts, filters and prices items. For sorting, SortKeyOf turns an item into a row of numbers that
 * suits the CompareType, and both CompareTo and SortItems compare these rows from left to right.
 * To change an order, change the order of the numbers in its key. The ItemCondition factories each
 * return a check together with its type. Table rows are looked up when they are needed, and the
 * items don't keep them.
 */
#include "roles/model/Item.h"

#include "framework/util/SortByKey.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

/// The item with the smaller key comes first. The first number is 1 for the kind that the order is meant for, else 0.
using ItemSortKey = std::array<double, 9>;

// Negated so that the newer item has the smaller key: times 100 and 200 become -100 and -200, and
// -200 comes first.
double NewestFirst(const Item& item) { return -static_cast<double>(item.CreateTime); }

template <class... Numbers>
ItemSortKey KeyOf(Numbers... numbers) {
    return {static_cast<double>(numbers)...};
}

// Other kinds start with 0 and so come before the wanted one in plain order. Equipment gets (0,
// 1), which puts it after the remaining items and makes all its pieces equal.
ItemSortKey OtherKindKey(const Item& item) {
    if (item.As<Equip>()) return KeyOf(0, 1);
    return KeyOf(0, 0, item.ItemType, item.Quality, item.DefId, NewestFirst(item));
}

ItemSortKey ExperienceKey(const Item& item) {
    if (const auto* equip = item.As<Equip>()) {
        const auto* level = equip->LevelConfig();
        const float share = *DiscreteCSVData::Instance().DEFAULT_EQUIP_STRENGTHEN_CONSTANT;
        // Only a share of the piece's Exp counts: with a share of, say, 0.5, Exp 200 and GetExp
        // 100 give 200. GetResolveExp counts it in full.
        return KeyOf(1, share * equip->Exp + (level ? level->GetExp : 0));
    }
    const auto* row = item.ItemConfig();
    return KeyOf(0, row ? GetValueByIndex(row->Effects(), 0) : 0);
}

ItemSortKey EquipKey(const Equip& equip, CompareType compare) {
    const auto& row = *equip.Config();
    const double time = NewestFirst(equip);
    switch (compare) {
        case CompareType::ITEM_EQUIP_RANK_COMPARE:
            return KeyOf(1, row.Quality, equip.Level, row.Level, row.EquipPart, row.ID, time);
        case CompareType::ITEM_EQUIP_LEVEL_COMPARE:
            return KeyOf(1, row.Level, row.Quality, equip.Level, row.EquipPart, row.ID, time);
        case CompareType::ITEM_EQUIP_GETTIME_COMPARE:
            return KeyOf(1, time, equip.Level, row.Level, row.Quality, row.EquipPart, row.ID);
        case CompareType::EQUIP_SUIT_COMPARE:
            return KeyOf(1, row.SuitId, row.Quality, equip.Level, row.Level, row.EquipPart, row.ID, time);
        default: {
            // Also serves ITEM_EQUIP_ATTR_COMPARE and ITEM_EQUIP_POWER_COMPARE, which have no case
            // of their own. A missing level row counts as 0.
            const auto* level = equip.LevelConfig();
            const float attribute = level ? level->MainAttribute->Val : 0;
            return KeyOf(1, attribute, equip.Level, row.Level, row.Quality, row.EquipPart, row.ID, time);
        }
    }
}

ItemSortKey GrainPrintKey(const GrainPrint& print, CompareType compare) {
    // Position is negated, so position 3 (-3) comes before position 1 (-1) in plain order.
    const int quality = print.Quality, level = print.Level, element = print.Element, position = -print.Position;
    const double time = NewestFirst(print);
    switch (compare) {
        case CompareType::GP_LEVEL_COMPARE:
            return KeyOf(1, level, quality, element, position, print.DefId, time);
        case CompareType::GP_ATTRIBUTE_COMPARE:
            return KeyOf(1, element, quality, level, position, print.DefId, time);
        case CompareType::GP_POSITION_COMPARE:
            return KeyOf(1, position, quality, level, element, print.DefId, time);
        case CompareType::GP_TIME_COMPARE:
            return KeyOf(1, time, quality, level, element, position, print.DefId);
        default:
            return KeyOf(1, quality, level, element, position, print.DefId, time);
    }
}

ItemSortKey SortKeyOf(const Item& item, CompareType compare) {
    using enum CompareType;
    const auto* equip = item.As<Equip>();
    const auto* print = item.As<GrainPrint>();
    switch (compare) {
        case ITEM_RANK_COMPARE:
            return KeyOf(1, item.Quality, item.DefId, NewestFirst(item));
        case ITEM_GETTIME_COMPARE:
            return KeyOf(1, NewestFirst(item), item.Quality, item.DefId);
        case ITEM_EQUIP_EXP_COMPARE:
            return ExperienceKey(item);
        case EQUIP_SUIT_COMPARE:
            return equip ? EquipKey(*equip, compare) : KeyOf(0, item.Quality);
        case ITEM_EQUIP_ATTR_COMPARE:
        case ITEM_EQUIP_RANK_COMPARE:
        case ITEM_EQUIP_LEVEL_COMPARE:
        case ITEM_EQUIP_GETTIME_COMPARE:
        case ITEM_EQUIP_POWER_COMPARE:
            return equip ? EquipKey(*equip, compare) : OtherKindKey(item);
        case GP_LEVEL_COMPARE:
        case GP_ATTRIBUTE_COMPARE:
        case GP_POSITION_COMPARE:
        case GP_QUALITY_COMPARE:
        case GP_TIME_COMPARE:
            return print ? GrainPrintKey(*print, compare) : OtherKindKey(item);
        default:
            // An order without a case gives equal keys, so CompareTo returns 0 for any two items.
            return {};
    }
}

bool Between(int value, const Ints& bounds) { return bounds.size() >= 2 && bounds[0] <= value && value <= bounds[1]; }

} // namespace

std::optional<ItemInfo> Item::ItemInfo() const { return CsvUtil::GetItemInfo(DefId, ItemType); }

const ItemCSVDataInfo* Item::ItemConfig() const { return ItemCSVData::Instance().Lookup(DefId); }

std::optional<Resource> Item::GetResolveResource() const {
    if (!CanSale) return {};
    // A piece of equipment is priced by the row of its present level, other items by their item
    // row. Without a row there is no price.
    const auto priceIn = [](const auto* row) { return row ? *row->SaleReward : std::nullopt; };
    const auto* equip = As<Equip>();
    return equip ? priceIn(equip->LevelConfig()) : priceIn(ItemConfig());
}

int Item::CompareTo(const Item& other, CompareType compare) const {
    const auto order = SortKeyOf(*this, compare) <=> SortKeyOf(other, compare);
    return (order > 0) - (order < 0);
}

// Only the value of Bind goes into the copy, which gets a watcher of its own. A field added to
// Equip must be added here too, or copies lose it.
Equip::Equip(const Equip& other)
    : Item(other), Level(other.Level), Exp(other.Exp), Bind(other.Bind.Value()), RoleId(other.RoleId) {}

const EquipCSVDataInfo* Equip::Config() const { return EquipCSVData::Instance().getInfoByID(DefId); }

const EquipLevelAttributeCSVDataInfo* Equip::LevelConfig() const {
    return EquipLevelAttributeCSVData::Instance().GetEquipLevelAttributeCSVData(DefId, Level);
}

int Equip::GetResolveExp() const {
    const auto* level = LevelConfig();
    return Cut(static_cast<double>(Exp) + (level ? level->GetExp : 0));
}

const GrainPrintCSVDataInfo* GrainPrint::Config() const { return GrainPrintCSVData::Instance().getInfoByID(DefId); }

template <std::derived_from<Item> Kind>
void SortItems(std::vector<std::shared_ptr<Kind>>& items, CompareStruct compare) {
    SortByKey(
        items, [compare](const auto& item) { return SortKeyOf(*item, compare.Compare); },
        [compare](const ItemSortKey& a, const ItemSortKey& b) { return compare.Reverse ? b < a : a < b; });
}
// The body of the template is in this .cpp, so a list of another kind needs its own line here to
// link.
template void SortItems(ItemList&, CompareStruct);
template void SortItems(EquipList&, CompareStruct);
template void SortItems(GrainPrintList&, CompareStruct);

ItemCondition ItemCondition::RankCondition(pb::Quality quality) {
    return {ConditionCheckType::RANK, [quality](const Item& item) { return item.Quality == quality; }};
}

ItemCondition ItemCondition::LevelCondition(Ints levels) {
    return {ConditionCheckType::LEVEL, [levels = std::move(levels)](const Item& item) {
                const auto* equip = item.As<Equip>();
                const int tier = equip ? equip->Config()->Level : 1;
                // One level is a lower bound that is itself left out: {3} passes 4 but not 3. Two
                // are a range with both ends: {2, 3} passes 2 and 3. An empty list passes nothing.
                // What isn't equipment counts as level 1.
                return levels.size() == 1 ? tier > levels[0] : Between(tier, levels);
            }};
}

ItemCondition ItemCondition::StrengthenCondition(Ints levels) {
    return {ConditionCheckType::STRENGTHEN, [levels = std::move(levels)](const Item& item) {
                const auto* equip = item.As<Equip>();
                const int level = equip ? equip->Level : 0;
                // One level must be met exactly here, unlike in LevelCondition: {3} passes only 3.
                // What isn't equipment counts as 0.
                return levels.size() == 1 ? level == levels[0] : Between(level, levels);
            }};
}

ItemCondition ItemCondition::EquipBingCOnditon() {
    return {ConditionCheckType::EQUIP_BING, [](const Item& item) {
                const auto* equip = item.As<Equip>();
                // Other items pass; a piece passes only when its RoleId is 0 and it isn't bound.
                return !equip || (equip->RoleId == 0 && !equip->Bind.Value());
            }};
}

} // namespace game
