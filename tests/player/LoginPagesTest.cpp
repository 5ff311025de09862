/*
 * Takes a client from the notice board over the account and the server list to the queue and into
 * the game, against a local web and game server. The Reach helpers build on one another, each
 * going one page further, and Tamper and On replace what the servers answer, so that a test can
 * refuse, delay or garble a reply. Until and UntilSeen let the client run until an answer has had
 * its effect. The second fixture covers the notices: folding, swiping through banners, and keeping
 * their pictures on disk.
 */
#include <algorithm>
#include <future>
#include <nlohmann/json.hpp>

#include "ServerTest.h"
#include "UITest.h"
#include "battle/ConnectBattle.h"
#include "engine/base/Dates.h"
#include "engine/draw/Sprite.h"
#include "framework/assets/AssetFolders.h"
#include "framework/base/AtStart.h"
#include "framework/base/Prompts.h"
#include "net/ConnectNet.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "player/login/Page_Login.h"
#include "player/login/Page_LoginLine.h"
#include "player/login/Page_LoginServerList.h"
#include "player/login/Page_Notice.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"
#include "startup/GameUtil.h"
#include "startup/StartupPorts.h"
#include "startup/boot/NetStateController.h"
#include "startup/update/FileList.h"
#include "startup/update/LocalTextAsset.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_DialogTip.h"
#include "ui/dialogs/Page_NetMask.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

using Texts = std::vector<std::string>;
using server::WebReply;
using server::WebRequest;

/// A client as the login scene finds it, in front of its local server.
class LoginPagesTest : public WithPages<ServerTest> {
protected:
    // Sets up what the start of the game would have done before the log-in page. Two values matter
    // to the tests: the text code {0}, which makes a failed version check show the status of the
    // reply, and the local version 1.0.0, against which the server's 0.9.9 lets the player in and
    // 1.0.1 asks for a restart.
    LoginPagesTest() {
        ConnectNet();
        ConnectBattle();
        AtStart::RunAll();
        LocalTextAsset::Instance().LoadData("#\n#\n#\n+,UI_CHECK_VERSION_ERROR,code {0}\n");
        FileListUtil::SetLocalParser(std::make_shared<FileListParser>(FileListParser::MakeHeadInfo(0, "1.0.0", false)));
        QXBridge::Instance().Init(std::make_unique<QXEditor>());
        NetworkManager::Instance().ResetDispatcher();
    }

    // The default argument is evaluated where the helper is called, so a wait that fails is
    // reported with the line of the test and not with this one.
    void UntilSeen(const Thing& thing, std::source_location line = std::source_location::current()) {
        Until([&] { return player_.Sees(thing); }, line);
        player_.Look();
    }
    /// How often the web server was asked for it.
    int Asked(std::string_view path) {
        return static_cast<int>(std::ranges::count(server_.Web().Received(), path, &WebRequest::path));
    }

    // Each goes one step further than the one before.
    void ReachNotices() {
        startupPorts::openLoginPage();
        UntilSeen("Page_Notice");
    }
    void ReachAccount() {
        ReachNotices();
        player_.Tap("Page_Notice/GO_Close");
    }
    void ReachServer() {
        ReachAccount();
        TypeAndLogOn("ann");
        UntilSeen("GO_EnterGamebtn");
    }
    void TypeAndLogOn(std::string_view account) {
        player_.Tap("Ipt_Account");
        player_.Type(account);
        player_.Tap("GO_EnterLogin");
    }

