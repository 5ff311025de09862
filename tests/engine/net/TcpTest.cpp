/*
 * Drives TcpSocket against a plain acceptor on the loopback address. The fixture's Connect returns
 * the accepted peer, which the tests read and write with blocking calls, so context_ is never run.
 * Completions of the tested socket go into an Answer, whose Text waits for them and turns error or
 * bytes into one string to compare.
 */
#include <asio.hpp>
#include <future>
#include <gtest/gtest.h>

#include "engine/net/Tcp.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using asio::ip::tcp;

/// What a completion is told, to be waited for.
class Answer {
public:
    TcpSocket::Completion Completion() {
        // The completion holds its own share of the promise, so it may come after the Answer is
        // gone. A promise takes one value, so an Answer serves one completion and one call of
        // Text.
        return [told = told_](std::error_code error) { told->set_value({error, {}}); };
    }
    TcpSocket::Received Received() {
        return [told = told_](std::error_code error, std::string_view bytes) {
            told->set_value({error, std::string(bytes)});
        };
    }
    /// The error and the bytes as one text.
    std::string Text() {
        auto future = told_->get_future();
        // A completion that never comes yields a text that fails the comparison instead of
        // blocking the test.
        if (future.wait_for(10s) != std::future_status::ready) return "nothing came";
        const auto [error, bytes] = future.get();
        return error ? error.message() : "ok " + bytes;
    }

private:
    using Told = std::pair<std::error_code, std::string>;
    std::shared_ptr<std::promise<Told>> told_ = std::make_shared<std::promise<Told>>();
};

class TcpTest : public testing::Test {
protected:
    int Port() const { return acceptor_.local_endpoint().port(); }
    tcp::socket Connect(TcpSocket& socket) {
        Answer connected;
        // The name may lead to an address of the newer protocol first, where this acceptor doesn't
        // listen. Waiting before accept is fine, because the system completes connections to a
        // listening port by itself.
        socket.Connect("localhost", Port(), connected.Completion());
        EXPECT_EQ(connected.Text(), "ok ");
        return acceptor_.accept();
    }
    static std::string Read(TcpSocket& socket, int most) {
        Answer read;
        socket.Read(most, read.Received());
        return read.Text();
    }

