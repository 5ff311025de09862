/*
 * Tests the loading of assets from the bundle files up to the pool of instances. Bundles are
 * opened by the loader with what the manifest says they need; the cache takes assets out of them
 * and keeps these by bundle, name and kind; the pool makes nodes from cached templates and parks
 * released ones. The fixture writes small bundles into the Assets folder before each test, and
 * many tests change those files afterwards to see whether an answer comes from memory or from
 * disk. Asynchronous calls are driven by player_.Frames, and the text of the log is compared word
 * for word.
 */
#include "GameTest.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/draw/Sprite.h"
#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "framework/base/AppRoutine.h"
#include "framework/files/IOUtil.h"

namespace game {
namespace {

namespace loader = AssetBundleLoadManager;
namespace cache = AssetLoadManager;
using Names = std::vector<std::string>;
using files::Persistent;

// The first is kept through a clear because of its name, the second only when code asks for it.
constexpr auto kKept = "commonui/kept", kUsedOnce = "effect/clickeffect.bundle";

/// Each bundle holds the texts "one" and "two" and the template "Row". "top" needs "middle", which needs "base".
class AssetsTest : public GameTest {
protected:
    AssetsTest() {
        // The text "one" of each bundle is its own name, so an answer shows which file it came
        // from.
        for (const auto* name : {"base", "middle", "top", kKept, kUsedOnce}) Store(name, name);
        StoreManifest(R"({"top": ["base", "middle"], "middle": ["base"]})");
    }

    static void Store(const std::string& name, const std::string& one) {
        StoreBundle(name,
                    {{AssetKind::Text, "one", one}, {AssetKind::Text, "two", "2"}, {AssetKind::Template, "Row", "{}"}});
    }
    static void StoreManifest(const std::string& json) {
        StoreBundle("Android", {{AssetKind::Manifest, "AssetBundleManifest", json}});
        // The manifest is read here, so a new one has no effect without this call.
        loader::Init();
    }
    // Gives the open bundles in the order of this list, not in that of their opening.
    static Names Open() {
        Names open;
        for (const auto* name : {"base", "middle", "top", kKept, kUsedOnce})
            if (loader::CheckBundleLoad(name)) open.push_back(name);
        return open;
    }
    static std::string One(std::string_view bundle) {
        const auto text = cache::LoadAsset<TextAsset>(bundle, "one");
        // "none" stands for a missing asset, here and in answers_.
        return text ? text->Bytes() : "none";
    }
    void AskForOne(std::string_view bundle) {
        cache::LoadAssetAsync<TextAsset>(bundle, "one",
                                         [this](auto text) { answers_.push_back(text ? text->Bytes() : "none"); });
    }

