/*
 * Reworks the quads of a text's letters by moving them apart, outlining them or slanting them.
 * OutlineEx builds on TextSpacing in both Change and Describe, so it has a spacing of its own. The
 * setters call MarkDirty only when the value differs from the stored one.
 */
#include "ui/effects/TextEffects.h"

#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/ui/TextOutline.h"
#include "ui/effects/LetterSpacing.h"

namespace game {

ENGINE_COMPONENT(TextSpacing);
ENGINE_COMPONENT(OutlineEx);
ENGINE_COMPONENT(FontItalic);

void TextSpacing::SetSpacing(float spacing) {
    if (std::exchange(spacing_, spacing) != spacing) MarkDirty();
}

void TextSpacing::Change(Mesh& mesh) {
    const auto text = Owner().Get<Text>();
    if (!text) return log::Error("Missing Text component");
    // The step grows with the text: a spacing of 5 at size 40 gives 2 canvas units.
    SpaceLetters(*text, mesh, spacing_ * text->Size() / 100);
}

void TextSpacing::Describe(Fields& fields) {
    MeshEffect::Describe(fields);
    fields.Add<TextSpacing>("spacing", &TextSpacing::Spacing, &TextSpacing::SetSpacing);
}

void OutlineEx::SetOutlineColor(Color color) {
    if (std::exchange(color_, color) != color) MarkDirty();
}

void OutlineEx::SetOutlineWidth(float width) {
    if (std::exchange(width_, width) != width) MarkDirty();
}

void OutlineEx::Change(Mesh& mesh) {
    // The spacing comes first, because SpaceLetters finds the quad of a character by its index,
    // and the outline has to go where the letters end up.
    TextSpacing::Change(mesh);
    OutlineLetters(mesh, color_, width_ * Screen::Get().Factor());
}

void OutlineEx::Describe(Fields& fields) {
    TextSpacing::Describe(fields);
    fields.Add<OutlineEx>("color", &OutlineEx::OutlineColor, &OutlineEx::SetOutlineColor)
        .Add<OutlineEx>("width", &OutlineEx::OutlineWidth, &OutlineEx::SetOutlineWidth);
}

void FontItalic::SetSlope(float slope) {
    if (std::exchange(slope_, slope) != slope) MarkDirty();
}

void FontItalic::Change(Mesh& mesh) {
    for (int quad = 0; quad < mesh.QuadCount(); ++quad) {
        const auto corners = mesh.Vertices().subspan(4 * quad, 4);
        // Corners 0 and 2 lie diagonally opposite, so this is half the height of the quad. For a
        // letter from 0 to 20 it is 10: the two corners at 20 move and the two at 0 stay.
        const float middle = (corners[0].position.y + corners[2].position.y) / 2;
        for (Vertex& corner : corners)
            if (corner.position.y > middle) corner.position.x += slope_;
    }
}

void FontItalic::Describe(Fields& fields) {
    MeshEffect::Describe(fields);
    fields.Add<FontItalic>("slope", &FontItalic::Slope, &FontItalic::SetSlope);
}

} // namespace game
