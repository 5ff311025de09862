#pragma once
#include "engine/base/OrderedMap.h"
#include "roles/model/Item.h"

namespace ProtoNetWorkMessage {
class MsgLessItemInfo;
}

namespace game {

/// The gifts that the player gathers while he holds a button. All are given together when he lets go.
struct GatheredGifts {
    /// The number of pieces from each stack, by its uid.
    OrderedMap<std::int64_t, int> pieces;
    /// What they bring and cost.
    int liking = 0, gold = 0;
    /// The present press gathers no more.
    bool stopped = false;

    void AddPiece(const Item& gift, int itsLiking, int itsGold);
    /// Takes the pieces off these copies of the stacks, and drops the stacks that are used up.
    void TakeFrom(ItemList& stacks) const;
    /// Returns the pieces that the bag still has, as requests name them.
    std::vector<pb::MsgLessItemInfo> Items() const;
};

} // namespace game
