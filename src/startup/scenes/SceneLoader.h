#pragma once
#include <memory>
#include <string>

#include "framework/Namespace.h"
#include "framework/base/GameSceneType.h"

namespace engine {
class SceneLoad;
}

namespace game {

/// What a loader has preloaded of a bundle or an asset.
enum class PreloadKind { NONE = 0, SPRITE = 1, TEMPLATE = 2 };

/// Names a scene, lists what it needs, and sets it up when it has arrived. It is handed to GameSceneManager::Load and
/// lives until the next switch; what it has under way then is dropped.
class SceneLoader : public std::enable_shared_from_this<SceneLoader> {
public:
    /// The share of the bar that is left for the scene itself, after the preload.
    static constexpr float WaitForSceneProgress = 0.1f;

    SceneLoader(eGameSceneType type, std::string bundleName, std::string sceneName)
        : type_(type), bundleName_(std::move(bundleName)), sceneName_(std::move(sceneName)) {}
    virtual ~SceneLoader() = default;

    eGameSceneType Type() const { return type_; }

    // --- The steps of a switch, in their order -----------------------------------------------------------------------

    /// Fills the preload list. The scene before is still there, and its loader not yet released.
    virtual void Init() {}
    /// Starts the preload.
    virtual void Go();
    /// Shows how far that is, and goes on with the scene at 1.
    virtual void OnLoadProgress(float progress);
    virtual void OnLoadScene();
    /// The arrival; once for each switch.
    virtual void OnAllSceneLoaded() {}
    /// Called after the arrival, except in the city, whose arrival waits a frame.
    virtual void OnScreneLoaded() {}
    /// The next switch begins, whether or not this one has arrived.
    virtual void Release() {}

protected:
    /// Lists an asset for the preload, or without its name the bundle. A TEMPLATE leaves an instance in the pool, and
    /// a bundle of the kind SPRITE all its sprites in the cache. An asset that the resource table lacks is logged.
    static void AddBundle(const std::string& bundleName, const std::string& assetName, PreloadKind assetType);

private:
    void OnLevelLoadProgress(const SceneLoad& operation);

    eGameSceneType type_;
    std::string bundleName_, sceneName_;
};

} // namespace game
