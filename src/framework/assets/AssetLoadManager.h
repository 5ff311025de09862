#pragma once
#include <map>
#include <string>
#include <string_view>

#include "framework/assets/AssetType.h"

namespace engine {
class SceneLoad;
}

namespace game {

/// Hears of the load of a scene twice: when it has begun, to follow its progress, and a frame after it is done or has
/// failed.
using SceneCallback = std::function<void(std::shared_ptr<const SceneLoad> operation)>;

/// How everybody gets assets: by the name of their bundle and their own. What was loaded is cached until the next
/// switch of scenes, or for good when its bundle is kept (see KeepRules.h). What can't be had is logged and comes as
/// null. For the main thread only.
///
///     Img_Icon->SetSprite(AssetLoadManager::LoadAsset<Sprite>("art/icons.bundle", "coin"));
///
/// T is Sprite, Texture, Template, TextAsset, AudioClip and so on, or Asset for any of them.
namespace AssetLoadManager {

/// The pool calls these three; see AssetPoolManager.
void Init();
void Clear();
void Reset();

// The templates below for a class that is given as a value.
std::shared_ptr<Asset> LoadAsset(std::string_view bundleName, std::string_view assetName, AssetType type);
void LoadAssetAsync(std::string_view bundleName, std::string_view assetName, AssetType type,
                    AssetCallback<Asset> onLoadAsset);
AssetList<Asset> LoadAllAsset(std::string_view bundleName, AssetType type);
void LoadAllAssetAsync(std::string_view bundleName, AssetType type, AssetListCallback<Asset> onLoadAsset);

template <class T>
std::shared_ptr<T> LoadAsset(std::string_view bundleName, std::string_view assetName) {
    return std::dynamic_pointer_cast<T>(LoadAsset(bundleName, assetName, AssetType::Of<T>()));
}
/// Always calls back, once. What is cached comes inside this call, and so may a failure.
template <class T>
void LoadAssetAsync(std::string_view bundleName, std::string_view assetName, AssetCallback<T> onLoadAsset) {
    LoadAssetAsync(bundleName, assetName, AssetType::Of<T>(), assets::Casting<T>(std::move(onLoadAsset)));
}
/// Loads all assets of the class, and returns them by their names. Afterwards each of them is cached.
template <class T>
std::map<std::string, std::shared_ptr<T>, std::less<>> LoadAllAsset(std::string_view bundleName) {
    std::map<std::string, std::shared_ptr<T>, std::less<>> byName;
    for (const auto& asset : LoadAllAsset(bundleName, AssetType::Of<T>()))
        byName[asset->Name()] = std::dynamic_pointer_cast<T>(asset);
    return byName;
}
/// Does the same over frames, in the order of the bundle, which is closed afterwards.
template <class T>
void LoadAllAssetAsync(std::string_view bundleName, AssetListCallback<T> onLoadAsset) {
    LoadAllAssetAsync(bundleName, AssetType::Of<T>(), assets::CastingAll<T>(std::move(onLoadAsset)));
}

/// Opens the bundle and those that it needs, and loads nothing from them.
void Load(std::string_view bundleName);
/// Forgets what is cached of the bundle and closes it, unless it is kept. It does nothing when no asset was ever taken
/// from the bundle.
void UnLoad(std::string_view bundleName);

void LoadScene(std::string_view bundle, std::string_view sceneName, bool additive);
void LoadSceneAsync(std::string_view bundle, std::string_view sceneName, bool additive, SceneCallback OnLoadCallback);

/// Returns what is cached, without loading anything.
std::shared_ptr<Asset> GetAsset(std::string_view bundleName, std::string_view assetName,
                                AssetType type = AssetType::Of<Asset>());
/// Takes the place of one of the same name and class, with an error. Assets of other classes may share the name.
void CacheAsset(std::string_view bundleName, std::string_view assetName, std::shared_ptr<Asset> asset);

} // namespace AssetLoadManager
} // namespace game
