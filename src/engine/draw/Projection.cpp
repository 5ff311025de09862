/*
 * Leads points between the world, the view space and the pixels of a projection without
 * perspective. ToScreen goes one way and ToWorld back, both with z as the distance in view space,
 * while ToWorld and OnPlane share Seen for the step from pixels to view space.
 */
#include "engine/draw/Projection.h"

namespace engine {

Vec2 Projection::Seen(Vec2 screen) const {
    // With pixels from 0 to 800 and half.x = 4, the pixel 600 gives 600 * 2 / 800 - 1 = 0.5, which
    // is 2 in view space.
    const Vec2 share = (screen - pixels.min) * Vec2{2 / pixels.Width(), 2 / pixels.Height()} - Vec2{1, 1};
    return Finite(share) * half;
}

Vec3 Projection::ToScreen(Vec3 world) const {
    const Vec3 seen = fromWorld.Point(world);
    const Vec2 share = Vec2{seen.x / half.x, seen.y / half.y} * 0.5f + Vec2{0.5f, 0.5f};
    return {Finite(pixels.min + share * pixels.Size()), seen.z};
}

Vec3 Projection::ToWorld(Vec3 screen) const { return fromWorld.Inverse().Point({Seen(screen.XY()), screen.z}); }

Matrix Projection::ToClip() const {
    const double depth = double(nearFar.y) - nearFar.x;
    // The last row takes nearFar.x to -1 and nearFar.y to 1.
    const Matrix shrink{
        {{1 / double(half.x), 0, 0, 0}, {0, 1 / double(half.y), 0, 0}, {0, 0, 2 / depth, -2 * nearFar.x / depth - 1}}};
    return shrink * fromWorld;
}

std::optional<Vec2> Projection::OnPlane(const Matrix& thing, Vec2 screen) const {
    // Only x and y of the thing and of the projection matter, so this also works for a thing without depth.
    const Matrix toView = fromWorld * thing;
    const auto& [right, up, away] = toView.m;
    // Two equations for x and y, solved by Cramer's rule. The determinant is the seen area of the
    // thing's unit square, so it is 0 from the edge.
    const double determinant = right[0] * up[1] - right[1] * up[0];
    if (determinant == 0 || !std::isfinite(1 / determinant)) return {};
    const Vec2 seen = Seen(screen);
    const double x = seen.x - right[3], y = seen.y - up[3];
    const Vec2 point{static_cast<float>((x * up[1] - y * right[1]) / determinant),
                     static_cast<float>((y * right[0] - x * up[0]) / determinant)};
    if (!std::isfinite(point.x) || !std::isfinite(point.y)) return {};
    return point;
}

} // namespace engine
