/*
 * Downloads the archive of resources in parts into a cache folder, merges, verifies and unpacks
 * it, and leaves stamps on the disk by which a later fetch can skip what is done. Fetch wraps
 * Install, which awaits these steps one after another as routines on a host that survives scenes.
 * They share members, so their order counts: the checksum gives the CRC and size that make up the
 * stamp, and DownloadZip fixes the size and number of parts before it looks for missing ones. A
 * disk fault seen in a step makes Fetch clear the cache at the end.
 */
#include "startup/update/ResZipFetcher.h"

#include <algorithm>
#include <fmt/ranges.h>

#include "engine/assets/PackagedFile.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/scene/Node.h"
#include "framework/files/IOUtil.h"
#include "net/http/NetWorkConfig.h"
#include "net/http/WebAddress.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr std::int64_t kMiB = 1 << 20;
/// A larger size is a wrong one.
constexpr std::int64_t kLargestArchive = kMiB * kMiB;
constexpr double kTextSeconds = 30;
constexpr int kPasses = 3;

constexpr auto kBaseFile = "Assets/vetk-res-cdn.txt";
constexpr std::string_view kPartName = "res.zip.part";
/// The stamps of the archive that was unpacked, and of the one to which the files in the cache belong.
constexpr auto kInstalledStamp = "installed.crc", kWantedStamp = "wanted.crc";

// The singleton holds just a Ref, by which Instance can tell that the component is gone and make a
// new one.
struct TheHost {
    Ref<ResZipHost> host;
};

/// An exchange that ends with the routine that holds it.
class Exchange {
public:
    explicit Exchange(HttpJob request) : exchange_(Http::Get().Start(std::move(request))) {}
    ~Exchange() { exchange_->Abort(); }
    // The destructor of a copy would abort the exchange for which the first holder still waits.
    Exchange(const Exchange&) = delete;
    Exchange& operator=(const Exchange&) = delete;

    HttpExchange* operator->() const { return exchange_.get(); }

private:
    const std::shared_ptr<HttpExchange> exchange_;
};

RoutineHandle Start(Routine routine) { return ResZipHost::Instance().StartRoutine(std::move(routine)); }

files::Path ArchivePath() { return ResZipFetcher::CacheDir() / ResZipFetcher::ZIP_NAME; }

void RemoveQuietly(const files::Path& file) {
    std::error_code ignored;
    // With an error code this doesn't throw when the file can't be removed.
    fs::remove(file, ignored);
}

/// Returns none when it is missing or can't be read.
std::optional<std::string> ReadTrimmed(const files::Path& file) {
    try {
        return std::string(Trimmed(files::Read(file)));
    } catch (const std::exception&) {
        return {};
    }
}

/// The first two fields of each line that has as many and is no comment.
std::vector<std::pair<std::string_view, std::string_view>> Pairs(std::string_view text) {
    // These are views into `text` and must not outlive it.
    std::vector<std::pair<std::string_view, std::string_view>> pairs;
    for (const auto line : Split(WithoutByteOrderMark(text), "\n")) {
        const auto fields = Split(Trimmed(line), "\t");
        if (fields.size() >= 2 && !fields[0].starts_with('#')) pairs.emplace_back(fields[0], fields[1]);
    }
    return pairs;
}

/// Scheme, host and port.
std::string_view OriginOf(std::string_view url) {
    const auto scheme = url.find("://");
    return scheme == url.npos ? url : url.substr(0, url.find('/', scheme + 3));
}

