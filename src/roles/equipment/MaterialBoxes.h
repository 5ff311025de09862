#pragma once
#include <array>

#include "proto/items.pb.h"
#include "roles/model/Item.h"

namespace game {

/// The experience that one unit of a strengthening material gives.
int MaterialExp(int defId);

/// The materials that the player has put aside for a strengthening. A box holds units of one kind, from any stacks.
class MaterialBoxes {
public:
    struct Box {
        int DefId = 0;
        /// The stack of each unit, in the order of placing. An empty box is free.
        std::vector<std::int64_t> Uids;
    };
    static constexpr int kCount = 5;

    const std::array<Box, kCount>& Boxes() const { return boxes_; }
    std::int64_t Exp() const;
    /// One entry for each stack, in the order of the boxes.
    std::vector<pb::MsgLessItemInfo> Request() const;
    /// Takes the placed units from these copies of the bag's stacks, and drops those of which nothing is left.
    ItemList Remaining(ItemList copies) const;

    /// Places one unit. Fails when no box holds its kind and none is free.
    bool Place(const Item& stack);
    void TakeBack(int box);
    void Clear() { boxes_ = {}; }
    /// Begins anew and places the weakest materials until they give `need`, or until nothing more fits.
    void Fill(ItemList stacks, std::int64_t need);
    /// Drops the units that these stacks no longer hold.
    void KeepWithin(const ItemList& stacks);

private:
    std::array<Box, kCount> boxes_;
};

} // namespace game
