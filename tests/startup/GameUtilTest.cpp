/*
 * Sends the game back to the login or through a restart and checks what is called, in which order,
 * and what survives. The fixture fills the ports with actions that each add a word to one string,
 * so a whole sequence is compared at once. Nodes, data and bundles made beforehand show by their
 * absence or new content that the old game is gone.
 */
#include "GameTest.h"
#include "engine/assets/TextAsset.h"
#include "engine/motion/Tween.h"
#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/DataModel.h"
#include "framework/base/SchedulerManager.h"
#include "net/login/LoginDataManager.h"
#include "startup/GameUtil.h"
#include "startup/StartupPorts.h"
#include "startup/boot/Apploader.h"
#include "startup/scenes/GameSceneManager.h"
#include "startup/scenes/LoginSceneLoader.h"

namespace game {
namespace {

// Data of a player: the gold set before the way back to the login must read 0 after it.
struct Purse final : DataModel<Purse> {
    int gold = 0;
};

class GameUtilTest : public GameTest {
protected:
    GameUtilTest() {
        using namespace GameUtil::ports;
        InstallContent();
        releasePlayer.Set(Note("player"));
        forgetPages.Set(Note("pages"));
        // Whoever fills this port has to call done itself. Here a tween does so after the given
        // seconds, and the restart goes on only then.
        fadeToBlack.Set([this](float seconds, Action done) {
            calls_ += "fade ";
            Sequence().Interval(seconds).OnComplete(std::move(done));
        });
        startupPorts::releaseRepeatBattle.Set(Note("repeats"));
        startupPorts::openLoginPage.Set(Note("login"));
    }
    Action Note(std::string call) {
        // The word is captured by value, because the action is run long after this call has
        // returned.
        return [this, call] { calls_ += call + " "; };
    }

    std::string calls_;
};

TEST_F(GameUtilTest, OnlyWhoEnteredTheGameGoesBackToTheLoginAndIsForgottenThere) {
    GameUtil::BackLoginScene();
    EXPECT_EQ(calls_, "");

    LoginDataManager::Instance().SetEnterGame(true);
    Purse::Instance().gold = 5;
    GameUtil::BackLoginScene();
    player_.WaitUntil("the login", [&] { return calls_.ends_with("login "); });
    EXPECT_EQ(calls_, "player pages repeats login ");
    EXPECT_EQ(Purse::Instance().gold, 0);
    EXPECT_FALSE(LoginDataManager::Instance().EnterGame());
    EXPECT_EQ(GameSceneManager::Instance().CurrentScene, SceneType::LOGIN);
    EXPECT_TRUE(AssetBundleLoadManager::CheckBundleLoad("material/sprites-default.bundle"));
    EXPECT_EQ(TakeLog(), "") << "kept bundles that the content doesn't have are not asked for";
}

TEST_F(GameUtilTest, ARestartLeavesNothingOfTheGameBefore) {
    const auto city = Node::Create("City"), parked = Node::Create("Spark");
    AssetPoolManager::Instance().Load(parked, "sparks.bundle", "Spark");
    AssetPoolManager::Instance().Release(parked);
    const auto heartBeat = SchedulerManager::Instance().WaitTime(0, 0, 0, true, [] {});

    // The restart works in stages spread over frames: first the fade, then the release of the
    // player by the time the old scene ends, and the pages a moment later. The string is checked
    // after each stage, so a step that comes too early is noticed as well as one that is missing.
    GameUtil::Restart();
    EXPECT_EQ(calls_, "");
    player_.Wait(0.3);
    EXPECT_EQ(calls_, "fade ");

    player_.WaitUntil("the end of the old scene", [&] { return !city; });
    EXPECT_EQ(calls_, "fade player ");
    EXPECT_FALSE(heartBeat);
    EXPECT_FALSE(parked);
    player_.Frames();
    EXPECT_EQ(calls_, "fade player pages ");
}

TEST_F(GameUtilTest, AfterARestartEvenTheKeptBundlesAreThoseOfTheUpdate) {
    constexpr auto kKept = "commonui/words.bundle";
    const auto load = [&](const char* edition) {
        // Both editions are stored under the same bundle name. The second load gives "new" only if
        // the restart has dropped the bundle from memory, since otherwise the loaded one would
        // answer again.
        StoreBundle(kKept, {{AssetKind::Text, "Word", edition}});
        Node::Create("Apploader")->Add<Apploader>();
        player_.Frames();
        return std::string(AssetLoadManager::LoadAsset<TextAsset>(kKept, "Word")->Bytes());
    };
    ASSERT_EQ(load("old"), "old");
    GameUtil::RestartFinal();
    player_.Frames(10);
    EXPECT_EQ(load("new"), "new");
}

TEST_F(GameUtilTest, ARestartInTheMiddleOfASwitchEndsAtTheLogo) {
    auto& scenes = GameSceneManager::Instance();
    scenes.Load(std::make_shared<LoginSceneLoader>());
    // The restart must fall into a switch that is already under way, or there would be nothing to
    // overtake.
    player_.WaitUntil("the loading scene", [&] { return scenes.SceneUnderWay(); });
    GameUtil::RestartFinal();
    player_.WaitUntil("its arrival", [&] { return !scenes.SceneUnderWay(); });
    // The extra frames give anything left of the overtaken switch time to show itself before the
    // check.
    player_.Frames(10);
    EXPECT_TRUE(player_.Sees("Logo"));
    EXPECT_FALSE(player_.Sees("LoadingUI"));
}

} // namespace
} // namespace game
