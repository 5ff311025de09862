#pragma once
#include <cstdint>
#include <optional>
#include <span>

namespace engine {

/// What a picture file tells of itself. Asked before anything is decoded, so that a damaged or hostile file can't ask
/// for memory or time without limit.
struct PictureHeader {
    enum class Format { Png, Jpeg, WebP, Bmp };
    Format format{};
    /// The size in pixels.
    double width = 0, height = 0;

    /// Returns none when the bytes are no picture of a known format, and for one that hides much work in few bytes.
    static std::optional<PictureHeader> Read(std::span<const std::uint8_t> bytes);
};

} // namespace engine
