#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Streams in the format of zlib: its header, the squeezed bytes, and their checksum.
namespace engine {

std::string Deflate(std::string_view bytes);

/// Throws when the stream is damaged or cut, or holds more bytes than the limit; a few bytes can stand for gigabytes.
/// What follows the stream is left alone.
std::string Inflate(std::string_view stream, std::int64_t limit = 64 << 20);

} // namespace engine
