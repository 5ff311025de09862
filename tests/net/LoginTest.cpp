/*
 * Takes the client through logging in, losing the connection and coming back, against a web
 * service and a game host inside the test. A login first asks the service for the host and its
 * key, then connects, sends ReqUserLogin and receives the player's data. Tests change the answers
 * with Tamper, On and FailAfter, and judge the outcome by what the player was told, by counters
 * and by the logins the host received. The managers are singletons, so their state carries over
 * from step to step within a test.
 */
#include <random>
#include <set>

#include "RecordedPrompts.h"
#include "ServerTest.h"
#include "framework/base/DataModel.h"
#include "framework/base/SharedEventMsg.h"
#include "net/ConnectNet.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "proto/cards.pb.h"
#include "proto/groups.pb.h"
#include "proto/items.pb.h"
#include "proto/login.pb.h"
#include "proto/player.pb.h"
#include "proto/roles.pb.h"
#include "proto/system.pb.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "tables/cards/Card.h"
#include "tables/items/Item.h"
#include "tables/roles/Role.h"

namespace game {
namespace {

using server::Session;
using Failure = server::GameHost::Failure;
using Texts = std::vector<std::string>;

/// No table is loaded, so each text reads as its key between two "#".
class LoginTest : public ServerTest {
protected:
    // The hooks stand in for the screens of the game and only count, while prompts and events are
    // collected as texts.
    LoginTest() {
        ConnectNet();
        NetworkManager::Instance().ResetDispatcher();
        loginPorts::requestCardPools.Set([this] { ++filled_; });
        loginPorts::loadMainCity.Set([this] { ++cities_; });
        // Start-up turns each of these into a text.
        for (const auto name : {SharedEventMsg::Mgr_HTTP_CONNECT_FAIL, SharedEventMsg::Mgr_SOCKET_SERVER_FAIL,
                                SharedEventMsg::LOGIN_REPEAT, SharedEventMsg::Mgr_SOCKET_RECONECT_SUCCESS_IN_BATTLE})
            EventManagerEx::Instance().RegisterEventMsg(name, this,
                                                        [this](const Event& e) { posted_.emplace_back(e.Name()); });
    }

    /// Waits until the mask is down, and gives all that the player was told since the last call.
    Texts Told(std::source_location line = std::source_location::current()) {
        Until([&] { return !prompts_.masked; }, line);
        // The order is toasts, boxes, events, whatever came first in time. Taking them empties the
        // lists, so a second call shows only what is new.
        Texts told = std::exchange(prompts_.toasts, {});
        for (const auto& box : std::exchange(prompts_.boxes, {})) told.push_back("box " + box.text);
        for (const auto& name : std::exchange(posted_, {})) told.push_back(name);
        return told;
    }
    // Told returns at once when no mask is up. This waits for a first prompt, for troubles that
    // come without a mask.
    Texts ToldSomething(std::source_location line = std::source_location::current()) {
        Until([&] { return prompts_.toasts.size() + prompts_.boxes.size() + posted_.size() > 0; }, line);
        return Told(line);
    }

    /// Keeps the latest M that arrives.
    template <class M>
    std::shared_ptr<const std::optional<M>> Catch() {
        // Shared with the handler, which stays registered and may be called after the test has let
        // go of its own pointer. Empty until the first M arrives.
        const auto caught = std::make_shared<std::optional<M>>();
        net_.RemoveDispatcher<M>();
        net_.RegistDispatcher<M>([caught](const M& message) { *caught = message; });
        return caught;
    }

    // Returns at once if EnterGame is still true from before, so a test that enters again must
    // first call SetEnterGame(false).
    void Enter() {
        login_.SendHttpGameServer();
        Until([&] { return login_.EnterGame(); });
    }
    // Counts the requests that reached the host, those it refused included.
    size_t Logins() { return game_.Received<pb::ReqUserLogin>().size(); }

