/*
 * Stores for each unit put aside the uid of its stack, so one stack can occur many times and a
 * box's count is the length of its list. Experience and request are worked out from those uids on
 * demand. Place does not look at Num, so Fill counts the units itself, and KeepWithin trims the
 * boxes once the bag has changed.
 */
#include "roles/equipment/MaterialBoxes.h"

#include "tables/items/Item.h"

namespace game {

int MaterialExp(int defId) {
    const auto* row = ItemCSVData::Instance().Lookup(defId);
    return row && !row->Effects().empty() ? row->Effects().front() : 0;
}

std::int64_t MaterialBoxes::Exp() const {
    std::int64_t exp = 0;
    for (const Box& box : boxes_) exp += std::ssize(box.Uids) * MaterialExp(box.DefId);
    return exp;
}

std::vector<pb::MsgLessItemInfo> MaterialBoxes::Request() const {
    std::vector<pb::MsgLessItemInfo> entries;
    for (const Box& box : boxes_) {
        for (const std::int64_t uid : box.Uids) {
            const auto found = std::ranges::find(entries, uid, &pb::MsgLessItemInfo::item_uid);
            auto& entry = found != entries.end() ? *found : entries.emplace_back();
            entry.set_item_uid(uid);
            entry.set_num(entry.num() + 1);
        }
    }
    return entries;
}

// Lowers Num through the pointers, so the caller must pass copies, or the bag's own counts would
// fall.
ItemList MaterialBoxes::Remaining(ItemList copies) const {
    for (const auto& placed : Request())
        if (const auto stack = std::ranges::find(copies, placed.item_uid(), &Item::Uid); stack != copies.end())
            (*stack)->Num -= placed.num();
    std::erase_if(copies, [](const ItemPtr& stack) { return stack->Num <= 0; });
    return copies;
}

bool MaterialBoxes::Place(const Item& stack) {
    // An emptied box keeps its old DefId, so only a box with units counts as holding a kind.
    auto box = std::ranges::find_if(boxes_, [&](const Box& b) { return !b.Uids.empty() && b.DefId == stack.DefId; });
    if (box == boxes_.end()) box = std::ranges::find_if(boxes_, [](const Box& b) { return b.Uids.empty(); });
    if (box == boxes_.end()) return false;
    box->DefId = stack.DefId;
    box->Uids.push_back(stack.Uid);
    return true;
}

void MaterialBoxes::TakeBack(int box) {
    if (auto& uids = boxes_.at(box).Uids; !uids.empty()) uids.pop_back();
}

void MaterialBoxes::Fill(ItemList stacks, std::int64_t need) {
    Clear();
    std::ranges::stable_sort(stacks, {},
                             [](const ItemPtr& stack) { return std::pair(MaterialExp(stack->DefId), stack->DefId); });
    for (const auto& stack : stacks) {
        const int worth = MaterialExp(stack->DefId);
        if (worth <= 0) continue;
        // With a need of 250 and units worth 100, three are placed, since the third still finds 50
        // missing.
        for (int left = stack->Num; left > 0 && need > 0 && Place(*stack); --left) need -= worth;
    }
}

void MaterialBoxes::KeepWithin(const ItemList& stacks) {
    std::map<std::int64_t, int> left;
    for (const auto& stack : stacks) left[stack->Uid] = stack->Num;
    // A stack of 2 with 3 placed units counts 1, 0, -1, so the third goes. An unknown uid starts
    // at 0 and loses all.
    for (Box& box : boxes_) std::erase_if(box.Uids, [&left](std::int64_t uid) { return --left[uid] < 0; });
}

} // namespace game
