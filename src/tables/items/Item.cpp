/*
 * Registers the item tables, turns a row into item info and sorts the strengthening materials.
 */
#include "tables/items/Item.h"

namespace game {

static const bool kItemTables = RegisterTables<ItemCSVData, ItemBackpackTypeCSVData>();

ItemCSVDataInfo::operator ItemInfo() const {
    const ResourceInfo resource{.Type = pb::RESOURCE_ITEM,
                                .Quality = Quality,
                                .Bundle = BundleItemPic,
                                .Asset = ItemPic,
                                .Name = Name,
                                .Desc = Des,
                                .SmallImg = SmallItemPic,
                                .SmallImgBundle = BundleSmallItemPic};
    // The values after the resource go by position, so swapping the two numbers or the two flags
    // may still compile.
    return {resource, ID, StackNum, CanUse, Sale, static_cast<pb::ItemType>(ItemType)};
}

ItemCSVData::Rows ItemCSVData::StrengthenEquip() const {
    Rows materials = ofType_(pb::ITEM_EQUIP_STRENGTHEN);
    // The first number of Effect is the experience; materials with equal experience keep the order
    // of the file.
    std::ranges::stable_sort(materials, {}, [](const auto* item) { return GetValueByIndex(item->Effects(), 0); });
    return materials;
}

} // namespace game
