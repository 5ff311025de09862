#pragma once
#include <cstdint>
#include <optional>
#include <span>

namespace engine {

/// What the first bytes of a picture file tell. Asked before anything is decoded, so that a damaged or hostile file
/// can't ask for memory without limit.
struct PictureHeader {
    enum class Format { Png, Jpeg, WebP, Bmp };
    Format format{};
    /// The size in pixels.
    double width = 0, height = 0;

    /// Returns none when the bytes are no picture of a known format.
    static std::optional<PictureHeader> Read(std::span<const std::uint8_t> bytes);
};

} // namespace engine
