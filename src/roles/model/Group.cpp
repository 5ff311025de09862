/*
 * Reads a line-up both ways, from position to card and from card to position, with a missing entry
 * and a 0 alike counting as empty.
 */
#include "roles/model/Group.h"

#include <algorithm>

namespace game {

std::int64_t IGroup::CardAt(int position) const {
    const auto found = cardIds.find(position);
    return found == cardIds.end() ? 0 : found->second;
}

int IGroup::PositionOf(std::int64_t uid) const {
    for (const auto& [position, held] : cardIds)
        if (held == uid && uid != 0) return position;
    return 0;
}

bool IGroup::HasCards() const {
    return std::ranges::any_of(cardIds, [](const auto& entry) { return entry.second != 0; });
}

} // namespace game