    RecordedPrompts prompts_;
    Texts posted_;
    // The first rises with every login that gets through, also after a lost connection, so tests
    // wait for it; the second stays as it is when the player merely comes back.
    int filled_ = 0, cities_ = 0;
    LoginDataManager& login_ = LoginDataManager::Instance();
    NetworkManager& net_ = NetworkManager::Instance();
    server::GameHost& game_ = server_.Game();
};

TEST_F(LoginTest, TheClientLogsInAndIsFilledWithAPlayerOfTheSampleGame) {
    LogOn("ann");
    // Must be in place before Enter, as the data come during the login.
    const auto profile = Catch<pb::S2CNotifyPlayerInit>();
    const auto cards = Catch<pb::S2CNotifyCardInit>();
    const auto roles = Catch<pb::S2CNotifyRoleInit>();
    const auto teams = Catch<pb::S2CNotifyGroupInit>();
    const auto items = Catch<pb::S2CNotifyItemInit>();
    Enter();
    EXPECT_EQ(Told(), Texts{});
    EXPECT_EQ(cities_, 1);

    const auto request = game_.Received<pb::ReqUserLogin>().at(0);
    EXPECT_EQ(request.qxuid(), "ann");
    EXPECT_EQ(request.channel(), 300);
    EXPECT_TRUE(request.has_params());
    // The key lets its holder in, so it must not be written to the log.
    EXPECT_EQ(TakeLog().find(request.key()), std::string::npos);
    EXPECT_EQ(profile->value().player_id(), request.user_id());
    EXPECT_EQ(profile->value().nick_name(), "ann");

    ConnectTables();
    InstallContent();
    CsvDataManager::Instance().LoadAll();
    std::set<std::int64_t> uids;
    for (const auto& card : cards->value().card()) {
        EXPECT_TRUE(CardCSVData::Instance().Lookup(card.def_id())) << card.def_id();
        uids.insert(card.uid());
    }
    for (const auto& item : items->value().info()) EXPECT_TRUE(ItemCSVData::Instance().Lookup(item.def_id()));
    EXPECT_TRUE(RoleCSVData::Instance().Lookup(roles->value().role(0).role_id()));
    const auto& team = teams->value().group(0);
    EXPECT_EQ(team.role_id(), roles->value().role(0).uid());
    EXPECT_EQ(team.card_id_size(), 4);
    // Erasing gives 1 only for a card the player owns and that no earlier place has used, so this
    // finds foreign and doubled cards alike.
    for (const auto& place : team.card_id()) EXPECT_EQ(uids.erase(place.card_id()), 1);
}

TEST_F(LoginTest, TheTutorialsFightComesInPlaceOfTheCity) {
    // True means that a fight has begun, and then the city is not loaded.
    loginPorts::beginTutorialFight.Set([] { return true; });
    LogIn();
    EXPECT_EQ(cities_, 0);
}

TEST_F(LoginTest, TheLastServerIsChosenElseTheRecommendedElseTheFirst) {
    // Each row is the last server, the recommended one and the expected choice. 0 stands for none,
    // and 98 and 99 are not in the list: {99, 12, 12} passes over the unknown last server and
    // takes the recommended one.
    for (const auto [last, recommended, chosen] :
         {std::array{13, 12, 13}, {0, 12, 12}, {0, 0, 11}, {99, 12, 12}, {99, 98, 11}}) {
        // Braces are doubled for fmt, so the last entry is an empty object, which must not spoil
        // the list.
        server_.Web().Tamper("/player/serverlist",
                             {.body = fmt::format(R"({{"code": 200, "data": {{"lastLoginServerId": {}, "recommend": {},
                                 "servers": [{{"serverId": 11}}, {{"serverId": 12}}, {{"serverId": 13}}, {{}}]}}}})",
                                                  last, recommended)});
        LogOn();
        EXPECT_EQ(login_.CurSelectServerData()->serverId, chosen) << last << " " << recommended;
    }
}

TEST_F(LoginTest, AChoiceOfServerOutlastsTheNextListOnlyWhenItWasMadeInTheGame) {
    LogOn();
    const int usual = login_.CurSelectServerData()->serverId, other = login_.allServerData().back().serverId;
    // If both were the same, the test could not tell a kept choice from a new one.
    ASSERT_NE(other, usual);
    for (const bool inGame : {false, true}) {
        login_.SetEnterGame(inGame);
        login_.SetCurSelectServerData(*login_.CurServerData(other));
        login_.SetEnterGame(false);
        // A choice made in the game holds for one list and is then used up, so the second list
        // brings the usual server back. One made outside is gone with the first.
        for (const int expected : {inGame ? other : usual, usual}) {
            LogOn();
            EXPECT_EQ(login_.CurSelectServerData()->serverId, expected) << inGame;
        }
    }
}

