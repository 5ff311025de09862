#pragma once
#include <limits>
#include <span>
#include <unordered_map>

#include "framework/base/DataModel.h"
#include "roles/model/Item.h"

namespace ProtoNetWorkMessage {
class MsgItemInfo;
class ResGrainPrintBind;
class S2CNotifyBoxNumChange;
class S2CNotifyChangeItem;
class S2CNotifyCreateItem;
class S2CNotifyGPLevelExpChange;
class S2CNotifyGPStarChange;
class S2CNotifyItemInit;
class S2CNotifyRemoveItem;
} // namespace ProtoNetWorkMessage

namespace game {

/// The payload of GRAIN_PRINT_LEVEL_EXP_CHANGE and GRAIN_PRINT_STAR_CHANGE.
struct GrainPrintChange {
    /// `before` is a copy from before the change, and `now` is the print in the bag.
    GrainPrintPtr before, now;
};

/// The bag: items, equipment and grain prints. Each change of its stacks or its size is posted as BackpackItemChangeUI,
/// a lock of a grain print as GRAIN_PRINT_BIND_CHANGE. Requests are sent by BackpackDispatcher, GrainPrintDispatcher
/// and, for equipment, FightRoleDispatcher.
///
/// Every list that a query returns is the caller's own. GetCompare and SetCompare keep how each page sorts its list.
class BackpackManager final : public DataModel<BackpackManager>, public SortSettings {
public:
    /// How many stacks the bag takes.
    int BoxNum = 0;
    /// The filters that the player has ticked for a sale. They are only kept here.
    std::vector<ItemCondition> Conditions;

    /// An item of the class that its type calls for, which is not put into the bag. With ITEM_TYPE_ALL the type is
    /// looked up. Null when no table knows it.
    static ItemPtr createItem(std::int64_t uid, int itemId, int num, std::int64_t createTime,
                              pb::ItemType type = pb::ITEM_TYPE_ALL);
    static std::optional<ItemInfo> GetItemInfo(int defId, pb::ItemType type = pb::ITEM_TYPE_ALL);

    // --- What the bag holds ------------------------------------------------------------------------------------------
    /// All stacks of the bag, in the order in which they came.
    const ItemList& Items() const { return items_; }
    /// These return null when the bag has no such uid, or when that is of another kind.
    ItemPtr GetItem(std::int64_t uid) const;
    EquipPtr GetEquip(std::int64_t uid) const;
    GrainPrintPtr GetGrainPrint(std::int64_t uid) const;
    /// These two return all stacks of an item, and the number of pieces in them.
    ItemList GetItemByDefId(int defId) const;
    int GetItemByDefIdNum(int defId) const;
    /// Whether the bag holds so many. A count below 1 is never enough; an empty list is.
    bool CheckEnough(int defId, int count) const;
    bool CheckEnough(const std::vector<LessItem>& items) const;
    /// Returns whether the bag holds something that can be used, other than stamina stones.
    bool HasRedPoint() const;

    // --- Room --------------------------------------------------------------------------------------------------------
    bool IsFull() const { return std::ssize(items_) >= BoxNum; }
    /// Returns how many new stacks so many more pieces would take.
    int needSpace(const ItemInfo& info, int count) const;
    /// Whether these fit. Each entry is held against the bag as it is now; no items always fit.
    bool PlaceEnough(const std::vector<LessItem>& items) const;

    // --- Lists. A null entry is an empty slot. A key that has no setting yet gets one with Reverse set ---
    /// The stacks of these small tabs, sorted (by default by the tier of equipment) and filled up to BoxNum with empty
    /// slots.
    ItemList RefreshBackList(std::string_view key, const Ints& detailTypes);
    /// Returns the same list with only what can be sold and is neither worn nor locked.
    ItemList RefreshSaleList(std::string_view key, const Ints& detailTypes);
    /// What the role of that table id could put on in that part (EQUIP_PART_DEFAULT is any). Unlike in all other lists,
    /// the largest come first when Reverse is not set.
    EquipList EquipsNotBindRole(std::string_view key, pb::EquipPart part, int roleId, CompareType defaultType);
    /// Returns the pieces of a part that nobody wears, in no order: all, or those that a role of this liking level may.
    EquipList GetEquipBuyPart(pb::EquipPart part, int likingLv = std::numeric_limits<int>::max()) const;
    /// Whether none of those is better than this equipment: of a higher tier of the same suit, or, when it has no suit,
    /// with a higher main attribute.
    bool CheckMaxMainAttributte(int equipId, int likingLv = std::numeric_limits<int>::max()) const;
    /// Returns copies of the stacks of one type, as `sort` leaves them. With `box`, the free slots follow them.
    ItemList Materials(pb::ItemType type, bool box = false, const std::function<void(ItemList&)>& sort = {}) const;
    /// Returns copies of the materials that strengthen equipment.
    ItemList StrengthenMaterials(std::string_view key, CompareType defaultType);

    /// Returns the prints that fit into that position, from 1, of a card of that element, in no order.
    GrainPrintList FindGrainPrintCanInlay(int position, pb::AtkElement element) const;
    // These three are sorted as their arguments say, and note the type under the key. Prints that are laid in or
    // locked are listed too.
    /// Returns all prints of a position.
    GrainPrintList FindGrainPrintPositions(std::string_view key, int position, CompareType type, bool reverse);
    /// These two return what can raise the level, and the stars, of the print with that uid.
    GrainPrintList FindGrainPrintExp(std::string_view key, std::int64_t uid, CompareType type, bool reverse);
    GrainPrintList FindGrainPrintStar(std::string_view key, std::int64_t uid, CompareType type, bool reverse);

    // --- Selling -----------------------------------------------------------------------------------------------------
    /// The materials into which the experience of these pieces turns, the best first. What is too little for the
    /// weakest is lost.
    static Resource GetResolve(const EquipList& equips);
    /// Returns all that selling these stacks brings: their prices and those materials.
    static Resource SaleProceeds(const ItemList& items);

    // --- What the server tells. An entry that names something unknown is skipped ---
    void S2CNotifyItemInit_init(const pb::S2CNotifyItemInit& init);
    void S2CNotifyCreateItem_change(const pb::S2CNotifyCreateItem& created);
    void S2CNotifyRemoveItem_init(const pb::S2CNotifyRemoveItem& removed);
    void S2CNotifyChangeItem_change(const pb::S2CNotifyChangeItem& change);
    void S2CNotifyBoxNumChange(const pb::S2CNotifyBoxNumChange& change);
    void GrainPrintLevelUp(const pb::S2CNotifyGPLevelExpChange& change);
    void GrainPrintStarUp(const pb::S2CNotifyGPStarChange& change);
    void GrainPrintBind(const pb::ResGrainPrintBind& answer);

private:
    void AddItem(const pb::MsgItemInfo& info, bool init);
    void Drop(std::span<const std::int64_t> uids);
    template <class Kind>
    std::vector<std::shared_ptr<Kind>> Those(const std::function<bool(const Kind&)>& fits) const;
    ItemList TabList(std::string_view key, const Ints& detailTypes, bool forSale);
    GrainPrintList Sorted(GrainPrintList prints, std::string_view key, CompareType type, bool reverse);

    ItemList items_;
    std::unordered_map<std::int64_t, ItemPtr> byUid_;
    std::unordered_map<int, ItemList> byDefId_;
};

} // namespace game
