#pragma once
#include <cstdint>

#include "framework/base/Singleton.h"

namespace game {

/// Counts the bytes that arrive from the game server, also those of a message that isn't whole yet. So it tells a slow
/// line from a silent one.
struct Traffic final : Singleton<Traffic> {
    std::uint64_t received = 0;
};

} // namespace game
