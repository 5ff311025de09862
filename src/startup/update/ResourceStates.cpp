/*
 * Runs the two resource steps of start-up as states that hand a file list on through the machine.
 * The first has BaseResources produce the baseline, stores it in LocalParser and runs UPDATE. The
 * second gives that list and the machine's version to ResourceUpdate, shows what the update
 * reports, and stores the list it reached before running ENTER_GAME. The path of the external
 * archive belongs to neither state object, so it can be set before either is entered.
 */
#include "startup/update/ResourceStates.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "startup/update/LocalTextAsset.h"
#include "startup/update/UpdateResTool.h"

namespace game {
namespace {

// A type of its own, so that Singleton keeps one path for the whole program.
struct ExternalZip {
    files::Path path;
};

} // namespace

GameEnterStateStart::GameEnterStateStart(GameEnterStateMachine& machine, UpdateResTool& ui)
    : GameEnterState(machine, ui),
      resources_(ui, std::bind_front(&GameEnterStateStart::UpdateProgress, this),
                 std::bind_front(&GameEnterStateStart::OnBaseline, this)) {}

const files::Path& GameEnterStateStart::ExternalZipPath() { return Singleton<ExternalZip>::Instance().path; }

void GameEnterStateStart::SetExternalZipPath(files::Path archive) {
    Singleton<ExternalZip>::Instance().path = std::move(archive);
}

void GameEnterStateStart::OnEnter() {
    if (files::Exists(ExternalZipPath())) {
        log::Info("[QLON-ZIP] START 使用外部 zip: {}", ExternalZipPath().string());
    } else if (!ExternalZipPath().empty()) {
        // A path that leads to no file is cleared, so later callers of ExternalZipPath() see that
        // there is no archive.
        log::Warning("[QLON-ZIP] 外部 zip 不存在 → 回退 APK 内资源");
        SetExternalZipPath({});
    }
    resources_.Start();
}

void GameEnterStateStart::UpdateProgress(float fraction) const {
    ui_.UpdateProgress().Show(fraction, EarlyText("UI_LOAD_ASSET", Cut(fraction * 100)));
}

void GameEnterStateStart::OnBaseline(BaseResources::List baseline) const {
    // Has to come before Run(), because the update state reads LocalParser when it is entered.
    machine_.LocalParser = std::move(baseline);
    machine_.Run(GameEnterStateCode::UPDATE);
}

GameEnterStateUpdate::GameEnterStateUpdate(GameEnterStateMachine& machine, UpdateResTool& ui)
    : GameEnterState(machine, ui), update_(ui, *this) {}

void GameEnterStateUpdate::OnEnter() { update_.Start(machine_.Version, machine_.LocalParser); }

void GameEnterStateUpdate::ShowChecking() { ui_.UpdateProgress().Show(EarlyText("UI_CHECK_ASSET_UPDATE")); }

void GameEnterStateUpdate::AskToDownload(std::int64_t totalSize, Action begin) {
    ui_.UpdateDownloadTip().ShowTip(totalSize, std::move(begin), OnClickCancle);
}

void GameEnterStateUpdate::ShowDownload(std::int64_t totalSize) {
    ui_.UpdateProgress().Show(totalSize);
    ui_.CheckStartUpdateBGGame_Assets(totalSize);
}

void GameEnterStateUpdate::ShowProgress(std::int64_t doneSize, std::int64_t totalSize) {
    ui_.UpdateProgressBySize(doneSize, totalSize);
}

void GameEnterStateUpdate::ShowFailure(std::string_view key, int code, Action retry) {
    // Without a retry both actions quit the game, as when the host's list has another version and
    // arrives here with code -2.
    ui_.UpdateDownloadTip().ShowTip(EarlyText(key, code), retry ? std::move(retry) : OnClickCancle, OnClickCancle);
}

void GameEnterStateUpdate::OnUpdateEnd(ResourceUpdate::List reached) {
    machine_.LocalParser = std::move(reached);
    machine_.Run(GameEnterStateCode::ENTER_GAME);
}

void GameEnterStateUpdate::OnClickCancle() { Engine::Get().Quit(); }

} // namespace game
