#pragma once
#include <optional>

#include "roles/model/Group.h"

namespace game {

class AssistCard;

/// Stands for the first position that is empty.
inline constexpr int kFirstFree = -1;

/// Returns the first position from `start` upward that is no key of `cardIds`.
int GetMinPos(int start, const std::map<int, std::int64_t>& cardIds);

/// Returns the position that a card of this definition takes in the line-up, in the place of any card that stands
/// there. Returns nothing, and tells the player why, when the line-up has a card of that definition or no free
/// position. `borrowed` is an assist card that stands in the line-up too.
std::optional<int> PositionFor(int cardDefId, int wanted, const IGroup& lineUp, const AssistCard* borrowed = nullptr);

/// Returns the line-up with that card at the position. With 0 the position is empty.
IGroup WithCardAt(IGroup lineUp, int position, std::int64_t cardUid);

} // namespace game
