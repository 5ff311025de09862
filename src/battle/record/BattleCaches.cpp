/*
 * Copies levels and experience when DoCache runs; GetCards answers from that copy, with null for a
 * card it did not note, until the next DoCache replaces it.
 */
#include "battle/record/BattleCaches.h"

#include "battle/BattleDataBorad.h"

namespace game {

void BattleCacheManager::DoCache() {
    player_ = playerProgress();
    cards_.clear();
    for (const auto& unit : Board().Sent().myDataInfo.cart_units())
        if (const auto card = cardProgress(unit.uid())) cards_.emplace(unit.uid(), *card);
}

const CardCache* BattleCacheManager::GetCards(std::int64_t uid) const {
    const auto found = cards_.find(uid);
    return found == cards_.end() ? nullptr : &found->second;
}

} // namespace game