    /// The list names "Server 1" and so on, and recommends the first.
    void ServeList(const Texts& statuses) {
        // The statuses are captured by value, because the server calls this long after ServeList
        // has returned. Other paths keep their usual reply, and so does the rest of this one
        // outside the servers.
        server_.Web().Tamper([statuses](const WebRequest& request, WebReply& reply) {
            if (request.path != "/player/serverlist") return;
            auto json = nlohmann::json::parse(reply.body);
            auto& servers = json["data"]["servers"] = nlohmann::json::array();
            for (const auto& status : statuses) {
                // Taken before the new entry is added, so the IDs run from 1 in the order of the
                // statuses.
                const auto id = servers.size() + 1;
                servers.push_back(
                    {{"serverId", id}, {"serverName", fmt::format("Server {}", id)}, {"serverStatus", status}});
            }
            reply.body = json.dump();
        });
    }
    /// The server puts whoever logs in at that place.
    void EnterQueue(int place) {
        // Takes the place of the usual answer to a log-in: the player only learns his place in
        // line and is not let in.
        server_.Game().On<pb::ReqUserLogin>([place](server::Session& session, const auto&) {
            pb::S2CNotifyLoginLine queued;
            queued.set_line(place);
            session.Send(queued);
        });
        player_.Tap("GO_EnterGamebtn");
        UntilSeen("Page_LoginLine");
        player_.Look();
    }
    int Polls() { return static_cast<int>(server_.Game().Received<pb::C2SNotifyUserLineNum>().size()); }

    LoginDataManager& login_ = LoginDataManager::Instance();
    NetStateController netState_;
};

// --- The log-in page -------------------------------------------------------------------------------------------------

TEST_F(LoginPagesTest, ATypedAccountLeadsIntoTheGameOnceHoweverOftenTheButtonIsTapped) {
    ReachAccount();
    EXPECT_FALSE(player_.Sees("GO_curServer") || player_.Sees("GO_EnterGamebtn") || player_.Sees("GO_Logout"));
    TypeAndLogOn("ann");
    UntilSeen("GO_EnterGamebtn");
    EXPECT_FALSE(player_.Sees("GO_Account") || player_.Sees("GO_EnterLogin"));
    EXPECT_EQ(player_.Texts("GO_curServer"), (Texts{"Lantern Harbour", "Change", "New"}));
    EXPECT_EQ(TakeLog(), "");

    std::promise<void> tapped;
    // Holds back the web replies until all three taps are made, so that the second and third fall
    // into the running check. The future is shared because the handler has to be copyable and may
    // wait more than once.
    server_.Web().Tamper([held = tapped.get_future().share()](auto&&...) { held.wait(); });
    for (int i = 0; i < 3; ++i) player_.Tap("GO_EnterGamebtn");
    tapped.set_value();
    Until([&] { return login_.EnterGame(); });
    player_.Tap("GO_EnterGamebtn");
    // The counter lives in the lambda and lets ten more frames pass, time for a needless second
    // check to reach the server before the requests are counted.
    Until([&, frames = 0]() mutable { return ++frames > 10; });
    EXPECT_EQ(Asked("/player/version"), 1);
    EXPECT_EQ(server_.Game().Received<pb::ReqUserLogin>().at(0).open_id(), "ann");
}

TEST_F(LoginPagesTest, AnEmptyAccountAndARefusedOneAreToldAndCanBeTriedAgain) {
    ReachAccount();
    player_.Tap("GO_EnterLogin");
    player_.WaitFor(Saying("Please enter an account name first."));
    EXPECT_EQ(Asked("/player/serverlist"), 0);

    // The reply itself arrives, and only the code in its body refuses the account. The empty
    // Tamper further down gives the server its usual answers back.
    server_.Web().Tamper("/player/serverlist", {.body = R"({"code": 403})"});
    TypeAndLogOn("ann");
    UntilSeen(Saying("Logging in has failed. Please check your connection and try again."));
    server_.Web().Tamper({});
    player_.Tap("GO_EnterLogin");
    UntilSeen("GO_EnterGamebtn");
}