/// Gives the downloaded file the name of the part, if it is what was asked for. Logs why not.
bool KeepPart(int index, int attempt, std::int64_t wanted, const Exchange& exchange, const files::Path& file) {
    const auto& result = exchange->Result();
    // Tested before the error and the status, since DownloadPart aborts an exchange at this same
    // limit.
    if (exchange->Received() > wanted + kMiB) {
        log::Warning("[ResZipFetcher] 片{} 响应超过期望长度（服务端未按 Range 切）→ 立即重试", index);
    } else if (!result.error.empty() || result.status != 206) {
        log::Warning("[ResZipFetcher] 片{} 失败(第{}次) HTTP={} {}", index, attempt, result.status, result.error);
    } else if (const auto length = files::Length(file); length != wanted) {
        log::Warning("[ResZipFetcher] 片{} 长度不符（期望 {} 实得 {}）", index, wanted, length);
    } else {
        std::error_code error;
        // A file gets the name of a part only once its length is right, so MissingParts can go by
        // name and length.
        fs::rename(file, ResZipFetcher::PartPath(index), error);
        if (!error) return true;
        log::Warning("[ResZipFetcher] 片{} 写盘失败: {}", index, error.message());
    }
    RemoveQuietly(file);
    return false;
}

} // namespace

ResZipHost& ResZipHost::Instance() {
    // A reference, so that the host made below is stored for the next call.
    auto& host = Singleton<TheHost>::Instance().host;
    if (!host) {
        const auto node = Node::Create("[ResZipHost]");
        node->SurviveScenes();
        host = node->Add<ResZipHost>();
        log::Info("[ResZipHost] created");
    }
    return *host;
}

Routine ResZipFetcher::Fetch(Done done) {
    // Returns without calling `done`; a caller has to notice by the handle that the routine has
    // ended.
    if (running_) co_return log::Warning("[ResZipFetcher] 已在运行");
    running_ = true;
    diskFault_ = false;
    resultZipPath_.clear();
    progress_ = 0;
    doneBytes_ = totalBytes_ = 0;

    // However that routine ends, also by an exception, the caller hears of it.
    bool ready = false;
    const auto installing = Start(Install([&] { ready = true; }));
    co_await installing;

    // Missing room, a failed merge or a write error in a part leads here. The next fetch then
    // begins with an empty cache.
    if (diskFault_) ClearCache();
    stage_ = ready ? "ready" : "failed";
    if (ready) {
        resultZipPath_ = ArchivePath();
        progress_ = 1;
    }
    // Reset before `done`, so that the callback may start another fetch at once.
    running_ = false;
    done(ready);
}

// Calls `ready` only when the archive is there and unpacked; a return before that leaves it
// uncalled, which Fetch takes as a failure. The lambdas write into locals of this routine, so a
// step has to be awaited before its result is read.
Routine ResZipFetcher::Install(Action ready) {
    auto step = Start(LoadResBaseUrl());
    co_await step;

    stage_ = "checking";
    std::string text;
    const auto takeText = [&](std::string fetched) { text = std::move(fetched); };
    step = Start(GetText(ResBaseUrl() + CRC_FILE, takeText));
    co_await step;
    // The exchange empties `text`. If the list can't be fetched, it stays empty, and the checksum
    // isn't parsed as a list.
    if (!TakeChecksum(std::exchange(text, {}))) co_return;
    if (IsInstalled()) co_return ready();

    step = Start(GetText(ResBaseUrl() + LIST_FILE, takeText));
    co_await step;
    if (!text.empty()) ParseList(text);

    PrepareCache();
    bool succeeded = false;
    const auto takeOutcome = [&](bool outcome) { succeeded = outcome; };
    if (!HasArchive()) {
        diskFault_ = !HasRoom();
        if (diskFault_) co_return log::Error("[ResZipFetcher] the disk has no room for the archive");

        stage_ = "downloading";
        step = Start(DownloadZip(takeOutcome));
        co_await step;
        // Sets the flag back to false for the next step, so that one that ends without an answer
        // counts as failed.
        if (!std::exchange(succeeded, false)) co_return;

        stage_ = "merging";
        step = Start(Merge(ArchivePath(), takeOutcome));
        co_await step;
        // Also set when the merge ends without an answer.
        diskFault_ = !std::exchange(succeeded, false);
        if (diskFault_) co_return;
    }
    // Runs on both ways, so it also removes parts left by a fetch that stopped right after
    // merging.
    ClearParts();

    stage_ = "verifying";
    std::uint32_t crc = 0;
    step = Start(Crc32OfFile(ArchivePath(), [&](std::uint32_t found) { crc = found; }));
    co_await step;
    // HasArchive goes by the length alone, so a damaged archive of the right size shows here. With
    // the file removed, the next fetch downloads it again.
    if (crc != zipCrc_) {
        log::Error("[ResZipFetcher] 整包 CRC 不符（期望 {:08X} 实际 {:08X}）→ 删除重试", zipCrc_, crc);
        co_return RemoveQuietly(ArchivePath());
    }

    stage_ = "unpacking";
    step = Start(UnpackZip(ArchivePath(), takeOutcome));
    co_await step;
    if (!succeeded) co_return;
    QuellonResMarker::Write(fmt::format("{:08x}:{}", zipCrc_, fileCrc_.size()));
    // Last, since it tells the next fetch that nothing is left to do.
    Fenced("stamping the archive", [this] { files::Write(CacheDir() / kInstalledStamp, Stamp()); });
    log::Info("[ResZipFetcher] zip 就绪并已解压: {}", ArchivePath().string());
    ready();
}

