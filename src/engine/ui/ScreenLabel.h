#pragma once
#include "engine/ui/Text.h"

namespace engine {

/// Adds a text that lies over everything else on the screen, for readings such as the frame rate. It belongs to the
/// node, which must not lie on a canvas, and goes with it. The place counts canvas units from the bottom left corner of
/// the screen.
Ref<Text> AddScreenLabel(const Ref<Node>& node, const Rect& place);

} // namespace engine
