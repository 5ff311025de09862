/*
 * Copies, writes, hashes and compresses files and streams. Streams are read by ReadPieces, which
 * passes small pieces to a callback: Copy sends them to a files::Writer, Md5FromFile to a digest,
 * and ReadRest gathers them for ZipStream and UnZipStream. The custom variants invert the bytes on
 * the way.
 */
#include "framework/files/IOUtil.h"

#include <fmt/format.h>
#include <fstream>
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

#include "engine/files/Deflate.h"
#include "framework/files/CustomFileStream.h"

namespace game::IOUtil {
namespace {

namespace fs = std::filesystem;

using TakePiece = std::function<void(std::string& piece)>;

/// Hands the rest of the stream over piece by piece, and tells how much that was.
std::int64_t ReadPieces(std::istream& source, const TakePiece& take) {
    constexpr std::streamsize kPieceSize = 4096;
    std::int64_t total = 0;
    // A short read sets the end and fail bits, which ends the loop after that piece was taken:
    // 5000 bytes come as 4096 and 904. The last piece can be empty, as after exactly 4096 bytes.
    for (std::string piece; source;) {
        // Full size again in each round, since the last round shortened the piece and the callback
        // may have changed it.
        piece.resize(kPieceSize);
        source.read(piece.data(), kPieceSize);
        // Only the bad bit counts as a failure; the fail bit also comes with the normal end of the
        // stream.
        if (source.bad()) throw std::runtime_error("can't read the stream");
        piece.resize(static_cast<size_t>(source.gcount()));
        total += source.gcount();
        take(piece);
    }
    return total;
}

std::string ReadRest(std::istream& source) {
    std::string rest;
    ReadPieces(source, [&](const std::string& piece) { rest += piece; });
    return rest;
}

void WriteAll(std::ostream& target, std::string_view bytes) {
    if (!target.write(bytes.data(), std::ssize(bytes))) throw std::runtime_error("can't write the stream");
}

std::ifstream OpenToRead(const files::Path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream || !Exists(file)) throw std::runtime_error("can't read " + file.string());
    return stream;
}

std::int64_t Copy(const files::Path& source, const files::Path& target, bool complement) {
    // Opened before the writer is made, so a missing source throws before anything happens to the
    // target.
    auto stream = OpenToRead(source);
    files::Writer writer(target);
    // Encrypt works in place, which is fine here: ReadPieces owns the piece and fills it anew for
    // the next round.
    const auto total = ReadPieces(
        stream, [&](std::string& piece) { writer.Write(complement ? CustomFileStream::Encrypt(piece) : piece); });
    // A failed read or write throws past this line, so only a complete copy is closed here.
    writer.Close();
    return total;
}

class Md5 {
public:
    // The context is created by its member initializer before this body runs. If that gave null,
    // the check fails before OpenSSL gets the pointer.
    Md5() { Check(context_ && EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr)); }

    void Add(std::string_view bytes) { Check(EVP_DigestUpdate(context_.get(), bytes.data(), bytes.size())); }
    // To be called once, after the last Add, because it ends the digest. The format applies to
    // each of the 16 bytes, so 10 becomes "0A" and the text has 32 digits.
    std::string Finish() {
        unsigned char digest[16];
        Check(EVP_DigestFinal_ex(context_.get(), digest, nullptr));
        return fmt::format("{:02X}", fmt::join(digest, ""));
    }

private:
    static void Check(bool done) {
        if (!done) throw std::runtime_error("can't compute an MD5 digest");
    }

    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

} // namespace

void DeleteFolder(const files::Path& folder) {
    // The test also spares a plain file of this name, which remove_all would delete.
    if (fs::is_directory(folder)) fs::remove_all(folder);
}

void ClearFolder(const files::Path& folder) {
    DeleteFolder(folder);
    fs::create_directories(folder);
}

void CreateFolder(const files::Path& path) {
    // A bare name such as "a.txt" has no parent, and so no folder to make.
    if (path.has_parent_path()) fs::create_directories(path.parent_path());
}

void CombineFolder(const files::Path& fromFolder, const files::Path& toFolder, bool deleteFromFolder) {
    if (!fs::is_directory(fromFolder)) return;
    fs::create_directories(toFolder);
    // Without this, files would be copied onto themselves and then deleted. It comes after the
    // target was made, since equivalent fails on a missing path.
    if (fs::equivalent(fromFolder, toFolder)) return;
    for (const auto& file : files::List(fromFolder)) {
        CopyFile(file, toFolder / file.lexically_relative(fromFolder));
        if (deleteFromFolder) fs::remove(file);
    }
    if (deleteFromFolder) DeleteFolder(fromFolder);
}

std::int64_t CopyFile(const files::Path& source, const files::Path& target) { return Copy(source, target, false); }

std::int64_t CopyCustomFile(const files::Path& source, const files::Path& target) { return Copy(source, target, true); }

std::int64_t WriteFile(const files::Path& target, std::string_view data) {
    files::Write(target, data);
    return std::ssize(data);
}

std::int64_t WriteCustomFile(const files::Path& target, std::string_view data) {
    std::string stored(data);
    // Encrypt changes its argument, so it gets a copy and the caller's bytes stay plain.
    return WriteFile(target, CustomFileStream::Encrypt(stored));
}

std::string Md5FromBytes(std::string_view bytes) {
    Md5 digest;
    digest.Add(bytes);
    return digest.Finish();
}

std::string Md5FromFile(const files::Path& file) {
    auto stream = OpenToRead(file);
    Md5 digest;
    ReadPieces(stream, [&](const std::string& piece) { digest.Add(piece); });
    return digest.Finish();
}

void ZipStream(std::istream& sourceStream, std::ostream& targetStream) {
    WriteAll(targetStream, Deflate(ReadRest(sourceStream)));
}

void UnZipStream(std::istream& sourceStream, std::ostream& targetStream, std::int64_t limit) {
    // The whole result is unpacked in memory before the first byte is written, so damaged input
    // leaves the target untouched.
    WriteAll(targetStream, Inflate(ReadRest(sourceStream), limit));
}

} // namespace game::IOUtil
