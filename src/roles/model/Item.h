#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "cards/model/CompareStruct.h"
#include "framework/base/DataWacher.h"
#include "tables/Descriptions.h"
#include "tables/core/CellText.h"

namespace game {

struct EquipCSVDataInfo;
struct EquipLevelAttributeCSVDataInfo;
struct GrainPrintCSVDataInfo;
struct ItemCSVDataInfo;

/// One stack in the bag. By its ItemType it is an Equip, a GrainPrint, or a plain item.
class Item {
public:
    virtual ~Item() = default;

    std::int64_t Uid = 0;
    int DefId = 0, Num = 0;
    std::int64_t CreateTime = 0;
    pb::ItemType ItemType = pb::ITEM_TYPE_ALL;
    /// The small tab of the bag under which it is listed: a row of ItemBackpackType.
    int TypeDetailId = 0;
    int Quality = 0;
    bool CanSale = false;

    /// Returns the name, icon and limits, whichever table they stand in.
    std::optional<game::ItemInfo> ItemInfo() const;
    /// Returns the row of a plain item, and null for the other two kinds.
    const ItemCSVDataInfo* ItemConfig() const;
    /// Returns the item as an Equip or a GrainPrint, or null when it is none.
    template <class Kind>
    const Kind* As() const {
        return dynamic_cast<const Kind*>(this);
    }
    /// Returns a copy of the same class, which does not follow the bag.
    virtual std::shared_ptr<Item> Clone() const { return std::make_shared<Item>(*this); }

    ResourceItem ItemToResourceItem() const { return {pb::RESOURCE_ITEM, DefId, Num}; }
    /// Returns what one piece sells for, or nothing when it can't be sold.
    std::optional<Resource> GetResolveResource() const;

    /// Returns less than 0 when this one comes first in rising order: the lower quality or level, but the newer item
    /// and the higher position of a grain print. Items of another kind than the type is meant for come before all of
    /// that kind.
    int CompareTo(const Item& other, CompareType compare) const;
};

/// A piece that a role can wear.
class Equip final : public Item {
public:
    Equip() = default;
    /// Copies all but the watchers of Bind.
    Equip(const Equip& other);

    /// The level of its strengthening.
    int Level = 0, Exp = 0;
    /// True when the player has locked it.
    DataWacher<bool> Bind;
    /// The uid of the role that wears it, or 0.
    std::int64_t RoleId = 0;

    /// Returns the row of its kind, which is never null for a piece that BackpackManager has made.
    const EquipCSVDataInfo* Config() const;
    /// The row of its level of strengthening; null when the table lacks it.
    const EquipLevelAttributeCSVDataInfo* LevelConfig() const;
    /// The experience that comes back as material when it is sold.
    int GetResolveExp() const;
    std::shared_ptr<Item> Clone() const override { return std::make_shared<Equip>(*this); }
};

/// A gem that is laid into a card.
class GrainPrint final : public Item {
public:
    int Level = 0, Exp = 0, Star = 0;
    /// True when the player has locked it.
    bool Bind = false;
    /// The uid of the card in which it lies, or 0.
    std::int64_t CardId = 0;
    /// The slot that it fits, from 1.
    int Position = 0;
    /// NONE fits every card.
    pb::AtkElement Element = pb::NONE;
    /// Only GP_NORMAL is laid in; the others are material for levels and for stars.
    pb::GrainPrintType Type = pb::GP_DEFAULT;

    /// Returns the row of its kind, which is never null for a print that BackpackManager has made.
    const GrainPrintCSVDataInfo* Config() const;
    std::shared_ptr<Item> Clone() const override { return std::make_shared<GrainPrint>(*this); }
};

using ItemPtr = std::shared_ptr<Item>;
using EquipPtr = std::shared_ptr<Equip>;
using GrainPrintPtr = std::shared_ptr<GrainPrint>;
using ItemList = std::vector<ItemPtr>;
using EquipList = std::vector<EquipPtr>;
using GrainPrintList = std::vector<GrainPrintPtr>;

/// Sorts any of the three lists by Item::CompareTo, with Reverse from the largest down. Equal items keep their order.
/// The list may not hold empty slots.
template <std::derived_from<Item> Kind>
void SortItems(std::vector<std::shared_ptr<Kind>>& items, CompareStruct compare);

enum class ConditionCheckType { RANK, LEVEL, STRENGTHEN, EQUIP_BING };

/// One filter of the bag's sale mode.
struct ItemCondition {
    ConditionCheckType Type{};
    std::function<bool(const Item&)> Check;

    static ItemCondition RankCondition(pb::Quality quality);
    /// The tier of a piece of equipment (1 for other items) lies between two numbers, or above a single one.
    static ItemCondition LevelCondition(Ints levels);
    /// Whether the level of strengthening, which is 0 for other items, lies between two numbers or is this one.
    static ItemCondition StrengthenCondition(Ints levels);
    /// Passes all but equipment that is worn or locked.
    static ItemCondition EquipBingCOnditon();
};

} // namespace game
