#pragma once
#include "engine/draw/Mesh.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Align.h"

namespace engine {

/// The room of a line: as wide as itself, as high as every line.
Rect LineRoom(const TextLayout& layout, int line, const Rect& area, Align align);

/// One quad for every character of the source, shown or not: top left, top right, bottom right, bottom left. Blanks,
/// breaks and tags have an empty one where the pen stands, a quad tag the place of its picture in that of its "<". All
/// are there from the start, but only the first `shown` characters that are no tags can be seen.
void BuildTextMesh(const TextLayout& layout, const Rect& area, Align align, Color color, Mesh& mesh,
                   int shown = std::numeric_limits<int>::max());

} // namespace engine
