#pragma once
#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Text.h"

/// Roundings to whole numbers, and numbers from texts. A float is rounded as a float, so that fights come out the same
/// here and on the server. What doesn't fit becomes the nearest number that does, and what is no number becomes 0.
namespace engine {

template <std::integral Int = int, std::floating_point Real>
Int Saturated(Real value) {
    if (std::isnan(value)) return 0;
    // The first value past the largest one is a power of two, which every float can hold.
    const Real end = std::ldexp(Real(1), std::numeric_limits<Int>::digits);
    if (value >= end) return std::numeric_limits<Int>::max();
    if (value <= static_cast<Real>(std::numeric_limits<Int>::min())) return std::numeric_limits<Int>::min();
    return static_cast<Int>(value);
}

/// Towards positive infinity: 1.2 gives 2, -1.2 gives -1.
template <std::integral Int = int, std::floating_point Real>
Int RoundUp(Real value) {
    return Saturated<Int>(std::ceil(value));
}
/// Drops the fraction: 1.9 gives 1, -1.9 gives -1.
template <std::integral Int = int, std::floating_point Real>
Int Cut(Real value) {
    return Saturated<Int>(value);
}

/// Adds two amounts and stops at the ends of an int, since the server, tables and formulas may make them as large as
/// they like. It goes as far below 0 as above, so that each sum can be negated.
constexpr int ClampedSum(std::int64_t a, std::int64_t b) {
    constexpr std::int64_t kMost = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(a + b, -kMost, kMost));
}

/// The number that the text is, with blanks around it and a sign in front allowed; none when it is anything else or
/// doesn't fit. In numbers with a fraction, "," may group the digits before the point.
template <std::integral Int>
std::optional<Int> ParseNumber(std::string_view text, int base = 10) {
    text = Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Int value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, base);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}
template <std::floating_point Real>
std::optional<Real> ParseNumber(std::string_view text) {
    std::string digits(Trimmed(text));
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.erase(0, 1);
    std::erase(digits, ',');
    Real value{};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    if (error != std::errc() || end != digits.data() + digits.size() || !std::isfinite(value)) return {};
    return value;
}

} // namespace engine
