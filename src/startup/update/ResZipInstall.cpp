// What ResZipFetcher does with the parts once they are there. All of it is done by workers, while frames go on.
#include <algorithm>
#include <fstream>
#include <zlib.h>

#include "engine/base/Log.h"
#include "engine/base/Worker.h"
#include "engine/files/Zip.h"
#include "framework/assets/AssetFolders.h"
#include "startup/update/ResZipFetcher.h"
#include "startup/update/StoredFiles.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using SharedGlobalConstants::AssetLoadPath;
using SharedGlobalConstants::AssetLoadPathTemp;
using FileCrcs = std::map<std::string, std::uint32_t, std::less<>>;
// Failed has to stay first: InBackground starts from Result{}, which is the enumerator with value
// 0, so an outcome nobody has set counts as a failure. DiskFull is kept apart because UnpackZip
// turns it into diskFault_.
enum class Unpacked { Failed, DiskFull, Whole };

// Runs `work` on a worker and looks once a frame whether it has ended. The worker writes into
// `result`, which lives in the routine's frame and is declared first, so it is destroyed after the
// worker. `done` is called from the routine, not from the worker, and only once the result is
// complete.
template <class Result>
Routine InBackground(std::function<Result(const Worker&)> work, std::function<void(Result)> done) {
    Result result{};
    const Worker worker([&](Worker& self) { result = work(self); });
    while (!worker.Done()) co_await NextFrame();
    done(result);
}

/// Throws when the file can't be read to its end.
void ReadPieces(const files::Path& file, const Worker& worker, const std::function<void(std::string_view)>& take) {
    std::ifstream stream(file, std::ios::binary);
    std::string piece(1 << 20, '\0');
    while (stream && !worker.Stopping()) {
        // The last read comes short and sets eof, so only gcount() tells how much of the buffer is
        // new. A file of 2.5 MiB arrives as 1, 1 and 0.5 MiB; one of exactly 1 MiB as a full piece
        // and then an empty one.
        stream.read(piece.data(), std::ssize(piece));
        take({piece.data(), static_cast<size_t>(stream.gcount())});
    }
    // A file that didn't open never reaches eof and ends up here. So does a read that a stopping
    // worker cut short, which keeps callers from taking half a file for a whole one.
    if (!stream.eof()) throw std::runtime_error("can't read " + file.string());
}

// `index` tells the handler where it went wrong: the number of the part being copied, or -1 for
// work on the archive itself.
bool JoinParts(int count, const files::Path& archive, const Worker& worker) {
    int index = -1;
    try {
        fs::remove(archive);
        if (count < 1) return false;
        files::Writer writer(archive);
        for (index = 0; index < count; ++index)
            ReadPieces(ResZipFetcher::PartPath(index), worker, [&](std::string_view piece) { writer.Write(piece); });
        // An error while closing belongs to the archive, not to the last part.
        index = -1;
        writer.Close();
    } catch (const std::exception& error) {
        index < 0 ? log::Error("[ResZipFetcher] 合并异常: {}", error.what())
                  : log::Error("[ResZipFetcher] 合并片{} 失败: {}", index, error.what());
        return false;
    }
    // Reached only after the archive was closed without an error. After a failure the parts stay,
    // so the next fetch can join them again.
    ResZipFetcher::ClearParts();
    return true;
}

// Feeds the pieces into one running CRC-32, so memory use doesn't grow with the archive. Failure
// and a stopped worker both give 0, which is also the value for an empty file.
std::uint32_t Checksum(const files::Path& file, const Worker& worker) {
    uLong crc = 0;
    try {
        ReadPieces(file, worker, [&](std::string_view piece) {
            crc = crc32_z(crc, reinterpret_cast<const Bytef*>(piece.data()), piece.size());
        });
    } catch (const std::exception& error) {
        log::Error("[ResZipFetcher] CRC 失败: {}", error.what());
        return 0;
    }
    return static_cast<std::uint32_t>(crc);
}

/// Where an entry belongs in the asset folder.
std::string_view RelativePath(const ZipReader::Entry& entry) {
    // The result is a view into the entry's name, so the entry must outlive it.
    // "assets/Assets/ui/a.ab" gives "ui/a.ab"; a name without the prefix stays as it is.
    const std::string_view name = entry.name;
    return name.starts_with(ResZipFetcher::ZIP_PREFIX) ? name.substr(ResZipFetcher::ZIP_PREFIX.size()) : name;
}

bool IsList(const ZipReader::Entry& entry) { return StoredFiles::IsListName(RelativePath(entry)); }

// The path is tested after the prefix is cut, since that is what gets joined to the asset folder:
// "assets/Assets/../x" is judged as "../x". Two dots in a row rule out a name anywhere, even in
// "a..b".
bool IsSkipped(const ZipReader::Entry& entry) {
    const auto path = RelativePath(entry);
    return entry.folder || !files::StaysInside(path) || path.find("..") != path.npos;
}

