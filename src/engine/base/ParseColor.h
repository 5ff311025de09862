#pragma once
#include <optional>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

/// Reads "#rrggbb" or "#rrggbbaa".
std::optional<Color> ParseColor(std::string_view text);

} // namespace engine
