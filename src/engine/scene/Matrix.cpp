/*
 * Does the arithmetic of places in space: builds a matrix from shift, angles and scale, chains and
 * inverts matrices, and reads angles and scale back out. The fourth row is not stored and counts
 * as 0, 0, 0, 1. Of fixes the order of the turns and Rotation undoes exactly its formulas, so the
 * two must change together. Inverse and Rotation first give flat things a depth through Thick,
 * since a zero column would leave them without an answer.
 */
#include "engine/scene/Matrix.h"

#include <numbers>

namespace engine {
namespace {

constexpr double kDegree = std::numbers::pi / 180;

/// Sine and cosine of degrees, exact at quarter turns so that upright things stay upright.
void SinCos(double degrees, double& sine, double& cosine) {
    const double quarters = degrees / 90;
    // The bound keeps the cast below in range; larger values and infinity take the general way.
    if (quarters == std::floor(quarters) && std::abs(quarters) < 1e9) {
        constexpr double kSines[4] = {0, 1, 0, -1};
        // The mask wraps negative turns as well: -90 degrees is -1, which becomes 3, so the sine
        // is -1 and the cosine, from index 0, is 0.
        const auto turn = static_cast<long long>(quarters) & 3;
        sine = kSines[turn];
        cosine = kSines[(turn + 1) & 3];
        return;
    }
    sine = std::sin(degrees * kDegree);
    cosine = std::cos(degrees * kDegree);
}

/// What was scaled flat, like a picture of the scale (1, 1, 0), as if it were one unit thick: so there is a way back to
/// its plane.
Matrix Thick(Matrix flat) {
    auto& [x, y, z] = flat.m;
    if (x[2] != 0 || y[2] != 0 || z[2] != 0) return flat;
    // The cross product of the x and y columns stands upright on the plane. With the columns (2,
    // 0, 0) and (0, 3, 0) it is (0, 0, 6), which becomes the depth (0, 0, 1). If the two are
    // parallel or zero, the length is 0 and the matrix stays flat.
    const double away[3] = {y[0] * z[1] - z[0] * y[1], z[0] * x[1] - x[0] * z[1], x[0] * y[1] - y[0] * x[1]};
    const double length = std::hypot(away[0], away[1], away[2]);
    if (length > 0) x[2] = away[0] / length, y[2] = away[1] / length, z[2] = away[2] / length;
    return flat;
}

} // namespace

const Matrix Matrix::kNone{{{0, 0, 0, 0}, {0, 0, 0, 0}, {0, 0, 0, 0}}};

Matrix Matrix::Of(double x, double y, double z, Vec3 degrees, Vec3 scale) {
    double sx, cx, sy, cy, sz, cz;
    SinCos(degrees.x, sx, cx);
    SinCos(degrees.y, sy, cy);
    SinCos(degrees.z, sz, cz);
    // Each of the first three columns is a turned axis times its own scale, so scaling happens
    // before turning.
    return {{{(cy * cz + sy * sx * sz) * scale.x, (sy * sx * cz - cy * sz) * scale.y, sy * cx * scale.z, x},
             {cx * sz * scale.x, cx * cz * scale.y, -sx * scale.z, y},
             {(cy * sx * sz - sy * cz) * scale.x, (sy * sz + cy * sx * cz) * scale.y, cy * cx * scale.z, z}}};
}

// The product applies inner first and this matrix after it, which is why a parent stands on the
// left.
Matrix Matrix::operator*(const Matrix& inner) const {
    Matrix product;
    // The row that is not stored has its 1 in the last column, so only there is the shift of this
    // matrix added.
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 4; ++column)
            product.m[row][column] = m[row][0] * inner.m[0][column] + m[row][1] * inner.m[1][column] +
                                     m[row][2] * inner.m[2][column] + (column == 3 ? m[row][3] : 0);
    return product;
}

Vec3 Matrix::Point(Vec3 p) const {
    return {float(m[0][0] * p.x + m[0][1] * p.y + m[0][2] * p.z + m[0][3]),
            float(m[1][0] * p.x + m[1][1] * p.y + m[1][2] * p.z + m[1][3]),
            float(m[2][0] * p.x + m[2][1] * p.y + m[2][2] * p.z + m[2][3])};
}

