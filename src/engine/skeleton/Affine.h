#pragma once
#include <cmath>

#include "engine/base/Math.h"

namespace engine {

/// Rotation, scale and shift in the plane, as bones have them.
struct Affine {
    Vec2 x{1, 0}, y{0, 1}, at;

    static Affine Of(Vec2 at, float degrees, Vec2 scale) {
        const float angle = degrees * 0.01745329252f;
        const float cosine = std::cos(angle), sine = std::sin(angle);
        return {{cosine * scale.x, sine * scale.x}, {-sine * scale.y, cosine * scale.y}, at};
    }
    Vec2 Vector(Vec2 v) const { return x * v.x + y * v.y; }
    Vec2 Point(Vec2 p) const { return Vector(p) + at; }
    Affine operator*(const Affine& inner) const { return {Vector(inner.x), Vector(inner.y), Point(inner.at)}; }

    /// The angle of the own x axis, and the length of both axes; y is negative when mirrored.
    float Degrees() const { return std::atan2(x.y, x.x) * 57.29577951f; }
    Vec2 Scale() const { return {x.Length(), std::copysign(y.Length(), x.x * y.y - x.y * y.x)}; }
};

} // namespace engine
