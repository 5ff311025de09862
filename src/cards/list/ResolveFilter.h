#pragma once
#include <set>

#include "cards/model/Card.h"

namespace game {

using CardUids = std::set<std::int64_t>;

/// Which cards are selected for resolving in one go. A group in which nothing is ticked lets all cards pass.
struct ResolveFilter {
    std::set<int> types{pb::CARD_TYPE_EXP, pb::CARD_TYPE_NOMARL};
    std::set<int> ranks{1, 2};
    /// Whether it also takes the copies that could still raise a fetter level.
    bool notMaxFetter = false;

    /// Never selects a locked card, nor one at the highest fetter level. `cards` is the whole collection.
    CardUids Select(const CardList& cards) const;
};

} // namespace game
