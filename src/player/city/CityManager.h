#pragma once
#include <functional>
#include <string_view>
#include <type_traits>

#include "engine/motion/Tween.h"
#include "framework/base/MonoSingleton.h"
#include "framework/base/SchedulerManager.h"
#include "player/city/MainSceneMgr.h"
#include "player/city/Page_Transition.h"

namespace game {

class CityBuildings;

/// Brings up the city with its page while the main scene is loaded, and moves the player between it and the places
/// that are reached from it.
class CityManager final : public GlobalMonoSingleton<CityManager>, public ITransition {
public:
    /// Gets the node of a page that has opened.
    using Opened = std::function<void(Ref<Node> page)>;

    /// The player is leaving for the dormitory, or is there.
    bool closeCity = false;

    /// The scene and its controller are absent until the city has arrived, and after Release.
    Ref<Node> MainScene() const { return mainScene_; }
    Ref<MainSceneMgr> SceneMgr() const { return sceneMgr_; }

    // --- Coming and going --------------------------------------------------------------------------------------------

    /// Shows the city; with its entry, unless the player has seen that to its end.
    void OpenCity();
    /// Leads from anywhere in the main scene to the plain city, at once.
    void ReturnCity();
    /// Leads from the dormitory to the city, and plays the entry of the city.
    void BackCity();
    /// Does nothing while it is locked, or the player is on the way already.
    void OpenDormitory();
    /// Moves to the dormitory. The caller has made sure that it is open.
    void LeaveForDormitory();
    void OpenSandTable();
    /// Puts the scene out of sight. It stays active, so its animations go on.
    void CloseCity();
    /// Called at the end of the main scene. Gives the city back to its pool, and stops what is under way.
    void Release();

    // --- The wipe. It lasts as long as its animations, whatever time is given ----------------------------------------

    /// Covers the screen, opens the page and hands it to `moveEnter`, uncovers, and calls `moveOut`. Both may be empty.
    /// Nothing happens when the page is locked, or when the client lacks it. A page that can't be made is left out.
    void MoveBack(std::string_view page, Opened moveEnter, Action moveOut);
    template <class T>
    void MoveBack(std::function<void(Ref<T>)> moveEnter, Action moveOut, float /*time*/ = 0) {
        const auto opened = [moveEnter](Ref<Node> page) {
            if (moveEnter) moveEnter(page->Get<T>());
        };
        MoveBack(ComponentType::Of<T>().Name(), opened, std::move(moveOut));
    }
    /// Wipes without asking the gate and without opening a page. `moveEnter` gets `t`.
    template <class T>
    void MoveBack(T t, std::type_identity_t<std::function<void(T)>> moveEnter, Action moveOut, float /*time*/) {
        MoveEnter([self = Ref(this), t, moveEnter, moveOut] {
            if (moveEnter) Fenced("move", [&] { moveEnter(t); });
            self->MoveOut(moveOut);
        });
    }
    /// Close and open the wipe, and run the action then. Where there is no wipe, the action runs at once.
    void MoveEnter(Action action, float time = 0, bool close = false);
    void MoveOut(Action action, float time = 0);
    /// There is no wipe with a delay: this form does nothing, and calls neither action.
    void MoveEnter(const Action& /*action*/, const Action& /*delay*/, float /*time*/, float /*delayTime*/) {}

    // --- Looks -------------------------------------------------------------------------------------------------------

    /// Sets up the buildings; see CityBuildings.
    void InitMainScene();
    void refreshLock();
    /// Fades the page in when the entry is about over.
    void DoAlpha(Ref<Node> ui);

    void OnTransitionIn() override {}
    void OnTransitionOut() override { ShowDormitory(); }
    void OnComplete() override {}

private:
    void OnDelete() override { StopMoving(); }

    /// Makes a callback that does nothing once the city was released.
    template <class Callback>
    auto UntilRelease(Callback callback);
    void LoadScene();
    void SetUp(Ref<Node> page);
    void PlayEntry();
    void PlaceScene(Vec3 position, float scale);
    void TakeTouches();
    void SinkCity();
    void PlayTransition();
    void ShowDormitory();
    void StopMoving();

    Ref<Node> mainScene_, mainView_, wipe_;
    Ref<MainSceneMgr> sceneMgr_;
    Ref<CityBuildings> buildings_;
    /// The page has faded in once since the city was loaded.
    bool enterOnce_ = false;
    bool loading_ = false;
    int releases_ = 0;
    Tween entryFade_;
    /// The way to the dormitory, or back from it.
    Tween fade_, slide_;
    Timer transitionTimer_;
};

} // namespace game
