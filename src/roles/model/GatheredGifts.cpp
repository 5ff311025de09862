/*
 * Counts gathered gifts by the uid of their stack, shows the bag without them, and lists them for
 * a request.
 */
#include "roles/model/GatheredGifts.h"

#include "proto/common.pb.h"
#include "roles/model/BackpackManager.h"

namespace game {

void GatheredGifts::AddPiece(const Item& gift, int itsLiking, int itsGold) {
    ++pieces[gift.Uid];
    liking += itsLiking;
    gold += itsGold;
}

void GatheredGifts::TakeFrom(ItemList& stacks) const {
    for (const auto& stack : stacks)
        if (const int* taken = pieces.Find(stack->Uid)) stack->Num -= *taken;
    std::erase_if(stacks, [](const ItemPtr& stack) { return stack->Num <= 0; });
}

std::vector<pb::MsgLessItemInfo> GatheredGifts::Items() const {
    std::vector<pb::MsgLessItemInfo> items;
    for (const auto& [uid, count] : pieces) {
        // The bag may have changed since the gathering: of 5 gathered from a stack that now has 3,
        // 3 are listed.
        const auto stack = BackpackManager::Instance().GetItem(uid);
        if (!stack) continue;
        items.emplace_back().set_item_uid(uid);
        items.back().set_num(std::min(count, stack->Num));
    }
    return items;
}

} // namespace game
