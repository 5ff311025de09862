/*
 * Keeps the player's bag in step with the server and answers queries about its stacks, room, lists
 * and sale value. One object per stack is shared by three containers: items_ in order of arrival,
 * byUid_ and byDefId_. Stacks enter through AddItem and leave through Drop, apart from the full
 * reset at S2CNotifyItemInit_init, and these must always change all three together. Queries mostly
 * filter items_ through Those and hand out pointers to the bag's own objects, whereas Materials
 * hands out clones. Sorting runs before empty slots are appended, and its settings are kept per
 * key.
 */
#include "roles/model/BackpackManager.h"

#include "cards/model/Card.h"
#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Bounded.h"
#include "proto/items.pb.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/items/Strengthening.h"
#include "tables/items/Suit.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

// Copies the columns that the tables have in common. canSale is passed in because it doesn't come
// from the row for each kind: grain prints are made with false.
template <class Kind>
std::shared_ptr<Kind> NewItem(const auto& row, int type, bool canSale) {
    auto item = std::make_shared<Kind>();
    item->DefId = row.ID;
    item->ItemType = static_cast<pb::ItemType>(type);
    item->TypeDetailId = row.BackpackType;
    item->Quality = row.Quality;
    item->CanSale = canSale;
    return item;
}

/// With all that its row tells; null when no table that fits the type has the id.
ItemPtr ItemOfRow(int itemId, pb::ItemType type) {
    // These two types have tables of their own and need the fields of Equip or GrainPrint, so a
    // plain Item must not be made for them.
    const auto ownTable = [](int itemType) { return itemType == pb::ITEM_EQUIP || itemType == pb::ITEM_CARD_INLAY; };
    // With ITEM_TYPE_ALL this table is asked first, and a hit ends the search: if the row itself
    // claims equipment or a grain print, the result is null and the other tables are not tried.
    if (const auto* row = ownTable(type) ? nullptr : ItemCSVData::Instance().Lookup(itemId))
        return ownTable(row->ItemType) ? nullptr : NewItem<Item>(*row, row->ItemType, row->Sale);
    // Reached for equipment, and for an id that the item table lacks. The order of the lookups
    // thus decides which table wins when the type is left open.
    if (const auto* row = type == pb::ITEM_CARD_INLAY ? nullptr : EquipCSVData::Instance().Lookup(itemId))
        return NewItem<Equip>(*row, pb::ITEM_EQUIP, row->Sale);
    const auto* row = type == pb::ITEM_EQUIP ? nullptr : GrainPrintCSVData::Instance().Lookup(itemId);
    if (!row) return nullptr;
    const auto print = NewItem<GrainPrint>(*row, pb::ITEM_CARD_INLAY, false);
    print->Position = row->Position;
    print->Element = row->ele();
    print->Type = static_cast<pb::GrainPrintType>(row->GPType);
    return print;
}

// Overwrites what the server tells and leaves what came from the table row. The class of the
// object, not the message, decides which part of the message is read. Num is replaced too, so a
// caller that needs the old number has to read it first.
void FillItem(Item& item, const pb::MsgItemInfo& info) {
    item.Num = info.num();
    item.CreateTime = info.create_time();
    if (auto* equip = dynamic_cast<Equip*>(&item)) {
        equip->Level = Bounded(info.equip().level());
        equip->Exp = Bounded(info.equip().exp());
        equip->RoleId = info.equip().role_id();
        equip->Bind.SetValue(info.equip().bind());
    } else if (auto* print = dynamic_cast<GrainPrint*>(&item)) {
        print->Level = Bounded(info.grainprint().level());
        print->Exp = Bounded(info.grainprint().exp());
        print->Star = Bounded(info.grainprint().star());
        print->Bind = info.grainprint().bind();
        print->CardId = info.grainprint().card_id();
    }
}

