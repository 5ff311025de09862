#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/Files.h"
#include "engine/motion/Routine.h"
#include "framework/base/Singleton.h"

namespace game {

/// The component on which the routines of the fetcher run. It outlives all scenes.
class ResZipHost final : public Component {
public:
    static ResZipHost& Instance();
};

/// Brings all resources at once, as one archive: downloads it in parts, joins and checks them, and unpacks it into the
/// asset folder. Whatever stops it, the next fetch goes on with the parts that are there.
///
///     const Arrival<bool> fetched;
///     ResZipHost::Instance().StartRoutine(ResZipFetcher::Instance().Fetch(fetched));
class ResZipFetcher final : public Singleton<ResZipFetcher> {
public:
    using Done = std::function<void(bool succeeded)>;

    // The names on the host: the archive, a line with its checksum and size, and a line with the checksum of each file
    // in it.
    static constexpr char ZIP_NAME[] = "res.zip", CRC_FILE[] = "res.zip.crc", LIST_FILE[] = "res.lst";
    /// The beginning of all names in the archive.
    static constexpr std::string_view ZIP_PREFIX = "assets/Assets/";
    /// The sizes of parts, and the seconds that one may take.
    static constexpr std::int64_t SEG_MIN = 2 << 20, SEG_MAX = 16 << 20;
    static constexpr double PART_TIMEOUT = 180;

    /// Parts that are downloaded at once, and tries for each in one of the three passes.
    int MaxThreads = 8, MaxRetry = 3;

    /// Fetches the archive. It has to be started on the ResZipHost. While another fetch runs, it ends at once without
    /// calling back.
    Routine Fetch(Done done);

    bool Running() const { return running_; }
    /// "checking", "downloading", "merging", "verifying", "unpacking", and at the end "ready" or "failed".
    const std::string& Stage() const { return stage_; }
    /// The share of the download that is done, from 0 to 1. The total is 0 until the download begins.
    float Progress() const { return progress_; }
    std::int64_t DoneBytes() const { return doneBytes_; }
    std::int64_t TotalBytes() const { return totalBytes_; }
    /// The path of the archive. It is empty unless the last fetch succeeded.
    const files::Path& ResultZipPath() const { return resultZipPath_; }

    /// Holds the archive and its parts from run to run.
    static files::Path CacheDir();
    static void ClearCache();

    // --- The steps of the download -----------------------------------------------------------------------------------
    /// The folder on the host, with "/" at its end: what the package names, else that of this client's version.
    static const std::string& ResBaseUrl();
    /// Looks whether the package names one.
    Routine LoadResBaseUrl();
    /// Calls back only when it succeeded.
    Routine GetText(std::string url, std::function<void(std::string text)> done);
    bool ParseCrcLine(std::string_view text);
    void ParseList(std::string_view text);

    /// How many parts an archive has.
    int DecideParts(std::int64_t size, std::int64_t& partSize) const;
    static files::Path PartPath(int index);
    std::int64_t PartLen(int index, std::int64_t total) const;
    /// Leaves all parts in the cache.
    Routine DownloadZip(Done done);
    Routine DownloadPart(int index, std::int64_t total, Done done);
    static void ClearParts();
    /// The first few numbers, as texts.
    static std::vector<std::string> ToArr(const std::set<int>& numbers, size_t limit);

    // --- The steps of the installation, in ResZipInstall.cpp ---------------------------------------------------------
    /// Joins the parts, which go once the archive is whole.
    Routine Merge(files::Path archive, Done done);
    /// Calls back with 0 when the file can't be read.
    Routine Crc32OfFile(files::Path file, std::function<void(std::uint32_t crc)> done);
    /// The lists come last, so none of them ever names a file that is still missing.
    Routine UnpackZip(files::Path archive, Done done);
    static bool IsFileListName(std::string_view relativePath);
    /// A quick look whether the asset folder still holds what was unpacked.
    static bool CheckUnpacked(int expectedCount);

private:
    /// Does all steps of a fetch. It ends without calling `ready` when one of them fails.
    Routine Install(Action ready);
    bool TakeChecksum(std::string_view text);
    /// Whether the archive of the host was unpacked by an earlier fetch.
    bool IsInstalled() const;
    /// Removes what was downloaded of another archive.
    void PrepareCache() const;
    bool HasArchive() const;
    /// Whether the disk has room for the archive twice: as parts and joined, then joined and unpacked.
    bool HasRoom() const;
    /// Tells the archive of the host from others.
    std::string Stamp() const;

    /// Looks into the cache, and counts what is there as done.
    std::set<int> MissingParts();
    void AddDone(std::int64_t bytes);
    /// Tries each of these parts once.
    Routine DownloadParts(std::set<int> indices);

    bool running_ = false;
    /// Set by a step that could not write. The fetch then ends, and frees the room for the update file by file.
    bool diskFault_ = false;
    std::string stage_;
    float progress_ = 0;
    std::int64_t doneBytes_ = 0, totalBytes_ = 0;
    files::Path resultZipPath_;

    std::string base_;
    std::uint32_t zipCrc_ = 0;
    std::int64_t zipSize_ = 0;
    std::map<std::string, std::uint32_t, std::less<>> fileCrc_;
    int partTotal_ = 0;
    std::int64_t partSize_ = 0;
};

/// A file that says that the asset folder was filled from the archive. Nothing here throws.
namespace QuellonResMarker {

inline constexpr char MARKER_NAME[] = "qlon-full-res.txt";

files::Path Path();
bool Exists();
std::optional<std::string> Read();
void Write(std::string_view tag);
void Clear();

} // namespace QuellonResMarker
} // namespace game