// False ends the install: without the CRC and the size there is no stamp, no check for room and
// nothing to verify the archive against.
bool ResZipFetcher::TakeChecksum(std::string_view text) {
    if (text.empty()) {
        log::Warning("[ResZipFetcher] 远端无 res.zip.crc —— 走原厂流程（读包内资源）");
        return false;
    }
    if (!ParseCrcLine(text)) {
        log::Error("[ResZipFetcher] res.zip.crc 格式异常");
        return false;
    }
    log::Info("[ResZipFetcher] 远端 zip: CRC32={:08X} SIZE={}", zipCrc_, zipSize_);
    return true;
}

bool ResZipFetcher::IsInstalled() const {
    // A stamp that can't be read gives none, which is unequal to every string, so a first start
    // isn't taken for installed. Stamp() needs the values that TakeChecksum has set.
    const bool stamped = ReadTrimmed(CacheDir() / kInstalledStamp) == Stamp();
    if (!stamped || !files::Exists(ArchivePath()) || !QuellonResMarker::Exists()) return false;
    if (CheckUnpacked(static_cast<int>(fileCrc_.size()))) {
        log::Info("[ResZipFetcher] 本地已就绪（zip + 解压标记 + 文件齐备），无需下载");
        return true;
    }
    log::Warning("[ResZipFetcher] 标记在但解压结果不齐 → 清除标记重新解压");
    // The archive itself stays. If its stamp and length still fit, Install skips the download and
    // goes on to verify and unpack it.
    QuellonResMarker::Clear();
    return false;
}

void ResZipFetcher::PrepareCache() const {
    const auto wanted = ReadTrimmed(CacheDir() / kWantedStamp);
    if (wanted == Stamp()) return;
    // Parts are recognised by name and length, so those of another archive could pass for parts of
    // this one.
    ClearParts();
    // Of an archive without a stamp, its checksum will tell.
    if (wanted) fs::remove(ArchivePath());
    // Written after the clean-up. If that is interrupted, the old stamp makes the next fetch clean
    // up again.
    files::Write(CacheDir() / kWantedStamp, Stamp());
}

bool ResZipFetcher::HasArchive() const {
    const auto length = files::Length(ArchivePath());
    if (length < 0) return false;
    log::Info("[ResZipFetcher] 已存在 res.zip：{} B（远端 {} B）→ {}", length, zipSize_,
              length == zipSize_ ? "跳过下载" : "需重下");
    return length == zipSize_;
}

// Half of the room has to hold the archive, so that the parts and the merged file fit side by
// side. What is already in the cache counts as room. With 300 MiB free and 100 MiB of parts, the
// half is 200 MiB, and an archive up to that size passes.
bool ResZipFetcher::HasRoom() const {
    auto room = fs::space(CacheDir()).available;
    for (const auto& file : files::List(CacheDir())) room += std::max<std::int64_t>(files::Length(file), 0);
    // Compares signed with unsigned by value; a negative size would otherwise turn into a huge
    // one.
    return std::cmp_greater_equal(room / 2, zipSize_);
}

