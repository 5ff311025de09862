#pragma once
#include <string_view>

#include "engine/draw/Pixels.h"

namespace pack {

/// Draws an SVG file, so many pixels to a unit. Throws what is wrong with it.
engine::Pixels DrawSvg(std::string_view svg, float scale);

} // namespace pack
