/*
 * Arithmetic on plain values, without checks: dividing by 0 gives infinities or NaN, which Finite
 * turns into 0 where a caller needs a usable number. Rect is built from two Vec2 and uses their
 * operators, and Lerp works for any type that can be added, subtracted and scaled by a float.
 * Nothing here keeps state, so the order of calls doesn't matter.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cmath>

/// Small value types for places, colours and rectangles. Single precision, as everything that games compute with.
namespace engine {

// Two vectors multiply part by part, (2, 3) * (4, 5) = (8, 15); this is no dot product. Equality
// is exact, without a tolerance for rounding.
struct Vec2 {
    float x{}, y{};
    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float f) { return *this = *this * f; }
    float Length() const { return std::sqrt(x * x + y * y); }
};

/// &Vec2::x or &Vec2::y, for code that does the same along both.
using Axis = float Vec2::*;

struct Vec3 {
    float x{}, y{}, z{};
    constexpr Vec3() = default;
    constexpr Vec3(float px, float py, float pz = 0) : x(px), y(py), z(pz) {}
    // Not explicit, so a Vec2 can stand where a Vec3 is expected, with z = 0. The way back drops z
    // and has to be asked for with XY.
    constexpr Vec3(Vec2 v, float pz = 0) : x(v.x), y(v.y), z(pz) {}
    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr Vec2 XY() const { return {x, y}; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

struct Vec4 {
    float x{}, y{}, z{}, w{};
    constexpr bool operator==(const Vec4&) const = default;
};

/// Red, green, blue and alpha from 0 to 1. Values outside are kept as written and clamped when drawn.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // A NaN passes through unchanged, since it compares as neither below 0 nor above 1.
    constexpr Color Clamped() const {
        return {std::clamp(r, 0.f, 1.f), std::clamp(g, 0.f, 1.f), std::clamp(b, 0.f, 1.f), std::clamp(a, 0.f, 1.f)};
    }
};
// White leaves a colour as it is when multiplied with it; kClear turns all four parts to 0.
inline constexpr Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1}, kClear{0, 0, 0, 0};

/// An upright rectangle, y up.
struct Rect {
    Vec2 min, max;
    constexpr bool operator==(const Rect&) const = default;
    constexpr float Width() const { return max.x - min.x; }
    constexpr float Height() const { return max.y - min.y; }
    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) * 0.5f; }
    // All edges belong to the rectangle, so a point on the border between two neighbours is in
    // both.
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    /// Bottom left, top left, top right, bottom right.
    constexpr std::array<Vec2, 4> Corners() const { return {min, Vec2{min.x, max.y}, max, Vec2{max.x, min.y}}; }
    // Rectangles that don't meet give one with min beyond max: 0 to 2 and 5 to 6 along x give min
    // 5, max 2 and a width of -3. Contains is then false for every point, but Size must be checked
    // before it is used.
    constexpr Rect Intersection(const Rect& o) const {
        return {{std::max(min.x, o.min.x), std::max(min.y, o.min.y)},
                {std::min(max.x, o.max.x), std::min(max.y, o.max.y)}};
    }
};

// Infinities become 0 as well, not the largest float. A Vec2 is treated part by part, so (NaN, 3)
// gives (0, 3).
inline float Finite(float value) { return std::isfinite(value) ? value : 0.f; }
inline Vec2 Finite(Vec2 v) { return {Finite(v.x), Finite(v.y)}; }

// t is not limited to 0 to 1: from 2 to 6, 0.25 gives 3 and 1.5 gives 8. At t = 1, rounding may
// leave the result slightly off the target.
template <class T>
constexpr T Lerp(const T& from, const T& to, float t) {
    return from + (to - from) * t;
}
// Needed since Color has no + or -, which the template uses.
constexpr Color Lerp(const Color& from, const Color& to, float t) {
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

} // namespace engine
