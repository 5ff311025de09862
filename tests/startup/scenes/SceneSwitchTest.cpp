/*
 * Runs whole scene switches and checks the calls a loader gets, the loading screen and what is
 * left of the old scene. Each test begins a switch with a loader that notes its calls in a string,
 * waits for the arrival and compares the string. The usual order is init, go, arrive, loaded, and
 * a switch that is overtaken gets a release instead of the rest. Stored bundles with tiny scenes
 * keep the switches short, and a node named after its scene shows which one is there.
 */
#include "GameTest.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/EventManager.h"
#include "startup/GameUtil.h"
#include "startup/scenes/GameSceneManager.h"
#include "startup/scenes/HandBookSceneLoader.h"
#include "tables/TableTest.h"
#include "tables/shop/Mall.h"
#include "tables/system/Localization.h"
#include "tables/system/Resources.h"
#include "tables/system/Words.h"

namespace game {
namespace {

/// Leads to a scene with one node, which has its name, and notes what it is told.
struct NotingLoader final : SceneLoader {
    NotingLoader(const std::string& scene, eGameSceneType type) : SceneLoader(type, scene + ".bundle", scene) {}
    using SceneLoader::AddBundle;

    void Init() override { calls += "init "; }
    // The note is taken before the base begins its work, so nothing that this work sets off can
    // come ahead of it in the string.
    void Go() override { calls += "go ", SceneLoader::Go(); }
    void OnAllSceneLoaded() override {
        // The note comes before the hook, because the hook may throw or begin another switch, and
        // the arrival must be on record even then.
        calls += "arrive ";
        if (onArrival) onArrival();
    }
    void OnScreneLoaded() override { calls += "loaded "; }
    void Release() override { calls += "release "; }

    std::string calls;
    Action onArrival;
};

class SceneSwitchTest : public GameTest {
protected:
    SceneSwitchTest() {
        InstallContent();
        // The content of each bundle is a list with one node, for Hills [{"name": "Hills"}], so
        // finding an active node of that name proves that the scene is loaded.
        for (const std::string scene : {"Hills", "Shore"})
            StoreBundle(scene + ".bundle", {{AssetKind::Scene, scene, R"([{"name": ")" + scene + R"("}])"}});
    }

