/*
 * Takes the whole client from its first start to the city and disturbs it on the way: a damaged
 * bundle, a restart in a fight, failing web requests and a game server that goes away. The tour
 * plays the usual stretches and reports its stations, while the tests tap by hand where something
 * unusual happens. Web replies are altered through Tamper, and an empty argument brings the normal
 * replies back before the next attempt. The error log is read at the end of several tests to show
 * that nothing else went wrong.
 */
#include "PlayFight.h"
#include "ServerTest.h"
#include "app/Client.h"
#include "app/Tour.h"
#include "engine/base/Text.h"
#include "framework/assets/AssetFolders.h"
#include "net/NetworkManager.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"
#include "startup/GameUtil.h"
#include "startup/update/UpdateResTool.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

/// The whole client on a device that has never run it, with a server that hosts what the build has packed.
class WayToTheCityTest : public ServerTest {
protected:
    WayToTheCityTest() : ServerTest({.resources = files::Packaged().parent_path() / "host"}) { app::StartClient(); }

    void GoToTheCity() {
        tour_.Update();
        tour_.LogOn("ann");
        tour_.EnterCity();
    }
    /// Waits for the text of this key, and for a screen that takes taps again.
    void ExpectToRead(std::string_view key) {
        tour_.UntilSeen(Saying(LocalizationManager::GetLocalString(key)));
        EXPECT_FALSE(player_.Sees("Page_NetMask"));
        player_.Look();
    }

    // Declared before the tour, whose callback writes to it, so it is built earlier and destroyed
    // later.
    std::string stations_;
    app::Tour tour_{[this](const std::string& station) { stations_ += station + " "; }};
};

TEST_F(WayToTheCityTest, AFlippedBitInAStoredBundleIsMended) {
    GoToTheCity();
    const auto file = AssetBundleLoadManager::FindBundleFile("config.bundle").value();
    const auto sound = files::Read(file);
    auto damaged = sound;
    // One bit in the middle changes and the length stays the same, so a check of the size alone
    // would not notice the damage.
    damaged[damaged.size() / 2] ^= 1;
    files::Write(file, damaged);

    GameUtil::RestartFinal();
    // Waiting for the file to vanish proves that the damaged copy was thrown away. Without it, the
    // wait for the notices alone would not tell when the bundle was replaced.
    Until([&] { return !files::Exists(file); });
    Until([&] { return player_.Sees("Page_Notice"); });
    // A plain comparison keeps a failure from printing two whole bundles.
    EXPECT_TRUE(files::Read(file) == sound);
    EXPECT_NE(TakeErrors().find("will be fetched again"), std::string::npos);
}