TEST_F(LoginTest, ABadReplyOfTheServiceDropsTheMaskAndCanBeTriedAgain) {
    LogOn();
    const std::string failed(SharedEventMsg::Mgr_HTTP_CONNECT_FAIL);
    // Each reply is given to both calls, and an empty ofHost means that nothing is told. Code 7
    // shows the difference: asking for the host passes on the service's message, asking for the
    // list shows a text of the client.
    const struct {
        server::WebReply reply;
        std::string ofList, ofHost;
    } cases[] = {{{.status = 500}, failed, failed},
                 {{.body = R"({"code": 200, "data": {}})", .cutAfter = 9}, failed, failed},
                 {{.body = "<html>"}, failed, failed},
                 {{.body = R"({"code": 200})"}, failed, failed},
                 {{.body = R"({"code": 200, "data": null})"}, failed, failed},
                 {{.body = R"({"code": 200, "data": {"servers": []}})"}, failed, ""},
                 {{.body = R"({"code": 7, "msg": "Closed", "data": ""})"}, "#UI_Login_FAIL_Check_NetWork#", "Closed"}};
    for (const auto& [reply, ofList, ofHost] : cases) {
        server_.Web().Tamper("/player/host", reply);
        login_.SendHttpGameServer();
        // The mask has to be up as soon as the call returns, before any frame has run.
        EXPECT_TRUE(prompts_.masked);
        EXPECT_EQ(Told(), ofHost.empty() ? Texts{} : Texts{ofHost}) << reply.body;

        server_.Web().Tamper("/player/serverlist", reply);
        login_.SendHttpLoginServer("bob", "token");
        EXPECT_TRUE(prompts_.masked);
        EXPECT_EQ(Told(), Texts{ofList}) << reply.body;
    }
    server_.Stop();
    login_.SendHttpGameServer();
    EXPECT_EQ(Told(), Texts{failed});
    server_.Start();
    Enter();
}

TEST_F(LoginTest, EveryRefusalDropsTheMask) {
    LogOn();
    const auto refusal = [](int code) {
        auto response = std::make_shared<pb::ResUserLogin>();
        response->set_result(code);
        return response;
    };
    const std::pair<std::shared_ptr<Message>, Texts> cases[] = {
        {refusal(1), {"#LOGIN_TIME_OUT#"}},
        {refusal(5), {"#PLAYER_IS_FORBID#"}},
        {refusal(6), {"#LOGIN_TOO_FREQUENTLY#", "box #LOGIN_TOO_FREQUENTLY#"}},
        {std::make_shared<pb::S2CNotifyLoginTooFrequently>(), {"box #LOGIN_TOO_FREQUENTLY#"}},
        {std::make_shared<pb::S2CNotifyUserLoginRepeat>(), {"LoginRepeat"}},
        {std::make_shared<pb::S2CNotifyServerClose>(), {"box #UI_SERVER_CLOSE#"}},
        {std::make_shared<pb::S2CNotifyClientDataException>(), {"#UI_Player_Data_Error#"}}};
    for (const auto& [answer, told] : cases) {
        // The handler keeps its own pointer to the message, because it runs later, when the host
        // gets the login.
        game_.On<pb::ReqUserLogin>([message = answer](Session& session, const auto&) { session.Send(*message); });
        login_.SendHttpGameServer();
        EXPECT_EQ(Told(), told) << answer->GetTypeName() << answer->ShortDebugString();
        // Long enough for a late time limit or a second attempt to show itself.
        player_.Wait(20);
        EXPECT_EQ(Told(), Texts{});
    }
    // One login for each case: the client does not try again by itself after a refusal.
    EXPECT_EQ(Logins(), std::size(cases));
    EXPECT_FALSE(QXBridge::Instance().IsLogon());
}

