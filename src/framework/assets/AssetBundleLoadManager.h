#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetLoadManager.h"

/// The open bundles by name. Each bundle is opened after those it needs. An ordinary one is closed at the next switch
/// of scenes, a kept one stays open. Assets that somebody holds stay valid however their bundle is closed. Features ask
/// AssetLoadManager, not this. For the main thread only.
///
/// With `keep`, the bundle and all that it needs are kept. Without it, only those of them are kept for which
/// AssetPreLoadUtil::CheckBundleKeep says so.
namespace game::AssetBundleLoadManager {

/// Reads the manifest. Without one, bundles are opened only when an asset turns out to need them.
void Init();
/// Whether the content has such a bundle, whatever has become of its file.
bool IsInManifest(std::string_view bundle);

// --- At once. What can't be opened is logged and gives none ---------------------------------------------------------

std::shared_ptr<Bundle> LoadAssetBundle(std::string_view bundle, bool keep);
std::shared_ptr<Asset> LoadAsset(std::string_view bundle, std::string_view name, AssetType type, bool keep);
AssetList<Asset> LoadAllBundle(std::string_view bundle, AssetType type, bool keep);
/// Loads a scene out of a bundle. When the bundle can't be had, a built-in scene of that name takes its place.
void LoadScene(std::string_view bundle, std::string_view sceneName, bool additive, bool keep);

// --- Over frames. Each calls back, with none when it failed, and possibly before it returns -------------------------

/// Opens those that aren't open, one in each frame, and completes together with the last.
Routine LoadAssetBundleAsync(std::vector<std::string> needBundles, Action OnLoadCallBack);
/// Returns one less than `remainder`, the number of bundles still to load, and calls back when that was the last.
int LoadedAssetBundle(int remainder, const Action& OnLoadCallBack);

void LoadAssetAsync(std::string_view bundle, std::string_view name, AssetType type, AssetCallback<Asset> OnLoadCallback,
                    bool keep);
void LoadAssetAsync(Bundle& bundle, std::string_view name, AssetType type, AssetCallback<Asset> OnLoadCallback);
/// Load all assets of a bundle over frames, at least one. The bundle is closed after the callback, if there is one.
void LoadAllBundleAsync(std::string_view bundle, AssetType type, AssetListCallback<Asset> OnLoadCallback, bool keep);
Routine LoadAllAssetAsync(std::shared_ptr<Bundle> bundle, AssetType type, AssetListCallback<Asset> OnLoadCallback);

void LoadSceneAsync(std::string_view bundle, std::string_view sceneName, bool additive, SceneCallback OnLoadCallback,
                    bool keep);
Routine LoadSceneRoutine(std::string bundle, std::string sceneName, bool additive, SceneCallback OnLoadCallback,
                         bool keep);

// --- What is open, and what is kept ---------------------------------------------------------------------------------

std::shared_ptr<Bundle> GetLoadedbundle(std::string_view name);
inline bool CheckBundleLoad(std::string_view bundle) { return GetLoadedbundle(bundle) != nullptr; }
/// Takes a bundle that was just opened.
void LoadBundle(std::string_view name, std::shared_ptr<Bundle> bundle);
/// Keeps it from now on, or from when it is opened.
void SetKeepBundle(std::string_view bundle);
/// Makes an open bundle kept or ordinary. One that isn't open can only lose its claim to be kept.
void ChangeBundleState(std::string_view name, bool keep);

/// Unloading closes an ordinary bundle and leaves a kept one open.
void Unload(std::string_view bundleName);
inline void Release(std::string_view bundleName) { Unload(bundleName); }
/// Closes it even when it is kept.
void UnLoad(const std::shared_ptr<Bundle>& bundle);
/// Closes all ordinary bundles.
void Clear();
/// Closes all bundles and forgets the manifest.
void Reset();

// --- Dependencies ---------------------------------------------------------------------------------------------------

/// Adds all that the bundle needs.
void GetDependencies(std::string_view bundleName, std::set<std::string>& bundles);
/// Appends what must be opened for the bundle, each after what it needs and the bundle itself last, and marks what is
/// to be kept. Leaves out the dependencies that were visited since ClearDepends.
void CheckAssetBundlelDependencies(std::string_view bundle, std::vector<std::string>& needBundles, bool keep);
void ClearDepends();
void AddDepends(std::string_view bundle);
bool CheckDepends(std::string_view bundle);

// --- The loads for one class of assets ------------------------------------------------------------------------------

template <class T>
std::shared_ptr<T> LoadAsset(std::string_view bundle, std::string_view name, bool keep) {
    return std::dynamic_pointer_cast<T>(LoadAsset(bundle, name, AssetType::Of<T>(), keep));
}
template <class T>
AssetList<T> LoadAllBundle(std::string_view bundle, bool keep) {
    return assets::Cast<T>(LoadAllBundle(bundle, AssetType::Of<T>(), keep));
}
template <class T>
void LoadAssetAsync(std::string_view bundle, std::string_view name, AssetCallback<T> OnLoadCallback, bool keep) {
    LoadAssetAsync(bundle, name, AssetType::Of<T>(), assets::Casting<T>(std::move(OnLoadCallback)), keep);
}
template <class T>
void LoadAllBundleAsync(std::string_view bundle, AssetListCallback<T> OnLoadCallback, bool keep) {
    LoadAllBundleAsync(bundle, AssetType::Of<T>(), assets::CastingAll<T>(std::move(OnLoadCallback)), keep);
}

} // namespace game::AssetBundleLoadManager
