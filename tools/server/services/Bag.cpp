/*
 * Keeps the player's bag as one list of records and tells the client of each change. Adding fills
 * the stacks that are there before it opens new records; taking lowers a stack, or erases it once
 * it is empty. A pointer or reference to a record must not be used after a call that may have
 * erased it.
 */
#include "server/services/Bag.h"

#include "server/Handler.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"

namespace server {
namespace {

/// A record without its uid and count, and how many it can hold.
std::pair<pb::MsgItemInfo, int> EmptyStack(int itemId) {
    pb::MsgItemInfo item;
    item.set_def_id(itemId);
    item.set_create_time(Now());
    if (FindRow<EquipCSVData>(itemId)) {
        item.mutable_equip()->set_level(0);
        return {item, 1};
    }
    if (const auto* print = FindRow<GrainPrintCSVData>(itemId)) {
        item.mutable_grainprint()->set_level(1);
        item.mutable_grainprint()->set_star(print->InitStar);
        return {item, 1};
    }
    const int size = Row<ItemCSVData>(itemId).StackNum;
    return {item, size > 0 ? size : std::numeric_limits<int>::max()};
}

void TakeFromStack(Player& player, pb::MsgItemInfo& item, int count) {
    item.set_num(item.num() - count);
    if (item.num() > 0) return PushItem(player, item);
    player.Push<pb::S2CNotifyRemoveItem>().add_uid(item.uid());
    Erase(Bag(player).mutable_info(), &pb::MsgItemInfo::uid, item.uid());
}

} // namespace

pb::MsgItemInfo* FindItem(Player& player, std::int64_t uid) {
    return Find(Bag(player).mutable_info(), &pb::MsgItemInfo::uid, uid);
}

pb::MsgItemInfo* FindItemOfKind(Player& player, int itemId) {
    return Find(Bag(player).mutable_info(), &pb::MsgItemInfo::def_id, itemId);
}

int ItemCount(Player& player, int itemId) {
    int count = 0;
    for (const auto& item : Bag(player).info())
        if (item.def_id() == itemId) count += item.num();
    return count;
}

bool BagHasRoom(Player& player) { return Bag(player).info_size() < Bag(player).box_num(); }

void AddItems(Player& player, int itemId, int count) {
    const auto [empty, size] = EmptyStack(itemId);
    int left = count;
    for (auto& item : *Bag(player).mutable_info()) {
        // Equipment and grain prints have a size of 1, so a record that holds one is full and
        // passed over. With a size of 99, adding 250 to a stack of 90 puts 9 there and leaves 241
        // for new stacks of 99, 99 and 43.
        const int added = item.def_id() == itemId ? std::min(left, size - item.num()) : 0;
        if (added <= 0) continue;
        item.set_num(item.num() + added);
        left -= added;
        PushItem(player, item);
    }
    pb::S2CNotifyCreateItem created;
    // One call opens at most kMostPieces records. What is left then is not given, and the report
    // counts only what was.
    while (left > 0 && created.info_size() < Resource::kMostPieces) {
        auto& item = *Bag(player).add_info() = empty;
        item.set_uid(player.NewUid());
        item.set_num(std::min(left, size));
        left -= item.num();
        *created.add_info() = item;
    }
    if (created.info_size() > 0) player.Push<pb::S2CNotifyCreateItem>() = created;
    Report(player, pb::COLLECT_ITEM, {itemId}, count - left);
}

int TakeItems(Player& player, std::int64_t uid, int count, int code) {
    auto& item = Need(FindItem(player, uid), code);
    Require(count > 0 && count <= item.num(), code);
    // Read before taking, because taking the last one erases the record.
    const int itemId = item.def_id();
    TakeFromStack(player, item, count);
    return itemId;
}

void TakeItemsOfKind(Player& player, int itemId, int count) {
    // Each round either uses up the count or erases a stack, so the loop ends. Taking 5 from
    // stacks of 3 and 4 erases the first and leaves 2 in the second.
    while (auto* item = count > 0 ? FindItemOfKind(player, itemId) : nullptr) {
        const int taken = std::min(count, item->num());
        count -= taken;
        TakeFromStack(player, *item, taken);
    }
}

void PushItem(Player& player, const pb::MsgItemInfo& item) {
    *player.Push<pb::S2CNotifyChangeItem>().add_info() = item;
}

} // namespace server