// Leaves out the shift, for directions and distances rather than places.
Vec3 Matrix::Vector(Vec3 v) const {
    return {float(m[0][0] * v.x + m[0][1] * v.y + m[0][2] * v.z), float(m[1][0] * v.x + m[1][1] * v.y + m[1][2] * v.z),
            float(m[2][0] * v.x + m[2][1] * v.y + m[2][2] * v.z)};
}

Matrix Matrix::Inverse() const {
    const Matrix thick = Thick(*this);
    const auto& t = thick.m;
    const auto minor = [&t](int r0, int r1, int c0, int c1) { return t[r0][c0] * t[r1][c1] - t[r0][c1] * t[r1][c0]; };
    const double determinant = t[0][0] * minor(1, 2, 1, 2) - t[0][1] * minor(1, 2, 0, 2) + t[0][2] * minor(1, 2, 0, 1);
    // The second test catches a determinant so small that dividing by it overflows.
    if (determinant == 0 || !std::isfinite(1 / determinant)) return kNone;
    const double f = 1 / determinant;
    Matrix inverse{{{minor(1, 2, 1, 2) * f, -minor(0, 2, 1, 2) * f, minor(0, 1, 1, 2) * f, 0},
                    {-minor(1, 2, 0, 2) * f, minor(0, 2, 0, 2) * f, -minor(0, 1, 0, 2) * f, 0},
                    {minor(1, 2, 0, 1) * f, -minor(0, 2, 0, 1) * f, minor(0, 1, 0, 1) * f, 0}}};
    // The way back also has to undo the shift in turned and scaled terms: for a scale of 2 and a
    // shift of 10 the row is 0.5 and the shift -(0.5 * 10) = -5.
    for (auto& row : inverse.m) row[3] = -(row[0] * t[0][3] + row[1] * t[1][3] + row[2] * t[2][3]);
    return inverse;
}

Vec3 Matrix::Scale() const {
    const auto length = [this](int column) {
        return std::sqrt(m[0][column] * m[0][column] + m[1][column] * m[1][column] + m[2][column] * m[2][column]);
    };
    // A negative determinant means mirrored, but not along which axis, so x takes the sign. A
    // scale of (1, -1, 1) reads back as (-1, 1, 1), and Rotation adds the half turn around z that
    // makes up for it.
    const double determinant = m[0][0] * (m[1][1] * m[2][2] - m[1][2] * m[2][1]) -
                               m[0][1] * (m[1][0] * m[2][2] - m[1][2] * m[2][0]) +
                               m[0][2] * (m[1][0] * m[2][1] - m[1][1] * m[2][0]);
    return {float(determinant < 0 ? -length(0) : length(0)), float(length(1)), float(length(2))};
}

Vec3 Matrix::Rotation() const {
    const Matrix thick = Thick(*this);
    const Vec3 scale = thick.Scale();
    const auto at = [&](int row, int column) {
        const double s = column == 0 ? scale.x : column == 1 ? scale.y : scale.z;
        // An axis scaled to nothing has no direction left; the unturned one stands in and avoids a
        // division by 0.
        return s == 0 ? (row == column ? 1.0 : 0.0) : thick.m[row][column] / s;
    };
    // Of puts minus the sine of x here. Rounding may push it just past 1, where asin gives no
    // number.
    const double sineX = std::clamp(-at(1, 2), -1.0, 1.0);
    // The cosine of x is nearly 0 here, and so are the entries that y and z are read from below.
    // The whole turn is given to y, and z is set to 0.
    if (std::abs(sineX) > 0.9999999) // looking straight up or down: y and z turn the same way
        return {float(std::asin(sineX) / kDegree), float(std::atan2(-at(2, 0), at(0, 0)) / kDegree), 0};
    return {float(std::asin(sineX) / kDegree), float(std::atan2(at(0, 2), at(2, 2)) / kDegree),
            float(std::atan2(at(1, 0), at(1, 1)) / kDegree)};
}

} // namespace engine