// Only growth is shown: 5 to 8 gives a tip of 3, and 8 to 5 gives none. The difference is taken as
// a double, so it can't overflow an int before Cut.
void ShowGain(const Item& item, int before) {
    if (item.Num > before)
        RewardTipsManager::Instance().tips(
            {pb::RESOURCE_ITEM, item.DefId, Cut(static_cast<double>(item.Num) - before)});
}

/// Some items are shown among the player's currencies.
bool CountsAsCurrency(const Item& item) {
    const Ints& types = *DiscreteCSVData::Instance().POST_PLAYER_PRO_CHGE_EVENT_BY_ITEM_TYPE;
    return std::ranges::count(types, item.ItemType) > 0 && item.ItemConfig();
}

void PostBagChange() { EventManager::Instance().PostNotification(SharedEventMsg::BackpackItemChangeUI); }

// Applies a change that affects card powers and posts the state before and after it. A null print,
// which is what an unknown uid gives, is ignored. Card::PowersChanged is called before the event,
// so listeners run after it.
void ChangeGrainPrint(const GrainPrintPtr& print, std::string_view event, const auto& change) {
    if (!print) return;
    // The copy has to be made before `change` runs. The second pointer is the bag's own object, so
    // it shows the new values by the time the event is posted.
    const GrainPrintChange both{std::make_shared<GrainPrint>(*print), print};
    change(*print);
    Card::PowersChanged();
    EventManager::Instance().PostNotification(event, both);
}

// A missing row counts as 0, so such a piece loses to one with a positive value and never beats
// another that has none.
int FirstMainAttribute(int equipId) {
    const auto* row = EquipLevelAttributeCSVData::Instance().GetEquipLevelAttributeCSVData(equipId, 0);
    return row ? row->MainAttributeValue() : 0;
}

// A worn piece without a suit is compared by main attribute alone, whatever suit the candidate
// has. Otherwise both suits must be known and share the EffectType, and the level must be strictly
// higher: against a worn level 2, a 3 of the same type is better, but another 2 is not.
bool IsBetterEquip(const EquipCSVDataInfo& candidate, const EquipCSVDataInfo& worn) {
    if (worn.SuitId == 0) return FirstMainAttribute(candidate.ID) > FirstMainAttribute(worn.ID);
    const auto* wornSuit = SuitCSVData::Instance().getInfoByID(worn.SuitId);
    const auto* suit = SuitCSVData::Instance().Lookup(candidate.SuitId);
    return wornSuit && suit && suit->EffectType == wornSuit->EffectType &&
           suit->EffectTypeLevel > wornSuit->EffectTypeLevel;
}

/// Whatever size the server gives the bag, no list is filled up with more empty slots than this.
constexpr std::int64_t kMostEmptySlots = 100'000;

// New entries are null pointers, which stand for empty slots. The lower bound matters when the bag
// holds more than its size: a count of -5 adds nothing, where a plain resize would cut off five
// real stacks.
void AddEmptySlots(ItemList& items, std::int64_t count) {
    items.resize(items.size() + std::clamp<std::int64_t>(count, 0, kMostEmptySlots));
}

} // namespace

// Walks items_, so the result keeps the order of arrival. The list is new but its pointers are the
// bag's own, and changing an object through them changes the bag. The static cast relies on As
// having just settled the class.
template <class Kind>
std::vector<std::shared_ptr<Kind>> BackpackManager::Those(const std::function<bool(const Kind&)>& fits) const {
    std::vector<std::shared_ptr<Kind>> found;
    for (const auto& item : items_)
        if (const auto* ofKind = item->As<Kind>(); ofKind && fits(*ofKind))
            found.push_back(std::static_pointer_cast<Kind>(item));
    return found;
}

ItemPtr BackpackManager::createItem(std::int64_t uid, int itemId, int num, std::int64_t createTime, pb::ItemType type) {
    const ItemPtr item = ItemOfRow(itemId, type);
    if (!item) {
        log::Error("No table describes the item {}", itemId);
        return nullptr;
    }
    item->Uid = uid;
    item->Num = num;
    item->CreateTime = createTime;
    return item;
}

