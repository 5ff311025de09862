/*
 * Plays the client's connection against FakeServer, whose door decides whether an attempt is
 * accepted, refused or left hanging. Nothing moves by itself: Frames advances the client by a
 * number of frames, optionally of a given length, so attempts, timeouts and heartbeats can be
 * counted exactly. The tests watch the mask that blocks the screen during a request or
 * reconnection, the toasts and boxes shown, the log, and the hooks for a made or abandoned
 * connection. The heartbeat tests add a server clock and pause the beat whenever the connection
 * goes.
 */
#include "NetTest.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "net/HeatBeatThread.h"
#include "net/login/LoginDataManager.h"
#include "proto/cards.pb.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"

namespace game {
namespace {

using Door = FakeServer::Door;
using Texts = std::vector<std::string>;

class ConnectionTest : public NetTest {
protected:
    ConnectionTest() {
        connectionMade.Set([this](bool) { ++logIns_; });
        connectionGivenUp.Set([this] { givenUp_ = true; });
        EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::Mgr_SOCKET_SERVER_FAIL, &asked_,
                                                    [this](const Event&) { ++asked_; });
    }
    // Registers the handler together with the id of the request it answers. That link is what lets
    // a sent request raise the mask; a handler registered without it doesn't.
    template <class M>
    void Expect(std::function<void(const M&)> handler = {}) {
        net_.RegistDispatcher<M>(std::move(handler), messages::RequestIdOf(M::ID));
    }
    // Attempts are zeroed after the successful connect, so the counter afterwards holds just the
    // failed series.
    void LoseForGood() {
        server_.Connect();
        server_.door = Door::Shut;
        server_.attempts = 0;
        server_.Close();
        Frames(10);
    }

