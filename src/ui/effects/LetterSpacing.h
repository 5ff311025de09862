#pragma once
#include "engine/ui/Text.h"
#include "framework/Namespace.h"

namespace game {

/// Moves the letters in the mesh of a text apart by `step` canvas units each. A line grows away from the side to which
/// it is aligned, and is not wrapped anew. Tags take no step, nor does the blank or break that ends a line.
void SpaceLetters(const Text& text, Mesh& mesh, float step);

/// How many steps the fullest line of the text takes when nothing wraps.
int MostLetterSteps(const Text& text);

} // namespace game