std::optional<ItemInfo> BackpackManager::GetItemInfo(int defId, pb::ItemType type) {
    return CsvUtil::GetItemInfo(defId, type);
}

// --- What the bag holds ----------------------------------------------------------------------------------------------

ItemPtr BackpackManager::GetItem(std::int64_t uid) const {
    const auto found = byUid_.find(uid);
    return found == byUid_.end() ? nullptr : found->second;
}

EquipPtr BackpackManager::GetEquip(std::int64_t uid) const { return std::dynamic_pointer_cast<Equip>(GetItem(uid)); }

GrainPrintPtr BackpackManager::GetGrainPrint(std::int64_t uid) const {
    return std::dynamic_pointer_cast<GrainPrint>(GetItem(uid));
}

ItemList BackpackManager::GetItemByDefId(int defId) const {
    const auto found = byDefId_.find(defId);
    // An unknown id gives an empty list, so needSpace and GetItemByDefIdNum can loop over it
    // without a check.
    return found == byDefId_.end() ? ItemList() : found->second;
}

int BackpackManager::GetItemByDefIdNum(int defId) const {
    // Summed as a double because several stacks can exceed an int together: two of 2,000,000,000
    // make 4,000,000,000 before Cut is applied.
    double sum = 0;
    for (const auto& stack : GetItemByDefId(defId)) sum += stack->Num;
    return Cut(sum);
}

bool BackpackManager::CheckEnough(int defId, int count) const {
    return count >= 1 && GetItemByDefIdNum(defId) >= count;
}

bool BackpackManager::CheckEnough(const std::vector<LessItem>& items) const {
    return std::ranges::all_of(items, [this](const LessItem& item) { return CheckEnough(item.ItemId, item.Num); });
}

bool BackpackManager::HasRedPoint() const {
    return std::ranges::any_of(items_, [](const ItemPtr& item) {
        const auto* row = item->ItemConfig();
        // A stack without an item row never counts.
        return row && row->CanUse && item->ItemType != pb::ITEM_PHYSICAL_STONE;
    });
}

// --- Room ------------------------------------------------------------------------------------------------------------

int BackpackManager::needSpace(const ItemInfo& info, int count) const {
    if (count < 1) return 0;
    const std::int64_t limit = info.StackNum;
    // Without a positive limit there is nothing to divide by, so one stack is counted whatever the
    // number of pieces.
    if (limit <= 0) return 1;
    std::int64_t left = count;
    // Existing stacks are topped up first. A stack above the limit counts as having no room;
    // without the max it would add to what is left.
    for (const auto& stack : GetItemByDefId(info.DefId)) left -= std::max<std::int64_t>(limit - stack->Num, 0);
    // Rounds up. With a limit of 99, stacks of 90 and 99, and 200 new pieces, 191 are left after
    // filling up, and (191 + 98) / 99 gives 2 new stacks.
    return left > 0 ? static_cast<int>((left + limit - 1) / limit) : 0;
}

bool BackpackManager::PlaceEnough(const std::vector<LessItem>& items) const {
    std::int64_t stacks = std::ssize(items_);
    for (const auto& [itemId, num] : items)
        if (const auto info = GetItemInfo(itemId)) stacks += needSpace(*info, num);
    // An empty list fits even when the bag is over its size. A list that needs no new stack does
    // not, as the present stacks alone already exceed BoxNum.
    return items.empty() || stacks <= BoxNum;
}

// --- Lists -----------------------------------------------------------------------------------------------------------

ItemList BackpackManager::RefreshBackList(std::string_view key, const Ints& detailTypes) {
    return TabList(key, detailTypes, false);
}

ItemList BackpackManager::RefreshSaleList(std::string_view key, const Ints& detailTypes) {
    return TabList(key, detailTypes, true);
}

