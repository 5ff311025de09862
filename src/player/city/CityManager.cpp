/*
 * Loads the scene of the city, opens its page over it, and carries the player to the dormitory and
 * the chapter map and back. The scene is loaded once and then only moved away and scaled to
 * nothing, until Release gives it to the pool. Tweens, a timer and page callbacks drive the steps,
 * so a new move first stops the one under way, and callbacks from before a Release are dropped by
 * comparing a counter. The flag closeCity marks the way to the dormitory and the stay there. Moves
 * behind the wipe run in a fixed order: cover, open the page, uncover, final action.
 */
#include "player/city/CityManager.h"

#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "dormitory/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/ui/Canvas.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "missions/Open.h"
#include "missions/model/SandTableManager.h"
#include "player/city/CityBuildings.h"
#include "ui/masks/Page_backMask.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr std::string_view kCityPage = "Page_MainCity", kTaskTipPage = "Page_DormitoryTaskTip",
                           kDormitoryPage = "Page_Dormitory", kSandTablePage = "Page_SandTable",
                           kWipePage = "Page_backMask";

UIManagerEx& Pages() { return UIManagerEx::Instance(); }
ModelManager& Gate() { return ModelManager::Instance(); }

/// Pages of other features go by their names. Returns false when the page doesn't open, and `opened` never comes.
bool OpenPage(std::string_view page, CityManager::Opened opened = {}) {
    // The callback is copied into the lambda, so it doesn't depend on the caller's variables when
    // the page opens.
    return Pages().OpenUI(page, [opened](UIBase& open) {
        if (opened) opened(open.Owner());
    });
}

/// Asked before the screen is covered, so that nothing moves for a page that is locked. The player is told why not.
bool CanMoveTo(std::string_view page) {
    return Gate().CheckCanOpenPage(page) && Guards::Need(ComponentType::Find(page) != nullptr, "UI_FUNC_NOT_OPEN");
}

void PlayCityMusic() { GameAudioMgr::Instance().PlaySceneMusic(eGameSceneType::MainCity); }

void SetAlpha(const Ref<Node>& page, float alpha) {
    if (page) page->GetOrAdd<FadeGroup>()->SetAlpha(alpha);
}

void SetTouchable(const Ref<Node>& page, bool touchable) {
    if (page) page->GetOrAdd<FadeGroup>()->SetBlocksHits(touchable);
}

/// Takes its time without a page too, so that what follows still happens.
Tween Fade(const Ref<Node>& page, float alpha, float seconds) {
    return page ? FadeTo(page->GetOrAdd<FadeGroup>(), alpha, seconds) : Sequence().Interval(seconds);
}

} // namespace

ENGINE_COMPONENT(CityManager);

// The counter is noted when the callback is made. One made at count 3 does nothing once Release
// has raised it to 4, even if the city has been loaded again by then.
template <class Callback>
auto CityManager::UntilRelease(Callback callback) {
    return [self = Ref(this), releases = releases_, callback](auto... arguments) {
        if (self && self->releases_ == releases) callback(arguments...);
    };
}

// --- Coming and going ------------------------------------------------------------------------------------------------

void CityManager::OpenCity() {
    closeCity = false;
    PlayCityMusic();
    // While the scene is still loading it is absent here too, but LoadScene then returns at once,
    // so repeated calls start one load.
    if (!mainScene_) {
        LoadScene();
    } else {
        OpenPage(kCityPage, UntilRelease([this](Ref<Node> page) { mainView_ = page; }));
        // The flag is set when the fade of the page ends, so a city that was left before that
        // plays its entry again.
        if (!enterOnce_)
            PlayEntry();
        else if (sceneMgr_)
            sceneMgr_->CanTouch = true;
        refreshLock();
    }
}

void CityManager::ReturnCity() {
    if (std::exchange(closeCity, false)) StopMoving();
    Pages().closeAllUI();
    OpenPage(kCityPage, UntilRelease([this](Ref<Node> page) { mainView_ = page; }));
    OpenPage("Page_PlayerGuide");
    OpenPage(kTaskTipPage);
    // Undoes CloseCity, which leaves the scene far away at scale 0.
    PlaceScene({}, 1);
    SetAlpha(mainView_, 1);
    TakeTouches();
    LeaveDormitoryScene();
    if (buildings_) buildings_->RefreshRedPoints();
}