TEST_F(LoginPagesTest, TheNextPageGoesOnWithTheAccountOrOffersItsName) {
    ReachServer();
    GameUtil::ports::forgetPages();
    player_.Frames();
    // The page is gone by now, so a request to switch accounts must find no listener that would
    // bring it back.
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToSDK_SWITCH);
    EXPECT_FALSE(IsOpen<Page_Login>());

    ReachAccount();
    UntilSeen("GO_EnterGamebtn");
    player_.Tap("GO_Logout");
    EXPECT_EQ(player_.Text("Ipt_Account"), "ann");
    // Once for each of the two pages: the second logged on with the remembered account, without
    // any typing.
    EXPECT_EQ(Asked("/player/serverlist"), 2);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(LoginPagesTest, AFailedVersionCheckIsToldAndCanBeTriedAgain) {
    ReachServer();
    // Three ways to fail: an error status, a body that is no JSON, and JSON whose version is no
    // version. Each dialog shows the status of its own reply, for example code 503 for the first,
    // and once it is closed the button works again.
    for (const WebReply& reply : {WebReply{.status = 503}, {.body = "<html>"}, {.body = R"({"version": "new"})"}}) {
        server_.Web().Tamper("/player/version", reply);
        player_.Tap("GO_EnterGamebtn");
        UntilSeen(Saying(fmt::format("code {}", reply.status)));
        player_.Tap("Page_DialogTip/sure");
    }
    EXPECT_EQ(Asked("/player/host"), 0);

    // An older version on the server than the client's own 1.0.0 is no reason to stop the player.
    server_.Web().Tamper("/player/version", {.body = R"({"version": "0.9.9"})"});
    player_.Tap("GO_EnterGamebtn");
    Until([&] { return login_.EnterGame(); });
    ExpectError("status 503");
}

TEST_F(LoginPagesTest, NewerResourcesRestartTheGameOrEndItWhileDownloadsWait) {
    ReachServer();
    bool restarts = false;
    // Replaces the fade that begins a restart, so the test notes it and the client lives on for
    // the second half.
    GameUtil::ports::fadeToBlack.Set([&](auto&&...) { restarts = true; });
    files::Write(hosted_ / "version.txt", "1.0.1");
    player_.Tap("GO_EnterGamebtn");
    UntilSeen(Saying("UI_CHECK_VERSION_UPDATE_RESTART"));
    player_.Tap("Page_DialogTip/sure");
    player_.WaitUntil("a restart", [&] { return restarts; });

    // With this set the same newer version leads to another message, and its button ends the game
    // where the first one restarted it. In neither case does the client go on to ask for the host.
    AssetBundleLoadManager::SetUseAssetsTemp(true);
    player_.Tap("GO_EnterGamebtn");
    UntilSeen(Saying("UI_CHECK_VERSION_UPDATE_QUIT"));
    player_.Tap("Page_DialogTip/sure");
    EXPECT_TRUE(engine_.Quitting());
    EXPECT_EQ(Asked("/player/host"), 0);
}

// --- The server list -------------------------------------------------------------------------------------------------

TEST_F(LoginPagesTest, AServerCountsWhenItIsConfirmedAndAClosedOneLeavesTheWayToAnother) {
    ReachServer();
    // Opens the list, marks the named server or none for a null name, leaves by the given button
    // and returns the name the log-in page shows then. Close drops the mark, and Select without a
    // mark keeps the server as it was.
    const auto choose = [&](const char* name, const char* button) {
        player_.Tap("GO_curServer");
        if (name) player_.Tap(Saying(name));
        player_.Tap(std::string("Page_LoginServerList/") + button);
        return player_.Text("GO_curServer/Txt_serverName");
    };
    EXPECT_EQ(choose("Cloud Gate", "GO_Close"), "Lantern Harbour");
    EXPECT_EQ(choose(nullptr, "GO_Select"), "Lantern Harbour");
    EXPECT_EQ(choose("Old Quarry", "GO_Select"), "Old Quarry");
    EXPECT_FALSE(player_.Sees("GO_curServer/GO_new"));
    player_.Tap("GO_EnterGamebtn");
    UntilSeen(Saying("This server is closed for maintenance."));

    EXPECT_EQ(choose("Cloud Gate", "GO_Select"), "Cloud Gate");
    player_.Tap("GO_EnterGamebtn");
    Until([&] { return login_.EnterGame(); });
    // The closed server was turned down before any log-in, so the first request is the one for
    // Cloud Gate.
    EXPECT_EQ(server_.Game().Received<pb::ReqUserLogin>().at(0).server_id(), 2);
}

