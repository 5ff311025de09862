#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"

namespace pack {

/// The ending of a file that describes sounds, each under its name.
inline constexpr std::string_view kSoundsEnding = ".sounds.json";

/// How many samples a second of sound has. The mixer has as many: its conversion from another rate would leave a tick
/// where a loop begins again.
inline constexpr int kSampleRate = 44100;

/// Makes the samples of one sound from its description, whose form content/README.md tells. The same description always
/// gives the same samples. Throws when the description is wrong.
std::vector<std::int16_t> Synthesise(const engine::Json& description);

} // namespace pack
