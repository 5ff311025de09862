#include "engine/ui/ImageMesh.h"

#include <numbers>

namespace engine {
namespace {

/// Four cuts along one axis: both ends, and where the border ends on each side.
std::array<float, 4> Cuts(float from, float to, float borderFrom, float borderTo, float unit) {
    return {from, from + borderFrom * unit, to - borderTo * unit, to};
}

/// How much of a border fits into a length.
float Shrink(float length, float border) { return border > length && border > 0 ? std::max(length, 0.f) / border : 1; }

/// Where a ray from the centre of a square of side 2 leaves it. The angle is a share of a full turn, clockwise from the
/// top.
Vec2 OnEdge(float turn) {
    const double angle = turn * 2 * std::numbers::pi;
    const double x = std::sin(angle), y = std::cos(angle), reach = std::max(std::abs(x), std::abs(y));
    return {static_cast<float>(x / reach), static_cast<float>(y / reach)};
}

} // namespace

void AddSliced(Mesh& mesh, const Rect& place, const Sprite& sprite, Color color) {
    const Vec4 border = sprite.Border();
    const Rect& uv = sprite.UV();
    const Vec2 size = sprite.Size();
    const auto xs = Cuts(place.min.x, place.max.x, border.x, border.z, Shrink(place.Width(), border.x + border.z));
    const auto ys = Cuts(place.min.y, place.max.y, border.y, border.w, Shrink(place.Height(), border.y + border.w));
    const auto us = Cuts(uv.min.x, uv.max.x, border.x, border.z, uv.Width() / size.x);
    const auto vs = Cuts(uv.min.y, uv.max.y, border.y, border.w, uv.Height() / size.y);
    for (size_t y = 0; y < 3; ++y)
        for (size_t x = 0; x < 3; ++x)
            if (xs[x] < xs[x + 1] && ys[y] < ys[y + 1])
                mesh.AddQuad({{xs[x], ys[y]}, {xs[x + 1], ys[y + 1]}}, {{us[x], vs[y]}, {us[x + 1], vs[y + 1]}}, color);
}

void AddFilled(Mesh& mesh, Rect place, Rect uv, Color color, Image::Way way, float amount, bool backwards) {
    if (amount <= 0) return;
    if (amount >= 1) return mesh.AddQuad(place, uv, color);
    if (way != Image::Way::Radial) {
        const Axis axis = way == Image::Way::Horizontal ? &Vec2::x : &Vec2::y;
        for (Rect* rect : {&place, &uv}) {
            const float cut = (rect->max.*axis - rect->min.*axis) * amount;
            if (backwards)
                rect->min.*axis = rect->max.*axis - cut;
            else
                rect->max.*axis = rect->min.*axis + cut;
        }
        return mesh.AddQuad(place, uv, color);
    }
    const auto corner = [&](Vec2 p) { // of the square from (-1, -1) to (1, 1)
        if (backwards) p.x = -p.x;
        const Vec2 share = (p + Vec2{1, 1}) * 0.5f;
        Vertex vertex;
        vertex.position = place.min + place.Size() * share;
        const Vec2 at = uv.min + uv.Size() * share;
        vertex.uv0 = {at.x, at.y};
        vertex.color = color;
        return vertex;
    };
    // A fan in eighths of a turn: each piece ends at a corner or in the middle of a side.
    for (int eighth = 0; eighth < 8 && eighth < amount * 8; eighth += 2) {
        const float from = static_cast<float>(eighth) / 8, middle = from + 0.125f, to = std::min(from + 0.25f, amount);
        mesh.AddQuad({corner({0, 0}), corner(OnEdge(from)), corner(OnEdge(std::min(middle, to))), corner(OnEdge(to))});
    }
}

} // namespace engine