    asio::io_context context_;
    tcp::acceptor acceptor_{context_, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
    const std::string aborted_ = std::error_code(asio::error::operation_aborted).message();
};

TEST_F(TcpTest, BytesComeInPiecesAndTheEndIsSeen) {
    TcpSocket socket;
    {
        auto peer = Connect(socket);
        asio::write(peer, asio::buffer("abcdef", 6));
        // Four is an upper bound: the first read takes abcd, the second returns the remaining two
        // bytes without waiting for more.
        EXPECT_EQ(Read(socket, 4), "ok abcd");
        EXPECT_EQ(Read(socket, 4), "ok ef");
    }
    EXPECT_EQ(Read(socket, 4), "ok "); // closed by the other side
}

TEST_F(TcpTest, LargeWritesArriveWholeAndInOrder) {
    TcpSocket socket;
    auto peer = Connect(socket);
    constexpr int kWrites = 5, kSize = 3'000'000;
    std::vector<Answer> written(kWrites);
    for (int i = 0; i < kWrites; ++i)
        socket.Write(std::string(kSize, static_cast<char>('a' + i)), written[static_cast<size_t>(i)].Completion());
    std::string all(kWrites * kSize, '\0');
    asio::read(peer, asio::buffer(all));
    for (int i = 0; i < kWrites; ++i) {
        // Each piece has a letter of its own, so the first other letter marks its end: for i = 1
        // the search starts at 3,000,000 and must stop at 6,000,000. The last piece runs to the
        // end, which gives npos.
        EXPECT_EQ(all.find_first_not_of(static_cast<char>('a' + i), static_cast<size_t>(i * kSize)),
                  i + 1 < kWrites ? static_cast<size_t>((i + 1) * kSize) : std::string::npos);
        EXPECT_EQ(written[static_cast<size_t>(i)].Text(), "ok ");
    }
}

TEST_F(TcpTest, TryingToWriteNeitherWaitsNorOvertakes) {
    TcpSocket socket;
    EXPECT_EQ(socket.TryWrite("early"), 0u);
    auto peer = Connect(socket);
    const std::string bytes(50'000'000, 'x');
    const auto taken = socket.TryWrite(bytes);
    // The peer hasn't read yet, so the system's buffers fill up and take just a part of the 50 MB.
    ASSERT_TRUE(taken > 0 && taken < bytes.size()) << taken;

    Answer written;
    socket.Write(bytes.substr(taken), written.Completion());
    std::string piece(100'000, '\0');
    for (size_t read = 0; read < bytes.size(); read += asio::read(peer, asio::buffer(piece))) {
        // Checked during the first 5 MB only, while much of the queued write is surely still
        // waiting. Later it may be complete, and then TryWrite may take bytes again.
        if (read < bytes.size() / 10) {
            EXPECT_EQ(socket.TryWrite("pushy"), 0u);
        }
    }
    EXPECT_EQ(written.Text(), "ok ");
    EXPECT_EQ(socket.TryWrite("next"), 4u);
    socket.Close();
    EXPECT_EQ(socket.TryWrite("late"), 0u);
}

TEST_F(TcpTest, ClosingEndsEverythingUnderWay) {
    TcpSocket socket;
    const auto peer = Connect(socket);
    Answer read, second, written, late;
    // The peer sends and reads nothing, so the first read and the large write are still pending at
    // Close. The second read fails at once without disturbing the first.
    socket.Read(10, read.Received());
    socket.Read(10, second.Received());
    socket.Write(std::string(50'000'000, 'x'), written.Completion());
    socket.Close();
    socket.Write("x", late.Completion());
    EXPECT_EQ(second.Text(), std::error_code(asio::error::already_started).message());
    EXPECT_EQ(read.Text(), aborted_);
    EXPECT_EQ(written.Text(), aborted_);
    EXPECT_EQ(late.Text(), aborted_);
    socket.Close();
}

TEST_F(TcpTest, AClosedAttemptStillCompletes) {
    for (const char* host : {"127.0.0.1", "localhost"}) {
        // Keeps the connection from being made before the socket is closed.
        std::promise<void> closed;
        TcpSocket busy;
        // This completion blocks until closed is set, which holds up the thread it runs on and
        // with it the other socket's connection.
        busy.Connect("", 0, [until = closed.get_future().share()](std::error_code) { until.wait(); });
        Answer connected;
        {
            TcpSocket socket;
            socket.Connect(host, Port(), connected.Completion());
        }
        // Has to come before the wait for connected, whose completion is held up until then.
        closed.set_value();
        EXPECT_EQ(connected.Text(), aborted_) << host;
    }
}

TEST_F(TcpTest, AttemptsFailWithAReason) {
    // Asked before closing, as a closed acceptor has no endpoint. Afterwards nobody listens on
    // that port.
    const int port = Port();
    acceptor_.close();
    const std::pair<const char*, int> cases[]{
        {"127.0.0.1", port}, {"127.0.0.1", 0}, {"no such name", port}, {"", port}};
    for (const auto& [host, to] : cases) {
        TcpSocket socket;
        Answer connected;
        socket.Connect(host, to, connected.Completion());
        EXPECT_NE(connected.Text().substr(0, 2), "ok") << host;
    }
}

TEST_F(TcpTest, SpeaksTheNewerProtocolToo) {
    std::error_code none;
    acceptor_.close();
    acceptor_.open(tcp::v6(), none);
    // Error codes instead of exceptions let a machine without this protocol skip the test. The
    // bind is tried only if opening worked, so none keeps the first error.
    if (!none) acceptor_.bind(tcp::endpoint(asio::ip::address_v6::loopback(), 0), none);
    if (none) GTEST_SKIP() << "this machine has no such address";
    acceptor_.listen();
    TcpSocket socket;
    Answer connected;
    socket.Connect("::1", Port(), connected.Completion());
    EXPECT_EQ(connected.Text(), "ok ");
}

} // namespace
} // namespace engine
