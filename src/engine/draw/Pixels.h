#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// The bytes of a picture file that was read as text.
inline std::span<const std::uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

/// A colour as one byte for each part, and back.
inline std::array<std::uint8_t, 4> ToBytes(Color color) {
    const auto toByte = [](float part) {
        return part > 0 ? static_cast<std::uint8_t>(std::min(part, 1.f) * 255 + 0.5f) : std::uint8_t{};
    };
    return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
}
inline Color ToColor(std::span<const std::uint8_t, 4> bytes) {
    return {float(bytes[0]) / 255, float(bytes[1]) / 255, float(bytes[2]) / 255, float(bytes[3]) / 255};
}

/// Plain pixels: red, green, blue, alpha, a byte each, top row first. Alpha is not multiplied into the colours.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;

    /// The most pixels that a side of a picture may have. Every phone can draw as many.
    static constexpr int kMaxSide = 4096;

    Pixels() = default;
    /// Makes a picture of one colour. Throws std::length_error when a side is longer than kMaxSide.
    Pixels(int pixelWidth, int pixelHeight, Color fill = kClear);

    /// Reads PNG, JPEG, WebP or BMP. Logs an error and returns none when the bytes are no picture or a too large one.
    /// Any thread may call it.
    static std::optional<Pixels> Decode(std::span<const std::uint8_t> bytes);
    /// Does the same as Decode for callers that write the log themselves: throws what is wrong.
    static Pixels Read(std::span<const std::uint8_t> bytes);
    bool SavePng(const std::string& path) const;
    /// The bytes of a PNG file.
    std::string ToPng() const;

    /// Returns the colour of a pixel, counted from the top left corner. Outside of the picture all is clear.
    Color At(int x, int y) const;
    void Set(int x, int y, Color color);
};

} // namespace engine
