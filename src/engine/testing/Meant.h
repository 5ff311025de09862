#pragma once
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

/// What the tests find wrong with a page, unless its layout says that it is meant.
enum class Flaw {
    Overflow,  ///< a text is larger than its rectangle
    Overlap,   ///< the letters of a text lie under those of another one
    Covered,   ///< something else on the page takes the touches of a control
    Small,     ///< a control is too small for a finger
    Offscreen, ///< a control or a text lies beyond the edge of the screen
    Blank,     ///< an image has no picture
};
std::span<const std::pair<std::string_view, Flaw>> EnumNames(Flaw);

/// Tells the tests that what looks like a flaw is intended, on its node and all below. It does nothing in the game.
class Meant final : public Component {
public:
    std::vector<Flaw> flaws;

    /// Whether the node or one above it has this flaw on purpose.
    static bool Is(Flaw flaw, const Node& node);
    static void Describe(Fields& fields);
};

} // namespace engine
