/*
 * Finds out which resource files the device has, and copies those of the package where they are
 * wanted. Start first takes over leftover files, then LoadFileList reads the packaged and the
 * stored lists and picks one of two ways to set baseline_. Both ways may use Extract, which copies
 * on a worker while the routine polls it once a frame. Rows that failed, and rows whose files are
 * missing, leave baseline_ before done_ receives it.
 */
#include "startup/update/BaseResources.h"

#include <algorithm>
#include <climits>
#include <unordered_set>

#include "engine/assets/PackagedFile.h"
#include "engine/base/Log.h"
#include "framework/assets/AssetFolders.h"
#include "framework/files/IOUtil.h"
#include "net/platform/QXBridge.h"
#include "startup/update/ResZipFetcher.h"
#include "startup/update/StoredFiles.h"

namespace game {
namespace {

using FileListUtil::FILE_LIST;
using FileListUtil::NC_FILE_LIST;
using SharedGlobalConstants::AssetLoadPath;

std::string InPackage(std::string_view name) { return fmt::format("Assets/{}", name); }

/// A damaged list counts as missing.
BaseResources::List UnlessDamaged(std::string_view name, const std::function<BaseResources::List()>& read) {
    BaseResources::List list;
    Fenced(name, [&] { list = read(); });
    return list;
}

// A row whose file isn't in the package is passed over without an error, so it doesn't count as
// failed. Whether it stays in the baseline is settled later by DropMissing.
void ExtractFile(const AssetFileInfo& row) {
    const auto source = files::Packaged(InPackage(row.md5File));
    if (!files::Exists(source) || StoredFiles::IsIntact(row, AssetLoadPath() / row.md5File)) return;
    // Land is reached only when the copy went through; a copy that throws hasn't touched the file
    // under the stored name.
    IOUtil::CopyFile(source, StoredFiles::Incoming());
    StoredFiles::Land(row, AssetLoadPath());
}

} // namespace

void BaseResources::Start() {
    const auto show = [this](int done, int total) {
        writeCount_ = done;
        totalCount_ = total;
        UpdateProgress();
    };
    // With a total of 0 the bar reads as full until there are files to move.
    show(0, 0);
    host_.StartRoutine(
        AssetBundleLoadManager::CheckCombineAssetLoadPathTemp(show, [this] { host_.StartRoutine(LoadFileList()); }));
}

int BaseResources::CountLandedAssets(const files::Path& folder) {
    try {
        if (!std::filesystem::is_directory(folder)) return 0;
        return static_cast<int>(
            std::ranges::count_if(std::filesystem::recursive_directory_iterator(folder), [](const auto& entry) {
                return entry.is_regular_file() && !StoredFiles::IsListName(entry.path().filename().native());
            }));
    } catch (const std::exception&) {
        // ContinueFromArchive and NeedsExtraction both ask whether the count is at least the
        // total, so the largest number keeps them from extracting.
        return INT_MAX;
    }
}

Routine BaseResources::LoadFileList() {
    writeCount_ = totalCount_ = 0;
    const auto reading = host_.StartRoutine(LoadStreamFileList());
    co_await reading;
    LoadPersistentFileList();

    const bool installed = QuellonResMarker::Exists();
    if (installed && !persistent_.full) log::Warning("[QLON-ZIP] 标记存在但 persistent 缺 filelist.DA → 回退原厂逻辑");
    const auto choosing =
        host_.StartRoutine(installed && persistent_.full ? ContinueFromArchive() : ContinueFromPackage());
    co_await choosing;

    // The baseline has a pointer of its own, so it outlives the lists that are let go here.
    packaged_ = persistent_ = {};
    // Ensures that done_ gets a list even when none could be read. This one has no rows, so no
    // file counts as present.
    if (!baseline_) baseline_ = std::make_shared<FileListParser>(FileListParser::MakeHeadInfo(0, "0.0.0", false));
    // Must follow the extraction, or files that were about to be copied would be dropped as
    // missing.
    StoredFiles::DropMissing(*baseline_);
    UpdateProgress();
    done_(std::move(baseline_));
}

Routine BaseResources::LoadStreamFileList() {
    const Arrival<PackagedFile> full, newComer;
    // Both reads are started before the first wait, so that they can run side by side.
    ReadPackaged(InPackage(FILE_LIST), full);
    ReadPackaged(InPackage(NC_FILE_LIST), newComer);
    co_await full;
    co_await newComer;

    const auto parse = [](std::string_view name, const PackagedFile& file) {
        return file.error.empty() ? UnlessDamaged(name, [&] { return FileListParser::FromStored(file.bytes); })
                                  : List();
    };
    // Only the full list is reported, because a package without a newcomer list is normal.
    if (!(*full).error.empty()) log::Error("{}", (*full).error);
    packaged_ = {parse(FILE_LIST, *full), parse(NC_FILE_LIST, *newComer)};
}

void BaseResources::LoadPersistentFileList() {
    const auto read = [](std::string_view name) {
        return UnlessDamaged(name, [&] { return StoredFiles::ReadList(AssetLoadPath() / name); });
    };
    persistent_ = {read(FILE_LIST), read(NC_FILE_LIST)};
}

Routine BaseResources::ContinueFromArchive() {
    baseline_ = persistent_.full;
    log::Info("[QLON-ZIP] 使用整包清单作为基线（{} 条）", baseline_->Total());
    FileListUtil::InitNewComer(packaged_.newComer != nullptr, baseline_->Version());

    const int landed = CountLandedAssets(AssetLoadPath());
    // Only the number of files is compared, not which ones they are.
    if (landed >= baseline_->Total()) co_return;
    log::Info("[QLON-ZIP] persistent 已落盘 {} < 清单 {} 条 → 先补解压 base", landed, baseline_->Total());
    if (!packaged_.full) co_return;

    // A file that keeps its name from version to version must not fall back to the bytes of the package.
    auto rows = packaged_.full->FileInfos();
    // Suppose both lists store Monst.xml under the same name, the package with hash A and the
    // baseline with hash B. ExtractFile would judge the stored file by A, find it not intact and
    // copy the package's bytes over it, so that row is left out. Equal rows and rows with another
    // stored name remain.
    std::erase_if(rows, [this](const AssetFileInfo& row) {
        const auto* newer = baseline_->Find(row.OriginFile);
        return newer && newer->md5File == row.md5File && *newer != row;
    });
    const auto extracting = host_.StartRoutine(Extract(std::move(rows)));
    co_await extracting;
    log::Info("[QLON-ZIP] base 补解压完成，persistent 现有 {} 个文件", CountLandedAssets(AssetLoadPath()));
}

Routine BaseResources::ContinueFromPackage() {
    const bool useNewComer = packaged_.newComer != nullptr;
    const List chosen = packaged_.Chosen(useNewComer);
    // Must come before the next call, which reads both values back through UseNewComer and
    // StreamVersion.
    FileListUtil::InitNewComer(useNewComer, chosen ? chosen->Version() : "");
    const bool stillNewComer = FileListUtil::SetNeedCheckNewComerUpdate(FileListUtil::StreamVersion());

    if (!chosen || !NeedsExtraction(*chosen, persistent_.Chosen(useNewComer).get())) {
        // The newcomer list describes the device only until the first update of this package
        // version is through; from then on the full list does.
        baseline_ = persistent_.Chosen(stillNewComer);
        if (!baseline_) baseline_ = packaged_.Chosen(stillNewComer);
        co_return;
    }
    baseline_ = chosen;
    totalCount_ = chosen->Size();
    // The worker also reports the bytes of each list that it writes, so they belong to the total.
    for (const auto& list : {packaged_.full, packaged_.newComer})
        if (list) totalCount_ += std::ssize(list->Buffer());
    const auto extracting = host_.StartRoutine(Extract(chosen->FileInfos()));
    co_await extracting;
}

bool BaseResources::NeedsExtraction(const FileListParser& packaged, const FileListParser* persistent) {
    if (!packaged.UseExtract()) return false;
    if (!persistent) return true;
    // A package of 1.0.7 over a stored 1.0.5 gives 1 and is extracted; over 1.0.9 it gives -1, and
    // the newer files are left alone. Only versions that compare equal go on to the counts below.
    if (const int order = FileListParser::CompareVersion(packaged.Version(), persistent->Version())) return order > 0;
    if (persistent->Total() < packaged.Total()) return true;

    const int landed = CountLandedAssets(AssetLoadPath());
    if (landed >= packaged.Total()) return false;
    log::Info("[QLON-ZIP] persistent 已落盘 {} < 清单 {} 条 → 补解压 base", landed, packaged.Total());
    return true;
}

Routine BaseResources::Extract(std::vector<AssetFileInfo> rows) {
    QXBridge::Instance().TrackingEvent("ExtractStarted");
    std::vector<AssetFileInfo> failed;
    // The worker uses rows and failed by reference. Both live in this routine's frame, and failed
    // may be read only once the worker is done.
    Worker worker([&, lists = packaged_](Worker& self) { failed = ExtractAndroid(rows, lists, self); });
    for (; !worker.Done(); co_await NextFrame()) {
        writeCount_ = worker.Progress();
        UpdateProgress();
    }
    // The worker may have moved on between the last poll and its end.
    writeCount_ = worker.Progress();

    // An older file of the same name and size may lie where one of them should.
    if (!failed.empty()) {
        const std::unordered_set<AssetFileInfo> wanting(failed.begin(), failed.end());
        // Rows are matched by hash and stored name, as AssetFileInfo compares them.
        baseline_->Drop([&](const AssetFileInfo& row) { return wanting.contains(row); });
    }
    QXBridge::Instance().TrackingEvent("ExtractFinished");
}

std::vector<AssetFileInfo> BaseResources::ExtractAndroid(const std::vector<AssetFileInfo>& rows, const Lists& lists,
                                                         Worker& worker) {
    constexpr std::string_view kWhere = "copying the resources of the package";
    std::vector<AssetFileInfo> failed;
    for (const auto& row : rows) {
        // A stopped run leaves before the lists are written, just like one with failures.
        if (worker.Stopping()) return failed;
        // One failure doesn't end the loop. The size is added for skipped and failed rows as well,
        // so the bar still gets to its end.
        if (!Fenced(kWhere, [&] { ExtractFile(row); })) failed.push_back(row);
        worker.AddProgress(row.Size);
    }
    // Without the lists, the next start tries again.
    if (!failed.empty()) return failed;
    // A list that can't be written doesn't show in the result, since the files of the rows have
    // been dealt with by then.
    Fenced(kWhere, [&] {
        for (const bool newComer : {false, true}) {
            const auto& list = lists.Chosen(newComer);
            if (!list) continue;
            StoredFiles::WriteList(*list, AssetLoadPath() / FileListUtil::GetFileList(newComer, false));
            worker.AddProgress(std::ssize(list->Buffer()));
        }
    });
    return failed;
}

void BaseResources::UpdateProgress() const {
    // 150 of 600 bytes give 0.25. A total of 0 means that there is nothing to do; it counts as
    // done and must not reach the division.
    progress_(totalCount_ < 1 ? 1 : std::min(static_cast<float>(writeCount_) / static_cast<float>(totalCount_), 1.f));
}

} // namespace game
