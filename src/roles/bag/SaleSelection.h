#pragma once
#include <set>

#include "roles/model/Item.h"

namespace game {

/// The stacks that the player has ticked for a sale.
class SaleSelection {
public:
    bool Has(const Item& item) const { return uids_.contains(item.Uid); }
    /// Returns the ticked stacks as they are in the bag now.
    ItemList Items() const;
    /// Counts pieces, not stacks.
    std::int64_t Pieces() const;
    /// The keys of the questions that come before the sale, in their order.
    std::vector<std::string> Warnings() const;

    void Toggle(const Item& item);
    void Clear() { uids_.clear(); }
    /// Selects only those of the list that pass one condition of each kind. Without conditions nothing passes.
    void SelectFilter(const ItemList& listed, const std::vector<ItemCondition>& conditions);
    /// Drops what has left the bag, or was locked or put on.
    void DropUnsaleable();

private:
    std::set<std::int64_t> uids_;
};

} // namespace game
