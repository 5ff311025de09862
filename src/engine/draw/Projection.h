#pragma once
#include <optional>

#include "engine/scene/Matrix.h"

namespace engine {

/// The orthographic projection of the world onto the screen or a render target.
struct Projection {
    /// Leads from the world to a space in which x points right, y up and z away from the eye.
    Matrix fromWorld;
    /// Half of what is seen, in that space.
    Vec2 half{1, 1};
    /// The nearest and the farthest z that are seen.
    Vec2 nearFar{-1000, 1000};
    /// The part of the screen or target that is filled, in pixels from the bottom left.
    Rect pixels;

    /// Pixels from the bottom left; z is the distance from the eye.
    Vec3 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec3 screen) const;
    /// Leads from the world to the clip space of the graphics card: from -1 to 1 along each axis.
    Matrix ToClip() const;
    /// The point of a flat thing, in its own units, that lies under a point of the screen. None when the thing is seen
    /// from its edge or has no size.
    std::optional<Vec2> OnPlane(const Matrix& thing, Vec2 screen) const;

private:
    Vec2 Seen(Vec2 screen) const;
};

} // namespace engine
