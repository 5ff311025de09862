/*
 * Runs the whole client against a test server and checks what the player sees from the logo to the
 * login. The constructor sets up tables, net, startup and pages before it loads scene 0, so the
 * scene finds them in place. Both tests end in AwaitLogin, which also checks the scene type and
 * one localized text.
 */
#include "ServerTest.h"
#include "engine/assets/Scenes.h"
#include "net/ConnectNet.h"
#include "startup/ConnectStartup.h"
#include "startup/GameUtil.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/ConnectTables.h"
#include "tables/system/Localization.h"
#include "ui/ConnectPages.h"

namespace game {
namespace {

/// The whole client on a device that has never run it, and the resource host that the build has packed.
class StartTest : public ServerTest {
protected:
    StartTest() : ServerTest({.resources = files::Packaged().parent_path() / "host"}) {
        ConnectTables();
        ConnectNet();
        ConnectStartup();
        ConnectPages();
        Scenes::Get().Load(0);
    }

    void AwaitLogin() {
        // The loading screen has to be seen before its absence means anything, or the second wait
        // would pass before loading began.
        Until([&] { return player_.Sees("LoadingUI"); });
        Until([&] { return !player_.Sees("LoadingUI"); });
        EXPECT_TRUE(player_.Sees("Harbour"));
        EXPECT_EQ(GameSceneManager::Instance().CurrentScene, SceneType::LOGIN);
        EXPECT_EQ(LocalizationManager::GetLocalString("UI_OK"), "OK");
    }
};

TEST_F(StartTest, TheLogoLeadsToTheLoginWithoutAnErrorAndAgainAfterARestart) {
    player_.Wait(0.9);
    EXPECT_TRUE(player_.Sees("Logo"));
    player_.WaitForText("UpdateProgress", "Looking for a new version...");
    AwaitLogin();
    player_.Down(Vec2{100, 100});
    player_.WaitFor("ClickEffect");
    player_.Up();
    EXPECT_EQ(TakeLog(), "");

    GameUtil::RestartFinal();
    player_.WaitFor("Logo");
    AwaitLogin();
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StartTest, AServerThatComesLateIsWaitedForInTheDialog) {
    server_.Stop();
    Until([&] { return player_.Sees("Txt_Tip"); });
    // The server is up again before the button is tapped, so the new attempt finds it.
    server_.Start();
    player_.Tap("Btn_Sure");
    AwaitLogin();
}

} // namespace
} // namespace game
