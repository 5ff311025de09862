#pragma once
#include <algorithm>
#include <limits>

namespace game {

/// A level, an experience or a count of the server, which may send any number: at least 0, and so small that two of
/// them can be added.
constexpr int Bounded(int sent) { return std::clamp(sent, 0, std::numeric_limits<int>::max() / 2); }

} // namespace game
