#pragma once
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Beside a Text: what is too wide or too high for the rectangle is left out, and "..." is shown in its place. The text
/// itself stays whole.
class Ellipsis final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

/// The text as it is when it fits into the room, else the beginning that fits and "...". One line always stays.
std::string Shortened(const TextStyle& style, Vec2 room, std::string_view text);

} // namespace engine
