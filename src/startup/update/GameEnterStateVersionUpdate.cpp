/*
 * Asks the service for the current version, compares it with the list in the package, and then
 * either has a new package installed or goes for the archive. The reply starts CheckPackage and
 * that starts FetchArchive, both as routines on the UI. The machine's version is set before the
 * fetch, and the path of the archive before START is entered. Trouble before the fetch ends in a
 * dialog whose retry leads back to RequestInfo, while a failed fetch doesn't hold the start-up
 * back.
 */
#include "startup/update/GameEnterStateVersionUpdate.h"

#include "engine/assets/PackagedFile.h"
#include "framework/base/LogUtil.h"
#include "net/http/LoginService.h"
#include "net/http/NetWorkConfig.h"
#include "net/platform/QXBridge.h"
#include "startup/update/FileList.h"
#include "startup/update/LocalTextAsset.h"
#include "startup/update/ResZipFetcher.h"
#include "startup/update/ResourceStates.h"
#include "startup/update/UpdateResTool.h"

namespace game {
namespace {

/// The dialog shows this in the place of an HTTP status when the reply was the trouble.
constexpr int kUnreadable = -1;
/// Less than this would not move the bar.
constexpr float kVisibleProgress = 0.001f;

std::optional<std::string> VersionOf(const PackagedFile& list) {
    try {
        // Thrown so that a file that can't be read leaves by the same way as a list that can't be
        // parsed.
        if (!list.error.empty()) throw std::runtime_error(list.error);
        return FileListParser::FromStored(list.bytes, false)->Version();
    } catch (const std::exception& error) {
        log::Error("[VERSION-UPDATE-LOG]ERROR:the packaged list can't be read => {}", error.what());
        return {};
    }
}

} // namespace

void GameEnterStateVersionUpdate::OnEnter() {
    ShowChecking();
    RequestInfo();
}

void GameEnterStateVersionUpdate::RequestInfo() {
    const int channel = QXBridge::Instance().ChannelCode();
    log::Info("[VERSION-UPDATE-LOG]RequestInfo from {} with ChannelCode={}",
              LogUtil::CheckLogIp(NetWorkConfig::VersionUpdateServer()), channel);
    LoginService::RequestVersion(channel, [this, ui = Ref(ui_)](const HttpRequest& request) {
        // The reply can come after the scene has gone, so members may be touched only below this
        // check.
        if (!ui) return;
        if (!request.CheckState()) return ShowFailure(request.StatusCode());
        const auto reply = LoginService::Read<VersionData>(request);
        // The version becomes a part of addresses.
        if (!reply || !FileListParser::CheckVersionValid(reply->version)) return ShowFailure(kUnreadable);
        ui->StartRoutine(CheckPackage(*reply));
    });
}

void GameEnterStateVersionUpdate::OnClickCancle() { Engine::Get().Quit(); }

Routine GameEnterStateVersionUpdate::CheckPackage(VersionData reply) {
    const Arrival<PackagedFile> list;
    ReadPackaged(std::string(FileListUtil::FILE_LIST_PATH.substr(1)), list);
    co_await list;
    const auto packaged = VersionOf(*list);
    if (!packaged) co_return ShowFailure(kUnreadable);

    log::Info("[VERSION-UPDATE-LOG]Check package version with localVersion={} and version={}", *packaged,
              reply.version);
    // Ends here without a version in the machine and without START, so old code never meets the
    // newer resources.
    if (FileListParser::DiffPackageVersion(*packaged, reply.version)) co_return InstallPackage(reply.url);
    machine_.Version = reply.version;
    ui_.StartRoutine(FetchArchive());
}

void GameEnterStateVersionUpdate::InstallPackage(const std::string& url) {
    const auto refusal = QXBridge::Instance().ReInstall(url);
    if (refusal.empty()) return;
    log::Error("[VERSION-UPDATE-LOG]ERROR:the new package can't be installed => {}", refusal);
    ShowFailure(EarlyText("UI_CHECK_VERSION_NO_INSTALL"));
}

Routine GameEnterStateVersionUpdate::FetchArchive() {
    log::Info("[QLON-ZIP] 准备启动 zip 下载流程 …");
    auto& fetcher = ResZipFetcher::Instance();
    const Arrival<bool> fetched;
    const auto fetching = ResZipHost::Instance().StartRoutine(fetcher.Fetch(fetched));
    log::Info("[QLON-ZIP] 协程已启动");
    // A fetch that ends with an exception never answers.
    for (float shown = -1; fetching && !fetched;) {
        // The total is 0 until the size of the archive is known. The start value of -1 makes the
        // first draw certain: at progress 0 the difference is 1. After that a step from 0.5 to
        // 0.5004 is left out.
        if (fetcher.TotalBytes() > 0 && std::abs(fetcher.Progress() - shown) >= kVisibleProgress) {
            shown = fetcher.Progress();
            ui_.UpdateProgressBySize(fetcher.DoneBytes(), fetcher.TotalBytes());
        }
        co_await NextFrame();
    }

    // No answer counts like a false one. That also covers a fetch that found another one running,
    // since it returns without calling back.
    const auto archive = fetched && *fetched ? fetcher.ResultZipPath() : files::Path();
    // Has to come before Run, which enters START within the call. An empty path is passed on too.
    GameEnterStateStart::SetExternalZipPath(archive);
    if (archive.empty()) {
        log::Info("[QLON-ZIP] zip 下载未成功 → 回退读 APK 内资源（原厂流程）");
        ShowChecking();
    } else {
        log::Info("[QLON-ZIP] zip 下载完成，交给 START 解压：{}", archive.string());
    }
    machine_.Run(GameEnterStateCode::START);
}

void GameEnterStateVersionUpdate::ShowChecking() { ui_.UpdateProgress().Show(EarlyText("UI_CHECK_VERSION_UPDATE")); }

void GameEnterStateVersionUpdate::ShowFailure(int code) { ShowFailure(EarlyText("UI_CHECK_VERSION_ERROR", code)); }

void GameEnterStateVersionUpdate::ShowFailure(const std::string& text) {
    const auto retry = [this] { RequestInfo(); };
    ui_.UpdateDownloadTip().ShowTip(text, retry, OnClickCancle);
}

} // namespace game