TEST_F(LoginTest, NoConnectionOutlastsItsKey) {
    LogIn();
    // The old connection still stands when the new key is asked for, and it must be closed even
    // though no new key comes.
    server_.Web().Tamper("/player/host", {.status = 500});
    login_.SendHttpGameServer();
    EXPECT_EQ(Told().size(), 1);
    EXPECT_FALSE(net_.Connected());
}

TEST_F(LoginTest, TheServerTakesNoKeyButItsOwn) {
    LogOn();
    // Changes the first character of the key in the reply on its way to the client, so the host
    // gets a key it never gave out.
    server_.Web().Tamper([](const auto&, server::WebReply& reply) {
        const std::string_view member = R"("serverKey":")";
        if (const auto at = reply.body.find(member); at != std::string::npos) reply.body[at + member.size()] = 'x';
    });
    login_.SendHttpGameServer();
    EXPECT_EQ(Told(), Texts{"#SERVER_KEY_ERROR#"});

    EXPECT_FALSE(net_.Connected());
}

TEST_F(LoginTest, WhoIsRefusedIsNotLoggedInAgainWhenTheServerHangsUp) {
    LogOn();
    for (const auto result : {pb::ResUserLogin::SERVER_NOT_OPEN, pb::ResUserLogin::LOGIN_TOO_FREQUENTLY}) {
        game_.On<pb::ReqUserLogin>([result](Session& session, const auto&) {
            pb::ResUserLogin refusal;
            refusal.set_result(result);
            session.Send(refusal);
            // The closed connection follows right after the refusal and must not be taken for a
            // loss that calls for another login.
            session.Close();
        });
        const auto before = Logins();
        login_.SendHttpGameServer();
        ToldSomething();
        // Lets more than 50 checks pass, in which a wrong second login or text would turn up.
        Until([&, frames = 0]() mutable { return ++frames > 50; });
        EXPECT_EQ(Told(), Texts{});
        EXPECT_EQ(Logins(), before + 1);
    }
}

TEST_F(LoginTest, AServerThatFailsAtAnyPointLeavesATextAndAnotherTry) {
    LogIn();
    // What a complete login receives, measured once so that the points of failure can be set from
    // its end. A frame without payload has 8 bytes, so whole - 8 stops before a last frame of that
    // size and whole - 1 inside it.
    const size_t whole = net_.Client().Rec();
    for (const auto failure : {Failure::Vanish, Failure::HangUp, Failure::Silence}) {
        // Before, within and after the answer; after the start of the data; within them, and within their end.
        for (const size_t bytes : std::initializer_list<size_t>{0, 5, 10, 18, 60, whole / 2, whole - 8, whole - 1}) {
            SCOPED_TRACE(fmt::format("failure {} after {} bytes", static_cast<int>(failure), bytes));
            // With false the client stays disconnected; with true it acts as after a loss and logs
            // in again by itself.
            net_.Disconnect(false);
            login_.SetEnterGame(false);
            game_.FailAfter(bytes, failure);
            const auto before = Logins();
            login_.SendHttpGameServer();
            if (failure == Failure::Silence) {
                // A silent host closes nothing, so only the client's time limit can end this. The
                // login has to arrive first, as the clock below runs in steps of a quarter second
                // and could otherwise use up the limit too early.
                Until([&] { return Logins() > before; });
                Until([&] {
                    engine_.Step(0.25);
                    return !prompts_.masked;
                });
            }
            // Exactly one: a failure must neither pass in silence nor be told twice.
            EXPECT_EQ(ToldSomething().size(), 1);
            EXPECT_FALSE(login_.EnterGame());
            EXPECT_FALSE(net_.Connected());

            game_.Recover();
            server_.Start();
            Enter();
            EXPECT_EQ(Told(), Texts{});
        }
    }
}

TEST_F(LoginTest, AGameServerThatIsNotThereDropsTheMaskAndCanBeTriedAgain) {
    LogOn();
    // The web service still answers and names the host, so the failure comes only when connecting.
    game_.Stop();
    login_.SendHttpGameServer();
    EXPECT_EQ(Told(), Texts{});
    server_.Start();
    Enter();
}

