#pragma once
#include <span>
#include <string_view>
#include <utility>

namespace engine {

/// How a movement spreads over its time. "In" begins slowly, "Out" ends slowly, "InOut" does both.
enum class Ease {
    Linear,
    Hold, ///< stands still and jumps at the end
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InBack,  ///< swings back before it starts
    OutBack, ///< swings beyond its end
    InOutBack,
};

/// Tells which part of the way is done after which part of the time. It is exactly 0 at the start and 1 at the end.
float Eased(Ease ease, float time);

/// "linear", "outBack" and so on.
std::span<const std::pair<std::string_view, Ease>> EnumNames(Ease);

} // namespace engine