TEST_F(LoginPagesTest, RowsShowStatusAndSelectionAndALogOffTakesTheListAway) {
    ServeList({"FULL", "SMOOTH", "MAINTENANCE", "ODD"});
    ReachServer();
    player_.Tap("GO_curServer");
    const auto sprites = [&](const char* images) {
        Texts names;
        for (const auto& node : player_.All(images)) names.push_back(node->Get<Image>()->GetSprite()->Name());
        return names;
    };
    // Four rows but three pictures: the unknown status shows none, while its row is still listed.
    // The backgrounds below tell the selection, which starts on the recommended first server and
    // moves with the tap to the third.
    EXPECT_EQ(sprites("List_Content/Img_serverStatus"), (Texts{"20_pic_fwq_hb", "20_pic_fwq_tc", "20_pic_fwq_wh"}));
    EXPECT_EQ(sprites("Img_imgbg"), (Texts{"20_bg_fwq02", "20_bg_fwq03", "20_bg_fwq03", "20_bg_fwq03"}));
    player_.Tap(Saying("Server 3"));
    EXPECT_EQ(sprites("Img_imgbg"), (Texts{"20_bg_fwq03", "20_bg_fwq03", "20_bg_fwq02", "20_bg_fwq03"}));

    // The log-off comes from outside while the list is open. The list has to go as well, or it
    // would lie over the account field.
    QXBridge::Instance().OnLogOut();
    player_.WaitFor("GO_Account");
    EXPECT_FALSE(pages_.GetUI<Page_LoginServerList>());
}

// --- The queue -------------------------------------------------------------------------------------------------------

TEST_F(LoginPagesTest, TheQueueShowsThePlaceAndAsksForItUntilThePlayerIsLetIn) {
    ServeList({"FULL"});
    ReachServer();
    EnterQueue(15);
    EXPECT_FALSE(IsOpen<Page_NetMask>() || player_.Sees("GO_ServerList"));
    EXPECT_EQ(player_.Text("Txt_ServerName"), "Server 1");
    EXPECT_EQ(player_.Text("Txt_LineNum"), "15");
    EXPECT_EQ(player_.Text("Txt_WaitTime"), "Expected wait: about 30 seconds");

    Until([&] { return Polls() == 1; });
    // Only the game's time runs ahead, or the heart-beat would miss its answers.
    engine_.SetTimeScale(100);
    // Further polls prove that the client keeps asking and does not stop after the first time.
    Until([&] { return Polls() > 1; });
    engine_.SetTimeScale(1);
    // The place can arrive in two ways, as the answer to a poll and as a push of the server's own.
    // Both have to change the number shown, first to 7 and then to 3.
    pb::S2CNotifyUserLineNum answer;
    answer.set_line_num(7);
    server_.Game().Push(answer);
    UntilSeen(Saying("7"));
    pb::S2CNotifyLoginLine push;
    push.set_line(3);
    server_.Game().Push(push);
    UntilSeen(Saying("3"));

    loginPorts::loadMainCity.Set([] {}); // the server has told nothing that a city could show
    server_.Game().Push(pb::S2CNotifyInitOver());
    Until([&] { return login_.EnterGame(); });
    // The server has not really let him in, so it hangs up at his first request and queues him again.
    AllowErrors("closed by the server");
    AllowErrors(std::to_string(pb::S2CNotifyLoginLine::ID));
}

