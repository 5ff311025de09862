#pragma once
#include <cstdint>
#include <optional>
#include <ranges>
#include <vector>

#include "framework/Namespace.h"

/// All random numbers of the game come from here, those of the fights among them.
namespace game::MiscUtil {

/// The denominators of odds, and of the health of a maze team.
inline constexpr int RANDOM_DENOMINATOR = 10000, MILI_DENOMINATOR = 1000000;

/// Gives the same numbers for the same seed from now on, on every device. Without a seed they differ from run to run.
void SeedRandom(std::uint64_t seed);

/// Returns a number from min up to, but not including, max. Returns min when there is nothing between them.
int RandBetween(int min, int max);
/// Returns a number from 0 up to, but not including, 1.
float RandFloat();
inline int RandInt(int n) { return RandBetween(0, n); }
inline int RandomUniversalInt() { return RandInt(RANDOM_DENOMINATOR); }
inline bool RandTrue(int odds) { return RandomUniversalInt() < odds; }
inline bool RandomFalse(int odds) { return !RandTrue(odds); }
/// Returns a number for what is only seen, from `min` up to `max`. It has a generator of its own, so that pictures
/// never change the course of a fight.
float StageRandom(float min, float max);
/// Returns `n` different numbers of RandBetween in the order in which they were drawn, or none when there are not that
/// many.
std::optional<std::vector<int>> RandomArray(int min, int max, int n);

/// Returns any element of a list. An empty list gives 0, null or an empty value.
template <class List>
std::ranges::range_value_t<List> RandomOf(const List& list) {
    if (std::empty(list)) return {};
    return list[RandInt(static_cast<int>(std::size(list)))];
}

/// Removes any one element from a list that is not empty, and returns it.
template <class T>
T TakeAtRandom(std::vector<T>& list) {
    const auto drawn = list.begin() + RandInt(static_cast<int>(list.size()));
    T taken = std::move(*drawn);
    list.erase(drawn);
    return taken;
}

} // namespace game::MiscUtil
