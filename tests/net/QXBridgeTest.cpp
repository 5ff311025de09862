/*
 * Drives the bridge between the game and a platform SDK in two settings: with QXEditor, and with
 * QXAndroid talking to a recorder in place of the host. The fixture writes events and callbacks
 * into one list, so that a test can compare their order. Calls from the host go in by method name,
 * and frames are run before their effects are checked.
 */
#include "engine/device/HostActivity.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "net/platform/QXBridge.h"
#include "tables/TableTest.h"
#include "tables/shop/Mall.h"

namespace game {
namespace {

using Texts = std::vector<std::string>;

class QXBridgeTest : public GameTest {
protected:
    QXBridgeTest() {
        auto& bus = EventManager::Instance();
        bus.RegisterEventMsg(SharedEventMsg::MgrToSDK_LOGON, this,
                             [this](const Event& e) { heard_.push_back("on " + e.Data<QX_User>().accountId); });
        bus.RegisterEventMsg(SharedEventMsg::MgrToSDK_LOGOFF, this, [this](const Event&) { heard_.push_back("off"); });
        bus.RegisterEventMsg(SharedEventMsg::MgrToSDK_ONSDKPAYMASK, this,
                             [this](const Event& e) { heard_.push_back(e.Data<std::string>()); });
        backToLoginScene.Set([this] { heard_.push_back("scene"); });
        openPayMask.Set([this] { heard_.push_back("mask"); });
    }

    void OnAPhone() {
        host_->answers["getSdkInfo"] = "17";
        HostActivity::Get().SetHost(host_);
        bridge_.Init(std::make_unique<QXAndroid>());
    }

    QXBridge& bridge_ = QXBridge::Instance();
    std::shared_ptr<HostActivity::Recorder> host_ = std::make_shared<HostActivity::Recorder>();
    Texts heard_;
};

TEST_F(QXBridgeTest, TheStandInLogsOnWhoeverWasTyped) {
    bridge_.Init(std::make_unique<QXEditor>());
    EXPECT_EQ(bridge_.ChannelCode(), 300);
    // Nobody is logged on yet, so this call must leave no trace: "scene" and "off" stand in the
    // list once, from the later LogOut.
    bridge_.LogOut();
    QXEditor::SetAccountId(R"(a "quoted\ name)");
    bridge_.Logon();
    EXPECT_TRUE(bridge_.IsLogon());
    bridge_.LogOut();
    EXPECT_FALSE(bridge_.IsLogon());
    EXPECT_EQ(heard_, (Texts{R"(on a "quoted\ name)", "scene", "off"}));
}

TEST_F(QXBridgeTest, TheStandInEndsAPaymentAfterThreeSeconds) {
    bridge_.Init(std::make_unique<QXEditor>());
    bridge_.Pay("gems_60", 0.99f, "60 gems");
    player_.Wait(2.9);
    EXPECT_EQ(heard_, (Texts{"mask", "1;2.99;QXEditor can not use Pay function!"}));
    // 2.9 and 0.2 seconds make 3.1, just past the three after which the closing "0;0" is due.
    player_.Wait(0.2);
    EXPECT_EQ(heard_.back(), "0;0");
    EXPECT_EQ(heard_.size(), 3);
}

TEST_F(QXBridgeTest, TheHostCallsBackByNameAndWhatItSaysStaysOutOfTheLog) {
    OnAPhone();
    EXPECT_EQ(bridge_.ChannelCode(), 17);
    // An unclosed brace, an absent account, an account that is a number and a list instead of an
    // object: none of them may log anyone on.
    for (const char* malformed : {R"({"accountId": "ann", "accessToken": "secret")", R"({"accessToken": "secret"})",
                                  R"({"accountId": 5, "accessToken": "secret"})", R"(["secret"])"})
        HostActivity::CallBack("OnLogon", malformed);
    HostActivity::CallBack("Exit");
    HostActivity::CallBack("SetSdkInfo", "twelve");
    player_.Frames();
    EXPECT_FALSE(bridge_.IsLogon());
    EXPECT_FALSE(engine_.Quitting());
    // The answer "twelve" is no number, so the earlier 17 gives way to 0.
    EXPECT_EQ(bridge_.ChannelCode(), 0);

    HostActivity::CallBack("OnLogon", R"({"accountId": "ann", "accessToken": "secret"})");
    player_.Frames();
    EXPECT_EQ(heard_, Texts{"on ann"});
    EXPECT_EQ(bridge_.User()->accessToken, "secret");
    // Log and printed user are searched together, after both the malformed and the good logons,
    // since either could give the token away.
    EXPECT_EQ((TakeLog() + bridge_.User()->ToString()).find("secret"), std::string::npos);
}

TEST_F(QXBridgeTest, TheHostIsToldTheProductsOnOfferAndOnlyPackagesBehindHttps) {
    OnAPhone();
    Load<ShopingMallCSVData>({{{"ID", "1"}, {"ThirdId", "b"}, {"View", "true"}},
                              {{"ID", "2"}, {"ThirdId", "hidden"}},
                              {{"ID", "3"}, {"View", "true"}},
                              {{"ID", "4"}, {"ThirdId", "a"}, {"View", "true"}}});
    bridge_.InitSDK();
    // Row 2 isn't marked for view and row 3 has no ThirdId. The other two keep the order of the
    // table, "b" before "a".
    EXPECT_EQ(std::get<std::string>(host_->calls.back().arguments.at(0)), "b,a");

    for (const char* address : {"http://127.0.0.1/new", "file:///new", "market", ""})
        EXPECT_NE(bridge_.ReInstall(address), "");
    // The last call is still the one from InitSDK, which shows that no refused address got as far
    // as the host.
    EXPECT_EQ(host_->calls.back().method, "doInitSDK");
    EXPECT_EQ(bridge_.ReInstall("https://store.example/new"), "");
    EXPECT_EQ(host_->calls.back().method, "doReInstall");
}

} // namespace
} // namespace game
