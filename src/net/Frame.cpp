/*
 * Builds outgoing frames and cuts arriving bytes back into them. The length word counts the code
 * word and the body but not itself, so a body of 10 bytes has a length of 14 and a frame of 18.
 * Bytes go in through Add, then Next is called until it returns none, since one portion may hold
 * several frames.
 */
#include "net/Frame.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/files/Deflate.h"

namespace game {
namespace {

constexpr size_t kWord = 4;
constexpr std::uint32_t kCompressed = 0x8000;

void AppendWord(std::string& bytes, size_t word) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes.push_back(static_cast<char>(word >> shift));
}

std::uint32_t FirstWord(std::string_view bytes) {
    std::uint32_t word = 0;
    // Without the cast, a byte from 0x80 up could be sign-extended and overwrite the higher bits
    // with ones.
    for (const char byte : bytes.substr(0, kWord)) word = word << 8 | static_cast<unsigned char>(byte);
    return word;
}

std::string WithHeader(std::uint32_t code, std::string_view body) {
    std::string frame;
    frame.reserve(HEADER_MAX_LENGTH + body.size());
    AppendWord(frame, kWord + body.size());
    AppendWord(frame, code);
    frame += body;
    return frame;
}

} // namespace

std::string MakeFrame(std::uint32_t code, std::string_view payload) {
    if (payload.size() <= SEND_BUFFER_LIMIT) return WithHeader(code, payload);
    return WithHeader(code | kCompressed, Deflate(payload));
}

std::string ReadMessage::Payload() const { return ZipFlag ? Inflate(Stream, kLongestMessage) : Stream; }

void FrameReader::Add(std::string_view bytes) {
    // Frames already handed out are dropped here, so Next just moves an offset.
    buffer_.erase(0, read_);
    read_ = 0;
    buffer_ += bytes;
}

std::optional<ReadMessage> FrameReader::Next() {
    const auto unread = std::string_view(buffer_).substr(read_);
    if (unread.size() < kWord) return {};
    const size_t length = FirstWord(unread);
    // Checked before waiting for the rest. A length below 4 would also make the subtraction at the
    // end wrap around.
    if (length < kWord || length > kLongestMessage)
        throw std::runtime_error(fmt::format("a frame can't have {} bytes", length));
    if (unread.size() < kWord + length) return {};

    read_ += kWord + length;
    const auto code = FirstWord(unread.substr(kWord));
    return ReadMessage{code & ~kCompressed, (code & kCompressed) != 0,
                       std::string(unread.substr(HEADER_MAX_LENGTH, length - kWord))};
}

} // namespace game
