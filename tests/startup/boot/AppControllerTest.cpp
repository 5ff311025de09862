/*
 * Drives the controller of the running application through idle time, touches and posted events. A
 * recording host takes the brightness calls and recorded prompts take toasts and boxes, so the
 * tests read reactions from these two. Whether the player is logged on and has entered the game
 * decides how a lost connection is shown.
 */
#include "GameTest.h"
#include "RecordedPrompts.h"
#include "engine/assets/Scenes.h"
#include "engine/device/HostActivity.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "startup/boot/AppController.h"

namespace game {
namespace {

class AppControllerTest : public GameTest {
protected:
    AppControllerTest() {
        // The host is set before the first use of the controller, so that no call it makes is
        // missed.
        HostActivity::Get().SetHost(host_);
        AppController::Instance();
    }

    /// "d" for each time the screen was dimmed, "b" when it became bright again.
    std::string Brightness() const {
        // A negative value gives the brightness back to the system and counts as bright; other
        // values count as dimmed. Repeated calls each leave a letter, so needless ones are noticed
        // too.
        std::string changes;
        for (const auto& [method, arguments] : host_->calls)
            if (method == "setBrightness") changes += std::get<float>(arguments.at(0)) < 0 ? "b" : "d";
        return changes;
    }
    void Idle(int seconds) {
        // Eight steps of an eighth of a second make a second exactly, without rounding errors over
        // minutes.
        for (int i = 0; i < seconds * 8; ++i) engine_.Step(0.125);
    }
    void Touch() {
        player_.Down(Vec2{1, 1});
        player_.Up();
        player_.Frames(2);
    }
    static void Post(std::string_view event) { EventManagerEx::Instance().PostNotification(event); }

    std::shared_ptr<HostActivity::Recorder> host_ = std::make_shared<HostActivity::Recorder>();
    RecordedPrompts prompts_;
};

TEST_F(AppControllerTest, TheScreenDimsAfterThreeMinutesOfTheGameWithoutATouch) {
    Idle(179);
    // The touch starts the count anew, so 179 seconds on each side of it stay below 180. The next
    // ten pass with time standing still and don't count. At scale 100 ten seconds are 1000 of the
    // game, which is enough.
    Touch();
    Idle(179);
    engine_.SetTimeScale(0);
    Idle(10);
    EXPECT_EQ(Brightness(), "");
    engine_.SetTimeScale(100);
    Idle(10);
    EXPECT_EQ(Brightness(), "d");
    Touch();
    EXPECT_EQ(Brightness(), "db");

    // Two seconds are 200 of the game and dim the screen again. Coming back from the pause
    // brightens it, and the 100 that follow are too few for another "d".
    Idle(2);
    engine_.SetPaused(true);
    engine_.SetPaused(false);
    Idle(1);
    EXPECT_EQ(Brightness(), "dbdb");
}

TEST_F(AppControllerTest, TheOneOfARestartedFirstSceneStartsNothingTwice) {
    const Ref first = AppController::Instance();
    engine_.SetTimeScale(2);
    // Loading the first scene again must neither replace the controller nor reset the time scale.
    // One toast for each event shows that its handlers are not registered a second time.
    Scenes::Get().Load(0);
    EXPECT_EQ(&AppController::Instance(), first.Get());
    EXPECT_EQ(engine_.TimeScale(), 2);
    Post(SharedEventMsg::Mgr_HTTP_CONNECT_FAIL);
    Post(SharedEventMsg::Mgr_HTTP_SERVER_FAIL);
    EXPECT_EQ(prompts_.toasts, (std::vector<std::string>{"#HTTP_CONNECT_FAIL#", "#HTTP_SERVER_FAIL#"}));
}

TEST_F(AppControllerTest, ALostServerIsAToastAtTheLoginAndAQuestionInTheGame) {
    prompts_.masked = true;
    Post(SharedEventMsg::Mgr_SOCKET_SERVER_FAIL);
    EXPECT_FALSE(prompts_.masked);
    EXPECT_EQ(prompts_.toasts, std::vector<std::string>{"#HTTP_CONNECT_FAIL#"});
    EXPECT_TRUE(prompts_.boxes.empty());

    QXBridge::Instance().OnLogon(R"({"accountId": "wren", "accessToken": "t"})");
    LoginDataManager::Instance().SetEnterGame(true);
    Post(SharedEventMsg::Mgr_SOCKET_SERVER_FAIL);
    ASSERT_EQ(prompts_.boxes.size(), 1);
    EXPECT_EQ(prompts_.boxes[0].text, "#GAME_RECONNECT_FAIL#");
    prompts_.boxes[0].cancel();
    EXPECT_FALSE(QXBridge::Instance().IsLogon());
}

TEST_F(AppControllerTest, WhoLoggedInElsewhereCanOnlyLogOut) {
    QXBridge::Instance().OnLogon(R"({"accountId": "wren", "accessToken": "t"})");
    Post(SharedEventMsg::LOGIN_REPEAT);
    ASSERT_EQ(prompts_.boxes.size(), 1);
    // An empty cancel action means that the box offers no second choice.
    EXPECT_FALSE(prompts_.boxes[0].cancel);
    prompts_.boxes[0].confirm();
    EXPECT_FALSE(QXBridge::Instance().IsLogon());
}

} // namespace
} // namespace game
