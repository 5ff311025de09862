/*
 * Answers requests for assets from a cache and passes the rest to the bundle loader, telling it
 * whether the bundle is to be kept. What arrives goes through Adopt, which puts the cached object
 * in place of a second copy, so callers share one object for a bundle, name and class. Requests
 * that wait over frames carry the reset count of their start, and what arrives from before a reset
 * is delivered uncached. Bundles on the use-once list are closed after their load.
 */
#include "framework/assets/AssetLoadManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/KeepRules.h"
#include "framework/base/Singleton.h"

namespace game::AssetLoadManager {
namespace {

namespace loader = AssetBundleLoadManager;
using AssetPreLoadUtil::CheckBundleKeep;

struct CachedBundle {
    /// Several classes may share a name: a picture is a sprite and a texture.
    std::map<std::string, AssetList<Asset>, std::less<>> byName;
    /// The kinds that were loaded whole.
    std::map<std::optional<AssetKind>, AssetList<Asset>> whole;
};

struct Cache : Singleton<Cache> {
    std::map<std::string, CachedBundle, std::less<>> bundles;
    /// What was asked for before a reset comes from files that are out of date, and must not be cached after it.
    int resets = 0;
};

// Returns a pointer into the map, or null when the key is missing; unlike operator[] it adds no
// entry.
template <class Map>
auto* Find(Map& map, const auto& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

AssetList<Asset>* FindNamed(std::string_view bundleName, std::string_view assetName) {
    auto* cached = Find(Cache::Instance().bundles, bundleName);
    return cached ? Find(cached->byName, assetName) : nullptr;
}

// The kind is the key, so a list loaded for Asset, whose kind is empty, doesn't answer a request
// for Sprite, nor the other way round.
const AssetList<Asset>* FindWhole(std::string_view bundleName, AssetType type) {
    auto* cached = Find(Cache::Instance().bundles, bundleName);
    return cached ? Find(cached->whole, type.kind) : nullptr;
}

/// The place of the cached asset that has this name and the class of the given one.
std::shared_ptr<Asset>* FindTwin(std::string_view bundleName, std::string_view assetName, const Asset& asset) {
    // Compares the exact class, while GetAsset also accepts derived ones. With a sprite and a
    // texture both cached as "coin", a new texture meets only the texture.
    if (auto* named = FindNamed(bundleName, assetName))
        for (auto& cached : *named)
            if (const Asset& other = *cached; typeid(other) == typeid(asset)) return &cached;
    return nullptr;
}

/// Caches what was loaded and gives what counts: a bundle that was opened again makes twins of what is cached.
std::shared_ptr<Asset> Adopt(std::string_view bundleName, std::string_view assetName, std::shared_ptr<Asset> asset) {
    // A null asset goes on to CacheAsset, which logs it and caches nothing, so the next request
    // tries to load again.
    if (const auto* twin = asset ? FindTwin(bundleName, assetName, *asset) : nullptr) return *twin;
    CacheAsset(bundleName, assetName, asset);
    return asset;
}

AssetList<Asset> AdoptAll(std::string_view bundleName, AssetType type, AssetList<Asset> all) {
    for (auto& asset : all) asset = Adopt(bundleName, asset->Name(), asset);
    // Stored after the loop, so the list holds the objects that count and not their twins. An
    // empty result isn't recorded, and the next call asks the loader again.
    if (!all.empty()) Cache::Instance().bundles[std::string(bundleName)].whole[type.kind] = all;
    return all;
}

void CloseIfUsedOnce(std::string_view bundleName) {
    // Being kept wins over being on the use-once list.
    if (AssetPreLoadUtil::CheckDestoryUseEnd(bundleName) && !CheckBundleKeep(bundleName)) loader::Unload(bundleName);
}

} // namespace

void Init() { loader::Init(); }

void Clear() {
    // Empties the entry but leaves its key, because UnLoad closes a bundle only if it finds the
    // key here.
    for (auto& [name, cached] : Cache::Instance().bundles)
        if (!CheckBundleKeep(name)) cached = {};
    loader::Clear();
}

void Reset() {
    auto& cache = Cache::Instance();
    cache.bundles.clear();
    // Requests under way hold the old count, so their results are handed to the callers but not
    // cached.
    ++cache.resets;
    loader::Reset();
}

std::shared_ptr<Asset> LoadAsset(std::string_view bundleName, std::string_view assetName, AssetType type) {
    if (auto cached = GetAsset(bundleName, assetName, type)) return cached;
    auto asset = loader::LoadAsset(bundleName, assetName, type, CheckBundleKeep(bundleName));
    CloseIfUsedOnce(bundleName);
    return Adopt(bundleName, assetName, std::move(asset));
}

void LoadAssetAsync(std::string_view bundleName, std::string_view assetName, AssetType type,
                    AssetCallback<Asset> onLoadAsset) {
    if (auto cached = GetAsset(bundleName, assetName, type)) {
        if (onLoadAsset) onLoadAsset(std::move(cached));
        return;
    }
    // The texts are copied because the views may be gone when the loader calls back. Clear doesn't
    // raise the count, so an asset that arrives after a switch of scenes is still cached.
    auto arrive = [bundle = std::string(bundleName), name = std::string(assetName), resets = Cache::Instance().resets,
                   done = std::move(onLoadAsset)](std::shared_ptr<Asset> asset) {
        if (resets == Cache::Instance().resets) asset = Adopt(bundle, name, std::move(asset));
        CloseIfUsedOnce(bundle);
        if (done) done(std::move(asset));
    };
    loader::LoadAssetAsync(bundleName, assetName, type, std::move(arrive), CheckBundleKeep(bundleName));
}

AssetList<Asset> LoadAllAsset(std::string_view bundleName, AssetType type) {
    if (const auto* cached = FindWhole(bundleName, type)) return *cached;
    auto all = loader::LoadAllBundle(bundleName, type, CheckBundleKeep(bundleName));
    CloseIfUsedOnce(bundleName);
    return AdoptAll(bundleName, type, std::move(all));
}

void LoadAllAssetAsync(std::string_view bundleName, AssetType type, AssetListCallback<Asset> onLoadAsset) {
    if (const auto* cached = FindWhole(bundleName, type)) {
        if (onLoadAsset) onLoadAsset(*cached);
        return;
    }
    auto arrive = [bundle = std::string(bundleName), type, resets = Cache::Instance().resets,
                   done = std::move(onLoadAsset)](AssetList<Asset> all) {
        // Skipped after a reset: the caller then gets the assets as they were loaded, which may be
        // twins of cached ones.
        if (resets == Cache::Instance().resets) all = AdoptAll(bundle, type, std::move(all));
        CloseIfUsedOnce(bundle);
        if (done) done(std::move(all));
    };
    loader::LoadAllBundleAsync(bundleName, type, std::move(arrive), CheckBundleKeep(bundleName));
}

void Load(std::string_view bundleName) {
    if (loader::CheckBundleLoad(bundleName)) return;
    loader::LoadAssetBundle(bundleName, CheckBundleKeep(bundleName));
    CloseIfUsedOnce(bundleName);
}

void UnLoad(std::string_view bundleName) {
    auto* cached = Find(Cache::Instance().bundles, bundleName);
    if (!cached) return;
    *cached = {};
    loader::Release(bundleName);
}

void LoadScene(std::string_view bundle, std::string_view sceneName, bool additive) {
    const std::string name(bundle); // who holds the text may end with the old scene
    loader::LoadScene(name, sceneName, additive, CheckBundleKeep(name));
    CloseIfUsedOnce(name);
}

void LoadSceneAsync(std::string_view bundle, std::string_view sceneName, bool additive, SceneCallback OnLoadCallback) {
    auto report = [name = std::string(bundle), tell = std::move(OnLoadCallback)](const auto& operation) {
        CloseIfUsedOnce(name);
        if (tell) tell(operation);
    };
    loader::LoadSceneAsync(bundle, sceneName, additive, std::move(report), CheckBundleKeep(bundle));
}

std::shared_ptr<Asset> GetAsset(std::string_view bundleName, std::string_view assetName, AssetType type) {
    // The first match wins: for Asset that is whichever class was cached first, for Sprite the
    // first sprite.
    if (const auto* named = FindNamed(bundleName, assetName))
        for (const auto& asset : *named)
            if (type.includes(*asset)) return asset;
    return nullptr;
}

void CacheAsset(std::string_view bundleName, std::string_view assetName, std::shared_ptr<Asset> asset) {
    if (!asset) return log::Error("Bundle <{}> Contain No Asset : <{}>", bundleName, assetName);
    auto& cached = Cache::Instance().bundles[std::string(bundleName)];
    auto* twin = FindTwin(bundleName, assetName, *asset);
    if (!twin) return cached.byName[std::string(assetName)].push_back(std::move(asset));
    // The very same object cached again is no repeat, and the whole lists stay valid.
    if (*twin == asset) return;
    log::Error("Bundle <{}> Contain Repeat Asset : <{}>", bundleName, assetName);
    *twin = std::move(asset);
    cached.whole.clear(); // they hold the one that was replaced
}

} // namespace game::AssetLoadManager
