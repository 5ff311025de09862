#pragma once
#include <functional>
#include <memory>
#include <string>

#include "framework/base/MonoSingleton.h"
#include "startup/scenes/SceneLoader.h"

namespace engine {
class Image;
class RawImage;
class Text;
} // namespace engine

namespace game {

enum class SceneType { MAIN = 0, LOGIN = 1, BATTLE = 2 };

/// Switches scenes behind the loading screen: clears what belonged to the old one, passes through the loading scene,
/// lets the loader preload and load, and tells it of its arrival.
///
///     GameSceneManager::Instance().Load(std::make_shared<LoginSceneLoader>());
///
/// A switch may begin at any time, also during another one, which then never arrives.
class GameSceneManager final : public GlobalMonoSingleton<GameSceneManager> {
public:
    /// The loaders set it as they arrive.
    SceneType CurrentScene = SceneType::MAIN;

    /// Switches to the scene of the loader. Without a loader it only clears.
    void Load(std::shared_ptr<SceneLoader> loader);
    /// The loader of the scene that is there or coming. It is null before the first switch and after a restart.
    const std::shared_ptr<SceneLoader>& Loader() const { return loader_; }
    /// Whether a scene is on its way, be it that of a switch that was given up. It can't be called back.
    bool SceneUnderWay() const { return scenesUnderWay_ > 0; }
    /// Whether a switch has begun that is still to close all pages.
    bool WillClosePages() const { return willClosePages_; }

    // --- For the loaders ---------------------------------------------------------------------------------------------

    /// Lets the loader begin; follows the loading scene.
    void Go();
    /// Shows a value from 0 to 1. The first 1 of a switch is its arrival.
    void OnLoadBundleProgress(float progress);
    /// The loader of the city does this by itself; for the others it follows their arrival.
    void HideLoadingUI();

    using SceneStep = std::function<void(const SceneLoad& operation)>;
    /// Loads a scene in the place of all others. While this switch lasts, `step` comes in each frame of that, and
    /// once when it is done.
    void LoadScene(std::string bundle, std::string name, SceneStep step);
    /// Makes a callback that does nothing once the next switch has begun.
    template <class Callback>
    auto DuringThisSwitch(Callback callback) {
        return [self = Ref(this), number = switches_, callback](const auto&... values) {
            if (self && self->switches_ == number) callback(values...);
        };
    }

private:
    void BeforeStart() override;
    Routine EnterLoadingScene();
    Routine FollowScene(std::string bundle, std::string name, SceneStep step);
    Routine ArriveWhenAllLoaded();
    void Arrive();
    void ShowProgress(float progress);
    void ShowTip();

    Ref<Node> loadingUI_;
    Ref<RawImage> picture_;
    Ref<Image> bar_;
    Ref<Text> info_, tip_;

    std::shared_ptr<SceneLoader> loader_;
    /// The routine that waits for the current switch: for its picture first, and for its arrival last.
    RoutineHandle waiting_;
    int switches_ = 0, scenesUnderWay_ = 0, pictureNumber_ = 0;
    bool willClosePages_ = false, arrived_ = false, firstDone_ = false;
};

} // namespace game
