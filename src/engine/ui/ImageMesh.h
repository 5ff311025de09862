#pragma once
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Image.h"

namespace engine {

/// The nine quads of a sliced image; those without size are left out. In a rectangle that is too small for the border,
/// the border shrinks.
void AddSliced(Mesh& mesh, const Rect& place, const Sprite& sprite, Color color);

/// The part of an image that an amount from 0 to 1 fills.
void AddFilled(Mesh& mesh, Rect place, Rect uv, Color color, Image::Way way, float amount, bool backwards);

} // namespace engine
