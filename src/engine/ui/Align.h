#pragma once
#include <array>
#include <utility>

#include "engine/base/Math.h"

namespace engine {

/// Where something lies in a rectangle that has room to spare.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

/// How much of the spare room lies to the left and above.
constexpr Vec2 SpareBefore(Align align) {
    const int index = static_cast<int>(align);
    return {static_cast<float>(index % 3) / 2, static_cast<float>(index / 3) / 2};
}

constexpr auto EnumNames(Align) {
    using enum Align;
    return std::array{std::pair{"topLeft", TopLeft},        std::pair{"top", Top},
                      std::pair{"topRight", TopRight},      std::pair{"left", Left},
                      std::pair{"center", Center},          std::pair{"right", Right},
                      std::pair{"bottomLeft", BottomLeft},  std::pair{"bottom", Bottom},
                      std::pair{"bottomRight", BottomRight}};
}

} // namespace engine
