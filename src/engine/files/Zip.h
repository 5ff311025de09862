#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Files.h"

struct zip;
struct zip_source;

/// Zip archives. What fails throws an exception that names the archive.
namespace engine {

class ZipReader {
public:
    struct Entry {
        std::string name; ///< as stored, but with "/" between folders; it may still lead anywhere, see files::Inside
        std::int64_t size;
        std::uint32_t crc;
        bool folder;
        std::uint64_t index;
    };

    /// The password is for entries that need one.
    explicit ZipReader(const files::Path& archive, const std::string& password = {});
    /// An archive in memory, which is kept by the reader.
    static ZipReader FromBytes(std::string bytes, const std::string& password = {});

    /// The entries in the order of the archive.
    const std::vector<Entry>& Entries() const { return entries_; }
    /// Returns null when no entry has exactly this name.
    const Entry* Find(std::string_view name) const;

    /// Hands the entry over piece by piece. Throws at its end when the bytes don't have the checksum that they should.
    void Read(const Entry& entry, const std::function<void(std::string_view piece)>& take) const;
    /// The whole entry, when it isn't larger than the limit.
    std::string Read(const Entry& entry, std::int64_t limit = 1 << 28) const;
    /// Writes the entry to a file, which is replaced only once all of it is there and sound.
    void Extract(const Entry& entry, const files::Path& file) const;

private:
    ZipReader() = default;
    void ReadEntries(const std::string& password);

    struct Closer {
        void operator()(zip* archive) const;
    };
    std::string name_;
    std::unique_ptr<std::string> bytes_;
    std::unique_ptr<zip, Closer> archive_;
    std::vector<Entry> entries_;
};

/// Makes a new archive. Nothing is written before Finish.
class ZipWriter {
public:
    /// Levels go from 1, quick, to 9, small; 0 doesn't squeeze at all.
    explicit ZipWriter(files::Path archive, int level = 6);
    ~ZipWriter();
    ZipWriter(const ZipWriter&) = delete;
    ZipWriter& operator=(const ZipWriter&) = delete;

    void Add(std::string_view name, std::string bytes);
    /// The file is read in Finish.
    void AddFile(std::string_view name, const files::Path& file);
    void AddFolder(std::string_view name);
    void Finish();

private:
    void Add(std::string_view name, zip_source* source);

    files::Path path_;
    int level_;
    zip* archive_;
    std::vector<std::unique_ptr<std::string>> bytes_;
};

} // namespace engine
