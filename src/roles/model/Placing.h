#pragma once
#include <optional>

#include "roles/model/Group.h"

namespace game {

class AssistCard;

/// In the place of a position: the first one that is empty.
inline constexpr int kFirstFree = -1;

/// The position that a card of this definition takes in the line-up, in the place of any card that stands there. None,
/// with a toast, when the line-up has a card of that definition or no free position. `borrowed` is an assist card that
/// stands in the line-up too.
std::optional<int> PositionFor(int cardDefId, int wanted, const IGroup& lineUp, const AssistCard* borrowed = nullptr);

/// The line-up with that card, or with 0 none, at the position.
IGroup WithCardAt(IGroup lineUp, int position, std::int64_t cardUid);

} // namespace game
