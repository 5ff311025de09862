/*
 * Prepares letter quads for an outline by widening them and storing the outline's data in their
 * spare vertex fields. Position and texture coordinates grow at the same rate, so the letter
 * itself neither moves nor changes size. The component only holds color and width and marks the
 * mesh dirty when one of them changes.
 */
#include "engine/ui/TextOutline.h"

namespace engine {

ENGINE_COMPONENT(TextOutline);

namespace {

/// A way along the surface of a quad, in its own units and in those of the texture.
struct Way {
    Vec2 place, uv;
};

Way SideOf(const Vertex& from, const Vertex& to, float length) {
    const Vec2 side = (to.position - from.position).XY();
    const float part = length / side.Length();
    return {side * part, Vec2{to.uv0.x - from.uv0.x, to.uv0.y - from.uv0.y} * part};
}

void Move(Vertex& corner, const Way& way, float times) {
    corner.position += way.place * times;
    corner.uv0.x += way.uv.x * times;
    corner.uv0.y += way.uv.y * times;
}

} // namespace

void OutlineLetters(Mesh& mesh, Color color, float width) {
    // Written as a negation so that NaN is turned away together with zero and negative widths.
    if (!(width > 0)) return;
    color = color.Clamped();
    const auto vertices = mesh.Vertices();
    for (size_t i = 0; i < vertices.size(); i += 4) {
        const auto quad = vertices.subspan(i, 4);
        // A side without length would also make SideOf divide by zero.
        if (quad[0].position == quad[1].position || quad[0].position == quad[3].position) continue; // nothing is shown

        const Vec4 a = quad[0].uv0, b = quad[2].uv0; // opposite corners
        const Vec4 min{std::min(a.x, b.x), std::min(a.y, b.y)}, max{std::max(a.x, b.x), std::max(a.y, b.y)};
        // Both ways and the bounds are taken before the loop, since it moves the very corners they
        // are computed from.
        const Way along = SideOf(quad[0], quad[1], width), across = SideOf(quad[0], quad[3], width);
        for (size_t k = 0; k < 4; ++k) {
            Vertex& corner = quad[k];
            // The bounds of the glyph before widening, which can't be told from uv0 once the
            // corners have moved.
            corner.uv1 = min;
            corner.uv2 = max;
            corner.normal = {color.r, color.g, color.b};
            corner.uv3 = {color.a, width, 0, 0};
            Move(corner, along, k == 1 || k == 2 ? 1 : -1);
            Move(corner, across, k >= 2 ? 1 : -1);
        }
    }
}

void TextOutline::Change(Mesh& mesh) { OutlineLetters(mesh, color_, width_); }

void TextOutline::SetColor(Color color) {
    if (color_ == color) return;
    color_ = color;
    MarkDirty();
}

void TextOutline::SetWidth(float width) {
    if (width_ == width) return;
    width_ = width;
    MarkDirty();
}

void TextOutline::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<TextOutline>("color", &TextOutline::GetColor, &TextOutline::SetColor)
        .Add<TextOutline>("width", &TextOutline::Width, &TextOutline::SetWidth);
}

} // namespace engine
