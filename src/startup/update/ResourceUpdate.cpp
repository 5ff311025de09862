#include "startup/update/ResourceUpdate.h"

#include "engine/base/Text.h"
#include "engine/base/Worker.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/LogUtil.h"
#include "framework/files/IOUtil.h"
#include "net/http/HttpRequest.h"
#include "net/http/NetWorkConfig.h"
#include "net/platform/QXBridge.h"
#include "startup/update/ResZipFetcher.h"
#include "startup/update/StoredFiles.h"

namespace game {
namespace {

using AssetBundleLoadManager::GetAssetDownloadPath;
using LogUtil::CheckLogIp;
using LogUtil::LogFormat;
using SharedGlobalConstants::AssetLoadPath;

constexpr std::string_view kListFailed = "UI_CHECK_ASSET_ERROR", kFileFailed = "UI_CHECK_ASSET_UPDATE_ERROR";
/// Up to this size, checking a file takes less than the frame that waiting for a worker would cost.
constexpr std::int64_t kSmallFile = 1 << 20;

std::string FileUrl(std::string url, std::string_view storedName) {
    url += "/Assets";
    for (const auto part : Split(storedName, "/")) url += "/" + FormEncoded(std::string(part));
    return url;
}

/// Returns none when it can't be read.
ResourceUpdate::List HostList(std::string stored) {
    ResourceUpdate::List list;
    Fenced("the list of the host", [&] { list = FileListParser::FromStored(std::move(stored)); });
    return list;
}

/// Stands in for that of a host that doesn't answer. None when it is missing or can't be read.
ResourceUpdate::List LocalList() {
    const auto file = AssetLoadPath() / FileListUtil::FILE_LIST;
    if (files::Exists(file)) LogFormat("[QLON-ZIP] 远端清单不可得 → 改用本地清单: {0}", file.string());
    ResourceUpdate::List list;
    Fenced("the local list", [&] { list = StoredFiles::ReadList(file); });
    return list;
}

/// Drops the rows whose file a run that was cut has brought already. Only a digest can tell that from an older file.
void DropArrived(std::vector<AssetFileInfo>& rows, const files::Path& downloads, const Worker& worker) {
    std::erase_if(rows, [&](const AssetFileInfo& row) {
        if (worker.Stopping() || !StoredFiles::HasDigest(row)) return false;
        const auto& folder = files::Exists(downloads / row.md5File) ? downloads : AssetLoadPath();
        return StoredFiles::IsIntact(row, folder / row.md5File);
    });
}

/// Checks what was downloaded and puts it in its place. Returns what went wrong.
///
/// Some hosts list other digests than those of the stored bytes. So a file also counts when it has come twice with the
/// same one; `digest` is that of the last try.
std::string Accept(const AssetFileInfo& row, const files::Path& folder, std::int64_t received, std::string& digest) {
    try {
        if (received == 0) files::Write(StoredFiles::Incoming(), ""); // an empty body makes no file
        if (!StoredFiles::IsIntact(row, StoredFiles::Incoming())) {
            const auto earlier = std::exchange(digest, IOUtil::Md5FromFile(StoredFiles::Incoming()));
            if (digest != earlier) return row.md5File + " has another size or digest than listed";
        }
        StoredFiles::Land(row, folder);
        return {};
    } catch (const std::exception& error) {
        return error.what();
    }
}

} // namespace

void ResourceUpdate::Start(std::string version, List baseline) {
    version_ = std::move(version);
    local_ = std::move(baseline);
    host_.StartRoutine(StartUpdate());
}

Routine ResourceUpdate::StartUpdate() {
    screen_.ShowChecking();
    const auto target = Target();
    updateUrl_ = NetWorkConfig::AssetUpdateServer() + "/" + target;
    const auto listUrl = updateUrl_ + std::string(FileListUtil::FILE_LIST_PATH);
    log::Info("[VERSION-UPDATE-LOG]Check updateUrl={0}", CheckLogIp(updateUrl_));
    log::Info("[VERSION-UPDATE-LOG]Check fileListUrl={0}", CheckLogIp(listUrl));

    const auto request = HttpRequestManager::Instance().Request(listUrl, {}, true);
    while (!request->IsCompleted()) co_await NextFrame();
    const bool answered = request->Error().empty();
    if (!answered) LogFormat("[VERSION-UPDATE-LOG]ERROR:FileListUrl={0} => {1}", CheckLogIp(listUrl), request->Error());
    remote_ = answered ? HostList(request->Buffer()) : LocalList();
    if (!remote_ && !answered)
        co_return screen_.ShowFailure(kListFailed, request->StatusCode(), [this] { OnClickOK(); });
    if (!remote_ || remote_->Version() != target)
        co_return screen_.ShowFailure(kListFailed, remote_ ? kOtherVersion : kUnreadableList, {});

    // Also when the version stays: the baseline lacks the files that have gone missing.
    auto rows = Changed();
    if (!rows.empty()) {
        const Worker worker(
            [&rows, folder = GetAssetDownloadPath()](Worker& self) { DropArrived(rows, folder, self); });
        while (!worker.Done()) co_await NextFrame();
    }
    if (rows.empty()) {
        WriteLists();
        OnUpdateEnd();
        co_return;
    }
    std::int64_t totalSize = 0;
    for (const auto& row : rows) totalSize += row.Size;
    screen_.AskToDownload(totalSize, OnBeginUpdate(std::move(rows), totalSize));
}

std::string ResourceUpdate::Target() const {
    const auto& local = local_->Version();
    log::Info("[VERSION-UPDATE-LOG]Check update version with localVersion={0} and version={1}", local, version_);
    const auto& target = FileListParser::CompareVersion(local, version_) > 0 ? local : version_;
    log::Info("[VERSION-UPDATE-LOG]Check update version real with localVersion={0} and version={1}", local, target);
    return target;
}

std::vector<AssetFileInfo> ResourceUpdate::Changed() const {
    std::int64_t size = 0;
    if (remote_->Check(local_.get(), nullptr, size).empty()) return {};

    // A new package replaces the local list by its own; the backup still knows what the last update brought.
    List backup;
    try {
        backup = StoredFiles::ReadList(AssetLoadPath() / FileListUtil::FILE_LIST_BACKUP);
    } catch (const std::exception&) {
        LogUtil::Log("[VERSION-UPDATE-LOG]ERROR:LocalParser_backUp is old error one!");
    }
    if (backup) StoredFiles::DropMissing(*backup);
    return remote_->Check(local_.get(), backup.get(), size);
}

Action ResourceUpdate::OnBeginUpdate(std::vector<AssetFileInfo> rows, std::int64_t totalSize) {
    return [this, rows = std::move(rows), totalSize] {
        screen_.ShowDownload(totalSize);
        AssetBundleLoadManager::SetUseAssetsTemp(AssetPoolManager::Instance().Inited());
        host_.StartRoutine(BeginUpdate(rows, totalSize));
    };
}

Routine ResourceUpdate::BeginUpdate(std::vector<AssetFileInfo> rows, std::int64_t totalSize) {
    QXBridge::Instance().TrackingEvent("ResourceStarted");
    std::int64_t doneSize = 0;
    for (const auto& row : rows) {
        const Arrival<> landed;
        host_.StartRoutine(Download(row, doneSize, totalSize, landed));
        co_await landed;
        doneSize += row.Size;
    }
    WriteLists();
    screen_.ShowProgress(totalSize, totalSize);
    co_await NextFrame();
    QXBridge::Instance().TrackingEvent("ResourceFinished");
    OnUpdateEnd();
}

Routine ResourceUpdate::Download(AssetFileInfo row, std::int64_t doneSize, std::int64_t totalSize, Action landed) {
    const auto url = FileUrl(updateUrl_, row.md5File);
    const auto folder = GetAssetDownloadPath();
    std::string digest;
    for (int tries = 1;; ++tries) {
        if (tries > 1) co_await NextFrame();
        const auto request = HttpFileRequest::RequestFileOfSize(StoredFiles::Incoming(), url, row.Size);
        for (; !request->IsCompleted(); co_await NextFrame())
            screen_.ShowProgress(doneSize + request->Length(), totalSize);

        auto error = request->Error();
        const auto received = request->Length();
        if (error.empty() && row.Size <= kSmallFile) {
            error = Accept(row, folder, received, digest);
        } else if (error.empty()) {
            const Worker worker([&](Worker&) { error = Accept(row, folder, received, digest); });
            while (!worker.Done()) co_await NextFrame();
        }
        if (error.empty()) co_return landed();

        LogFormat("[VERSION-UPDATE-LOG]ERROR:FileUrl={0} => {1}", CheckLogIp(url), error);
        // The downloaded parts of the archive may be what fills the disk.
        if (request->DiskFault()) ResZipFetcher::ClearParts();
        if (tries < kTries) continue;
        waitsForPlayer_ = true;
        screen_.ShowFailure(kFileFailed, request->StatusCode(), [this] { OnClickRetryUpdate(); });
        while (waitsForPlayer_) co_await NextFrame();
    }
}

void ResourceUpdate::WriteLists() const {
    // The game can do without: its files are there, and the next start finds them by their digests.
    Fenced("storing the file list", [this] {
        for (const auto name : {FileListUtil::FILE_LIST, FileListUtil::FILE_LIST_BACKUP})
            StoredFiles::WriteList(*remote_, GetAssetDownloadPath() / name);
    });
}

void ResourceUpdate::OnUpdateEnd() {
    FileListUtil::MarkNewComerVersion(FileListUtil::StreamVersion());
    local_ = {};
    screen_.OnUpdateEnd(std::move(remote_));
}

} // namespace game
