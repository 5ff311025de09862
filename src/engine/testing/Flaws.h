#pragma once
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace engine::sight {

/// Canvas units. A control should have 96 each way; one with a side below this fails.
inline constexpr float kSmallestControl = 72;

/// Returns a sentence for each flaw of a page as it is now: those of Meant.h, and a text that shows "#KEY#". Only what
/// is shown counts, and other pages that lie over this one don't. A flaw that stays gives the same sentence each time.
std::vector<std::string> FlawsOf(const Node& page);

} // namespace engine::sight