    static GameSceneManager& Manager() { return GameSceneManager::Instance(); }
    static std::shared_ptr<NotingLoader> Begin(const std::string& scene, eGameSceneType type = eGameSceneType::Battle) {
        // The test shares the loader with the manager and can therefore read its calls after the
        // switch is over.
        const auto loader = std::make_shared<NotingLoader>(scene, type);
        Manager().Load(loader);
        return loader;
    }
    void Await(const std::shared_ptr<NotingLoader>& loader) {
        // Searches the string instead of comparing it, since the city notes its arrival after
        // "loaded" and other scenes before it.
        player_.WaitUntil("the arrival", [&] { return loader->calls.find("arrive") != std::string::npos; });
    }
    template <class T>
    static Ref<T> Widget(std::string_view name) {
        // The search starts at the manager's own node, which reaches the widgets of the loading
        // screen even after it was hidden.
        return Manager().Owner().FindBelow(name)->Get<T>();
    }
    static bool Covered() { return static_cast<bool>(FindActive("LoadingUI")); }
};

TEST_F(SceneSwitchTest, TheBarRisesThroughThePreloadAndTheSceneUntilTheArrival) {
    // The tip names its text by an ID, which the localization turns into "Look out". Its levels
    // 3_5 include the player's 4, so it may be shown.
    Load<LocalizationCSVData>({{{"ID", "TIP"}, {"LocalTxt", "Look out"}}});
    Load<TipsCSVData>({{{"ID", "1"}, {"Text", "TIP"}, {"Level", "3_5"}}});
    playerLevel.Set([] { return 4; });
    const auto old = Node::Create("Old");
    const auto loader = Begin("Hills");
    for (int i = 0; i < 10; ++i) {
        StoreBundle(Format("{0}.bundle", i), {});
        loader->AddBundle(Format("{0}.bundle", i), "", PreloadKind::NONE);
    }
    // On arrival the new scene already stands, but the screen still covers it, so a loader can
    // prepare things unseen.
    loader->onArrival = [] { EXPECT_TRUE(FindActive("Hills") && Covered()); };

    player_.WaitForText("Info", "Loading... 0%");
    EXPECT_EQ(player_.Text("PlayerInfo"), "Look out");
    player_.WaitForText("Info", "Loading... 45%");
    EXPECT_FALSE(old);
    EXPECT_FLOAT_EQ(Widget<Image>("Slider")->Fill(), 0.45f);
    player_.WaitForText("Info", "Loading... 90%");
    Await(loader);
    EXPECT_EQ(loader->calls, "init go arrive loaded ");
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(AssetBundleLoadManager::CheckBundleLoad("9.bundle"));
    EXPECT_EQ(TakeLog(), "");

    // The percentage is cut, not rounded: 0.899 is shown as 89%. Progress that is reported after
    // the arrival still moves the text, but must not cause a second arrival.
    Manager().OnLoadBundleProgress(0.899f);
    EXPECT_EQ(Widget<Text>("Info")->GetText(), "Loading... 89%");
    Manager().OnLoadBundleProgress(1);
    EXPECT_EQ(loader->calls, "init go arrive loaded ") << "one arrival for each switch";
}

TEST_F(SceneSwitchTest, PicturesTakeTurnsAndEverySwitchButTheFirstEmptiesThePool) {
    const auto parked = Node::Create("Spark");
    AssetPoolManager::Instance().Load(parked, "sparks.bundle", "Spark");
    AssetPoolManager::Instance().Release(parked);
    int pagesForgotten = 0;
    GameUtil::ports::forgetPages.Set([&] { ++pagesForgotten; });

    // Two pictures alternate, so the third switch shows the first again. The parked node must
    // survive the first switch and be gone from the second on, while the pages are forgotten each
    // time.
    for (const int picture : {1, 2, 1}) {
        Await(Begin("Hills"));
        EXPECT_EQ(Widget<RawImage>("mBackGround")->GetTexture()->Name(), Format("UI_Loading_Sprite_{0}", picture));
        EXPECT_EQ(static_cast<bool>(parked), pagesForgotten == 1);
    }
    EXPECT_EQ(pagesForgotten, 3);
}

TEST_F(SceneSwitchTest, ASwitchThatIsOvertakenAtAnyMomentLeavesTheFieldToTheNewOne) {
    bool arrived = false;
    // Each round lets the first switch run one frame longer before the second overtakes it, and
    // the last round is the one in which the first had already arrived. So the interruption falls
    // on each stage in between.
    for (int frames = 0; !arrived; ++frames) {
        const auto first = Begin("Hills", eGameSceneType::MainCity);
        // The condition counts its own calls: with 2 it is false twice and true the third time,
        // with 0 true at once.
        player_.WaitUntil("the moment", [left = frames]() mutable { return left-- == 0; });
        const auto before = first->calls;
        arrived = before.find("arrive") != std::string::npos;
        const auto second = Begin("Shore");
        Await(second);
        player_.Frames(10);
        // The overtaken loader may get its release and nothing else, even in the ten frames after
        // the second has arrived.
        ASSERT_EQ(first->calls, before + "release ") << frames;
        ASSERT_EQ(second->calls, "init go arrive loaded ") << frames;
        ASSERT_TRUE(FindActive("Shore") && !FindActive("Hills") && !Covered()) << frames;
    }
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(SceneSwitchTest, AnArrivalMayLeadOnAtOnce) {
    std::shared_ptr<NotingLoader> next;
    // The second switch begins inside the arrival call of the first, while the manager is still
    // busy with it. The loading screen has to stay for the second one.
    Begin("Hills")->onArrival = [&] { next = Begin("Shore"); };
    player_.WaitUntil("the next switch", [&] { return next != nullptr; });
    EXPECT_TRUE(Covered());
    Await(next);
}

// For the city the manager notes "loaded" first and leaves the screen in place; lifting it is up
// to the city.
TEST_F(SceneSwitchTest, TheCityArrivesAFrameLaterAndLiftsTheScreenItself) {
    const auto loader = Begin("Hills", eGameSceneType::MainCity);
    Await(loader);
    EXPECT_EQ(loader->calls, "init go loaded arrive ");
    EXPECT_TRUE(Covered());
}

TEST_F(SceneSwitchTest, WithoutALoaderItOnlyClears) {
    const auto loader = Begin("Hills");
    player_.WaitFor("LoadingUI");
    std::string calls;
    EventManager::Instance().RegisterEventMsg("NEWS", this, [&](const Event&) { calls += "news "; });
    // The tween would need 100 seconds, so its word shows that clearing completes running tweens
    // at once. The event handler is dropped by then, which is why "news " is absent.
    Sequence().Interval(100).OnComplete([&] { calls += "tween "; });

    Manager().Load(nullptr);
    EventManager::Instance().PostNotification("NEWS");
    player_.WaitUntil("the loading scene", [] { return !Manager().SceneUnderWay(); });
    player_.Frames(5);
    EXPECT_EQ(calls, "tween ");
    // There is no "go ": the switch was given up before the loader got that far.
    EXPECT_EQ(loader->calls, "init release ");
    EXPECT_FALSE(Covered());
}

TEST_F(SceneSwitchTest, NothingThatIsMissingOrThrowsLeavesThePlayerBehindTheScreen) {
    // Four things go wrong in one switch: an empty picture bundle, a scene that doesn't exist, a
    // template without a resource row and an arrival that throws. The screen must be lifted all
    // the same.
    StoreBundle("texture/loading/ui_loading_sprite_1.bundle", {});
    const auto loader = Begin("Nowhere");
    loader->AddBundle("rows.bundle", "Row", PreloadKind::TEMPLATE);
    EXPECT_EQ(TakeLog(), "error: ResourcesCSVDataInfo Not Found : <rows.bundle> <Row>\n");
    loader->onArrival = [] { throw std::runtime_error("no page"); };
    Await(loader);
    EXPECT_FALSE(Covered());
}

TEST_F(SceneSwitchTest, APreloadedTemplateWaitsInThePool) {
    const auto loader = Begin("Hills");
    // The row has to be there before the bundle is added, since the template is looked up right
    // away and a missing row is logged as an error.
    Load<ResourcesCSVData>({{{"asset_name", "HandBookSceneLoader"}, {"assetbundle_name", "uiprefab/handbook.bundle"}}});
    loader->AddBundle("uiprefab/handbook.bundle", "HandBookSceneLoader", PreloadKind::TEMPLATE);
    Await(loader);
    const auto parked = AssetPoolManager::Instance().GetPoolList("uiprefab/handbook.bundle", "HandBookSceneLoader");
    ASSERT_EQ(parked.size(), 1);

    const auto viewer = HandBookSceneLoader::Load();
    // The viewer hangs below the very node that was parked, so the preloaded one was used and no
    // second one made.
    EXPECT_EQ(viewer->Root()->Parent(), parked.front());
    viewer->SceneCamera()->SetTarget(std::make_shared<RenderTarget>(8, 8));
    viewer->Release();
    // Both must be false: the release lets go of the render target and switches the viewer off.
    EXPECT_FALSE(viewer->SceneCamera()->Target() || viewer->Owner().Active());
}

} // namespace
} // namespace game
