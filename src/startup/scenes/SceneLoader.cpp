/*
 * Takes a scene switch through its two loads and shows both on one progress bar. Go starts the
 * preload; when that reports 1 the scene load begins, and the end of that leads to OnScreneLoaded.
 * The callbacks handed to the loads hold the loader through shared_from_this, so it must belong to
 * a shared_ptr before Go is called.
 */
#include "startup/scenes/SceneLoader.h"

#include "engine/assets/Scenes.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "framework/base/LogUtil.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/CsvDataManager.h"

namespace game {

void SceneLoader::Go() {
    AssetPreLoadUtil::Load(GameSceneManager::Instance().DuringThisSwitch(
        [self = shared_from_this()](float progress) { self->OnLoadProgress(progress); }));
}

void SceneLoader::OnLoadProgress(float progress) {
    // The preload fills the bar up to 0.9, so half of it shows 0.45.
    GameSceneManager::Instance().OnLoadBundleProgress((1 - WaitForSceneProgress) * progress);
    if (progress == 1) OnLoadScene();
}

void SceneLoader::OnLoadScene() {
    GameSceneManager::Instance().LoadScene(
        bundleName_, sceneName_,
        [self = shared_from_this()](const SceneLoad& operation) { self->OnLevelLoadProgress(operation); });
}

void SceneLoader::AddBundle(const std::string& bundleName, const std::string& assetName, PreloadKind assetType) {
    using namespace AssetPreLoadUtil;
    // Without an asset name, TEMPLATE is treated like NONE.
    if (assetName.empty())
        return assetType == PreloadKind::SPRITE ? AddPreLoadSprite(bundleName) : AddPreLoad(bundleName);
    if (!CsvDataManager::Instance().GetReSourceInfo(bundleName, assetName))
        return LogUtil::LogFormat("ResourcesCSVDataInfo Not Found : <{0}> <{1}>", bundleName, assetName);
    const auto asset = AssetInfo::Creat(assetName, bundleName);
    assetType == PreloadKind::TEMPLATE ? AddPreLoadTemplate(asset) : AddPreLoadAsset(asset);
}

void SceneLoader::OnLevelLoadProgress(const SceneLoad& operation) {
    auto& manager = GameSceneManager::Instance();
    // Goes on from 0.9: a scene that is half loaded shows 1 - 0.5 * 0.1 = 0.95.
    if (!operation.Done()) return manager.OnLoadBundleProgress(1 - (1 - operation.Progress()) * WaitForSceneProgress);
    // The arrival may begin the next switch.
    const auto afterwards = manager.DuringThisSwitch([this] { OnScreneLoaded(); });
    manager.OnLoadBundleProgress(1);
    afterwards();
}

} // namespace game