EquipList BackpackManager::EquipsNotBindRole(std::string_view key, pb::EquipPart part, int roleId,
                                             CompareType defaultType) {
    EquipList equips = Those<Equip>([&](const Equip& equip) {
        const auto& row = *equip.Config();
        // A RoleId of 0 means that nobody wears the piece, and a LimitRoleId of 0 that any role
        // may.
        return equip.RoleId == 0 && (part == pb::EQUIP_PART_DEFAULT || row.EquipPart == part) &&
               (row.LimitRoleId == 0 || row.LimitRoleId == roleId);
    });
    const auto [type, reverse] = GetCompare(key, defaultType, true);
    // Only the copy handed to the sort is flipped; the stored setting stays. A new key is stored
    // with Reverse true and so is sorted here with false.
    SortItems(equips, {type, !reverse});
    return equips;
}

EquipList BackpackManager::GetEquipBuyPart(pb::EquipPart part, int likingLv) const {
    // The part must match exactly: EQUIP_PART_DEFAULT does not stand for any part here, unlike in
    // EquipsNotBindRole.
    return Those<Equip>([&](const Equip& equip) {
        const auto& row = *equip.Config();
        return equip.RoleId == 0 && row.EquipPart == part && row.WearLevel <= likingLv;
    });
}

bool BackpackManager::CheckMaxMainAttributte(int equipId, int likingLv) const {
    const auto* worn = EquipCSVData::Instance().getInfoByID(equipId);
    // Equipment that no table knows has nothing to be compared with, so nothing counts as better.
    if (!worn) return true;
    return std::ranges::none_of(GetEquipBuyPart(static_cast<pb::EquipPart>(worn->EquipPart), likingLv),
                                [worn](const EquipPtr& equip) { return IsBetterEquip(*equip->Config(), *worn); });
}

ItemList BackpackManager::Materials(pb::ItemType type, bool box, const std::function<void(ItemList&)>& sort) const {
    ItemList copies;
    // Clones let the caller lower a Num or reorder at will without touching the bag.
    for (const auto& item : items_)
        if (item->ItemType == type) copies.push_back(item->Clone());
    if (sort) sort(copies);
    // Counts the free room of the whole bag, not of this type: with BoxNum 100, 80 stacks in the
    // bag and 10 of this type, 20 slots follow the 10 copies. Being added last, they never reach
    // `sort`.
    if (box) AddEmptySlots(copies, BoxNum - std::ssize(items_));
    return copies;
}

ItemList BackpackManager::StrengthenMaterials(std::string_view key, CompareType defaultType) {
    ItemList copies = Materials(pb::ITEM_EQUIP_STRENGTHEN);
    SortItems(copies, GetCompare(key, defaultType, true));
    return copies;
}

GrainPrintList BackpackManager::FindGrainPrintCanInlay(int position, pb::AtkElement element) const {
    return Those<GrainPrint>([&](const GrainPrint& print) {
        // A CardId of 0 means that the print is not laid into a card. A print whose element is
        // NONE fits a card of any element.
        return print.Position == position && print.CardId == 0 && print.Type == pb::GP_NORMAL &&
               (print.Element == pb::NONE || print.Element == element);
    });
}

GrainPrintList BackpackManager::FindGrainPrintPositions(std::string_view key, int position, CompareType type,
                                                        bool reverse) {
    const auto fits = [position](const GrainPrint& print) { return print.Position == position; };
    return Sorted(Those<GrainPrint>(fits), key, type, reverse);
}

GrainPrintList BackpackManager::FindGrainPrintExp(std::string_view key, std::int64_t uid, CompareType type,
                                                  bool reverse) {
    const auto fits = [uid](const GrainPrint& print) {
        // Leaves out the print that is to be raised, and those that would bring no experience.
        return print.Uid != uid && print.Type != pb::GP_STAR && print.Config()->AddExp != 0;
    };
    return Sorted(Those<GrainPrint>(fits), key, type, reverse);
}