TEST_F(LoginTest, ThePlayerOutlastsTheEndAndTheReturnOfTheServer) {
    LogIn();
    const auto profile = Catch<pb::S2CNotifyPlayerInit>();
    // Changed on the host after the client got its data, so the 4 can reach the client only
    // through the second login.
    game_.ForEach([](Session& session) { session.player->Get<pb::S2CNotifyPlayerInit>().set_level(4); });
    // With a fight going on, the return is told by its own event.
    loginPorts::fightGoesOn.Set([] { return true; });
    server_.Stop();
    EXPECT_EQ(ToldSomething(), Texts{"Mgr_SOCKET_SERVER_FAIL"});

    server_.Start();
    net_.Reconnect();
    EXPECT_EQ(ToldSomething(), Texts{"Mgr_SOCKET_RECONECT_SUCCESS_IN_BATTLE"});
    EXPECT_EQ(profile->value().level(), 4);
    // The data came twice, but the city was loaded only for the first login.
    EXPECT_EQ(filled_, 2);
    EXPECT_EQ(cities_, 1);
}

TEST_F(LoginTest, InTheGameAServerThatHangsUpOnEveryLoginSendsThePlayerBack) {
    LogIn();
    bool sentBack = false;
    connectionGivenUp.Set([&] { sentBack = true; });
    // Not a byte may be sent any more. The push below makes the host run into this, so the
    // standing connection breaks and every later login as well.
    game_.FailAfter(0, Failure::HangUp);
    game_.Push(pb::S2CNotifyCreatePlayer());
    Until([&] { return !prompts_.boxes.empty(); });
    // Confirming the box is what sends the player back; the box stays in the list for Told.
    prompts_.boxes[0].confirm();
    EXPECT_TRUE(sentBack);
    EXPECT_EQ(Told(), Texts{"box #GAME_NET_BAD#"});
}

TEST_F(LoginTest, ARefusedLoginAfterALostConnectionIsToldAndLeadsBack) {
    LogIn();
    game_.On<pb::ReqUserLogin>([](Session& session, const auto&) {
        pb::ResUserLogin refusal;
        refusal.set_result(pb::ResUserLogin::SERVER_KEY_ERROR);
        session.Send(refusal);
    });
    net_.Disconnect(true);
    // The outer parentheses are needed, since a macro takes the comma inside bare braces for the
    // next argument.
    EXPECT_EQ(ToldSomething(), (Texts{"#SERVER_KEY_ERROR#", "box #GAME_NET_BAD#"}));
    EXPECT_FALSE(net_.Connected() || prompts_.masked);
}

TEST_F(LoginTest, InTheGameTheReasonOfALogOutWaitsInABox) {
    LogIn();
    game_.Push(pb::S2CNotifyClientDataException());
    // Before the game the same message gives a toast. Here it is a box, which stays until the
    // player has seen it.
    EXPECT_EQ(ToldSomething(), Texts{"box #UI_Player_Data_Error#"});
    EXPECT_FALSE(net_.Connected());
}

TEST_F(LoginTest, FirstDataThatStopCostTheConnection) {
    LogIn();
    // The data are announced but never come, and the host does not hang up either.
    game_.On<pb::ReqUserLogin>([](Session& session, const auto&) { session.Send(pb::S2CNotifyInitStart()); });
    net_.Disconnect(true);
    Until([&] { return Logins() == 2; });
    // Only the time limit can bring the third login, so the clock is driven on. The second has to
    // be there first, or the limit would run out during the connecting.
    Until([&] {
        engine_.Step(0.25);
        return Logins() == 3;
    });
    EXPECT_TRUE(prompts_.toasts.empty() && prompts_.boxes.empty());
}

