#include "framework/files/CustomFileStream.h"

#include <algorithm>
#include <cerrno>
#include <stdexcept>
#include <system_error>

namespace game {
namespace {

void Complement(char* bytes, std::streamsize count) {
    for (char* const end = bytes + count; bytes != end; ++bytes) *bytes = static_cast<char>(~*bytes);
}

int ComplementUnlessEnd(int byte) { return byte == std::char_traits<char>::eof() ? byte : byte ^ 0xFF; }

} // namespace

CustomFileStream::CustomFileStream(const files::Path& path, openmode mode) : std::iostream(nullptr) {
    if (!buffer_.file.open(path, mode | binary))
        throw std::system_error(errno, std::generic_category(), "can't open " + path.string());
    rdbuf(&buffer_);
}

std::streamsize CustomFileStream::Read(std::span<char> array) { return buffer_.sgetn(array.data(), std::ssize(array)); }

int CustomFileStream::ReadByte() { return buffer_.sbumpc(); }

void CustomFileStream::Write(std::span<const char> bytes) {
    if (buffer_.sputn(bytes.data(), std::ssize(bytes)) != std::ssize(bytes)) throw failure("can't write to the file");
}

std::string& CustomFileStream::Encrypt(std::string& bytes, std::int64_t offset, std::int64_t count) {
    offset = std::max<std::int64_t>(offset, 0);
    const std::int64_t rest = std::ssize(bytes) - offset;
    if (rest < 0 || count > rest) throw std::out_of_range("the range reaches past the end of the bytes");
    Complement(bytes.data() + offset, count < 1 ? rest : count);
    return bytes;
}

auto CustomFileStream::Buffer::underflow() -> int_type { return ComplementUnlessEnd(file.sgetc()); }

auto CustomFileStream::Buffer::uflow() -> int_type { return ComplementUnlessEnd(file.sbumpc()); }

std::streamsize CustomFileStream::Buffer::xsgetn(char* bytes, std::streamsize count) {
    const auto length = file.sgetn(bytes, count);
    Complement(bytes, length);
    return length;
}

auto CustomFileStream::Buffer::overflow(int_type byte) -> int_type {
    if (byte == traits_type::eof()) return traits_type::not_eof(byte);
    return ComplementUnlessEnd(file.sputc(static_cast<char>(~byte)));
}

std::streamsize CustomFileStream::Buffer::xsputn(const char* bytes, std::streamsize count) {
    std::string stored(bytes, bytes + count);
    return file.sputn(Encrypt(stored).data(), count);
}

auto CustomFileStream::Buffer::seekoff(off_type offset, seekdir from, openmode which) -> pos_type {
    return file.pubseekoff(offset, from, which);
}

auto CustomFileStream::Buffer::seekpos(pos_type position, openmode which) -> pos_type {
    return file.pubseekpos(position, which);
}

int CustomFileStream::Buffer::sync() { return file.pubsync(); }

} // namespace game
