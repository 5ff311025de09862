/*
 * Builds a WAV file in memory: a 44-byte header, then one channel of 16-bit samples of a sine.
 */
#pragma once
#include <cmath>
#include <cstdint>
#include <numbers>
#include <string>

namespace engine {

/// A WAV file with a tone.
inline std::string Tone(float seconds) {
    std::string wav;
    // The type of the value decides how many bytes a field gets.
    const auto add = [&wav](auto value) { wav.append(reinterpret_cast<const char*>(&value), sizeof value); };
    const auto count = static_cast<std::uint32_t>(seconds * 44100);
    wav += "RIFF";
    add(36 + count * 2);
    wav += "WAVEfmt ";
    add(std::uint32_t{16});
    add(std::uint16_t{1}), add(std::uint16_t{1});
    add(std::uint32_t{44100}), add(std::uint32_t{88200});
    add(std::uint16_t{2}), add(std::uint16_t{16});
    wav += "data";
    add(count * 2);
    // One wave takes 100 samples, so the tone has 441 Hz.
    for (std::uint32_t i = 0; i < count; ++i)
        add(static_cast<std::int16_t>(20000 * std::sin(static_cast<float>(i) * 2 * std::numbers::pi_v<float> / 100)));
    return wav;
}

} // namespace engine
