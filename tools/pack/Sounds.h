#pragma once
#include <string>
#include <string_view>

#include "engine/base/Json.h"

namespace pack {

/// The ending of a file that describes sounds, each under its name.
inline constexpr std::string_view kSoundsEnding = ".sounds.json";

/// Makes a WAV file of one sound's description, whose form content/README.md tells. The same description always gives
/// the same bytes. Throws when the description is wrong.
std::string Synthesise(const engine::Json& description);

} // namespace pack
