#pragma once
#include <fstream>
#include <span>
#include <string>

#include "engine/files/Files.h"
#include "framework/Namespace.h"

namespace game {

/// A file as bundles and file lists are stored: each byte with all its bits inverted. Who reads or writes it sees the
/// plain bytes. That hides them from a casual look and protects nothing. A byte that was read can't be put back.
class CustomFileStream final : public std::iostream {
public:
    /// Throws when the file can't be opened.
    explicit CustomFileStream(const files::Path& path, openmode mode = in);

    /// Returns how many bytes were read: 0 at the end of the file. The rest of the array stays as it is.
    std::streamsize Read(std::span<char> array);
    /// Returns a byte from 0 to 255, or -1 at the end of the file.
    int ReadByte();
    /// Both functions throw when the file doesn't take the bytes. For the last few bytes only flush reports it; IOUtil
    /// writes whole files.
    void Write(std::span<const char> bytes);
    void WriteByte(char value) { Write({&value, 1}); }

    /// Turns plain bytes into stored ones and back, in place. An offset below 0 counts as 0, and a count below 1 as all
    /// the rest. Throws std::out_of_range when that reaches past the end.
    static std::string& Encrypt(std::string& bytes, std::int64_t offset = 0, std::int64_t count = 0);
    static std::string& Decrypt(std::string& bytes, std::int64_t offset = 0, std::int64_t count = 0) {
        return Encrypt(bytes, offset, count);
    }

private:
    /// Keeps no bytes itself, so its position is always that of the file.
    class Buffer final : public std::streambuf {
    public:
        std::filebuf file;

    private:
        int_type underflow() override;
        int_type uflow() override;
        std::streamsize xsgetn(char* bytes, std::streamsize count) override;
        int_type overflow(int_type byte) override;
        std::streamsize xsputn(const char* bytes, std::streamsize count) override;
        pos_type seekoff(off_type offset, seekdir from, openmode which) override;
        pos_type seekpos(pos_type position, openmode which) override;
        int sync() override;
    };

    Buffer buffer_;
};

} // namespace game