TEST_F(LoginTest, AServerThatHangsUpRightAfterEachLoginIsNotTriedWithoutEnd) {
    LogOn();
    game_.On<pb::ReqUserLogin>([](Session& session, const auto&) {
        // The login counts as complete before the connection closes, so success alone must not
        // start the counting of attempts anew.
        session.Send(pb::S2CNotifyInitOver());
        session.Close();
    });
    login_.SendHttpGameServer();
    // The second condition ends the wait if the client never gives up; the check below then fails.
    Until([&] { return !prompts_.boxes.empty() || filled_ > 5; });
    EXPECT_EQ(Told(), Texts{"box #GAME_NET_BAD#"});
    EXPECT_FALSE(net_.Connected());
}

TEST_F(LoginTest, AConnectionThatHasWorkedIsAlwaysWorthAnother) {
    int answers = 0;
    LogIn();
    LoginDataDispatcher::Instance().OnCNotifyHeatBeat.Add([&](const auto&) { ++answers; });
    for (int loss = 1; loss <= 6; ++loss) {
        const int before = answers;
        // An answered heart beat proves that the connection works, which a finished login does
        // not. That is why six losses in a row lead to no box here.
        net_.Send(pb::C2SNotifyHeatBeat());
        Until([&] { return answers > before; });
        net_.Disconnect(true);
        // LogIn has made it 1, so after the first loss it must reach 2, and so on.
        Until([&] { return filled_ > loss; });
    }
    EXPECT_EQ(Told(), Texts{});
}

TEST_F(LoginTest, WhoOnlyGlancesAtTheGameAgainAndAgainStaysInIt) {
    LogIn();
    for (int glance = 1; glance <= 7; ++glance) {
        engine_.SetPaused(true);
        // The loss falls into the pause, so it must not count against the connection, although no
        // heart beat was answered in between.
        net_.Disconnect(true); // as phones do
        engine_.SetPaused(false);
        Until([&] { return filled_ > glance || !prompts_.boxes.empty(); });
    }
    EXPECT_EQ(Told(), Texts{});
}

// A model of the player's data, made for the next test. Its number is 0 when fresh.
struct Chapter final : DataModel<Chapter> {
    int number = 0;
};

TEST_F(LoginTest, ALoginThatBrokeOffLeavesNothingToTheNextAccountButALostConnectionCostsNothing) {
    LogOn();
    // Stands for what an earlier login left behind; entering the game has to clear it.
    Chapter::Instance().number = 9;
    Enter();
    EXPECT_EQ(Chapter::Instance().number, 0);

    Chapter::Instance().number = 2;
    // The same player comes back, so the models must keep what they hold.
    net_.Disconnect(true);
    Until([&] { return filled_ == 2; });
    EXPECT_EQ(Chapter::Instance().number, 2);
}

TEST_F(LoginTest, AReportIsMadeOnceAndNeverByTheNextPlayer) {
    LogIn();
    int reports = 0;
    const auto reportWithoutConnection = [&] {
        net_.Disconnect(true);
        // Without a connection the report has to wait for the next login.
        login_.WhenLetIn([&] { ++reports; });
    };
    reportWithoutConnection();
    // The second login makes the report, and the third must not make it again.
    for (const int filled : {2, 3}) {
        Until([&] { return filled_ == filled; });
        EXPECT_EQ(reports, 1);
        net_.Disconnect(true);
    }

    reportWithoutConnection();
    // Leaving drops the report that is still waiting, or the login below would make it in the name
    // of whoever comes next.
    login_.LeaveServer();
    login_.SetEnterGame(false);
    Enter();
    EXPECT_EQ(reports, 1);
}

TEST_F(LoginTest, TheQueueMayLastAsLongAsTheHeartBeats) {
    LogOn();
    game_.On<pb::ReqUserLogin>([](Session& session, const auto&) {
        pb::ResUserLogin full;
        // A full host puts the player into a queue: the login is neither refused nor complete.
        full.set_result(pb::ResUserLogin::PLAYER_TOO_MUCH);
        session.Send(full);
        session.Send(pb::S2CNotifyLoginLine());
    });
    const auto line = Catch<pb::S2CNotifyLoginLine>();
    login_.SendHttpGameServer();
    Until([&] { return line->has_value(); });
    login_.StartHeatBeatThread();

    int answers = 0;
    LoginDataDispatcher::Instance().OnCNotifyHeatBeat.Add([&](const auto&) { ++answers; });
    for (int beats = 1; beats <= 3; ++beats) {
        // The first beat comes soon after the start and the later ones at longer intervals.
        // Together the waits come to 23.5, and with answered beats no time limit may end the queue
        // or cause a second login.
        player_.Wait(beats == 1 ? 1.5 : 11);
        Until([&] { return answers >= beats; });
    }
    EXPECT_TRUE(net_.Connected());
    EXPECT_EQ(Logins(), 1);
}

