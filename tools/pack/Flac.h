#pragma once
#include <cstdint>
#include <span>
#include <string>

namespace pack {

/// Makes a FLAC file of one channel. It loses nothing, so a loop stays seamless, and takes a third of the plain
/// samples.
std::string FlacOf(std::span<const std::int16_t> samples, int samplesPerSecond);

} // namespace pack