// The CRC is padded to eight digits: 0xabc with 1000 bytes gives "00000abc:1000".
std::string ResZipFetcher::Stamp() const { return fmt::format("{:08x}:{}", zipCrc_, zipSize_); }

files::Path ResZipFetcher::CacheDir() { return files::Persistent("vetk-res-cache"); }

void ResZipFetcher::ClearCache() {
    // Nothing thrown by the deletion may leave here, since Fetch still has to reset `running_` and
    // call `done`.
    try {
        IOUtil::DeleteFolder(CacheDir());
        log::Info("[ResZipFetcher] 已清空缓存");
    } catch (const std::exception& error) {
        log::Error("[ResZipFetcher] {}", error.what());
    }
}

// An address from the packaged file comes first, since Install awaits LoadResBaseUrl before asking
// here. Without one, the address is built once from the origin of the update server and then kept.
const std::string& ResZipFetcher::ResBaseUrl() {
    auto& base = Instance().base_;
    if (base.empty()) {
        base = fmt::format("{}/vetk/res/{}/", OriginOf(NetWorkConfig::AssetUpdateServer()), Device::Get().Version());
        log::Info("[ResZipFetcher] 资源根（待载）= {}", base);
    }
    return base;
}

Routine ResZipFetcher::LoadResBaseUrl() {
    const Arrival<PackagedFile> arrival;
    ReadPackaged(kBaseFile, arrival);
    const PackagedFile file = co_await arrival;
    if (!file.error.empty()) {
        log::Info("[ResZipFetcher] 读 {} 失败: {}", files::Packaged(kBaseFile).string(), file.error);
    } else if (const std::string named(Trimmed(file.bytes)); WebAddress::IsAllowed(named)) {
        base_ = named + (named.ends_with('/') ? "" : "/");
    } else if (!named.empty()) {
        log::Error("[ResZipFetcher] {} is not https", named);
    }
    log::Info("[ResZipFetcher] 资源根 = {}", base_);
}

Routine ResZipFetcher::GetText(std::string url, std::function<void(std::string)> done) {
    const Exchange exchange({.url = url, .answerLimit = kTextSeconds, .totalLimit = kTextSeconds});
    while (!exchange->Done()) co_await NextFrame();
    // On an error `done` isn't called, and the text of the caller stays empty.
    if (exchange->Result().error.empty()) co_return done(exchange->Result().body);
    log::Warning("[ResZipFetcher] 取 {} 失败: {}", url, exchange->Result().error);
}

// The first line with a CRC in base 16 and a size wins; lines that don't parse, such as a heading,
// are passed over. A first field of "10" means 16.
bool ResZipFetcher::ParseCrcLine(std::string_view text) {
    for (const auto& [first, second] : Pairs(text)) {
        const auto crc = ParseNumber<std::uint32_t>(first, 16);
        const auto size = ParseNumber<std::int64_t>(second);
        if (!crc || !size) continue;
        zipCrc_ = *crc;
        zipSize_ = *size;
        return true;
    }
    return false;
}

// A path that is listed twice keeps its last CRC and counts once. The number of entries goes into
// the marker and is what CheckUnpacked gets.
void ResZipFetcher::ParseList(std::string_view text) {
    fileCrc_.clear();
    for (const auto& [path, digits] : Pairs(text))
        if (const auto crc = ParseNumber<std::uint32_t>(digits, 16)) fileCrc_[std::string(path)] = *crc;
    log::Info("[ResZipFetcher] 文件清单：{} 条", fileCrc_.size());
}

