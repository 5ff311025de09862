#pragma once
#include <span>
#include <string_view>
#include <utility>

#include "engine/draw/Mesh.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Where the lines of a text stand in its rectangle.
enum class TextAnchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
std::span<const std::pair<std::string_view, TextAnchor>> EnumNames(TextAnchor);

/// How much of the free room lies left of the lines: 0, 0.5 or 1.
float FreeLeft(TextAnchor anchor);
/// The same for the room below.
float FreeBelow(TextAnchor anchor);

/// Where the pen begins a line, on its baseline.
Vec2 LineStart(const TextLayout& layout, int line, const Rect& area, TextAnchor anchor);

/// One quad for every character of the source, shown or not: top left, top right, bottom right, bottom left. Blanks,
/// breaks and tags have an empty one where the pen stands, a quad tag the place of its picture in that of its "<". All
/// are there from the start, but only the first `shown` characters that are no tags can be seen.
void BuildTextMesh(const TextLayout& layout, const Rect& area, TextAnchor anchor, Color color, int shown, Mesh& mesh);

} // namespace engine
