#pragma once
#include "tables/Descriptions.h"
#include "tables/core/Derived.h"

namespace game {

/// Something in the bag that is neither equipment nor a grain print. The three tables share one range of ids.
struct ItemCSVDataInfo {
    int ID{};
    int ItemType{}; // a pb::ItemType
    int Quality{};
    bool Sale{};
    RewardCell SaleReward;
    int StackNum{}; // how many one slot holds; 0 is any number
    bool CanUse{};
    /// The stamina of a stone, the cards of a ticket to choose from, or, written as a reward, the resources of one.
    Cell<Strings> UseEffect;
    /// The experience of a material, the liking of a gift.
    Cell<Ints> Effect;
    int ValidTimeType{};
    std::int64_t ValidTime{};
    LocalText Name, Des;
    std::string BundleItemPic, ItemPic;
    std::string BundleSmallItemPic, SmallItemPic;
    std::string RoleLikingHobbyPic;
    int BackpackType{};
    bool Guild{};      // can be donated
    Cell<Ints> Source; // where to get it
    TABLE_COLUMNS(ID, ItemType, Quality, Sale, SaleReward, StackNum, CanUse, UseEffect, Effect, ValidTimeType,
                  ValidTime, Name, Des, BundleItemPic, ItemPic, BundleSmallItemPic, SmallItemPic, RoleLikingHobbyPic,
                  BackpackType, Guild, Source)

    int DefId() const { return ID; }
    Ints UseEffects() const { return UseEffect.As<Ints>(); }
    const Ints& Effects() const { return *Effect; }
    const Ints& SourceInts() const { return *Source; }
    operator ItemInfo() const;
};
class ItemCSVData final : public CsvTable<ItemCSVData, ItemCSVDataInfo> {
public:
    /// Returns the items of a type in the order of the file.
    Rows GetItemCSVDataInfoByItemType(pb::ItemType itemType) const { return ofType_(itemType); }
    /// The materials that strengthen equipment, the weakest first.
    Rows StrengthenEquip() const;

private:
    GroupBy<&ItemCSVDataInfo::ItemType> ofType_{*this};
};

/// One of the small tabs of the bag.
struct ItemBackpackTypeCSVDataInfo {
    int ID{};
    LocalText Desc;                          // its label
    std::string ImgSelected, ImagUnselected; // without the second it has no icon at all
    int ItemType{};                          // the large tab above it: 1 equipment, 2 consumables, 3 grain prints
    LocalText TypeName;
    TABLE_COLUMNS(ID, Desc, ImgSelected, ImagUnselected, ItemType, TypeName)
};
class ItemBackpackTypeCSVData final : public CsvTable<ItemBackpackTypeCSVData, ItemBackpackTypeCSVDataInfo> {};

} // namespace game