TEST_F(LoginPagesTest, TheQueueCanBeLeftForAnotherServerOrForNoneAndBeJoinedAgain) {
    ServeList({"FULL", "SMOOTH", "FULL", "SMOOTH", "SMOOTH", "SMOOTH"});
    ReachServer();
    EnterQueue(15);
    // Up to three smooth servers are offered in the order of the list: 2, 4 and 5, while 6 is one
    // too many. Once the player queues at 2, that one drops out and 6 moves up.
    EXPECT_EQ(player_.Texts("Tran_Servers"), (Texts{"Server 2", "Server 4", "Server 5"}));
    player_.Tap("GO_Exit");
    player_.Tap(Saying("Cancel"));
    // Cancelling must leave both the page and the connection, or the player would lose his place
    // by a mere question.
    EXPECT_TRUE(IsOpen<Page_LoginLine>() && NetworkManager::Instance().Connected());
    Until([&] { return Polls() == 1; });

    player_.Tap(Saying("Server 2"));
    player_.Tap(Saying("OK"));
    EXPECT_FALSE(IsOpen<Page_LoginLine>() || NetworkManager::Instance().Connected());
    EXPECT_EQ(player_.Text("GO_curServer/Txt_serverName"), "Server 2");

    EnterQueue(4);
    EXPECT_EQ(player_.Texts("Tran_Servers"), (Texts{"Server 4", "Server 5", "Server 6"}));
    // One poll came from the first queue, so the second shows that the new queue asks on its own
    // after the old one was left.
    Until([&] { return Polls() == 2; });
    player_.Tap("GO_Exit");
    player_.Tap(Saying("OK"));
    EXPECT_FALSE(IsOpen<Page_LoginLine>() || NetworkManager::Instance().Connected());
}

TEST_F(LoginPagesTest, AServerThatClosesSendsItsQueueBackToTheAccount) {
    ReachServer();
    EnterQueue(15);
    server_.Game().Push(pb::S2CNotifyServerClose());
    UntilSeen("Page_DialogTip");
    player_.Tap("Page_DialogTip/sure");
    // A closing server sends the player back to the account, unlike a lost connection, after which
    // he stays logged on and finds the button to enter.
    EXPECT_FALSE(IsOpen<Page_LoginLine>());
    EXPECT_TRUE(player_.Sees("GO_Account"));
}

TEST_F(LoginPagesTest, AConnectionLostForGoodInTheQueueLeadsBackToTheButton) {
    ReachServer();
    EnterQueue(15);
    server_.Stop();
    UntilSeen(Saying("The server can't be reached. Please check your connection."));
    EXPECT_FALSE(IsOpen<Page_LoginLine>());
    EXPECT_TRUE(player_.Sees("GO_EnterGamebtn"));
    AllowErrors("Socket");
}

// --- The notice board ------------------------------------------------------------------------------------------------

class NoticesTest : public LoginPagesTest {
protected:
    /// Puts a picture of that width on the resource host.
    void Host(const std::string& name, int width) { files::Write(hosted_ / name, Pixels(width, 1, kWhite).ToPng()); }
    // Makes the body of an announcement, with each name turned into an address on the test's web
    // server.
    std::string Announcing(const Texts& names) {
        nlohmann::json json{{"banners", nlohmann::json::array()}};
        for (const auto& name : names) json["banners"].push_back(server_.Web().Url("/" + name));
        return json.dump();
    }
    void Announce(const Texts& names) { server_.Web().Tamper("/player/announce", {.body = Announcing(names)}); }
    // The button on the log-in page asks for the board again, so a reply changed in between takes
    // effect here.
    void Reopen() {
        player_.Tap("Page_Notice/GO_Close");
        player_.Tap("GO_gonggao");
        UntilSeen("Page_Notice");
    }

    /// The width of the picture in the window; 0 for none.
    int Shown() {
        // The hosted pictures differ in width, so the width tells which one is shown. During a
        // slide there may be two, and that counts as 0 as well.
        const auto pictures = player_.All("rawImage");
        return pictures.size() == 1 ? pictures[0]->Get<RawImage>()->GetTexture()->Width() : 0;
    }
    int Swipe(float way) {
        player_.Drag("GO_Banners", {way, 0});
        // Gives the slide time to end, since a further swipe is ignored until then.
        player_.Wait(0.2);
        return Shown();
    }
    std::string Dots() {
        std::string dots;
        for (const auto& dot : player_.All("Com_AdertPoint")) dots += dot->Find("Img_PointFull")->Active() ? '*' : '.';
        return dots;
    }
    Texts Kept() {
        Texts names;
        for (const auto& file : files::List(files::Persistent("Notice"))) names.push_back(file.filename());
        return names;
    }
};

