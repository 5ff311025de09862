#pragma once
#include "engine/base/Math.h"

namespace engine {

/// Rotation, scale and shift in space. Kept in double precision, so that a place written through it reads back
/// unchanged.
struct Matrix {
    /// Three rows of four; the last column is the shift.
    double m[3][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
    bool operator==(const Matrix&) const = default;
    /// Leads everything to 0: the inverse where there is none.
    static const Matrix kNone;

    /// Degrees, around z first, then x, then y.
    static Matrix Of(double x, double y, double z, Vec3 degrees, Vec3 scale);

    Matrix operator*(const Matrix& inner) const;
    Vec3 Point(Vec3 p) const;
    Vec3 Vector(Vec3 v) const;
    /// kNone when there is no inverse. A thing without depth, scaled to (1, 1, 0), has one for its plane.
    Matrix Inverse() const;
    Vec3 Shift() const { return {float(m[0][3]), float(m[1][3]), float(m[2][3])}; }
    /// Length of each axis, with the sign of a mirrored one on x.
    Vec3 Scale() const;
    /// The angles that give this rotation, without its scale.
    Vec3 Rotation() const;
    /// Whether it turns and leans nothing. It may still mirror.
    bool Upright() const {
        return m[0][1] == 0 && m[0][2] == 0 && m[1][0] == 0 && m[1][2] == 0 && m[2][0] == 0 && m[2][1] == 0;
    }
};

} // namespace engine
