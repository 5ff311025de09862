/*
 * Collects what the next scene needs in one shared list and loads it over frames while reporting
 * progress. Adding only records an entry; Load takes the whole list and runs it as a routine. The
 * second half tracks the bundles of the battle in two sets, so that bundles shared by two battles
 * in a row stay kept, and puts them on the same list.
 */
#include "framework/assets/AssetPreLoadUtil.h"

#include <algorithm>
#include <set>
#include <vector>

#include "engine/draw/Sprite.h"
#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/Singleton.h"

namespace game::AssetPreLoadUtil {
namespace {

constexpr size_t kEntriesPerFrame = 5;

/// In the order of loading.
enum class List { Bundles, Sprites, Templates, Assets };

struct Entry {
    List list;
    AssetInfo asset;
    bool operator==(const Entry&) const = default;
};

struct Waiting : Singleton<Waiting> {
    std::vector<Entry> entries;
};

void Add(Entry entry) {
    auto& entries = Waiting::Instance().entries;
    // The list counts in the comparison, so one bundle may stand among Bundles and Sprites at
    // once.
    if (std::ranges::find(entries, entry) == entries.end()) entries.push_back(std::move(entry));
}

void LoadEntry(const Entry& entry) {
    const auto& [name, bundle] = entry.asset;
    switch (entry.list) {
        case List::Bundles:
            AssetLoadManager::Load(bundle);
            break;
        case List::Sprites:
            AssetLoadManager::LoadAllAsset<Sprite>(bundle);
            break;
        case List::Templates:
            // An instance that is already parked is taken out and put back, so a repeated preload
            // adds no second one.
            AssetPoolManager::Instance().Release(AssetPoolManager::Instance().Load(bundle, name));
            break;
        case List::Assets:
            AssetLoadManager::LoadAsset<Asset>(bundle, name);
            break;
    }
}

Routine PreLoad(std::vector<Entry> entries, std::function<void(float)> actionProgress) {
    std::ranges::stable_sort(entries, {}, &Entry::list);
    const size_t total = entries.size();
    for (size_t done = 0; done < total;) {
        LoadEntry(entries[done++]);
        // With 12 entries it waits after 5 and 10, reporting 5/12 and 10/12, and the end reports
        // 1. With 10 it waits only after 5, as nothing follows the last entry.
        if (done % kEntriesPerFrame != 0 || done == total) continue;
        if (actionProgress) actionProgress(static_cast<float>(done) / static_cast<float>(total));
        co_await NextFrame();
    }
    if (actionProgress) actionProgress(1);
}

} // namespace

void AddPreLoad(std::string_view bundle) { Add({List::Bundles, AssetInfo::Creat({}, std::string(bundle))}); }

void AddPreLoadSprite(std::string_view bundle) { Add({List::Sprites, AssetInfo::Creat({}, std::string(bundle))}); }

void AddPreLoadTemplate(const AssetInfo& asset) { Add({List::Templates, asset}); }

void AddPreLoadAsset(const AssetInfo& asset) { Add({List::Assets, asset}); }

void Load(std::function<void(float)> actionProgress) {
    StartAppRoutine(PreLoad(std::exchange(Waiting::Instance().entries, {}), std::move(actionProgress)));
}

} // namespace game::AssetPreLoadUtil

namespace game::DynamicAssetPreLoadUtil {
namespace {

struct BattleBundles : Singleton<BattleBundles> {
    std::set<std::string, std::less<>> current, previous;
};

} // namespace

void BeginBattleBundles() { BattleBundles::Instance().current.clear(); }

void AddBundle(std::string_view bundle) {
    auto& battle = BattleBundles::Instance();
    battle.previous.erase(std::string(bundle));
    battle.current.emplace(bundle);
}

void EndBattleBundles() {
    auto& battle = BattleBundles::Instance();
    // With previous {a, b} and new bundles b and c, AddBundle has left {a} there: a is let go, b
    // and c are kept, and previous becomes {b, c} for the next battle.
    for (const auto& name : std::exchange(battle.previous, battle.current))
        AssetBundleLoadManager::ChangeBundleState(name, false);
    for (const auto& name : battle.current) {
        AssetBundleLoadManager::ChangeBundleState(name, true);
        AssetPreLoadUtil::AddPreLoad(name);
    }
}

bool Check(std::string_view bundle) { return BattleBundles::Instance().current.contains(bundle); }

} // namespace game::DynamicAssetPreLoadUtil
