#pragma once
#include <cstdint>
#include <optional>
#include <ranges>
#include <vector>

#include "framework/Namespace.h"

/// All random numbers of the game come from here.
namespace game::MiscUtil {

/// The denominators of odds, and of the health of a maze team.
inline constexpr int RANDOM_DENOMINATOR = 10000, MILI_DENOMINATOR = 1000000;

/// From now on the same numbers for the same seed, on every device. Without it they differ from run to run.
void SeedRandom(std::uint64_t seed);

/// From min up to, but not including, max; min when there is nothing between them.
int RandBetween(int min, int max);
/// From 0 up to, but not including, 1.
float RandFloat();
inline int RandInt(int n) { return RandBetween(0, n); }
inline int RandomUniversalInt() { return RandInt(RANDOM_DENOMINATOR); }
inline bool RandTrue(int odds) { return RandomUniversalInt() < odds; }
inline bool RandomFalse(int odds) { return !RandTrue(odds); }
/// So many different numbers of RandBetween, in the order drawn; none when there are not that many.
std::optional<std::vector<int>> RandomArray(int min, int max, int n);

/// Any one of a list; 0, null or empty when there is none.
template <class List>
std::ranges::range_value_t<List> RandomOf(const List& list) {
    if (std::empty(list)) return {};
    return list[RandInt(static_cast<int>(std::size(list)))];
}

} // namespace game::MiscUtil
