#pragma once
#include <string_view>

#include "engine/draw/Pixels.h"

namespace pack {

/// Returns the size for which an SVG file was drawn. Throws what is wrong with the file.
engine::Vec2 SvgSize(std::string_view svg);
/// Draws an SVG file with `scale` pixels to a unit. Throws what is wrong with the file.
engine::Pixels DrawSvg(std::string_view svg, float scale);

} // namespace pack
