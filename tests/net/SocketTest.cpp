// The connection over a real socket, with its thread.
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <thread>

#include "GameTest.h"
#include "net/NetworkManager.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using asio::ip::tcp;
using Clock = std::chrono::steady_clock;

class SocketTest : public GameTest {
protected:
    SocketTest() {
        net_.Start("localhost", door_.local_endpoint().port());
        server_ = door_.accept();
        Until([&] { return net_.Connected(); });
    }
    // Steps the engine by 0 seconds until the condition holds, so that messages are handled
    // without game time passing. The limit of 120 seconds turns a hang into a failure.
    void Until(const std::function<bool()>& done) {
        for (const auto end = Clock::now() + 120s; !done(); std::this_thread::yield()) {
            if (Clock::now() > end) throw std::runtime_error("waited in vain");
            engine_.Step(0);
        }
    }

    asio::io_context context_;
    // Port 0 lets the system pick a free one, which the constructor reads back. The context is
    // declared first, as the sockets are built on it and must be gone before it.
    tcp::acceptor door_{context_, {asio::ip::address_v4::loopback(), 0}};
    tcp::socket server_{context_};
    NetworkManager& net_ = NetworkManager::Instance();
};

TEST_F(SocketTest, TheLastWordsOfAServerArriveBeforeItsLossAndTheClientComesBack) {
    const std::string command(3000, 'g');
    pb::C2SNotifyGm notice;
    notice.set_gm(command);
    net_.Send(notice);
    FrameReader reader;
    std::optional<ReadMessage> frame;
    for (char bytes[16]; !(frame = reader.Next());) reader.Add({bytes, server_.read_some(asio::buffer(bytes))});
    EXPECT_TRUE(frame->ZipFlag);
    EXPECT_EQ(messages::Decode<pb::C2SNotifyGm>(frame->Payload()).gm(), command);

    std::string events;
    net_.RegistDispatcher<pb::S2CNotifyServerClose>([&](const auto&) { events += "goodbye, "; });
    connectionGone.Set([&] { events += "gone, "; });
    connectionMade.Set([&](bool) { events += "back"; });
    asio::write(server_, asio::buffer(MakeFrame(pb::S2CNotifyServerClose::ID, "")));
    // Closed right after the write: the goodbye must still be handled before the loss is reported.
    // No code accepts the client's next connection; the queue of the listening socket is enough
    // for it to be made.
    server_.close();
    Until([&] { return events.ends_with("back"); });
    EXPECT_EQ(events, "goodbye, gone, back");
}

TEST_F(SocketTest, ABurstArrivesWholeAndInOrderAndNoFrameTakesMoreThanItsShare) {
    constexpr int kPushes = 50'000;
    std::string burst;
    pb::S2CNotifyLoginLine push;
    for (int i = 0; i < kPushes; ++i) {
        push.set_line(i);
        burst += MakeFrame(push.ID, push.SerializeAsString());
    }
    int next = 0;
    std::int64_t fullFrame = -1;
    net_.RegistDispatcher<pb::S2CNotifyLoginLine>([&](const auto& m) {
        ASSERT_EQ(m.line(), next++);
        ASSERT_NE(engine_.FrameCount(), fullFrame);
        if (next % 5000) return;
        // Sleeping beyond the share and then noting the frame number means that the next message
        // must come in a later frame. With 50,000 messages the sleep happens ten times.
        std::this_thread::sleep_for(SocketClient::kShareOfFrame + 1ms);
        fullFrame = engine_.FrameCount();
    });
    // Written from a thread of its own, since the write blocks while the buffers are full and
    // frames must run meanwhile to empty them.
    const std::jthread sender([&] { asio::write(server_, asio::buffer(burst)); });
    Until([&] { return next == kPushes; });
    EXPECT_EQ(TakeLog(), "");
}

// The bytes e8 07 of the unknown field give its length as 0x68 + 7 * 128 = 1000, which matches the
// x's behind them.
TEST_F(SocketTest, AServerHasToWaitWhileNoFramesRun) {
    // An unknown field makes it long; it isn't compressed, so that it takes its room on the way.
    const auto frame = MakeFrame(pb::S2CNotifyInitOver::ID, "\x0a\xe8\x07" + std::string(1000, 'x'));
    size_t pushes = 0, written = 0;
    net_.RegistDispatcher<pb::S2CNotifyInitOver>([&](const auto&) { ++pushes; });
    server_.non_blocking(true);
    for (int refusals = 0; refusals < 20;) {
        std::error_code full;
        // A nearly full buffer may take part of a frame, so the next write goes on where the last
        // one stopped: with 2,300 bytes written of frames of 1,000 it starts at byte 300.
        written += server_.write_some(asio::buffer(frame) + written % frame.size(), full);
        refusals = full ? refusals + 1 : 0;
        if (full) std::this_thread::sleep_for(10ms);
        ASSERT_LT(written, 100u << 20);
    }
    // The division drops a last frame that was cut off by a refusal, as it can't arrive whole.
    Until([&] { return pushes == written / frame.size(); });
}

} // namespace
} // namespace game
