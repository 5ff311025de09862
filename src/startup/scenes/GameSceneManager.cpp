/*
 * Leads from one scene to the next. Load drops the switch before it and starts EnterLoadingScene,
 * which shows the picture, loads the loading scene and ends in Go; the loader then reports its
 * progress, and the first value of 1 leads to Arrive. Load raises switches_, by which callbacks
 * from DuringThisSwitch notice that they are outdated. scenesUnderWay_ counts across switches,
 * since a scene that has begun to load is followed to its end.
 */
#include "startup/scenes/GameSceneManager.h"

#include "engine/assets/Scenes.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Log.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "startup/GameUtil.h"
#include "tables/shop/Mall.h"
#include "tables/system/Resources.h"
#include "tables/system/Words.h"

namespace game {
namespace {

constexpr int kLoadingPictures = 2;

/// Loaders look their assets up in it.
void NeedResourceTable() {
    auto& table = ResourcesCSVData::Instance();
    if (table.RowCount() > 0) return;
    AssetLoadManager::LoadAllAsset<TextAsset>(ResourcesCSVData::RESOURCES_CONFIG_BUNDLE);
    table.fillBytes(ResourcesCSVData::RESOURCES_CONFIG);
    table.loadData(ResourcesCSVData::RESOURCES_CONFIG);
}

} // namespace

// Init of the new loader runs while loader_ is still the old one and the callbacks of the old
// switch still count. A null loader ends the old switch all the same, but starts no routine and
// hides the loading screen.
void GameSceneManager::Load(std::shared_ptr<SceneLoader> loader) {
    if (loader) Fenced("beginning a scene", [&] { loader->Init(); });
    EventManager::Instance().Clear();
    CompleteAllTweens();
    // Only now, since the end of a tween may have begun a switch of its own.
    ++switches_;
    arrived_ = false;
    // Ends the wait for a picture or an arrival. FollowScene is not held here and runs on; if it
    // were stopped, scenesUnderWay_ would stay raised and the next switch would wait forever.
    waiting_.Stop();
    if (const auto old = loader_) Fenced("leaving a scene", [&] { old->Release(); });

    loader_ = std::move(loader);
    willClosePages_ = loader_ != nullptr;
    if (loader_)
        waiting_ = StartRoutine(EnterLoadingScene());
    else
        HideLoadingUI();
    GameAudioMgr::Instance().StopAll();
    ShowTip();
}

void GameSceneManager::Go() {
    firstDone_ = true;
    if (const auto loader = loader_) loader->Go();
}

void GameSceneManager::OnLoadBundleProgress(float progress) {
    ShowProgress(progress);
    if (progress < 1 || !loader_ || std::exchange(arrived_, true)) return;
    if (loader_->Type() == eGameSceneType::MainCity) {
        waiting_ = StartRoutine(ArriveWhenAllLoaded());
        return;
    }
    // Made before Arrive: if the loader begins another switch there, this does nothing, and the
    // loading screen is left to that switch.
    const auto hide = DuringThisSwitch([this] { HideLoadingUI(); });
    Arrive();
    hide();
}

void GameSceneManager::HideLoadingUI() { loadingUI_->SetActive(false); }

void GameSceneManager::LoadScene(std::string bundle, std::string name, SceneStep step) {
    StartRoutine(FollowScene(std::move(bundle), std::move(name), DuringThisSwitch(std::move(step))));
}

void GameSceneManager::BeforeStart() {
    loadingUI_ = BuiltIn().Load<Template>("CoreModules/LoadingUI")->Instantiate(Owner());
    picture_ = loadingUI_->Find("UI_loading/mBackGround")->Get<RawImage>();
    bar_ = loadingUI_->Find("UI_loading/Bg/Slider")->Get<Image>();
    info_ = loadingUI_->Find("UI_loading/Bg/Info")->Get<Text>();
    tip_ = loadingUI_->Find("UI_loading/Bg/PlayerInfo")->Get<Text>();
    HideLoadingUI();
    NeedResourceTable();
}

Routine GameSceneManager::EnterLoadingScene() {
    // Takes the pictures in turn: 0 % 2 + 1 is 1, then 1 % 2 + 1 is 2, then 2 % 2 + 1 is 1 again.
    const int number = pictureNumber_ = pictureNumber_ % kLoadingPictures + 1;
    const auto go = DuringThisSwitch([this] { Go(); });
    co_await NextFrame();
    CompleteAllTweens();
    const Arrival<std::shared_ptr<Texture>> arrival;
    AssetLoadManager::LoadAssetAsync<Texture>(Format("texture/loading/ui_loading_sprite_{0}.bundle", number),
                                              Format("UI_Loading_Sprite_{0}", number), arrival);
    const auto picture = co_await arrival;
    picture_->SetTexture(picture);
    picture_->SetEnabled(picture != nullptr);
    loadingUI_->SetActive(true);
    ShowProgress(0);

    // The scene of a switch that was given up must not come after ours.
    while (SceneUnderWay()) co_await NextFrame();
    GameUtil::ports::forgetPages();
    willClosePages_ = false;
    // Until the first Go the pool is left alone, so what was put there before the first switch
    // outlasts it.
    if (firstDone_) AssetPoolManager::Instance().Clear();
    LoadScene("scenes/loading.bundle", "Loading", [go](const SceneLoad& operation) {
        if (operation.Done()) go();
    });
}

// The callback comes twice, first with the load that has begun and then at its end. The loop calls
// the step only while the load is not done, so the step sees a finished one just once, after the
// loop.
Routine GameSceneManager::FollowScene(std::string bundle, std::string name, SceneStep step) {
    const Arrival<std::shared_ptr<const SceneLoad>> begun;
    const Arrival<> ended;
    ++scenesUnderWay_;
    AssetLoadManager::LoadSceneAsync(bundle, name, false, [=](auto load) { begun ? ended() : begun(load); });
    const auto operation = co_await begun;
    while (!ended) {
        if (!operation->Done()) Fenced("loading a scene", [&] { step(*operation); });
        co_await NextFrame();
    }
    // Counted down before the last step, which is not fenced like the others: whatever happens in
    // it, later switches don't wait for this scene.
    --scenesUnderWay_;
    step(*operation);
}

Routine GameSceneManager::ArriveWhenAllLoaded() {
    while (!Scenes::Get().AllLoaded()) co_await NextFrame();
    co_await NextFrame();
    Arrive();
}

// Needs a loader. OnLoadBundleProgress has checked for one, and Load stops the waiting routine
// before it changes loader_.
void GameSceneManager::Arrive() {
    // The copy keeps a loader alive that begins the next switch.
    Fenced("arriving in a scene", [loader = loader_] { loader->OnAllSceneLoaded(); });
}

// The cast cuts off the fraction, so 0.999 shows 99% and 100% appears only with 1.
void GameSceneManager::ShowProgress(float progress) {
    bar_->SetFill(progress);
    info_->SetText(Format("Loading... {0}%", static_cast<int>(progress * 100)));
}

void GameSceneManager::ShowTip() {
    const auto* tip = TipsCSVData::Instance().Rand(playerLevel());
    tip_->Owner().SetActive(tip != nullptr);
    if (tip) tip_->SetText(tip->Text);
}

} // namespace game