TEST_F(NoticesTest, ANoticeUnfoldsAndMakesRoomAndIsFoldedAgainNextTime) {
    // The date in the row depends on the time zone, so it is fixed while the rows are made. It is
    // put back before the first ASSERT, which could leave the test early.
    SetTimeZone("UTC");
    ReachNotices();
    SetTimeZone({});
    const auto notices = player_.All("Com_NoticeItem");
    ASSERT_EQ(notices.size(), 3u);
    EXPECT_EQ(player_.Texts(notices[0]), (Texts{"Welcome to Lantern Harbour", "2026-01-01"}));

    const float folded = notices[1]->LocalPosition().y;
    player_.Tap(notices[0]);
    EXPECT_TRUE(player_.Text("Txt_Text").starts_with("This server runs on your own machine."));
    // The unfolded text pushes the next notice down by more than 100; folding it must bring that
    // notice back to exactly the old height.
    EXPECT_LT(notices[1]->LocalPosition().y, folded - 100);
    EXPECT_EQ(player_.WaitFor("Tran_Icon")->LocalScale().y, -1);
    player_.Tap(notices[0]);
    EXPECT_EQ(notices[1]->LocalPosition().y, folded);
    EXPECT_EQ(player_.WaitFor("Tran_Icon")->LocalScale().y, 1);

    player_.Tap(notices[0]);
    // Scrolls the list as well, so that the reopening has two things to undo: the open notice and
    // the scrolled position.
    player_.Drag(notices[0], {0, 100});
    EXPECT_GT(notices[0]->Parent()->AnchoredPosition().y, 0);
    Reopen();
    EXPECT_FALSE(player_.Sees("Txt_Text"));
    EXPECT_EQ(notices[0]->Parent()->AnchoredPosition().y, 0);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(NoticesTest, SwipesLeadFromTheFirstBannerToTheLastAndPastAMissingOne) {
    Host("a.png", 1), Host("c.png", 3);
    Announce({"a.png", "b.png", "c.png"});
    ReachNotices();
    // Two files are all that can arrive, as b.png is announced but not hosted. It keeps its place
    // and its dot: the swipes show the widths 1, 0 and 3, and stop at either end.
    Until([&] { return Kept().size() == 2; });
    EXPECT_EQ(Swipe(100), 1);
    EXPECT_EQ(Dots(), "*..");
    EXPECT_EQ(Swipe(-100), 0);
    EXPECT_EQ(Swipe(-100), 3);
    EXPECT_EQ(Swipe(-100), 3);
    EXPECT_EQ(Dots(), "..*");

    // A slide that never ends keeps off further swipes, but not those of the next opening.
    engine_.SetTimeScale(0);
    // At a time scale of 0 the first swipe's slide stands still and the second is ignored. So the
    // board moves one step from the last banner to the middle one, and not two to the first.
    Swipe(100), Swipe(100);
    engine_.SetTimeScale(1);
    player_.Wait(0.2);
    EXPECT_EQ(Dots(), ".*.");
    engine_.SetTimeScale(0);
    // Leaves a slide hanging when the page closes. The new opening must start at the first banner,
    // of width 1, and take a swipe at once.
    Swipe(-100);
    Reopen();
    engine_.SetTimeScale(1);
    EXPECT_EQ(Shown(), 1);
    Swipe(-100);
    EXPECT_EQ(Dots(), ".*.");

    Announce({});
    Reopen();
    EXPECT_EQ(Swipe(-100), 0);
    EXPECT_EQ(Dots(), "");
    ExpectError("status 404");
}

TEST_F(NoticesTest, OnlyWholePicturesOfTheNewestBoardAreKeptAndNotFetchedAgain) {
    Host("a.png", 1), Host("torn.png", 2), Host("query.png", 3);
    files::Write(hosted_ / "page.png", "<html>");
    files::Write(files::Persistent("Notice/old.png"), "old");
    files::Write(files::Persistent("Notice/torn.png"), "torn");
    // Each name has its own trouble. The one with a query is shown but not kept, page.png holds no
    // picture, and the next two can't name a file. The torn file on disk is fetched again, and
    // old.png goes because the board no longer names it.
    Announce({"query.png?v=1", "page.png", "..", "", "a.png", "torn.png"});
    ReachNotices();
    Until([&] { return Kept() == Texts{"a.png", "torn.png"} && Shown() == 3 && Asked("/page.png") == 1; });

    Announce({"torn.png", "a.png"});
    Reopen();
    EXPECT_EQ(Shown(), 2);
    EXPECT_EQ(Swipe(-100), 1);
    // One request for each picture over both boards, so the second board took them from the disk.
    // The widths 2 and 1 show that the new order is followed.
    EXPECT_EQ(Asked("/a.png") + Asked("/torn.png"), 2);
    ExpectError("status 404");
    ExpectError("can't read a picture");
}

TEST_F(NoticesTest, APictureOnAnotherMachineNeedsACertificate) {
    Host("a.png", 1);
    // The system takes this address for its own, and the client for that of another machine.
    const auto board = Replaced(Announcing({"a.png"}), "127.0.0.1", "0.0.0.0");
    server_.Web().Tamper("/player/announce", {.body = board});
    ReachNotices();
    ExpectError("its address is not https");
    // The picture is turned down by its address alone, before a request for it goes out.
    EXPECT_EQ(Asked("/a.png"), 0);
}

TEST_F(NoticesTest, ASlowPictureOfAnEarlierBoardDoesNotReplaceTheNewOne) {
    Host("slow.png", 1), Host("quick.png", 2);
    std::promise<void> shown;
    server_.Web().Tamper(
        [board = Announcing({"slow.png"}), held = shown.get_future().share()](const auto& request, auto& reply) {
            // The first board comes at once, but its picture hangs until the promise is kept. That
            // makes the old picture arrive after the new one for certain, and not by chance.
            if (request.path == "/player/announce") reply.body = board;
            if (request.path == "/slow.png") held.wait();
        });
    ReachNotices();
    Until([&] { return Asked("/slow.png") == 1; });
    Announce({"quick.png"});
    Reopen();
    Until([&] { return Shown() == 2; });
    shown.set_value();
    server_.Stop();
    // Fifty frames give the late picture its chance to do harm; the width must still be 2 after
    // them.
    Until([&, frames = 0]() mutable { return ++frames > 50; });
    EXPECT_EQ(Shown(), 2);
}

TEST_F(NoticesTest, ABoardThatCannotBeReadIsToldAndLeavesThePageInReach) {
    server_.Web().Tamper("/player/announce", {.status = 500});
    startupPorts::openLoginPage();
    EXPECT_TRUE(IsOpen<Page_NetMask>());
    const auto told = Saying(LocalizationManager::GetLocalString("HTTP_CONNECT_FAIL"));
    UntilSeen(told);
    // The first message must be gone before the second failure, or the next wait would be
    // satisfied by the old one.
    player_.WaitUntilGone(told);
    server_.Web().Tamper("/player/announce", {.body = "<html>"});
    player_.Tap("GO_gonggao");
    UntilSeen(told);
    EXPECT_FALSE(IsOpen<Page_Notice>() || IsOpen<Page_NetMask>());
    ExpectError("status 500");
}

TEST_F(NoticesTest, TouchesWorkAgainWhenNobodyWantsTheNoticesAnyMore) {
    {
        // The asker ends with this block, right after the request and before its answer. The mask
        // stays until the answer comes and then has to lift, although there is no one left to show
        // the page to.
        Scope asker;
        Page_Notice::NoitceShow(asker);
    }
    EXPECT_TRUE(IsOpen<Page_NetMask>());
    Until([&] { return !IsOpen<Page_NetMask>(); });
    EXPECT_FALSE(IsOpen<Page_Notice>());
}

TEST_F(NoticesTest, ABoardThatComesAfterTheLoginSceneStaysAway) {
    startupPorts::openLoginPage();
    GameUtil::ports::forgetPages();
    // The frames are counted only once the request has reached the server, as the second condition
    // is not evaluated before that. So the fifty frames lie after the request and leave the answer
    // time to arrive.
    Until([&, frames = 0]() mutable { return Asked("/player/announce") == 1 && ++frames > 50; });
    EXPECT_FALSE(IsOpen<Page_Notice>());
}

} // namespace
} // namespace game
