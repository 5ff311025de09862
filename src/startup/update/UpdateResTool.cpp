/*
 * Drives the update scene. OnStart() shows the background, hides the tip and the bar, and runs the
 * machine from its NONE state. Sizes in bytes are passed on to the bar, and a large download
 * brings in the mini-game through the routine ShowMiniGame(). EnterGame() clears that away and
 * wakes the loader.
 */
#include "startup/update/UpdateResTool.h"

#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "net/http/HttpRequest.h"
#include "tables/core/TableBase.h"

namespace game {

ENGINE_COMPONENT(UpdateResTool);

void UpdateResTool::UpdateProgressBySize(std::int64_t curSize, std::int64_t totalSize) {
    progress_->Show(std::min(curSize, totalSize), totalSize);
}

void UpdateResTool::UpdateProgressByHttpFileRequest(const HttpFileRequest& request) {
    UpdateProgressBySize(request.Length(), request.Total());
}

bool UpdateResTool::CheckStartUpdateBGGame_Assets(std::int64_t totalSize) {
    // With a limit of 50, a download counts as long from 52428800 bytes on. The product is
    // computed in 64 bits, so a large limit doesn't overflow an int.
    const bool isLong = NeedUpdateBGGameSizeM >= 0 && totalSize >= NeedUpdateBGGameSizeM * kBytesPerMiB;
    if (totalSize <= 0 || !isLong || !machine_.LocalParser) return false;
    StartUpdateBGGame();
    return true;
}

void UpdateResTool::StartUpdateBGGame() {
    machine_.PublishLocalList();
    if (auto& pool = AssetPoolManager::Instance(); !pool.Inited()) {
        pool.Init(true); // the application loader begins afresh, on the updated files
        AssetLoadManager::LoadAllAsset<TextAsset>(CONFIG_BUNDLE);
    }
    // A game that already stands, or one whose routine is still under way, keeps a second call
    // from starting another.
    if (!miniGame_ && !miniGameComing_) miniGameComing_ = StartRoutine(ShowMiniGame());
}

void UpdateResTool::StopUpdateBGGame() {
    // The routine is stopped first: one still waiting for its frame would otherwise hide the
    // background again and create a game after this cleanup.
    miniGameComing_.Stop();
    background_->SetActive(true);
    Destroy(miniGame_);
}

void UpdateResTool::EnterGame() {
    StopUpdateBGGame();
    loader_->SetActive(true);
}

void UpdateResTool::OnStart() {
    background_->SetActive(true);
    tip_->Owner().SetActive(false);
    progress_->Hide();
    machine_.Run(GameEnterStateCode::NONE);
}

void UpdateResTool::OnFrame() {
    if (!miniGame_) return;
    // The mini-game takes touches only while the tip is hidden, so a tap on the dialog doesn't
    // also play the game.
    if (const auto miniGame = miniGame_->Get<IUpdateBGGame>()) miniGame->CheckTouchable(!tip_->Owner().ActiveSelf());
}

void UpdateResTool::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<UpdateResTool>("UIRootBG", &UpdateResTool::background_)
        .Add<UpdateResTool>("NeedUpdateBGGameSizeM", &UpdateResTool::NeedUpdateBGGameSizeM)
        .Add<UpdateResTool>("updateDownloadTip", &UpdateResTool::tip_)
        .Add<UpdateResTool>("updateProgress", &UpdateResTool::progress_)
        .Add<UpdateResTool>("loader", &UpdateResTool::loader_);
}

Routine UpdateResTool::ShowMiniGame() {
    co_await NextFrame();
    const auto pattern = AssetLoadManager::LoadAsset<Template>("updatebggame.bundle", "UpdateBGGame");
    // Without the template the routine ends before it touches the background, which therefore
    // stays in sight.
    if (!pattern) co_return;
    background_->SetActive(false);
    miniGame_ = pattern->Instantiate(Owner());
    miniGame_->SetPosition({});
    miniGame_->SetRotation({});
}

} // namespace game
