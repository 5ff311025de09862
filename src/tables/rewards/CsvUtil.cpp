/*
 * Finds the table row that describes a reward and returns it as a common description.
 * GetResourceInfo picks the table by kind, and items go on to GetItemInfo, which may ask several
 * tables because one kind covers items, equipment and grain prints. The two narrower functions
 * first pass a filter on the kind and then take the same path.
 */
#include "tables/rewards/CsvUtil.h"

#include "tables/activities/Activities.h"
#include "tables/cards/Card.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/maze/MazeContent.h"
#include "tables/roles/Role.h"
#include "tables/system/Player.h"
#include "tables/system/SelfType.h"

namespace game {
namespace {

template <class Table>
std::optional<ResourceInfo> Described(int id) {
    return As<ResourceInfo>(Table::Instance().getInfoByID(id));
}

/// For the three kinds that all describe, and one more.
std::optional<ResourceInfo> DescribedIfCommonOr(pb::ResourceType other, pb::ResourceType type, int id) {
    // A kind outside the accepted ones ends here, before any table is asked. That way a caller of
    // the narrower functions gets nothing for, say, a card skin, although GetResourceInfo could
    // describe it.
    if (type != pb::RESOURCE_SPECIAL && type != pb::RESOURCE_CARD && type != pb::RESOURCE_ITEM && type != other)
        return {};
    return CsvUtil::GetResourceInfo(type, id);
}

} // namespace

std::optional<ItemInfo> CsvUtil::GetItemInfo(int id, pb::ItemType type) {
    if (type == pb::ITEM_EQUIP) return As<ItemInfo>(EquipCSVData::Instance().getInfoByID(id));
    // A card inlay skips the first two tables, so an item with the same id cannot be returned in
    // its place.
    if (type != pb::ITEM_CARD_INLAY) {
        // These two are only probed, since a miss just means that the next table is asked. The
        // last table's answer is final.
        if (const auto* item = ItemCSVData::Instance().Lookup(id)) return As<ItemInfo>(item);
        if (const auto* equip = EquipCSVData::Instance().Lookup(id)) return As<ItemInfo>(equip);
    }
    return As<ItemInfo>(GrainPrintCSVData::Instance().getInfoByID(id));
}

std::optional<ResourceInfo> CsvUtil::GetResourceInfo(pb::ResourceType type, int id) {
    switch (type) {
        case pb::RESOURCE_SPECIAL:
            // A special resource is found through OfSpecial, not by getInfoByID as the other kinds
            // are.
            return As<ResourceInfo>(SelfTypeCSVData::Instance().OfSpecial(id));
        case pb::RESOURCE_CARD:
            return Described<CardCSVData>(id);
        case pb::RESOURCE_ITEM:
            // No item type is known here, so the default one makes GetItemInfo try all three
            // tables.
            return GetItemInfo(id);
        case pb::RESOURCE_ROLE:
            return Described<RoleCSVData>(id);
        case pb::RESOURCE_HEAD_PORTRIAT:
            return Described<UserHeadPortraitCSVData>(id);
        case pb::RESOURCE_HEAD_FRAME:
            return Described<UserHeadFrameCSVData>(id);
        case pb::RESOURCE_ACTIVITY_CURRENCY:
            return Described<ActivityCurrencyCSVData>(id);
        case pb::RESOURCE_MARZE_ITEM:
            return Described<MarzeItemCSVData>(id);
        case pb::RESOURCE_CARD_SKIN:
            return Described<CardSkinCSVData>(id);
        default:
            return {};
    }
}

std::optional<ResourceInfo> CsvUtil::ResourceConvert(const ResourceItem& item) {
    return DescribedIfCommonOr(pb::RESOURCE_ROLE, item.Type, item.Id);
}

std::optional<ResourceInfo> ItemUtil::GetItemResourceInfo(int id, pb::ResourceType type) {
    return DescribedIfCommonOr(pb::RESOURCE_ACTIVITY_CURRENCY, type, id);
}

} // namespace game