// More parts for a larger archive, but no more than MaxThreads, unless the limits of a part's size
// change the number. With MaxThreads at 4, 100 MiB make four parts of 25 MiB if the limits allow
// that size. A rest adds a part: size 10 in parts of 4 gives 2 + 1 = 3. MaxThreads below 1 counts
// as 1, which keeps the divisor above zero.
int ResZipFetcher::DecideParts(std::int64_t size, std::int64_t& partSize) const {
    const int wanted = size < 32 * kMiB ? 1 : size < 256 * kMiB ? 8 : size < 1024 * kMiB ? 16 : 32;
    partSize = std::clamp(size / std::clamp(MaxThreads, 1, wanted), SEG_MIN, SEG_MAX);
    return static_cast<int>(size / partSize + (size % partSize != 0));
}

files::Path ResZipFetcher::PartPath(int index) { return CacheDir() / fmt::format("{}{}", kPartName, index); }

std::int64_t ResZipFetcher::PartLen(int index, std::int64_t total) const {
    // With a total of 10 and parts of 4, the indices 0, 1 and 2 give 4, 4 and 2. An index past the
    // end gives 0 and no negative length.
    return std::clamp<std::int64_t>(total - index * partSize_, 0, partSize_);
}

Routine ResZipFetcher::DownloadZip(Done done) {
    const Exchange head({.url = ResBaseUrl() + ZIP_NAME,
                         .method = HttpJob::Method::Head,
                         .answerLimit = kTextSeconds,
                         .totalLimit = kTextSeconds});
    while (!head->Done()) co_await NextFrame();
    // When the HEAD request fails or names no length, the size from the checksum has to do.
    const auto size = head->Result().error.empty() && head->Result().length > 0 ? head->Result().length : zipSize_;
    if (size < 1 || size > kLargestArchive) {
        log::Error("[ResZipFetcher] 拿不到 zip 大小");
        co_return done(false);
    }

    partTotal_ = DecideParts(size, partSize_);
    totalBytes_ = size;
    log::Info("[ResZipFetcher] {} 片 × {:.1f} MB = {:.1f} MB", partTotal_, static_cast<double>(partSize_) / kMiB,
              static_cast<double>(size) / kMiB);
    auto missing = MissingParts();
    if (const auto found = partTotal_ - std::ssize(missing); found > 0)
        log::Info("[ResZipFetcher] 续传：已有 {}/{} 片", found, partTotal_);

    // Each pass takes on just the parts that the disk still lacks, so one part gets up to three
    // times MaxRetry attempts. A disk fault ends this early, since another pass would meet the
    // same disk.
    for (int pass = 1;; ++pass) {
        const auto downloading = Start(DownloadParts(missing));
        co_await downloading;
        missing = MissingParts();
        if (missing.empty()) co_return done(true);
        log::Warning("[ResZipFetcher] 第 {} 轮仍有 {} 片缺失 → 重试: {}", pass, missing.size(),
                     fmt::join(ToArr(missing, 8), ","));
        if (pass == kPasses || diskFault_) break;
        co_await Seconds(1.5f);
    }
    log::Error("[ResZipFetcher] 仍有 {} 片失败，放弃: {}", missing.size(), fmt::join(ToArr(missing, 20), ","));
    done(false);
}

// Counts `doneBytes_` anew from the files, which replaces the sum that the callbacks of the parts
// have built up.
std::set<int> ResZipFetcher::MissingParts() {
    std::set<int> missing;
    doneBytes_ = 0;
    for (int index = 0; index < partTotal_; ++index) {
        const auto length = PartLen(index, totalBytes_);
        if (files::Length(PartPath(index)) == length) {
            doneBytes_ += length;
        } else {
            missing.insert(index);
        }
    }
    // Adds nothing, but brings `progress_` in line with the new count.
    AddDone(0);
    return missing;
}

void ResZipFetcher::AddDone(std::int64_t bytes) {
    doneBytes_ += bytes;
    // DownloadZip turns away sizes below 1 before it sets the total, so this doesn't divide by
    // zero.
    progress_ = static_cast<float>(doneBytes_) / static_cast<float>(totalBytes_);
}

