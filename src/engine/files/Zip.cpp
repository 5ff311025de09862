/*
 * Reads and makes zip archives with libzip. A reader opens an archive from disk or memory, lists
 * its entries once, and later opens them by index; both the string form of Read and Extract run on
 * the Read that hands over pieces. A writer only collects sources, and the library fetches their
 * bytes in Finish, so these must stay available until then.
 */
#include "engine/files/Zip.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <stdexcept>
#include <zip.h>

namespace engine {
namespace {

[[noreturn]] void Fail(const std::string& archive, const char* reason) {
    throw std::runtime_error(fmt::format("{}: {}", archive, reason));
}

/// An error of the library, which wants to be cleaned up after its text was read.
struct Error : zip_error_t {
    Error() { zip_error_init(this); }
    explicit Error(int code) { zip_error_init_with_code(this, code); }
    ~Error() { zip_error_fini(this); }
    Error(const Error&) = delete;
    Error& operator=(const Error&) = delete;
    // The text belongs to this object. A temporary Error lives until the end of the whole
    // expression, long enough for Fail to copy it.
    const char* Text() { return zip_error_strerror(this); }
};

} // namespace

// Discarding closes the archive without writing anything back.
void ZipReader::Closer::operator()(zip* archive) const { zip_discard(archive); }

ZipReader::ZipReader(const files::Path& archive, const std::string& password) : name_(archive.string()) {
    // The library takes an empty file for an empty archive; here it is a download that failed.
    int code = ZIP_ER_NOZIP;
    // A missing file has length -1, so it still goes to zip_open, which sets the fitting code. For
    // an empty file the code stays at ZIP_ER_NOZIP.
    if (files::Length(archive) != 0) archive_.reset(zip_open(name_.c_str(), ZIP_RDONLY, &code));
    if (!archive_) Fail(name_, Error(code).Text());
    ReadEntries(password);
}

ZipReader ZipReader::FromBytes(std::string bytes, const std::string& password) {
    ZipReader reader;
    reader.name_ = "zip in memory";
    // The library reads from this buffer without copying it. On the heap its address survives
    // moving the reader, and bytes_ is declared before archive_ so that it is destroyed after it.
    reader.bytes_ = std::make_unique<std::string>(std::move(bytes));
    if (reader.bytes_->empty()) Fail(reader.name_, "no archive");
    Error error;
    auto* source = zip_source_buffer_create(reader.bytes_->data(), reader.bytes_->size(), 0, &error);
    if (!source) Fail(reader.name_, error.Text());
    reader.archive_.reset(zip_open_from_source(source, ZIP_RDONLY, &error));
    if (!reader.archive_) {
        // The archive takes over the source only when opening succeeds.
        zip_source_free(source);
        Fail(reader.name_, error.Text());
    }
    reader.ReadEntries(password);
    return reader;
}

// Needs an open archive. The password becomes the default for entries opened later.
void ZipReader::ReadEntries(const std::string& password) {
    if (!password.empty()) zip_set_default_password(archive_.get(), password.c_str());
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive_.get(), 0));
    for (zip_uint64_t i = 0; i < count; ++i) {
        zip_stat_t stat{};
        if (zip_stat_index(archive_.get(), i, 0, &stat) != 0) Fail(name_, zip_strerror(archive_.get()));
        Entry entry{stat.name ? stat.name : "", static_cast<std::int64_t>(stat.size), stat.crc, false, i};
        std::ranges::replace(entry.name, '\\', '/');
        // Tested after the replacement, so a name stored as "a\" counts as a folder too.
        entry.folder = entry.name.ends_with('/');
        entries_.push_back(std::move(entry));
    }
}

// With duplicate names the first one wins. The pointer leads into entries_, so it is good only as
// long as those live.
const ZipReader::Entry* ZipReader::Find(std::string_view name) const {
    const auto found = std::ranges::find(entries_, name, &Entry::name);
    return found == entries_.end() ? nullptr : &*found;
}

