/*
 * Opens bundles together with what they need and keeps the register of the open ones. A load walks
 * the manifest for the names to open, dependencies first, finds and opens the files of those that
 * aren't open, enters them in Loader and then looks the wanted bundle up by name. The loads over
 * frames do the same in a coroutine that pauses after an opening. Loader also holds the names to
 * be kept, which Clear and Unload spare, and the names visited in the current walk, which have to
 * be cleared before the next.
 */
#include "framework/assets/AssetBundleLoadManager.h"

#include <map>

#include "engine/assets/Manifest.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "framework/assets/KeepRules.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/SchedulerManager.h"
#include "framework/base/Singleton.h"
#include "framework/files/CustomFileStream.h"

namespace game::AssetBundleLoadManager {
namespace {

using AssetPreLoadUtil::CheckBundleKeep;

constexpr std::string_view kManifestBundle = "Android", kManifestAsset = "AssetBundleManifest";

struct Loader : Singleton<Loader> {
    // Lets Bundles ask for a bundle by name through the same path as the loads here, with its
    // dependencies and the keep rules.
    Loader() {
        Bundles::Get().SetOpener([](const std::string& name) { return LoadAssetBundle(name, CheckBundleKeep(name)); });
    }

    // None before Init has read it and after Reset. Dependencies are then unknown, and a load
    // opens just the bundle itself.
    std::shared_ptr<Manifest> manifest;
    std::map<std::string, std::shared_ptr<Bundle>, std::less<>> open;
    /// Also names that are not open yet.
    std::set<std::string, std::less<>> kept;
    std::set<std::string, std::less<>> visited;
};

std::shared_ptr<Bundle> Open(const files::Path& file) {
    std::shared_ptr<Bundle> bundle;
    Fenced("opening a bundle", [&] { bundle = Bundle::Open(std::make_unique<CustomFileStream>(file)); });
    // Damage may be found long after the opening, so the report carries its own copy of the path.
    // A file that can't be opened at all is reported right away.
    const auto report = [file] { SchedulerManager::PostTask([file] { storedFileLooksDamaged(file); }); };
    bundle ? bundle->SetOnDamage(report) : report();
    return bundle;
}

bool OpenAs(std::string_view name, const files::Path& file) {
    const auto bundle = Open(file);
    if (bundle) LoadBundle(name, bundle);
    return bundle != nullptr;
}

const std::vector<std::string>& Needs(std::string_view bundle) {
    static const std::vector<std::string> none;
    const auto& manifest = Loader::Instance().manifest;
    return manifest ? manifest->AllDependencies(bundle) : none;
}

std::vector<std::string> NamesToOpen(std::string_view bundle, bool keep) {
    std::vector<std::string> names;
    // Names left from an earlier walk would count as visited and be missing from the list.
    ClearDepends();
    CheckAssetBundlelDependencies(bundle, names, keep);
    return names;
}

/// Hands the bundle over as soon as it is open, or none.
void WithBundle(std::string_view name, bool keep, std::function<void(std::shared_ptr<Bundle>)> use) {
    // Done even when the bundle is open, as the walk also marks what is to be kept.
    auto needed = NamesToOpen(name, keep);
    if (auto bundle = GetLoadedbundle(name)) return use(std::move(bundle));
    // The wanted bundle is last in the list, so its own opening has been tried by the time of the
    // callback. The name is copied because the view may not last over the frames.
    StartAppRoutine(LoadAssetBundleAsync(std::move(needed), [name = std::string(name), use = std::move(use)] {
        auto bundle = GetLoadedbundle(name);
        if (!bundle) log::Error("LoadAssetAsync Error : {}", name);
        use(std::move(bundle));
    }));
}

Scenes::Mode SceneMode(bool additive) { return additive ? Scenes::Mode::Additive : Scenes::Mode::Alone; }

} // namespace

void Init() {
    auto& loader = Loader::Instance();
    const auto file = FindBundleFile(kManifestBundle);
    if (const auto bundle = file ? Open(*file) : nullptr)
        if (auto manifest = bundle->Load<Manifest>(kManifestAsset)) loader.manifest = std::move(manifest);
    if (!loader.manifest) log::Error("there is no manifest: bundles are opened without what they need");
}

bool IsInManifest(std::string_view bundle) {
    const auto& manifest = Loader::Instance().manifest;
    return manifest && manifest->All().contains(bundle);
}

// --- At once --------------------------------------------------------------------------------------------------------

std::shared_ptr<Bundle> LoadAssetBundle(std::string_view bundle, bool keep) {
    // A dependency that fails is logged and the rest is still opened: if A needs B and B has no
    // file, A is returned without it.
    for (const auto& name : NamesToOpen(bundle, keep)) {
        if (CheckBundleLoad(name)) continue;
        if (const auto file = FindBundleFile(name); !file)
            log::Error("Bundle <{}> Load <{}> Error", bundle, name);
        else if (!OpenAs(name, *file))
            log::Error("Bundle Error : {}", file->string());
    }
    return GetLoadedbundle(bundle);
}

std::shared_ptr<Asset> LoadAsset(std::string_view bundle, std::string_view name, AssetType type, bool keep) {
    const auto open = LoadAssetBundle(bundle, keep);
    return open ? open->Load(type.kind, name) : nullptr;
}

AssetList<Asset> LoadAllBundle(std::string_view bundle, AssetType type, bool keep) {
    const auto open = LoadAssetBundle(bundle, keep);
    return open ? open->LoadAll(type.kind) : AssetList<Asset>();
}

void LoadScene(std::string_view bundle, std::string_view sceneName, bool additive, bool keep) {
    const auto open = LoadAssetBundle(bundle, keep);
    Scenes::Get().Load(open ? *open : BuiltIn(), sceneName, SceneMode(additive));
}

// --- Over frames ----------------------------------------------------------------------------------------------------

Routine LoadAssetBundleAsync(std::vector<std::string> needBundles, Action OnLoadCallBack) {
    if (needBundles.empty() && OnLoadCallBack) OnLoadCallBack();
    int remainder = static_cast<int>(needBundles.size());
    for (const auto& name : needBundles) {
        bool opened = false;
        // Tested at its turn, as another load may have opened it during a pause.
        if (!CheckBundleLoad(name)) {
            if (const auto file = FindBundleFile(name))
                opened = OpenAs(name, *file);
            else
                log::Error("Bundle <{}> Error", name);
        }
        // Of three names with the second already open, remainder goes 3, 2, 1, and the routine
        // pauses after the first and the third. The callback runs at 1, before the last pause.
        // Failed names count down too, or the callback would not come.
        remainder = LoadedAssetBundle(remainder, OnLoadCallBack);
        if (opened) co_await NextFrame();
    }
}

int LoadedAssetBundle(int remainder, const Action& OnLoadCallBack) {
    if (remainder == 1 && OnLoadCallBack) OnLoadCallBack();
    return remainder - 1;
}

void LoadAssetAsync(std::string_view bundle, std::string_view name, AssetType type, AssetCallback<Asset> OnLoadCallback,
                    bool keep) {
    WithBundle(bundle, keep, [name = std::string(name), type, done = std::move(OnLoadCallback)](const auto& open) {
        if (open)
            LoadAssetAsync(*open, name, type, done);
        else if (done)
            done(nullptr);
    });
}

void LoadAssetAsync(Bundle& bundle, std::string_view name, AssetType type, AssetCallback<Asset> OnLoadCallback) {
    bundle.Request(type.kind, name, [done = std::move(OnLoadCallback)](std::shared_ptr<Asset> asset) {
        if (done) done(std::move(asset));
    });
}

void LoadAllBundleAsync(std::string_view bundle, AssetType type, AssetListCallback<Asset> OnLoadCallback, bool keep) {
    WithBundle(bundle, keep, [type, done = std::move(OnLoadCallback)](const auto& open) {
        if (open)
            StartAppRoutine(LoadAllAssetAsync(open, type, done));
        else if (done)
            done({});
    });
}

Routine LoadAllAssetAsync(std::shared_ptr<Bundle> bundle, AssetType type, AssetListCallback<Asset> OnLoadCallback) {
    // Shared, so that the flag is still there if the request answers after this routine is gone.
    const auto arrived = std::make_shared<bool>();
    bundle->RequestAll(type.kind, [arrived] { *arrived = true; });
    do co_await NextFrame();
    while (!*arrived);
    if (!OnLoadCallback) co_return;
    OnLoadCallback(bundle->LoadAll(type.kind));
    // Takes the mark of a kept bundle away too, while the bundles it needs keep theirs and stay
    // open. Without a callback the routine has returned above, and the bundle stays open.
    UnLoad(bundle);
}

void LoadSceneAsync(std::string_view bundle, std::string_view sceneName, bool additive, SceneCallback OnLoadCallback,
                    bool keep) {
    // The routine runs on over later frames, so it gets strings of its own in place of the views.
    StartAppRoutine(
        LoadSceneRoutine(std::string(bundle), std::string(sceneName), additive, std::move(OnLoadCallback), keep));
}

Routine LoadSceneRoutine(std::string bundle, std::string sceneName, bool additive, SceneCallback OnLoadCallback,
                         bool keep) {
    // Held from the moment it is open: a clean-up may come in the frame that follows.
    const auto source = std::make_shared<std::shared_ptr<Bundle>>(Bundles::Get().BuiltIn());
    // The callback puts the opened bundle into the inner pointer, which the routine reads after
    // the wait. If the bundle can't be opened, the built-in one stays there.
    const auto opening = StartAppRoutine(LoadAssetBundleAsync(NamesToOpen(bundle, keep), [bundle, source] {
        if (auto open = GetLoadedbundle(bundle)) *source = std::move(open);
    }));
    co_await opening;

    const auto operation = Scenes::Get().LoadAsync(**source, sceneName, SceneMode(additive));
    // The callback comes twice: here right after the start, with the operation to follow, and
    // again a frame after it is done, also when it failed.
    if (OnLoadCallback) Fenced("loading a scene", [&] { OnLoadCallback(operation); });
    while (!operation->Done()) co_await NextFrame();
    if (operation->Failed()) log::Error("{} has no scene {}", bundle, sceneName);
    co_await NextFrame();
    if (OnLoadCallback) OnLoadCallback(operation);
}

// --- What is open, and what is kept ---------------------------------------------------------------------------------

std::shared_ptr<Bundle> GetLoadedbundle(std::string_view name) {
    const auto& open = Loader::Instance().open;
    const auto found = open.find(name);
    return found == open.end() ? nullptr : found->second;
}

void LoadBundle(std::string_view name, std::shared_ptr<Bundle> bundle) {
    Loader::Instance().open[std::string(name)] = std::move(bundle);
}

void SetKeepBundle(std::string_view bundle) { Loader::Instance().kept.emplace(bundle); }

void ChangeBundleState(std::string_view name, bool keep) {
    if (!keep)
        Loader::Instance().kept.erase(std::string(name));
    else if (CheckBundleLoad(name))
        SetKeepBundle(name);
}

void Unload(std::string_view bundleName) {
    auto& loader = Loader::Instance();
    if (!loader.kept.contains(bundleName)) loader.open.erase(std::string(bundleName));
}

void UnLoad(const std::shared_ptr<Bundle>& bundle) {
    auto& loader = Loader::Instance();
    const auto found = std::ranges::find_if(loader.open, [&](const auto& entry) { return entry.second == bundle; });
    if (found == loader.open.end()) return;
    // Comes before the entry is erased, since found->first is part of it.
    loader.kept.erase(found->first);
    loader.open.erase(found);
}

void Clear() {
    auto& loader = Loader::Instance();
    std::erase_if(loader.open, [&](const auto& entry) { return !loader.kept.contains(entry.first); });
}

// Init has to run again before dependencies are known. Bundles that somebody still holds live on
// until they are let go.
void Reset() {
    auto& loader = Loader::Instance();
    loader.manifest = nullptr;
    loader.open.clear();
    loader.kept.clear();
    ClearDepends();
}

// --- Dependencies ---------------------------------------------------------------------------------------------------

void GetDependencies(std::string_view bundleName, std::set<std::string>& bundles) {
    // A name is followed only when it is newly added, so bundles that need one another don't
    // recurse forever.
    for (const auto& needed : Needs(bundleName))
        if (bundles.insert(needed).second) GetDependencies(needed, bundles);
}

// Goes depth first: if A needs B and C, and B needs C, the list becomes C, B, A. A bundle counts
// as visited before its needs are followed, which ends cycles. The needs of an open bundle are at
// most marked as kept. The bundle itself is appended even when it is open, so those who use the
// list test CheckBundleLoad for each name.
void CheckAssetBundlelDependencies(std::string_view bundle, std::vector<std::string>& needBundles, bool keep) {
    if (keep || CheckBundleKeep(bundle)) SetKeepBundle(bundle);
    AddDepends(bundle);
    const bool isOpen = CheckBundleLoad(bundle);
    for (const auto& needed : Needs(bundle)) {
        if (keep || CheckBundleKeep(needed)) SetKeepBundle(needed);
        if (!isOpen && !CheckDepends(needed)) CheckAssetBundlelDependencies(needed, needBundles, keep);
    }
    needBundles.emplace_back(bundle);
}

void ClearDepends() { Loader::Instance().visited.clear(); }

void AddDepends(std::string_view bundle) { Loader::Instance().visited.emplace(bundle); }

bool CheckDepends(std::string_view bundle) { return Loader::Instance().visited.contains(bundle); }

} // namespace game::AssetBundleLoadManager