void UnpackEntry(const ZipReader& reader, const ZipReader::Entry& entry, const FileCrcs& crcs) {
    const auto path = RelativePath(entry);
    // The reader sees to it that the bytes have the checksum of their entry, so it is the list that is old.
    if (const auto listed = crcs.find(path); listed != crcs.end() && listed->second != entry.crc)
        log::Warning("[ResZipFetcher] {} has another checksum for {}", ResZipFetcher::LIST_FILE, path);
    reader.Extract(entry, StoredFiles::Target(AssetLoadPath(), path));
    if (IsList(entry)) log::Info("[ResZipFetcher] 清单已写入: {}（{} B）", path, entry.size);
}

Unpacked Unpack(const files::Path& archive, const FileCrcs& crcs, const Worker& worker) {
    // Optional, so that the reader can be built inside the try block and still be used after it.
    std::optional<ZipReader> reader;
    try {
        fs::create_directories(AssetLoadPath());
        reader.emplace(archive);
    } catch (const std::exception& error) {
        log::Error("[ResZipFetcher] 扫描 zip 失败: {}", error.what());
        return Unpacked::Failed;
    }
    auto entries = reader->Entries();
    std::erase_if(entries, IsSkipped);
    // Moves the lists behind all other entries and keeps the order within both groups; the
    // returned range is the lists. From a, list, b comes a, b, list, with `lists` 1 and 3 - 1 = 2
    // resources.
    const auto lists = std::ranges::stable_partition(entries, std::not_fn(IsList)).size();
    log::Info("[ResZipFetcher] 开始解压：{} 个资源 + {} 个清单", entries.size() - lists, lists);

    for (const auto& entry : entries) {
        // A stop takes effect between entries. Files already unpacked stay where they are, and the
        // lists, being last, have not all been written.
        if (worker.Stopping()) return Unpacked::Failed;
        try {
            UnpackEntry(*reader, entry, crcs);
        } catch (const std::exception& error) {
            IsList(entry) ? log::Error("[ResZipFetcher] 写清单失败: {}", error.what())
                          : log::Error("[ResZipFetcher] 解压 {} 失败: {}", entry.name, error.what());
            log::Error("[ResZipFetcher] 解压失败: {}", error.what());
            // Filesystem errors derive from std::system_error, so a full disk can be told from
            // other failures by its code.
            const auto* fault = dynamic_cast<const std::system_error*>(&error);
            return fault && fault->code() == std::errc::no_space_on_device ? Unpacked::DiskFull : Unpacked::Failed;
        }
    }
    // What an earlier update left there would be moved over these files, and the list would vouch for it.
    if (!Fenced("dropping earlier downloads", [] { fs::remove_all(AssetLoadPathTemp()); })) return Unpacked::Failed;
    log::Info("[ResZipFetcher] 解压完成 ✓（{} 个资源文件）", entries.size() - lists);
    return Unpacked::Whole;
}

} // namespace

Routine ResZipFetcher::Merge(files::Path archive, Done done) {
    return InBackground<bool>(std::bind_front(JoinParts, partTotal_, std::move(archive)), std::move(done));
}

Routine ResZipFetcher::Crc32OfFile(files::Path file, std::function<void(std::uint32_t)> done) {
    return InBackground<std::uint32_t>(std::bind_front(Checksum, std::move(file)), std::move(done));
}

Routine ResZipFetcher::UnpackZip(files::Path archive, Done done) {
    // The worker gets its own copy of fileCrc_, so it shares no map with the fetcher.
    return InBackground<Unpacked>(std::bind_front(Unpack, std::move(archive), fileCrc_),
                                  [this, done = std::move(done)](Unpacked outcome) {
                                      // Set before `done` runs, so whoever is called back already
                                      // finds the right value.
                                      diskFault_ = outcome == Unpacked::DiskFull;
                                      done(outcome == Unpacked::Whole);
                                  });
}

bool ResZipFetcher::IsFileListName(std::string_view relativePath) { return StoredFiles::IsListName(relativePath); }

// Counts files up to the expected number, then looks at the length of at most three. With 500
// expected, the walk ends at the 500th file. With 0 expected, it ends at the third, and one file
// is still required.
bool ResZipFetcher::CheckUnpacked(int expectedCount) {
    constexpr int kSamples = 3;
    try {
        if (!fs::is_directory(AssetLoadPath())) return false;
        std::vector<files::Path> found;
        for (const auto& entry : fs::recursive_directory_iterator(AssetLoadPath())) {
            if (entry.is_regular_file() && !IsFileListName(entry.path().filename().native())) found.push_back(entry);
            if (std::ssize(found) >= std::max(expectedCount, kSamples)) break;
        }
        if (std::ssize(found) < expectedCount) {
            log::Warning("[ResZipFetcher] 文件数不足：{} < {}", found.size(), expectedCount);
            return false;
        }
        // The smaller number is taken because resize() would otherwise add empty paths when fewer
        // than three files were found.
        found.resize(std::min<size_t>(found.size(), kSamples));
        const auto empty = std::ranges::find(found, 0, files::Length);
        if (empty != found.end()) log::Warning("[ResZipFetcher] 空文件: {}", empty->string());
        return !found.empty() && empty == found.end();
    } catch (const std::exception& error) {
        log::Error("[ResZipFetcher] CheckUnpacked 异常: {}", error.what());
        return false;
    }
}

} // namespace game