    Names answers_;
    AssetPoolManager& pool_ = AssetPoolManager::Instance();
};

// --- Bundles --------------------------------------------------------------------------------------------------------

TEST_F(AssetsTest, WhatABundleNeedsIsOpenedFirstAndOnce) {
    // Top and middle need each other here, and top names middle before base. The opening must
    // neither run in a circle nor follow that order, since base is needed by middle.
    StoreManifest(R"({"top": ["middle", "base"], "middle": ["base", "top"]})");
    Names opened;
    // Notes each name on its way to a file, and leaves the file as it was.
    storedFileOfBundle.Set([&](std::string_view name) { return opened.emplace_back(name); });
    const auto top = loader::LoadAssetBundle("top", false);
    EXPECT_EQ(loader::LoadAssetBundle("top", false), top);
    EXPECT_EQ(opened, (Names{"base", "middle", "top"}));

    std::set<std::string> needed;
    loader::GetDependencies("middle", needed);
    // By way of the circle middle is among its own needs.
    EXPECT_EQ(needed, (std::set<std::string>{"base", "middle", "top"}));
}

TEST_F(AssetsTest, OverFramesOneBundleIsOpenedInEach) {
    std::filesystem::remove(Persistent("Assets/middle"));
    int completions = 0;
    StartAppRoutine(loader::LoadAssetBundleAsync({"base", "middle", "top"}, [&] { ++completions; }));
    // The first bundle is opened by the start of the routine itself.
    EXPECT_EQ(Open(), Names{"base"});
    EXPECT_EQ(completions, 0);
    player_.Frames();
    // The missing bundle is logged and passed over without holding up top or the completion.
    EXPECT_EQ(Open(), (Names{"base", "top"}));
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(TakeLog(), "error: Bundle <middle> Error\n");

    StartAppRoutine(loader::LoadAssetBundleAsync({"base", "top"}, [&] { ++completions; }));
    // With everything open there is nothing to wait for, so the completion comes within the start,
    // and only once.
    EXPECT_EQ(completions, 2);
    player_.Frames(3);
    EXPECT_EQ(completions, 2);
}

TEST_F(AssetsTest, AMissingOrDamagedDependencyDoesNotStopTheRest) {
    std::filesystem::remove(Persistent("Assets/base"));
    IOUtil::WriteFile(Persistent("Assets/middle"), "rubbish");
    // Lines below an error are dropped, so that the comparison covers just the two errors.
    log::SetLowestLevel(log::Level::Error);
    EXPECT_EQ(One("top"), "top");
    log::SetLowestLevel(log::Level::Info);
    EXPECT_EQ(TakeLog(), "error: Bundle <top> Load <base> Error\nerror: Bundle Error : " +
                             Persistent("Assets/middle").string() + "\n");
}

TEST_F(AssetsTest, KeptBundlesOutliveAClearButNoReset) {
    loader::LoadAssetBundle("top", false);
    // Keeping middle also keeps base, which it needs, so neither the Unload nor the Clear below
    // closes base. Top was opened as ordinary and goes.
    loader::LoadAssetBundle("middle", true);
    loader::LoadAssetBundle(kKept, false);
    loader::SetKeepBundle(kUsedOnce);
    loader::LoadAssetBundle(kUsedOnce, false);
    // A strong reference would keep the bundle alive and the check below could not succeed.
    const std::weak_ptr top = loader::GetLoadedbundle("top");
    loader::Unload("base");
    loader::Clear();
    EXPECT_EQ(Open(), (Names{"base", "middle", kKept, kUsedOnce}));
    EXPECT_TRUE(top.expired()); // and its file is closed

    loader::ChangeBundleState("base", false);
    loader::ChangeBundleState("top", true); // not open, so it stays ordinary
    // Unloading by its handle also ends the keeping of middle: it comes back with top as an
    // ordinary bundle, and the next Clear closes all three.
    loader::UnLoad(loader::GetLoadedbundle("middle"));
    loader::LoadAssetBundle("top", false);
    loader::Clear();
    EXPECT_EQ(Open(), (Names{kKept, kUsedOnce}));

    loader::Reset();
    EXPECT_EQ(Open(), Names{});
}

TEST_F(AssetsTest, WithoutAManifestAssetsStillFindTheBundlesTheyName) {
    // The page names its sprite as bundle and asset with a colon between, which is enough to open
    // the other bundle without a manifest.
    StoreBundle("pictures", {{AssetKind::Sprite, "dot", R"({"texture": "white"})"}});
    StoreBundle("Resource",
                {{AssetKind::Template, "Page", R"({"components": [{"type": "Image", "sprite": "pictures:dot"}]})"}});
    std::filesystem::remove(Persistent("Assets/Android"));
    loader::Reset();
    loader::Init();

    EXPECT_TRUE(pool_.Load("Resource", "Page"));
    EXPECT_TRUE(loader::CheckBundleLoad("pictures"));
    EXPECT_EQ(One("top"), "top");
    // One line for the whole run, not one for each bundle opened.
    EXPECT_EQ(TakeLog(), "error: there is no manifest: bundles are opened without what they need\n");
}

TEST_F(AssetsTest, AllThatTheBuildHasPackedLoads) {
    // Removes the small bundles of the fixture, so that only the packed content is tried.
    IOUtil::DeleteFolder(SharedGlobalConstants::AssetLoadPath());
    InstallContent();
    const auto packed = files::Packaged("Assets");
    for (const auto& file : files::List(packed)) {
        // Bundles have the extension .bundle or none at all; other files in the folder are not
        // bundles.
        if (file.has_extension() && file.extension() != ".bundle") continue;
        EXPECT_TRUE(loader::LoadAssetBundle(file.lexically_relative(packed).string(), false)) << file;
    }
    EXPECT_FALSE(cache::LoadAllAsset<Sprite>("art/icons.bundle").empty());
    EXPECT_EQ(TakeLog(), "");
}

// --- Folders --------------------------------------------------------------------------------------------------------

TEST_F(AssetsTest, NoNameLeadsOutOfTheAssetFolder) {
    // A real bundle lies outside, so a name that led there would give "base" instead of "none".
    IOUtil::CopyFile(Persistent("Assets/base"), Persistent("outside"));
    // The name with a null byte has six characters; cut at the null it would be "base", which
    // exists.
    const Names names = {"../outside", "commonui/../../outside", Persistent("outside"),     "",        "commonui//kept",
                         "./base",     "commonui\\kept",         std::string("base\0x", 6), "base:one"};
    for (const auto& name : names) {
        EXPECT_EQ(One(name), "none") << name;
        EXPECT_TRUE(TakeLog().starts_with("error: refused bundle name")) << name;
    }
    // The file name that the hook gives back is held to the same rule as the name asked for.
    storedFileOfBundle.Set([](std::string_view) { return "../outside"; });
    EXPECT_EQ(One("base"), "none");
}

TEST_F(AssetsTest, DownloadsArePreferredOnlyWhileTheirFolderIsInUse) {
    Store("new", "downloaded");
    // The download has the name base but another content, so the answer tells which folder was
    // read.
    IOUtil::CopyFile(Persistent("Assets/new"), Persistent("AssetsTemp/base"));
    EXPECT_EQ(One("base"), "base");
    // Without this the cached text would answer and the folder would not be read again.
    cache::Clear();
    loader::SetUseAssetsTemp(true);
    EXPECT_EQ(One("base"), "downloaded");
    // What was not downloaded still comes from the ordinary folder.
    EXPECT_EQ(One(kKept), kKept);

    bool complete = false;
    // While the folder is in use nothing is moved out of it, and the routine is complete at once.
    StartAppRoutine(loader::CheckCombineAssetLoadPathTemp({}, [&] { complete = true; }));
    EXPECT_TRUE(complete);
    EXPECT_TRUE(files::Exists(Persistent("AssetsTemp/base")));
}

// The count is told before the first move and after each one. The second name needs folders that
// do not exist yet in Assets.
TEST_F(AssetsTest, DownloadsOfTheLastRunAreMovedOneInEachFrame) {
    for (const std::string name : {"base", "new/deep/file"}) IOUtil::WriteFile(Persistent("AssetsTemp/" + name), name);
    StartAppRoutine(loader::CheckCombineAssetLoadPathTemp(
        [&](int done, int total) { answers_.push_back(fmt::format("{}/{}", done, total)); },
        [&] { answers_.push_back("complete"); }));
    EXPECT_EQ(answers_, Names{"0/2"});
    player_.Frames(2);
    EXPECT_EQ(answers_, (Names{"0/2", "1/2", "2/2", "complete"}));
    for (const std::string name : {"base", "new/deep/file"}) EXPECT_EQ(files::Read(Persistent("Assets/" + name)), name);
    // Once empty, the folder itself is removed.
    EXPECT_FALSE(exists(Persistent("AssetsTemp")));
}

TEST_F(AssetsTest, ADownloadThatCannotBeMovedStaysAndStartUpGoesOn) {
    // Assets/base is a file, so no folder of that name can be made for this download.
    IOUtil::WriteFile(Persistent("AssetsTemp/base/below a file"), "");
    IOUtil::WriteFile(Persistent("AssetsTemp/fine"), "");
    bool complete = false;
    StartAppRoutine(loader::CheckCombineAssetLoadPathTemp({}, [&] { complete = true; }));
    player_.Frames(2);
    EXPECT_TRUE(complete);
    // The failed one stays where it was, while the other was moved and the completion told.
    EXPECT_EQ(files::List(Persistent("AssetsTemp")), std::vector{Persistent("AssetsTemp/base/below a file")});
    EXPECT_NE(TakeLog(), "");
}

// --- The cache ------------------------------------------------------------------------------------------------------

TEST_F(AssetsTest, WhatIsCachedComesAtOnceAndTheRestLater) {
    // The second request comes while the first is still loading; both are answered, and neither
    // within its call.
    AskForOne("top");
    AskForOne("top");
    EXPECT_EQ(answers_, Names{});
    player_.Frames(4);
    EXPECT_EQ(answers_, (Names{"top", "top"}));
    AskForOne("top");
    // Now the asset is cached, and the answer is there when the call returns.
    EXPECT_EQ(answers_.size(), 3u);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(AssetsTest, ARequestThatFailsIsAnsweredWithNone) {
    // The errors are logged within the call, the answer follows in a later frame.
    AskForOne("missing");
    EXPECT_EQ(TakeLog(),
              "error: Bundle <missing> Error\nerror: LoadAssetAsync Error : missing\n"
              "error: Bundle <missing> Contain No Asset : <one>\n");
    StoreBundle("empty", {});
    AskForOne("empty");
    cache::LoadAllAssetAsync<Asset>("missing",
                                    [&](const auto& all) { answers_.push_back(std::to_string(all.size())); });
    player_.Frames(2);
    // A request for all assets gets an empty list, hence 0. It was made last but is answered
    // before one of the two single ones.
    EXPECT_EQ(answers_, (Names{"none", "0", "none"}));
}

TEST_F(AssetsTest, OneCachedAssetIsNotTakenForTheWholeBundle) {
    // With one text in the cache, a request for all has to read the bundle all the same and return
    // the cached object for that name.
    const auto one = cache::LoadAsset<TextAsset>(kUsedOnce, "one");
    auto texts = cache::LoadAllAsset<TextAsset>(kUsedOnce);
    EXPECT_EQ(texts.size(), 2u);
    EXPECT_EQ(texts["one"], one);
    // Every kind counts as Asset: the two texts and the template.
    EXPECT_EQ(cache::LoadAllAsset<Asset>(kUsedOnce).size(), 3u);
    EXPECT_EQ(Open(), Names{});

    // From here on only the cache can answer, so a read from disk would show as an error or a
    // missing asset.
    IOUtil::DeleteFolder(SharedGlobalConstants::AssetLoadPath());
    EXPECT_EQ(cache::LoadAllAsset<TextAsset>(kUsedOnce), texts);
    EXPECT_TRUE(cache::LoadAsset<Template>(kUsedOnce, "Row"));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(AssetsTest, AssetsOfTwoKindsShareAName) {
    StoreBundle("both", {{AssetKind::Text, "it", ""}, {AssetKind::Template, "it", "{}"}});
    const auto text = cache::LoadAsset<TextAsset>("both", "it");
    EXPECT_TRUE(text && cache::LoadAsset<Template>("both", "it"));
    // The template of the same name has not pushed the text out.
    EXPECT_EQ(cache::LoadAsset<TextAsset>("both", "it"), text);
    EXPECT_EQ(TakeLog(), "");

    // A second asset of the same name and kind is logged but replaces the first; null is logged
    // and replaces nothing.
    cache::CacheAsset("both", "it", std::make_shared<TextAsset>("later"));
    cache::CacheAsset("both", "it", nullptr);
    EXPECT_EQ(cache::LoadAsset<TextAsset>("both", "it")->Bytes(), "later");
    EXPECT_EQ(TakeLog(),
              "error: Bundle <both> Contain Repeat Asset : <it>\nerror: Bundle <both> Contain No Asset : <it>\n");
}

TEST_F(AssetsTest, AllAssetsArriveTogetherAndTheirBundleIsClosed) {
    const auto note = [&](const AssetList<TextAsset>& all) {
        for (const auto& text : all) answers_.push_back(text->Name());
    };
    // All texts are handed over in one call and the bundle is closed afterwards. The second
    // request is answered from the cache, within the call.
    cache::LoadAllAssetAsync<TextAsset>("base", note);
    EXPECT_EQ(answers_, Names{});
    player_.Frames(2);
    EXPECT_EQ(Open(), Names{});
    cache::LoadAllAssetAsync<TextAsset>("base", note);
    EXPECT_EQ(answers_, (Names{"one", "two", "one", "two"}));
}

TEST_F(AssetsTest, WhatIsNotKeptIsReadAgainAfterAClearOrAnUnload) {
    for (const auto* name : {"base", kKept}) {
        cache::LoadAllAsset<TextAsset>(name);
        // The files change after they were cached, so the old text means memory and "changed"
        // means disk.
        Store(name, "changed");
    }
    cache::Clear();
    EXPECT_EQ(cache::LoadAllAsset<TextAsset>("base").at("one")->Bytes(), "changed");
    EXPECT_EQ(One(kKept), kKept);

    Store("base", "changed again");
    // Drops the assets of a single bundle, as Clear did for those not kept.
    cache::UnLoad("base");
    EXPECT_EQ(One("base"), "changed again");
}

TEST_F(AssetsTest, WhatWasOnItsWayDuringAResetIsHandedOverButNotCached) {
    AskForOne("base");
    // The request has opened the old file already, so it is answered with "base". Were that answer
    // cached after the reset, the next request would miss the update.
    Store("base", "updated");
    cache::Reset();
    player_.Frames(2);
    EXPECT_EQ(answers_, Names{"base"});
    EXPECT_EQ(One("base"), "updated");
}

TEST_F(AssetsTest, TheLoadOfASceneIsToldWhenItBeginsAndAfterItsEnd) {
    StoreBundle("scenes", {{AssetKind::Scene, "City", R"([{"name": "Gate"}])"}});
    const auto note = [&](const auto& load) {
        // The handler gets the same kind of object both times and has to ask it how far it is.
        answers_.push_back(load->Failed() ? "failed" : load->Done() ? "done" : "begun");
    };
    const auto old = Node::Create("Old");
    cache::LoadSceneAsync("missing", "City", false, note);
    player_.Frames(6);
    // A load that fails leaves the present scene alone.
    EXPECT_TRUE(old);

    cache::LoadSceneAsync("scenes", "City", false, note);
    // A clear in the middle of the load does not disturb it.
    cache::Clear();
    player_.Frames(6);
    EXPECT_EQ(answers_, (Names{"begun", "failed", "begun", "done"}));
    EXPECT_FALSE(old);

    const auto gate = FindActive("Gate");
    // True adds the scene to the present one, so the first gate lives; false replaces everything,
    // and another gate is found under the name.
    cache::LoadScene("scenes", "City", true);
    EXPECT_TRUE(gate);
    cache::LoadScene("scenes", "City", false);
    EXPECT_TRUE(!gate && FindActive("Gate"));
}

// --- The pool -------------------------------------------------------------------------------------------------------

TEST_F(AssetsTest, ReleasedInstancesAreHandedOutAgainTheLastFirst) {
    const auto first = pool_.Load("base", "Row"), second = pool_.Load("base", "Row"), dead = pool_.Load("base", "Row");
    // Changed on purpose: an instance handed out again has to be back at scale 1.
    second->SetLocalScale(3);
    for (const auto& instance : {first, second, dead}) pool_.Release(instance);
    EXPECT_FALSE(first->ActiveSelf());
    // Parked instances must outlast a change of scene; one that is handed out must not, as checked
    // below.
    EXPECT_TRUE(first->SurvivesScenes());
    Destroy(dead);

    const auto parent = Node::Create("List");
    // The one released last was destroyed while parked, so the pool passes over it to the second.
    EXPECT_EQ(pool_.Load("base", "Row", parent), second);
    EXPECT_TRUE(second->Active());
    EXPECT_EQ(second->Parent(), parent);
    EXPECT_EQ(second->LocalScale().x, 1);

    Ref<Node> handed;
    pool_.LoadAsync("base", "Row", [&](Ref<Node> instance) { handed = instance; });
    // A parked instance needs no loading, so the answer comes within the call.
    EXPECT_EQ(handed, first);
    EXPECT_FALSE(first->SurvivesScenes());
    EXPECT_FALSE(pool_.Get("base", "Row"));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(AssetsTest, WrongReleasesAreLogged) {
    const auto row = pool_.Load("base", "Row"), stranger = Node::Create("Stranger");
    // The second release of the row and the stranger are logged, and the stranger is destroyed.
    // Null is ignored without a word.
    for (const auto& node : {row, row, stranger, Ref<Node>()}) pool_.Release(node);
    EXPECT_EQ(TakeLog(), "error: Repeat Release SceneObject : Row\nerror: SceneObject Not In Pool : Stranger\n");
    EXPECT_FALSE(stranger);
    // Had the repeated release been parked too, two callers could get the same node.
    EXPECT_EQ(pool_.GetPoolList("base", "Row").size(), 1u);
}

TEST_F(AssetsTest, AnInstanceWhoseParentIsGoneMeanwhileIsParked) {
    const auto parent = Node::Create("List");
    const auto note = [&](Ref<Node> row) { answers_.push_back(row ? row->Path() : "none"); };
    pool_.LoadAsync("base", "Row", note, parent);
    pool_.LoadAsync("base", "Row", note);
    pool_.LoadAsync("base", "Missing", note);
    // Happens while the first request is on its way. Its caller gets none, and the instance made
    // for it waits in the pool instead of being lost.
    Destroy(parent);
    player_.Frames(2);
    EXPECT_EQ(answers_, (Names{"none", "Row", "none"}));
    EXPECT_TRUE(pool_.Get("base", "Row"));
}

/// A row that holds a pooled icon, and gives it back as it ends.
class IconHolder final : public Component {
public:
    Ref<Node> icon;
    void OnDestroyed() override { AssetPoolManager::Instance().Release(icon); }
};

// Clearing destroys the parked row, whose IconHolder then releases the icon into the pool that is
// being cleared. The icon has to go too, or it would keep base open.
TEST_F(AssetsTest, AClearLeavesOnlyParkedInstancesOfKeptBundles) {
    const auto kept = pool_.Load(kKept, "Row"), out = pool_.Load(kKept, "Row");
    const auto row = pool_.Load("top", "Row"), icon = pool_.Load("base", "Row");
    row->Add<IconHolder>()->icon = icon;
    pool_.Release(kept);
    pool_.Release(row);
    pool_.Clear();
    EXPECT_FALSE(row || icon);
    EXPECT_EQ(Open(), Names{kKept});
    // It was in use during the clear, so it is destroyed on its return although its bundle is
    // kept.
    pool_.Release(out);
    EXPECT_FALSE(out);
    EXPECT_TRUE(kept && pool_.Get(kKept, "Row") == kept);
}

TEST_F(AssetsTest, ThePoolBeginsAfreshOnceWhenThatWasAllowed) {
    // True permits one fresh start, which the next Init makes: the parked row is gone and the
    // changed file is read. The second pair of calls below changes nothing, so "too late" is never
    // seen.
    pool_.Init(true);
    const auto row = pool_.Load(kKept, "Row");
    pool_.Release(row);
    Store(kKept, "updated");
    pool_.Init(false);
    EXPECT_FALSE(row);
    EXPECT_EQ(One(kKept), "updated");

    Store(kKept, "too late");
    pool_.Init(true);
    pool_.Init(false);
    EXPECT_EQ(One(kKept), "updated");
}

// --- Keeping and preloading -----------------------------------------------------------------------------------------

TEST_F(AssetsTest, BundlesAreKeptByNameByFamilyOrForTheTeams) {
    // Stands in for the game's own answer about teams, so a name that fits no family is kept as
    // well.
    teamNeedsBundle.Set([](std::string_view bundle) { return bundle == "cards/hero.bundle"; });
    for (const auto* name : {"scenes/loading.bundle", "uiprefab/task.bundle", "atlas/09_battle/fight 001.bundle",
                             "texture/advert/ui_pic_7.bundle", "cards/hero.bundle"})
        EXPECT_TRUE(AssetPreLoadUtil::CheckBundleKeep(name)) << name;
    // Near misses: a name without the blank before its number, and a family name that does not
    // stand at the beginning.
    for (const auto* name : {"config.bundle", "atlas/09_battle/fight001.bundle", "x/commonui/a.bundle", kUsedOnce})
        EXPECT_FALSE(AssetPreLoadUtil::CheckBundleKeep(name)) << name;
}

TEST_F(AssetsTest, ThePreloadTakesFiveEntriesInAFrameAndAlwaysEnds) {
    std::vector<float> told;
    const auto note = [&](float progress) { told.push_back(progress); };
    // 24 calls name 12 bundles twice each; a repeated name counts once, so the progress is told in
    // twelfths.
    for (int i = 0; i < 24; ++i) AssetPreLoadUtil::AddPreLoad(fmt::format("missing{}", i / 2));
    AssetPreLoadUtil::Load(note);
    // The first five are taken within the call. Missing bundles count as done, or the end would
    // not be reached.
    EXPECT_EQ(told, std::vector{5 / 12.f});
    player_.Frames(2);
    EXPECT_EQ(told, (std::vector{5 / 12.f, 10 / 12.f, 1.f}));

    told.clear();
    AssetPreLoadUtil::Load(note);
    player_.Frames(2);
    // With nothing to load, the end is still told, exactly once.
    EXPECT_EQ(told, std::vector{1.f});
}

TEST_F(AssetsTest, TheListsAreLoadedInTheirOrderAndLateEntriesWait) {
    StoreBundle("pictures", {{AssetKind::Sprite, "dot", R"({"texture": "white"})"}});
    Names opened;
    storedFileOfBundle.Set([&](std::string_view name) { return opened.emplace_back(name); });
    // Creat takes the name of the asset first and the bundle second, the other way round from the
    // loading calls.
    AssetPreLoadUtil::AddPreLoadAsset(AssetInfo::Creat("one", "middle"));
    AssetPreLoadUtil::AddPreLoadTemplate(AssetInfo::Creat("Row", kKept));
    AssetPreLoadUtil::AddPreLoadSprite("pictures");
    AssetPreLoadUtil::AddPreLoad("base");
    // Added during the load, top is left for the next call of Load.
    AssetPreLoadUtil::Load([](float) { AssetPreLoadUtil::AddPreLoad("top"); });
    player_.Frames(2);
    // Bundles go first, then sprites, templates and assets, whatever the order in which they were
    // added.
    EXPECT_EQ(opened, (Names{"base", "pictures", kKept, "middle"}));
    // The results lie in different places: asset and sprite in the cache, the template as an
    // instance parked in the pool.
    EXPECT_TRUE(cache::GetAsset("middle", "one") && cache::GetAsset("pictures", "dot") && pool_.Get(kKept, "Row"));

    AssetPreLoadUtil::Load({});
    EXPECT_EQ(opened.back(), "top");
}

TEST_F(AssetsTest, TheBundlesOfABattleAreKeptUntilOneDoesNotNeedThem) {
    // Without needs between the bundles, only those that are named are opened.
    StoreManifest("{}");
    const auto fight = [&](const Names& bundles) {
        DynamicAssetPreLoadUtil::BeginBattleBundles();
        for (const auto& name : bundles) DynamicAssetPreLoadUtil::AddBundle(name);
        DynamicAssetPreLoadUtil::EndBattleBundles();
        pool_.Clear();
        // Taken before the load, so it shows what the last battle has left over and not what this
        // one adds.
        const auto survivors = Open();
        AssetPreLoadUtil::Load({});
        return survivors;
    };
    cache::Load("base");
    // Base was open already and is needed, so it stays; middle is opened only by the load that
    // follows.
    EXPECT_EQ(fight({"base", "middle"}), Names{"base"});
    // The second battle does not name base, which ends its keeping.
    EXPECT_EQ(fight({"middle", "top"}), Names{"middle"});
    pool_.Clear();
    EXPECT_EQ(Open(), (Names{"middle", "top"}));
}

} // namespace
} // namespace game