GrainPrintList BackpackManager::FindGrainPrintStar(std::string_view key, std::int64_t uid, CompareType type,
                                                   bool reverse) {
    const auto raised = GetGrainPrint(uid);
    // The row of the raised print's present star says what a normal print must have. An unknown
    // uid or a star without a row gives an empty list.
    const auto* need = raised ? GrainPrintStarLevelCSVData::Instance().Lookup(raised->Star) : nullptr;
    if (!need) return {};
    const auto fits = [&](const GrainPrint& print) {
        if (print.Uid == uid || print.Type == pb::GP_EXP) return false;
        // Normal prints must match exactly: if the row asks for star 1 and level 10, a print of
        // star 1 and level 11 is left out. Prints of other types that get here fit at any star and
        // level.
        return print.Type != pb::GP_NORMAL || (print.Star == need->MStarLv && print.Level == need->MLv);
    };
    return Sorted(Those<GrainPrint>(fits), key, type, reverse);
}

// --- Selling ---------------------------------------------------------------------------------------------------------

Resource BackpackManager::GetResolve(const EquipList& equips) {
    // The experience is summed over all pieces before it is turned into materials, so remainders
    // add up. If the weakest material were worth 100, two pieces of 60 would bring one, while
    // converted singly they would bring none.
    std::int64_t exp = 0;
    for (const auto& equip : equips) exp += equip->GetResolveExp();
    return MaterialsWorth(exp);
}

Resource BackpackManager::SaleProceeds(const ItemList& items) {
    Resource proceeds;
    EquipList equips;
    for (const auto& item : items) {
        const auto price = item->GetResolveResource();
        // Something without a price brings nothing at all; equipment skipped here doesn't add its
        // experience either.
        if (!price) continue;
        proceeds.Merge(price, item->Num);
        if (auto equip = std::dynamic_pointer_cast<Equip>(item)) equips.push_back(std::move(equip));
    }
    return proceeds.Merge(GetResolve(equips));
}

// --- What the server tells -------------------------------------------------------------------------------------------

void BackpackManager::S2CNotifyItemInit_init(const pb::S2CNotifyItemInit& init) {
    items_.clear();
    byUid_.clear();
    byDefId_.clear();
    BoxNum = init.box_num();
    // With `init` set no gain is shown; each stack starts from 0 and would otherwise pop up as
    // newly won.
    for (const auto& info : init.info()) AddItem(info, true);
    Card::PowersChanged();
}

void BackpackManager::S2CNotifyCreateItem_change(const pb::S2CNotifyCreateItem& created) {
    for (const auto& info : created.info()) AddItem(info, false);
    // Posted once after the whole batch, so listeners see all the new stacks together.
    PostBagChange();
}

void BackpackManager::S2CNotifyRemoveItem_init(const pb::S2CNotifyRemoveItem& removed) {
    Drop({removed.uid().data(), static_cast<size_t>(removed.uid_size())});
    PostBagChange();
}

void BackpackManager::S2CNotifyChangeItem_change(const pb::S2CNotifyChangeItem& change) {
    for (const auto& info : change.info())
        if (const auto item = GetItem(info.uid())) ShowGain(*item, std::exchange(item->Num, info.num()));
    PostBagChange();
}

void BackpackManager::S2CNotifyBoxNumChange(const pb::S2CNotifyBoxNumChange& change) {
    BoxNum = change.box_num();
    PostBagChange();
}

void BackpackManager::GrainPrintLevelUp(const pb::S2CNotifyGPLevelExpChange& change) {
    ChangeGrainPrint(GetGrainPrint(change.item_uid()), SharedEventMsg::GRAIN_PRINT_LEVEL_EXP_CHANGE,
                     [&change](GrainPrint& print) {
                         print.Level = Bounded(change.level());
                         print.Exp = Bounded(change.exp());
                     });
}