void CityManager::BackCity() {
    closeCity = false;
    StopMoving();
    if (buildings_) buildings_->RefreshRedPoints();
    PlayCityMusic();
    PlaceScene({}, 1);
    SetAlpha(mainView_, 0);
    // This loops until OnEnter, which PlayEntry calls when the slide below is complete.
    if (sceneMgr_) sceneMgr_->BeginEnter();

    constexpr float kSeconds = 0.5f;
    // Without a scene an empty interval of the same length runs, so the page still fades in and
    // gets its touches back.
    slide_ = mainScene_ ? MoveInWorldTo(mainScene_, {}, kSeconds).Ease(Ease::OutCubic) : Sequence().Interval(kSeconds);
    // The page takes touches after 0.5 + 1 = 1.5 seconds. The delayed fade that PlayEntry starts
    // ends later, at 0.5 + 3.33 + 1 = 4.83 seconds, and sets enterOnce_.
    slide_.OnComplete([this] {
        PlayEntry();
        SetAlpha(mainView_, 0);
        fade_ = Fade(mainView_, 1, 1).OnComplete([this] { TakeTouches(); });
    });
}

void CityManager::OpenDormitory() {
    if (CanMoveTo(kDormitoryPage)) LeaveForDormitory();
}

void CityManager::LeaveForDormitory() {
    // Marks the departure and drops a second call in one step. The mark stays during the visit and
    // is cleared on the way back, or by MoveBack when the page can't be opened.
    if (std::exchange(closeCity, true)) return;
    StopMoving();
    // Before the first visit the transition plays, after the city has sunk if the mail page is
    // active. Later visits go behind the wipe, or straight there when the loading flag was off;
    // that flag is on again afterwards.
    if (!DormitoryManager::Instance().HadEnterDormitory) {
        SetTouchable(mainView_, false);
        if (!Pages().checkTargetUIActive("Page_Mail")) return PlayTransition();
        SetAlpha(mainView_, 1);
        fade_ = Fade(mainView_, 0, 0.5f).OnComplete([this] { SinkCity(); });
    } else if (std::exchange(Gate().NeedDormitoryLoading, true)) {
        MoveBack(kDormitoryPage, UntilRelease([this](Ref<Node>) { ShowDormitory(); }), {});
    } else {
        ShowDormitory();
    }
}

void CityManager::OpenSandTable() {
    SandTableManager::Instance().CurSelectMissionId = 0;
    // The exchange turns the flag on for the next time. The other branch needs its qualified name:
    // a bare OpenSandTable would call this method again.
    if (std::exchange(Gate().NeedSandTableLoading, true))
        MoveToSandTable();
    else
        game::OpenSandTable();
}

void CityManager::CloseCity() {
    slide_.Kill(); // it would pull the scene back
    PlaceScene({99999, 99999, 99999}, 0);
}

void CityManager::Release() {
    // Comes first, so that no callback made earlier can fill the members that are emptied below.
    ++releases_;
    StopMoving();
    entryFade_.Kill();
    SetTouchable(mainView_, true); // the page may be used again
    AssetPoolManager::Instance().Release(mainScene_);
    mainScene_ = mainView_ = {};
    sceneMgr_ = {};
    buildings_ = {};
    // With loading_ cleared a new load may start while the old one is still under way; the old
    // scene goes back to the pool when it arrives.
    enterOnce_ = loading_ = false;
}

// --- The wipe --------------------------------------------------------------------------------------------------------

void CityManager::MoveBack(std::string_view page, Opened moveEnter, Action moveOut) {
    if (!CanMoveTo(page)) return;
    const auto opened = [self = Ref(this), moveEnter, moveOut](Ref<Node> node) {
        // Whatever goes wrong behind it, the wipe has to lift.
        if (moveEnter) Fenced("move", [&] { moveEnter(node); });
        self->MoveOut(moveOut);
    };
    // The name is copied into a string because the view may point to text that is gone by the time
    // the screen is covered.
    MoveEnter([self = Ref(this), name = std::string(page), opened, moveOut] {
        if (OpenPage(name, opened)) return;
        self->closeCity = false; // the way to the dormitory may end here
        self->MoveOut(moveOut);
    });
}