TEST_F(LoginTest, TheHeartBeatSetsTheClockAndRestsWithoutAConnection) {
    std::int64_t clock = 0;
    setServerTime.Set([&](std::int64_t time) { clock = time; });
    // Taken before the login, so the clock can reach it only through a time sent by the server.
    const auto start = server::Now();
    LogIn();
    player_.Wait(1.1);
    Until([&] { return clock >= start; });

    net_.Disconnect(false);
    // Coming back from a pause must not set the heart beat going again while there is no
    // connection.
    engine_.SetPaused(true);
    engine_.SetPaused(false);
    // Throws away what was logged so far, so that the check below covers only the wait.
    TakeLog();
    player_.Wait(30);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(LoginTest, EveryRequestReachesTheServerAndGetsItsResponse) {
    LogIn();

    // A second connection of the same player, which also puts the first one out.
    NetClient second;
    std::vector<std::uint32_t> wanted, got;
    second.OnRecieveMessageEvent.Add([&](const ReadMessage& frame) { got.push_back(frame.Code); });
    second.OnConnectCompleteEvent.Add([&](bool) {
        // Repeats the login of the first client with its key, so the host takes both for the same
        // player.
        second.SendMsg(pb::ReqUserLogin::ID, messages::Encode(game_.Received<pb::ReqUserLogin>().at(0)));
    });
    second.Start(server::kLoopback, game_.Port());
    Until([&] { return !got.empty() && got.back() == pb::S2CNotifyInitOver::ID; });
    EXPECT_EQ(ToldSomething(), Texts{"LoginRepeat"});

    got.clear();
    for (const auto* type : messages::All()) {
        const auto id = messages::IdOf(*type);
        // Leaves out what clients do not send, another login, which would start the data anew, and
        // the heart beat.
        if (messages::FromClient(id) != type || id == pb::ReqUserLogin::ID || id == pb::C2SNotifyHeatBeat::ID) continue;
        second.SendMsg(id, messages::Encode(*messages::Make(*type)));
        // The code of the request is expected back, because a response travels under the same
        // code.
        if (messages::ResponseTo(*type)) wanted.push_back(id);
    }
    // Keeps the comparison from passing on a list that is nearly empty.
    EXPECT_GE(wanted.size(), 200);
    Until([&] {
        // The host also sends messages nobody asked for. They are taken out before counting, so
        // that what remains can be compared in order.
        std::erase_if(got, [&](auto id) { return std::ranges::count(wanted, id) == 0; }); // pushes
        return got.size() >= wanted.size();
    });
    EXPECT_EQ(got, wanted);
}

TEST_F(LoginTest, FramesOfEverySizeTravelBothWays) {
    LogIn();
    game_.On<pb::ReqPlayerCreate>([](Session& session, const pb::ReqPlayerCreate& request) {
        pb::ResPlayerCreate response;
        response.set_name(request.name());
        session.Send(response);
    });
    const auto echo = Catch<pb::ResPlayerCreate>();
    // With one byte for the tag and two for the length of the field, 1021 letters make a payload
    // of 1024 bytes, the longest that is sent as it is, and 1022 make the first compressed one.
    for (const size_t size : {0, 1021, 1022, 1'000'000}) {
        std::string name;
        // Random letters compress poorly, so the largest name stays large on the way.
        for (std::minstd_rand chance; name.size() < size;) name += static_cast<char>('a' + chance() % 26);
        LoginDataDispatcher::Instance().SendPlayerCreate(name);
        // For the empty name it matters that a response has arrived at all, hence the check of the
        // optional first.
        Until([&] { return *echo && (*echo)->name() == name; });
    }
    EXPECT_EQ(Told(), Texts{});
}

} // namespace
} // namespace game