TEST_F(WayToTheCityTest, ItLeadsThereBackToTheLogInAndInAgainWithoutAnError) {
    tour_.Update();
    tour_.LogOn("ann");
    tour_.ChooseServer();
    tour_.EnterCity();
    // The callback puts a space after each name, hence the one at the end.
    EXPECT_EQ(stations_, "logo update notices log-in servers enter loading city ");
    EXPECT_TRUE(player_.Sees("guildimg"));

    tour_.LogOut();
    EXPECT_FALSE(player_.Sees("MainScene"));
    // No name is given this time, and the second request still carries "ann", so the client has
    // kept the account.
    tour_.LogOn({});
    tour_.EnterCity();
    // Exactly one, as a city left over from the first visit would add a second.
    EXPECT_EQ(player_.All("guildimg").size(), 1u);

    const auto logIns = server_.Game().Received<pb::ReqUserLogin>();
    ASSERT_EQ(logIns.size(), 2u);
    EXPECT_EQ(logIns[1].open_id(), "ann");
    // A login after a log-out is a fresh one and must not be marked as a reconnect.
    EXPECT_FALSE(logIns[1].reconn());
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(WayToTheCityTest, ARestartInAFightLeavesNothingToTheNextFight) {
    // A fight takes long frames, so on a busy machine ten seconds may be over before the server gets its turn.
    AllowErrors("Socket connect timeout");
    // Asks the server for the fight by a command and returns once the board says that it has
    // started. The second call would not get there if the restart had left the first fight behind.
    const auto begin = [] {
        pb::C2SNotifyGm command;
        command.set_gm("fight 3001");
        NetworkManager::Instance().Send(command);
        FightUntil([] { return Board().FightStart; });
    };
    GoToTheCity();
    begin();
    GameUtil::RestartFinal();
    tour_.Update();
    player_.Tap("Page_Notice/GO_Close"); // the platform keeps the player logged on
    tour_.EnterCity();
    begin();
    WinFight();
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(WayToTheCityTest, TheTourEndsAtTheStationThatIsAskedFor) {
    tour_.Play("notices");
    EXPECT_EQ(stations_, "logo update notices ");
}

TEST_F(WayToTheCityTest, TheMiniGameNeedsOnlyWhatThePackageCarries) {
    server_.Web().Tamper([](const server::WebRequest& request, server::WebReply& reply) {
        if (request.path.find("/res.") != std::string::npos) reply = {.status = 404}; // so it goes file by file
    });
    tour_.UntilSeen("UpdateDownloadTip");
    TakeLog(); // of the missing archive
    // Set before the tap that starts the download, because the wait below expects the mini game to
    // come up during it.
    FindActive<UpdateResTool>()->NeedUpdateBGGameSizeM = 0;
    player_.Tap("UpdateDownloadTip/Btn_Sure");
    tour_.UntilSeen("UpdateBGGame/Meadow");

    tour_.UntilSeen("Page_Notice");
    tour_.LogOn("ann");
    tour_.EnterCity();
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(WayToTheCityTest, EachStepThatFailsSaysSoAndCanBeTriedAgain) {
    auto& web = server_.Web();
    web.Tamper("/player/version", {.status = 503});
    tour_.UntilSeen("UpdateDownloadTip");
    // The tip must carry the status of the reply, here 503, and not just say that something
    // failed.
    EXPECT_NE(player_.Text("Txt_Tip").find("503"), std::string::npos);
    web.Tamper({});
    player_.Tap("UpdateDownloadTip/Btn_Sure");
    tour_.Update();

    // Waits until the message has gone again, so that the next failure cannot be mistaken for this
    // one.
    const auto fails = [&](const char* button) {
        player_.Tap(button);
        ExpectToRead("HTTP_CONNECT_FAIL");
        player_.WaitUntilGone(Saying(LocalizationManager::GetLocalString("HTTP_CONNECT_FAIL")));
    };
    player_.Tap("Page_Notice/GO_Close");
    player_.Tap("Ipt_Account");
    player_.Type("ann");
    // This failure lies in the content: the reply is a page of HTML where a server list is
    // expected.
    web.Tamper("/player/serverlist", {.body = "<html>"});
    fails("GO_EnterLogin");
    web.Tamper({});
    player_.Tap("GO_EnterLogin");
    tour_.UntilSeen("GO_EnterGamebtn");

    web.Tamper("/player/version", {.status = 503});
    player_.Look();
    player_.Tap("GO_EnterGamebtn");
    tour_.UntilSeen("Page_DialogTip");
    player_.Tap("Page_DialogTip/sure");
    web.Tamper("/player/host", {.status = 500});
    fails("GO_EnterGamebtn");
    web.Tamper({});
    tour_.EnterCity();
}

TEST_F(WayToTheCityTest, AServerThatStaysAwayLeadsFromTheCityBackToTheLogIn) {
    GoToTheCity();
    server_.Game().Stop();
    // Four attempts end with the same question. The fifth message is a different one, and its
    // button leads to the login.
    for (int retries = 0; retries < 4; ++retries) {
        ExpectToRead("GAME_RECONNECT_FAIL");
        player_.Tap("Page_DialogTip/sure");
    }
    ExpectToRead("GAME_NET_BAD");
    // The server comes back on the port it had before, so the address the client was given still
    // holds.
    server_.Game().Start(server_.Game().Port());
    player_.Tap("Page_DialogTip/sure");

    // The account is still logged on.
    tour_.UntilSeen("Page_Notice");
    player_.Tap("Page_Notice/GO_Close");
    tour_.UntilSeen("GO_EnterGamebtn");
    tour_.EnterCity();
}

} // namespace
} // namespace game