void BackpackManager::GrainPrintStarUp(const pb::S2CNotifyGPStarChange& change) {
    ChangeGrainPrint(GetGrainPrint(change.item_uid()), SharedEventMsg::GRAIN_PRINT_STAR_CHANGE,
                     [&change](GrainPrint& print) { print.Star = Bounded(change.star()); });
}

void BackpackManager::GrainPrintBind(const pb::ResGrainPrintBind& answer) {
    const auto print = GetGrainPrint(answer.item_uid());
    if (!print) return;
    // Set directly and not through ChangeGrainPrint, so the powers are left alone and the event
    // has no payload.
    print->Bind = answer.bind();
    EventManager::Instance().PostNotification(SharedEventMsg::GRAIN_PRINT_BIND_CHANGE);
}

// A known uid with the same DefId is updated in place, so pointers held elsewhere stay valid and
// see the new values. A uid that now names another item gets a new object in place of the old.
void BackpackManager::AddItem(const pb::MsgItemInfo& info, bool init) {
    ItemPtr item = GetItem(info.uid());
    if (!item || item->DefId != info.def_id()) {
        // Made with a Num of 0, so that the whole number from the message counts as gained below.
        const ItemPtr made = createItem(info.uid(), info.def_id(), 0, 0);
        if (!made) {
            // An item whose row gives it the type of another table is no object, but the player has still gained it.
            if (!init && ItemCSVData::Instance().Lookup(info.def_id()))
                RewardTipsManager::Instance().tips({pb::RESOURCE_ITEM, info.def_id(), info.num()});
            return;
        }
        // The old stack must go before the new one is entered: Drop erases by uid, and would take
        // the new object out as well if it were already there.
        if (item) Drop(std::array{info.uid()});
        item = byUid_[made->Uid] = items_.emplace_back(made);
        byDefId_[item->DefId].push_back(item);
    }
    // Read before FillItem overwrites it.
    const int before = item->Num;
    FillItem(*item, info);
    if (CountsAsCurrency(*item)) EventManager::Instance().PostNotification(SharedEventMsg::RefreshPlayerProperty);
    if (!init) ShowGain(*item, before);
}

// The uids leave byUid_ first, and that map then tells which stacks remain, so the lists are swept
// once however many uids there are. This needs each stack in items_ to be in byUid_ too, or it
// would vanish with the next call. Unknown uids do nothing. A list in byDefId_ may stay behind
// empty, which reads the same as a missing one.
void BackpackManager::Drop(std::span<const std::int64_t> uids) {
    for (const std::int64_t uid : uids) byUid_.erase(uid);
    const auto gone = [this](const ItemPtr& item) { return !byUid_.contains(item->Uid); };
    std::erase_if(items_, gone);
    for (auto& [defId, stacks] : byDefId_) std::erase_if(stacks, gone);
}

ItemList BackpackManager::TabList(std::string_view key, const Ints& detailTypes, bool forSale) {
    const auto isFree = ItemCondition::EquipBingCOnditon().Check;
    ItemList items = Those<Item>([&](const Item& item) {
        return std::ranges::count(detailTypes, item.TypeDetailId) > 0 && (!forSale || (item.CanSale && isFree(item)));
    });
    SortItems(items, GetCompare(key, CompareType::ITEM_EQUIP_LEVEL_COMPARE, true));
    // Counts the stacks listed here, not the whole bag: with BoxNum 100 and 30 listed, 70 empty
    // slots follow. Added after the sort, they stay at the end.
    AddEmptySlots(items, BoxNum - std::ssize(items));
    return items;
}

GrainPrintList BackpackManager::Sorted(GrainPrintList prints, std::string_view key, CompareType type, bool reverse) {
    // Stores the type but keeps the Reverse that the key already had. The `reverse` argument holds
    // for this one sort and is not remembered.
    SetCompare(key, type, GetCompare(key, type, true).Reverse);
    SortItems(prints, {type, reverse});
    return prints;
}

} // namespace game
