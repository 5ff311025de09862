/*
 * Keeps instances of templates for reuse. A node is recorded by its id while it is out; Release
 * turns that record into a place among the parked ones, and Get or Make writes it again through
 * Load. Activating, hiding or destroying a node may run code that calls back into the pool, so the
 * records are changed before those steps. Clear and Reset end the parked nodes first, then drop
 * the records, then clean the cache of assets.
 */
#include "framework/assets/AssetPoolManager.h"

#include <algorithm>

#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/assets/KeepRules.h"
#include "framework/objects/Util.h"

namespace game {

void AssetPoolManager::Init(bool canResetOnce) {
    // With Init(true), Init(false), Init(false) the second call resets and starts anew, and the
    // third returns here.
    if (inited_ && !canResetOnce_) return;
    if (inited_) Reset();
    inited_ = true;
    canResetOnce_ = canResetOnce;
    AssetLoadManager::Init();
}

Ref<Node> AssetPoolManager::Load(std::string_view bundleName, std::string_view assetName, Ref<Node> parent) {
    if (const auto instance = Get(bundleName, assetName, parent)) return instance;
    const auto pattern = AssetLoadManager::LoadAsset<Template>(bundleName, assetName);
    return pattern ? Make(*pattern, GetBundleIdetify(bundleName, assetName), parent) : nullptr;
}

void AssetPoolManager::LoadAsync(std::string_view bundleName, std::string_view assetName,
                                 std::function<void(Ref<Node>)> onLoad, Ref<Node> parent) {
    if (const auto instance = Get(bundleName, assetName, parent)) {
        if (onLoad) onLoad(instance);
        return;
    }
    auto arrive = [origin = GetBundleIdetify(bundleName, assetName), onLoad = std::move(onLoad), parent,
                   hadParent = static_cast<bool>(parent)](const std::shared_ptr<Template>& pattern) {
        auto instance = pattern ? Instance().Make(*pattern, origin, parent) : nullptr;
        // The parent was there at the request and is gone now, so the new instance is parked and
        // the caller gets none.
        if (hadParent && !parent) Instance().Release(std::exchange(instance, {}));
        if (onLoad) onLoad(instance);
    };
    AssetLoadManager::LoadAssetAsync<Template>(bundleName, assetName, std::move(arrive));
}

void AssetPoolManager::Release(Ref<Node> instance) {
    if (!instance) return;
    if (const auto out = handedOut_.extract(instance->Id())) {
        parked_[out.mapped()].push_back(instance);
        // Hidden first: below a hidden parent it would otherwise show itself once more on the way here.
        instance->SetActive(false);
        // Hiding may have destroyed the node or led somebody to take it again; then its place is
        // no longer the pool's to set.
        if (instance && !handedOut_.contains(instance->Id())) instance->SetParent(Owner());
    } else if (IsParked(instance)) {
        log::Error("Repeat Release SceneObject : {}", instance->Name());
    } else {
        log::Error("SceneObject Not In Pool : {}", instance->Name());
        Destroy(instance);
    }
}

Ref<Node> AssetPoolManager::Get(std::string_view bundleName, std::string_view assetName, Ref<Node> parent) {
    const auto found = parked_.find(GetBundleIdetify(bundleName, assetName));
    if (found == parked_.end()) return {};
    // Parked nodes can be destroyed from elsewhere. With A, B and a dead C parked, C is dropped, B
    // is handed out and A stays.
    auto& instances = found->second;
    while (!instances.empty() && !instances.back()) instances.pop_back();
    if (instances.empty()) return {};

    const auto instance = instances.back();
    instances.pop_back();
    Util::SetParent(instance, parent);
    Load(instance, bundleName, assetName);
    return instance;
}

void AssetPoolManager::Load(Ref<Node> instance, std::string_view bundleName, std::string_view assetName) {
    if (!instance) return;
    handedOut_[instance->Id()] = GetBundleIdetify(bundleName, assetName);
    instance->SetActive(true);
}

BundleIdetify AssetPoolManager::GetBundleIdetify(std::string_view bundle, std::string_view asset) {
    return {std::string(bundle), std::string(asset)};
}

const std::vector<Ref<Node>>& AssetPoolManager::GetPoolList(std::string_view bundleName, std::string_view assetName) {
    // Adds an empty pool when there is none. The list may hold nodes that were destroyed, as these
    // are dropped in Get.
    return parked_[GetBundleIdetify(bundleName, assetName)];
}

void AssetPoolManager::Clear() {
    // The records must still be there: a node given back while another ends is then parked as
    // usual and not treated as foreign.
    DestroyParked(false);
    handedOut_.clear();
    AssetLoadManager::Clear();
}

void AssetPoolManager::Reset() {
    DestroyParked(true);
    handedOut_.clear();
    AssetLoadManager::Reset();
}

Ref<Node> AssetPoolManager::Make(const Template& pattern, const BundleIdetify& origin, Ref<Node> parent) {
    const auto instance = pattern.Instantiate(parent);
    if (instance && parent) Util::SetParent(instance, parent);
    Load(instance, origin.Bundle, origin.Asset);
    return instance;
}

bool AssetPoolManager::IsParked(Ref<Node> instance) const {
    return std::ranges::any_of(parked_, [&](const auto& pool) { return std::ranges::count(pool.second, instance); });
}

void AssetPoolManager::DestroyParked(bool keptToo) {
    const auto goes = [&](const auto& pool) {
        return keptToo || !AssetPreLoadUtil::CheckBundleKeep(pool.first.Bundle);
    };
    // Searched anew each time: an instance may give others back as it ends.
    for (auto pool = parked_.begin(); (pool = std::ranges::find_if(parked_, goes)) != parked_.end();) {
        // Taken out of the map first, so a node given back meanwhile lands in a new pool and
        // doesn't change the list being walked.
        const auto instances = std::move(parked_.extract(pool).mapped());
        for (auto instance = instances.rbegin(); instance != instances.rend(); ++instance) Destroy(*instance);
    }
}

} // namespace game