    int logIns_ = 0, asked_ = 0;
    bool givenUp_ = false;
};

TEST_F(ConnectionTest, TheMaskStaysUntilTheLastAnswerEvenWhenItsHandlerFails) {
    server_.Connect();
    Expect<pb::ResLockCard>();
    Expect<pb::ResBreakCard>([](const auto&) { throw std::runtime_error("no such card"); });
    net_.Send(pb::ReqLockCard());
    // The same request twice is settled by a single ResLockCard: after it the mask is held by
    // ReqBreakCard alone, and it falls although a second lock answer never came. The throwing
    // handler is logged and still counts as answered.
    net_.Send(pb::ReqLockCard());
    net_.Send(pb::ReqBreakCard());
    Frames(1);
    server_.Send<pb::ResLockCard>();
    EXPECT_TRUE(shown_.masked);
    server_.Send<pb::ResBreakCard>();
    EXPECT_FALSE(shown_.masked);
    EXPECT_NE(TakeLog().find("no such card"), std::string::npos);
    EXPECT_EQ(net_.Client().ToString(), "STATE_CONNECTED : REQ : 26, REC : 16, RTT : 0");
}

// The handler sends the request whose answer is being processed. Finishing the first answer must
// not wipe out the wait for the second, or the mask would be gone after the next frame.
TEST_F(ConnectionTest, AnAnswersHandlerMaySendTheSameRequestAgain) {
    server_.Connect();
    Expect<pb::ResLockCard>([this, again = true](const auto&) mutable {
        if (std::exchange(again, false)) net_.Send(pb::ReqLockCard());
    });
    net_.Send(pb::ReqLockCard());
    server_.Send<pb::ResLockCard>();
    Frames(1);
    EXPECT_TRUE(shown_.masked);
    server_.Send<pb::ResLockCard>();
    EXPECT_FALSE(shown_.masked);
}

// The first two requests have registered answers and still raise no mask. MsgReward has no id, so
// it is logged and not sent: five calls give four ids.
TEST_F(ConnectionTest, SomeMessagesRaiseNoMask) {
    server_.Connect();
    Expect<pb::ResUserLogin>();
    Expect<pb::ResExtractCardInfo>();
    net_.Send(pb::ReqUserLogin());
    net_.Send(pb::ReqExtractCardInfo());
    net_.Send(pb::ReqLockCard()); // nobody handles its answer
    net_.Send(pb::C2SNotifyUserLineNum());
    net_.Send(pb::MsgReward());
    Frames(2);
    EXPECT_FALSE(shown_.masked);
    EXPECT_EQ(server_.Ids(), (std::vector<std::uint32_t>{11001, 11225, 11212, 11009}));
    EXPECT_EQ(TakeLog(), "error: MsgReward : Protocol has no Code enumeration.\n");
}

// Both frames arrive together, so the answer is handled right after the request was made and
// before its sending has been reported. That late report must not raise a mask which no further
// answer would take down.
TEST_F(ConnectionTest, AnAnswerThatOvertakesTheReportOfItsRequestLeavesNoMask) {
    server_.Connect();
    Expect<pb::ResLockCard>();
    net_.RegistDispatcher<pb::S2CNotifyInitOver>([&](const auto&) { net_.Send(pb::ReqLockCard()); });
    server_.SendBytes(MakeFrame(pb::S2CNotifyInitOver::ID, "") + MakeFrame(pb::ResLockCard::ID, ""));
    Frames(3);
    EXPECT_FALSE(shown_.masked);
}

TEST_F(ConnectionTest, TheBatchOfFettersMayBeAnsweredUnderEitherId) {
    server_.Connect();
    int answers = 0;
    Expect<pb::ResBatchFetterUp>([&](const auto&) { ++answers; });
    for (const std::uint32_t id : {11233, 11234}) {
        net_.Send(pb::ReqBatchFetterUp());
        Frames(1);
        EXPECT_TRUE(shown_.masked);
        // Raw bytes are sent because Send would use the one id that belongs to the message type.
        server_.SendBytes(MakeFrame(id, ""));
        EXPECT_FALSE(shown_.masked) << id;
    }
    EXPECT_EQ(answers, 2);
}

TEST_F(ConnectionTest, ABadMessageCostsOnlyItselfAndABadLengthTheConnection) {
    server_.Connect();
    int line = 0;
    net_.RegistDispatcher<pb::S2CNotifyLoginLine>([&](const auto& m) {
        line = m.line();
        // The handler removes itself while it runs, so the second good frame finds no handler and
        // causes the closing error line.
        net_.RemoveDispatcher<pb::S2CNotifyLoginLine>();
    });
    // `\x08\x05` is field 1 with the value 5. The lone `\x08` below is a tag without its value,
    // and 0x8000 in the id marks a compressed body, which `no zlib` is not; these are the two
    // logged exceptions.
    const auto good = MakeFrame(11007, "\x08\x05");
    server_.SendBytes(MakeFrame(11007, "\x08") + MakeFrame(11007 | 0x8000, "no zlib") + good + good);
    Frames(3);
    EXPECT_EQ(line, 5);
    EXPECT_EQ(log_.Count(log::Level::Exception), 2);
    EXPECT_TRUE(TakeLog().ends_with("error: DispatchEvent Error Code : 11007 => 11007\n"));
    EXPECT_EQ(logIns_, 1);

    // Four 0xff bytes read as a length of 4294967295. After that no frame boundary can be found,
    // so the connection is replaced, which shows as a second log-in.
    server_.SendBytes("\xff\xff\xff\xff");
    Frames(1);
    EXPECT_EQ(TakeLog(), "error: Socket receive: a frame can't have 4294967295 bytes\n");
    EXPECT_EQ(logIns_, 2);
}

TEST_F(ConnectionTest, NothingOfAnOldConnectionReachesTheNext) {
    server_.Connect();
    int pushes = 0;
    net_.RegistDispatcher<pb::S2CNotifyInitOver>([&](const auto&) {
        if (++pushes == 1) net_.Disconnect(true);
    });
    const auto push = MakeFrame(pb::S2CNotifyInitOver::ID, "");
    // The first push makes its handler reconnect. The second push must be dropped, or the count
    // would reach 3, and the five leftover bytes must not be put in front of the next connection's
    // first frame.
    server_.SendBytes(push + push + push.substr(0, 5));
    EXPECT_TRUE(shown_.masked);
    Frames(1);
    server_.SendBytes(push);
    EXPECT_EQ(pushes, 2);
    EXPECT_EQ(logIns_, 2);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ConnectionTest, FiveAttemptsThenThePlayerIsAskedFourTimesThenItIsOver) {
    LoseForGood();
    EXPECT_EQ(server_.attempts, 5);
    // The first series makes 5 attempts and each Reconnect 6, giving 11, 17, 23 and 29. The first
    // question comes from the first series, so the fourth Reconnect leads to the final box instead
    // of a fifth question.
    for (int retry = 1; retry <= 4; ++retry) {
        EXPECT_EQ(asked_, retry);
        EXPECT_FALSE(shown_.masked);
        net_.Reconnect();
        Frames(10);
        EXPECT_EQ(server_.attempts, 5 + 6 * retry);
    }
    EXPECT_EQ(asked_, 4);
    ASSERT_EQ(shown_.boxes.size(), 1u);
    EXPECT_EQ(shown_.boxes[0].text, "#GAME_NET_BAD#");
    EXPECT_FALSE(shown_.boxes[0].cancel);
    shown_.boxes[0].confirm();
    EXPECT_TRUE(givenUp_);
    EXPECT_EQ(shown_.toasts, Texts{});
}

TEST_F(ConnectionTest, SendingWithoutAConnectionAsksNoSecondTimeAndSuccessStartsTheCountAnew) {
    LoseForGood();
    TakeLog();
    // The unsent request is logged and forgotten: it starts no attempt, asks nothing and isn't
    // delivered once the connection is back.
    net_.Send(pb::ReqLockCard());
    Frames(3);
    EXPECT_EQ(TakeLog(), "error: Socket SendMsg Invalid State : STATE_DISCONNECTED => 11212\n");
    EXPECT_EQ(asked_, 1);
    EXPECT_EQ(server_.attempts, 5);

    server_.door = Door::Open;
    net_.Reconnect();
    Frames(1);
    EXPECT_EQ(logIns_, 2);
    EXPECT_TRUE(server_.Ids().empty());
    server_.door = Door::Shut;
    server_.Close();
    Frames(10);
    // Five failures, one successful Reconnect, then a full series of five: success has reset the
    // count.
    EXPECT_EQ(server_.attempts, 5 + 1 + 5);
}

TEST_F(ConnectionTest, AnOrderlyCloseLeavesNoMaskAndNoAttempt) {
    server_.Connect();
    Expect<pb::ResLockCard>();
    net_.Send(pb::ReqLockCard());
    Frames(1);
    net_.Disconnect(false);
    EXPECT_FALSE(server_.Connected());
    EXPECT_FALSE(shown_.masked);

    // Also in the middle of a series, and when its attempt has succeeded unnoticed.
    server_.Connect();
    net_.Disconnect(true);
    net_.Disconnect(false);
    Frames(10);
    // Two calls of Connect and the one attempt begun by Disconnect(true) make 3. That attempt is
    // called off before the client notices its success, so just two log-ins are reported.
    EXPECT_EQ(server_.attempts, 3);
    EXPECT_EQ(logIns_, 2);
    EXPECT_FALSE(net_.Connected() || server_.Connected() || shown_.masked);
    EXPECT_EQ(shown_.toasts, Texts{});
}

TEST_F(ConnectionTest, AFirstAttemptThatFailsDropsTheMaskAndIsNotRepeated) {
    const struct {
        Door door;
        const char *host, *logged;
    } cases[] = {{Door::Shut, "fake", "error: Socket connect: Connection refused\n"},
                 {Door::Silent, "fake", "error: Socket connect timeout, abort. 10s\n"},
                 {Door::Open, "", "error: Socket connect: IP Address error.\n"}};
    // With game time standing still, the connect timeout has to run on unscaled time.
    engine_.SetTimeScale(0);
    for (const auto& [door, host, logged] : cases) {
        server_.door = door;
        shown_.masked = true;
        net_.Start(host, 1);
        // 9.9 seconds pass here and 0.3 more below, on either side of the 10-second limit, so the
        // silent door alone still has its mask at this point.
        Frames(99, 0.1);
        EXPECT_EQ(shown_.masked, door == Door::Silent);
        Frames(3, 0.1);
        EXPECT_FALSE(shown_.masked);
        EXPECT_EQ(shown_.toasts, Texts{});
        EXPECT_NE(TakeLog().find(logged), std::string::npos);
    }
    // The empty host is turned down before the server is reached, so three cases make two
    // attempts.
    EXPECT_EQ(server_.attempts, 2);
}

// The second Connect comes while the first connection is still up; it must replace it without an
// error in the log.
TEST_F(ConnectionTest, StartingAgainAfterARefusedLogInLogsInAgain) {
    server_.Connect();
    server_.Connect();
    EXPECT_EQ(logIns_, 2);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(ConnectionTest, ALogInMayLastAsLongAsBytesArrive) {
    server_.Connect();
    LoginDataManager::Instance().WatchLogin();
    const auto push = MakeFrame(pb::S2CNotifyInitOver::ID, std::string(10, ' '));
    // Ten seconds go by before each byte, so the ten-byte body alone takes 100 seconds. The watch
    // measures silence, not the length of the log-in, and 16 quiet seconds end it.
    for (const char byte : push) {
        Frames(10, 1);
        ASSERT_TRUE(net_.Connected());
        server_.SendBytes({&byte, 1});
    }
    Frames(16, 1);
    EXPECT_FALSE(net_.Connected());
    EXPECT_EQ(shown_.toasts, Texts{"#HTTP_CONNECT_FAIL#"});
    TakeLog(); // nobody handles the push
}

// The hanging attempt at the old address must neither report a log-in nor show a failure later.
TEST_F(ConnectionTest, ANewAddressTakesThePlaceOfAnAttemptAtTheOldOne) {
    server_.door = Door::Silent;
    net_.Start("old", 1);
    server_.door = Door::Open;
    server_.Connect();
    EXPECT_EQ(logIns_, 1);
    EXPECT_EQ(shown_.toasts, Texts{});
}

TEST_F(ConnectionTest, AnAttemptThatIsCalledOffIsNotInTheWayOfTheNext) {
    net_.Start("fake", 1);
    // Stopping the scheduler kills the running attempt from outside, so Disconnect has to bring
    // the state back by itself.
    SchedulerManager::Instance().StopAll();
    net_.Disconnect(false);
    Frames(1);
    EXPECT_EQ(net_.Client().SocketClient().State(), SocketClientState::STATE_DISCONNECTED);

    net_.Start("fake", 1);
    net_.Disconnect(false);
    server_.Connect();
    EXPECT_EQ(logIns_, 1);
    EXPECT_EQ(shown_.toasts, Texts{});
}

// Connects and starts the beat before each test. The clock counts milliseconds, and a lost
// connection pauses the beat until the test calls Resume.
class HeartBeatTest : public ConnectionTest {
protected:
    HeartBeatTest() {
        serverTime.Set([this] { return clock_; });
        setServerTime.Set([this](std::int64_t time) { clock_ = time; });
        connectionGone.Set([this] { heart_.Pause(); });
        server_.Connect();
        heart_.Start();
    }
    void Seconds(int count) { Frames(10 * count, 0.1); }

    std::int64_t clock_ = 0;
    HeatBeatThread heart_;
};

TEST_F(HeartBeatTest, BeatsEveryElevenSecondsAndDropsAServerThatStaysSilent) {
    Seconds(1);
    server_.Take<pb::C2SNotifyHeatBeat>();
    heart_.RecevWearHeatBeatResult(FakeServer::Parse<pb::S2CNotifyHeatBeat>("cur_time: 500000"));
    Seconds(10);
    EXPECT_TRUE(server_.Ids().empty());
    EXPECT_EQ(clock_, 510000);
    Seconds(1);
    server_.Take<pb::C2SNotifyHeatBeat>();

    // The second beat gets no answer. Eleven seconds later, when the next is due, the client
    // reconnects instead of beating.
    Seconds(10);
    EXPECT_EQ(server_.attempts, 1);
    Seconds(1);
    EXPECT_EQ(server_.attempts, 2);
    Seconds(20);
    EXPECT_TRUE(server_.Ids().empty());
    // The clock goes on while the beat is paused: 500000 plus 10 + 1 + 10 + 1 + 20 seconds is
    // 542000.
    EXPECT_EQ(clock_, 542000);
    heart_.Resume();
    Seconds(1);
    server_.Take<pb::C2SNotifyHeatBeat>();
}

// The timer is gone after StopAll, so Resume has to start a new one and not just lift the pause.
TEST_F(HeartBeatTest, ItBeatsAgainAfterARestart) {
    SchedulerManager::Instance().StopAll();
    heart_.Resume();
    Seconds(1);
    server_.Take<pb::C2SNotifyHeatBeat>();
}

TEST_F(HeartBeatTest, ANewConnectionIsNotDroppedForTheAnswerThatTheOldOneOwed) {
    Seconds(2);
    server_.Close();
    Frames(1);
    heart_.Resume();
    // The beat from the first two seconds was never answered. If that debt passed to the new
    // connection, the next beat due within these twelve seconds would cause a third attempt.
    Seconds(12);
    EXPECT_EQ(server_.attempts, 2);
    EXPECT_EQ(server_.Ids().size(), 2u);
}

} // namespace
} // namespace game
