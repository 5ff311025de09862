#pragma once
#include <string_view>

namespace engine {

/// The object layers: which cameras draw a node. Names are given out as they come; there are 32.
int LayerIndex(std::string_view name);
inline int LayerBit(std::string_view name) { return static_cast<int>(1u << LayerIndex(name)); }

inline constexpr int kDefaultLayer = 0, kUiLayer = 1;

} // namespace engine