// A piece has at most 65536 bytes and is valid only during the call, as the next one overwrites
// the buffer. Pieces arrive before the checksum is known, so a caller should treat them as
// provisional until this returns.
void ZipReader::Read(const Entry& entry, const std::function<void(std::string_view)>& take) const {
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive_.get(), entry.index, 0),
                                                                  &zip_fclose);
    if (!file) Fail(name_, zip_strerror(archive_.get()));
    std::array<char, 1 << 16> buffer;
    std::int64_t left = entry.size;
    // Goes on until zip_fread returns 0, not just until the stated size is reached: a wrong
    // checksum shows as a negative count at the end.
    while (const auto count = zip_fread(file.get(), buffer.data(), buffer.size())) {
        if (count < 0) Fail(name_, zip_file_strerror(file.get()));
        left -= count;
        // Checked before handing over, so take never gets more than entry.size bytes. The limit in
        // the other Read relies on this.
        if (left < 0) Fail(name_, "an entry is larger than it says");
        take({buffer.data(), static_cast<size_t>(count)});
    }
    if (left > 0) Fail(name_, "an entry is cut");
}

std::string ZipReader::Read(const Entry& entry, std::int64_t limit) const {
    if (entry.size > limit) Fail(name_, "an entry is too large");
    std::string bytes;
    Read(entry, [&](std::string_view piece) { bytes += piece; });
    return bytes;
}

void ZipReader::Extract(const Entry& entry, const files::Path& file) const {
    files::Writer writer(file);
    // If this throws, the writer goes without Close and the old file stays.
    Read(entry, [&](std::string_view piece) { writer.Write(piece); });
    writer.Close();
}

ZipWriter::ZipWriter(files::Path archive, int level) : path_(std::move(archive)), level_(level) {
    int code = 0;
    if (path_.has_parent_path()) std::filesystem::create_directories(path_.parent_path());
    // ZIP_TRUNCATE ignores the entries of an archive that is already there.
    archive_ = zip_open(path_.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
    if (!archive_) Fail(path_.string(), Error(code).Text());
}

ZipWriter::~ZipWriter() {
    if (archive_) zip_discard(archive_);
}

void ZipWriter::Add(std::string_view name, std::string bytes) {
    // The source only points to these bytes. Each string has its own allocation, since a growing
    // vector would move short strings along with their bytes.
    const auto& kept = *bytes_.emplace_back(std::make_unique<std::string>(std::move(bytes)));
    Add(name, zip_source_buffer(archive_, kept.data(), kept.size(), 0));
}

void ZipWriter::AddFile(std::string_view name, const files::Path& file) {
    Add(name, zip_source_file(archive_, file.c_str(), 0, -1));
}

void ZipWriter::AddFolder(std::string_view name) {
    if (zip_dir_add(archive_, std::string(name).c_str(), ZIP_FL_ENC_UTF_8) < 0)
        Fail(path_.string(), zip_strerror(archive_));
}

// Takes over the source: the archive owns it once it is added, otherwise it is freed here. A null
// source, from a failed creation, takes the same way out.
void ZipWriter::Add(std::string_view name, zip_source* source) {
    const auto index = source ? zip_file_add(archive_, std::string(name).c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    if (index < 0) {
        zip_source_free(source);
        Fail(path_.string(), zip_strerror(archive_));
    }
    const auto method = level_ > 0 ? ZIP_CM_DEFLATE : ZIP_CM_STORE;
    zip_set_file_compression(archive_, static_cast<zip_uint64_t>(index), method, static_cast<zip_uint32_t>(level_));
}

void ZipWriter::Finish() {
    // Asked now because zip_close frees the archive. If closing fails, archive_ stays set and the
    // destructor discards it. The record for an empty archive has 4 + 18 = 22 bytes.
    const bool empty = zip_get_num_entries(archive_, 0) == 0;
    if (zip_close(archive_) != 0) Fail(path_.string(), zip_strerror(archive_));
    archive_ = nullptr;
    // The library leaves no file when there is no entry. Such an archive is nothing but its closing record.
    if (empty) files::Write(path_, std::string("PK\5\6").append(18, '\0'));
}

} // namespace engine
