#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "framework/Namespace.h"

/// How messages lie on the socket, the same in both directions:
///
///     4 bytes   how many bytes follow        both words big-endian
///     4 bytes   the id of the message, with bit 15 set when the payload is compressed
///     ...       the encoded message, or its zlib stream
namespace game {

inline constexpr size_t HEADER_MAX_LENGTH = 8;
/// Longer payloads are sent compressed.
inline constexpr size_t SEND_BUFFER_LIMIT = 1024;
/// The most that is accepted of a peer, as the length of a frame and again once it is inflated.
inline constexpr size_t kLongestMessage = 16 << 20;

std::string MakeFrame(std::uint32_t code, std::string_view payload);

/// A frame that has arrived.
struct ReadMessage {
    std::uint32_t Code = 0;
    bool ZipFlag = false;
    /// The payload as it travelled.
    std::string Stream;

    size_t Length() const { return HEADER_MAX_LENGTH + Stream.size(); }
    /// The encoded message. Throws when it can't be inflated, or would be too long.
    std::string Payload() const;
};

/// Cuts frames out of bytes that arrive in any portions.
class FrameReader {
public:
    void Add(std::string_view bytes);
    /// Returns none while the next frame isn't whole. Throws at an impossible length, after which nothing can be read
    /// any more.
    std::optional<ReadMessage> Next();

private:
    std::string buffer_;
    size_t read_ = 0;
};

} // namespace game