// Keeps up to MaxThreads parts going: in each frame, ended ones leave the list and waiting ones
// take their places. It returns when the last has ended, whether or not it arrived, so the caller
// has to look for missing parts.
Routine ResZipFetcher::DownloadParts(std::set<int> indices) {
    std::vector<RoutineHandle> running;
    for (auto next = indices.begin(); next != indices.end() || !running.empty();) {
        while (next != indices.end() && std::ssize(running) < std::max(MaxThreads, 1)) {
            // Copies the index, since `next` has moved on by the time the part answers.
            const auto count = [this, index = *next](bool arrived) {
                AddDone(arrived ? PartLen(index, totalBytes_) : 0);
            };
            running.push_back(Start(DownloadPart(*next++, totalBytes_, count)));
        }
        co_await NextFrame();
        // The handle of an ended routine turns false, also after an exception, so a part that
        // never answers doesn't hold up the loop.
        std::erase_if(running, [](const RoutineHandle& part) { return !part; });
    }
}

Routine ResZipFetcher::DownloadPart(int index, std::int64_t total, Done done) {
    const auto start = index * partSize_, wanted = PartLen(index, total);
    // An empty part has no valid range, as the end would lie before the start.
    if (wanted == 0) co_return done(true);
    HttpJob request{.url = ResBaseUrl() + ZIP_NAME,
                    .file = PartPath(index) += ".tmp",
                    .answerLimit = PART_TIMEOUT,
                    .stallLimit = PART_TIMEOUT,
                    .totalLimit = PART_TIMEOUT};
    // Both ends of a range are inclusive, hence the -1: a start of 8 and a length of 2 give
    // "bytes=8-9".
    request.headers.emplace_back("Range", fmt::format("bytes={}-{}", start, start + wanted - 1));

    for (int attempt = 1; attempt <= MaxRetry; ++attempt) {
        const Exchange exchange(request);
        // A server that ignores the range would send the whole archive for one part; this stops it
        // about 1 MiB past the wanted length.
        for (; !exchange->Done(); co_await NextFrame())
            if (exchange->Received() > wanted + kMiB) exchange->Abort();
        if (KeepPart(index, attempt, wanted, exchange, request.file)) co_return done(true);
        // Parts run side by side, so the flag is only ever added to here. The others see it after
        // their next failed attempt and give up as well.
        diskFault_ |= exchange->Result().diskFault;
        if (diskFault_) co_return done(false);
        // The pause grows with the attempts: 0.5 s, 1 s, 1.5 s.
        co_await Seconds(static_cast<float>(attempt) * 0.5f);
    }
    log::Warning("[ResZipFetcher] 片{} 重试 {} 次仍失败", index, MaxRetry);
    done(false);
}

void ResZipFetcher::ClearParts() {
    Fenced("clearing the parts", [] {
        // The prefix also covers unfinished downloads like "res.zip.part3.tmp".
        for (const auto& file : files::List(CacheDir()))
            if (file.filename().native().starts_with(kPartName)) RemoveQuietly(file);
    });
}

// The set is sorted, so the lowest numbers are shown; the limit keeps the log line short.
std::vector<std::string> ResZipFetcher::ToArr(const std::set<int>& numbers, size_t limit) {
    std::vector<std::string> texts;
    for (auto next = numbers.begin(); next != numbers.end() && texts.size() < limit; ++next)
        texts.push_back(std::to_string(*next));
    return texts;
}

namespace QuellonResMarker {

files::Path Path() { return files::Persistent(MARKER_NAME); }

bool Exists() { return files::Exists(Path()); }

std::optional<std::string> Read() { return ReadTrimmed(Path()); }

void Write(std::string_view tag) {
    // A failed write doesn't fail the install. Without the marker, IsInstalled sends the next
    // fetch through unpacking again.
    try {
        // Read() trims the line break off again.
        files::Write(Path(), fmt::format("{}\n", tag));
        log::Info("[QuellonResMarker] 已写入标记: {}", tag);
    } catch (const std::exception& error) {
        log::Error("[QuellonResMarker] 写标记失败: {}", error.what());
    }
}

void Clear() { RemoveQuietly(Path()); }

} // namespace QuellonResMarker
} // namespace game
