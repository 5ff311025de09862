/*
 * Lays the text out again to learn which character each quad stands for, then shifts the quads of
 * a line by a growing amount. MostLetterSteps counts by the same rules, but on a layout of endless
 * width.
 */
#include "ui/effects/LetterSpacing.h"

namespace game {
namespace {

using Line = std::span<const TextCharacter>;

/// Without the character at which it was broken.
Line SpacedPart(const TextLayout& layout, int index) {
    using enum TextCharacter::Kind;
    const Line line = layout.Line(index);
    const bool broken = index + 1 < std::ssize(layout.Lines()) && !line.empty() &&
                        (line.back().kind == Break || line.back().kind == Blank);
    return line.first(line.size() - broken);
}

int StepsOf(Line line) {
    // Five letters have four gaps. The max keeps a line that is empty or has only tags at 0
    // instead of -1.
    return std::max(0, static_cast<int>(std::ranges::count(line, false, &TextCharacter::IsTag)) - 1);
}

} // namespace

void SpaceLetters(const Text& text, Mesh& mesh, float step) {
    if (step == 0) return;
    TextLayout layout;
    text.LayOut(layout);

    for (int index = 0; index < std::ssize(layout.Lines()); ++index) {
        const Line line = SpacedPart(layout, index);
        // A centred line of five letters with a step of 2 has half of its 8 units before it, so
        // the shift runs from -4 to 4.
        float shift = -SpareBefore(text.GetAlign()).x * step * static_cast<float>(StepsOf(line));
        for (int quad = layout.Lines()[index].first; const TextCharacter& character : line) {
            if (quad >= mesh.QuadCount()) return;
            // A tag has a quad too, so the index moves on before the tag is skipped. Otherwise the
            // letters after it would shift the wrong quads.
            const auto corners = mesh.Vertices().subspan(4 * quad++, 4);
            if (character.IsTag()) continue;
            for (Vertex& corner : corners) corner.position.x += shift;
            shift += step;
        }
    }
}

int MostLetterSteps(const Text& text) {
    TextLayout layout;
    layout.Set(text.Style(), TextLayout::kEndless, text.GetText());
    int most = 0;
    for (int index = 0; index < std::ssize(layout.Lines()); ++index)
        most = std::max(most, StepsOf(SpacedPart(layout, index)));
    return most;
}

} // namespace game
