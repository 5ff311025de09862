#pragma once
#include <vector>

#include "engine/ui/Graphic.h"

namespace engine::sight {

/// A text that is hard to read, and the text that lies on it.
struct Overlap {
    const Node *text, *cover;
};

/// The texts whose letters lie under those of another text. It takes all that a page draws, the lowest first. What a
/// panel or its shade hides is left out, and so is a copy of the same text, such as its shadow.
std::vector<Overlap> OverlapsOf(const std::vector<Graphic*>& drawn);

} // namespace engine::sight
