#pragma once
#include "proto/items.pb.h"
#include "server/Player.h"

/// Items, equipment and grain prints. Each change is pushed.
namespace server {

inline pb::S2CNotifyItemInit& Bag(Player& player) { return player.Get<pb::S2CNotifyItemInit>(); }

// Both give null when there is none.
pb::MsgItemInfo* FindItem(Player& player, std::int64_t uid);
pb::MsgItemInfo* FindItemOfKind(Player& player, int itemId);
/// Returns how many there are in all stacks together.
int ItemCount(Player& player, int itemId);
/// Whether another stack fits. Rewards are given even when none does.
bool BagHasRoom(Player& player);

/// Fills stacks first. Each piece of equipment and each grain print gets a record of its own.
void AddItems(Player& player, int itemId, int count);
/// Takes from one stack and returns the id of its kind. Refuses with the code unless the stack has that many.
int TakeItems(Player& player, std::int64_t uid, int count, int code);
/// Takes as many of them as there are. Pay is the way to ask for all of them.
void TakeItemsOfKind(Player& player, int itemId, int count);
/// Pushes a record that the caller has changed.
void PushItem(Player& player, const pb::MsgItemInfo& item);

} // namespace server