void CityManager::MoveEnter(Action action, float, bool) {
    const bool covers = OpenPage(kWipePage, [self = Ref(this), action](Ref<Node> wipe) {
        wipe->Get<Page_backMask>()->PlayEnter([self, action, wipe] {
            // Stored before the action runs, since the action may call MoveOut, which needs the
            // wipe to play its way out.
            self->wipe_ = wipe;
            if (action) action();
        });
    });
    if (!covers && action) action();
}

void CityManager::MoveOut(Action action, float) {
    // The action runs while the wipe page is still there; the page is closed after it.
    const auto lifted = [action] {
        if (action) Fenced("move", action);
        Pages().closeUIInRoot(kWipePage);
    };
    wipe_ ? wipe_->Get<Page_backMask>()->PlayOut(lifted) : lifted();
}

// --- Looks -----------------------------------------------------------------------------------------------------------

void CityManager::InitMainScene() {
    if (!mainScene_) return;
    buildings_ = mainScene_->GetOrAdd<CityBuildings>();
    buildings_->Init();
}

void CityManager::refreshLock() {
    if (buildings_) buildings_->RefreshLocks();
}

void CityManager::DoAlpha(Ref<Node> ui) {
    entryFade_.Kill();
    // StopMoving leaves this fade alone, so it can end after the player has set out for the
    // dormitory. The page is then hidden again.
    entryFade_ = Fade(ui, 1, 1).Delay(3.33f).Owner(this).OnComplete([this, ui] {
        enterOnce_ = true;
        if (closeCity) SetAlpha(ui, 0);
    });
}

// --- Steps -----------------------------------------------------------------------------------------------------------

void CityManager::LoadScene() {
    if (std::exchange(loading_, true)) return;
    // UntilRelease would not do here: it would drop a scene that arrives after Release, and that
    // scene has to go back to the pool.
    const auto arrived = [self = Ref(this), releases = releases_](Ref<Node> scene) {
        if (self && self->releases_ == releases) {
            self->loading_ = false;
            self->mainScene_ = scene;
            OpenPage(kCityPage, self->UntilRelease([self](Ref<Node> page) { self->SetUp(page); }));
        } else if (scene) {
            AssetPoolManager::Instance().Release(scene);
        }
    };
    AssetPoolManager::Instance().LoadAsync("uiprefab/maincity.bundle", "MainScene", arrived);
}

void CityManager::SetUp(Ref<Node> page) {
    mainView_ = page;
    if (mainScene_) {
        mainScene_->SetFirstSibling();
        InitMainScene();
        sceneMgr_ = mainScene_->GetOrAdd<MainSceneMgr>();
        PlayEntry();
    }
    OpenPage(kTaskTipPage);
}

void CityManager::PlayEntry() {
    if (sceneMgr_) sceneMgr_->OnEnter();
    DoAlpha(mainView_);
}

void CityManager::PlaceScene(Vec3 position, float scale) {
    if (!mainScene_) return;
    mainScene_->SetLocalPosition(position);
    mainScene_->SetLocalScale(scale);
}

void CityManager::TakeTouches() {
    SetTouchable(mainView_, true);
    if (sceneMgr_) sceneMgr_->CanTouch = true;
}

void CityManager::SinkCity() {
    if (Pages().checkTargetUIActive(kSandTablePage)) Pages().closeUIInRoot(kSandTablePage);
    if (mainScene_) slide_ = MoveInWorldTo(mainScene_, {0, -15}, 1).Ease(Ease::InCubic);
    // The timer is set to 0.8 seconds and the slide to 1, so the transition begins while the scene
    // is still sinking.
    transitionTimer_ = SchedulerManager::Instance().WaitTime(0.8f, 0, 1, false, [this] { PlayTransition(); });
}

void CityManager::PlayTransition() {
    // The transition gets this object as its ITransition, and OnTransitionOut then shows the
    // dormitory. If its page can't open, the dormitory is shown directly.
    const auto play = UntilRelease([this](Ref<Node> page) { page->Get<Page_Transition>()->Play(Ref(this)); });
    if (!OpenPage("Page_Transition", play)) ShowDormitory();
}

void CityManager::ShowDormitory() {
    CloseCity();
    OpenDormitoryScene();
}

void CityManager::StopMoving() {
    fade_.Kill();
    slide_.Kill();
    if (transitionTimer_) SchedulerManager::Instance().RemoveTimer(transitionTimer_);
}

} // namespace game
