/*
 * Serves game clients over sockets or over a pair of strings in memory. Either carrier hands its
 * bytes to Receive, which cuts them into frames; Handle finds the handler, whose answers go
 * through Send, the lanes of the weather and Pass to the Write of the carrier. All connections
 * share one State, whose set keeps them alive until Close takes them out. Apart from the atomic
 * port, nothing here is locked, so it all has to run on the thread that calls Poll.
 */
#include "server/GameHost.h"

#include <array>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <atomic>
#include <deque>
#include <fmt/format.h>
#include <limits>
#include <map>
#include <set>

#include "net/Frame.h"
#include "net/connection/Transport.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"

namespace server {
namespace {

using asio::ip::tcp;

constexpr size_t kMostRemembered = 10'000;

bool NeedsLogin(std::uint32_t id) {
    return id != pb::ReqUserLogin::ID && id != pb::C2SNotifyHeatBeat::ID && id != pb::C2SNotifyUserLineNum::ID;
}

/// What the two ends of a connection without a socket share. Either may end first.
struct DirectBytes {
    std::string toServer, toClient;
    TcpSocket::Received reader;
    bool closedByServer = false, closedByClient = false;

    /// An empty reading tells the client that the connection has ended.
    void Deliver() {
        // The reader is taken out before it is called, because it may ask for the next reading at
        // once. Bytes that are left when the server closes go out first, and the reading after
        // them is the empty one.
        if (reader && (closedByServer || !toClient.empty())) std::exchange(reader, {})({}, std::exchange(toClient, {}));
    }
};

} // namespace

struct GameHost::State {
    struct Fault {
        size_t bytesLeft;
        Failure failure;
    };

    void Say(const std::string& line) const {
        if (log) log(line);
    }
    void Accept();
    void Stop();

    Log log;
    // Declared before the acceptor and the connections, whose sockets need it until they are
    // destroyed.
    asio::io_context context{1};
    tcp::acceptor acceptor{context};
    std::atomic<int> port = 0;
    // Close changes this set, so loops that can lead to it run over a copy.
    std::set<std::shared_ptr<Connection>> connections;
    std::map<std::uint32_t, Handler> handlers;
    Handler otherwise;
    std::deque<std::pair<std::uint32_t, std::string>> received;
    // What new connections start with. Each has a copy, and so counts its own bytes.
    std::optional<Fault> fault;
    Weather weather;
};

/// Frames and their handlers, whatever carries the bytes.
class GameHost::Connection : public Session, public std::enable_shared_from_this<Connection> {
public:
    explicit Connection(State& host) : fault(host.fault), host_(host) {}

    virtual void Poll() {
        // The clock of the lanes: delays are counted in polls, not in milliseconds.
        ++polls_;
        for (auto& lane : lanes_) Deliver(lane, polls_);
    }

    void Send(const Message& message) override {
        if (closing_) return;
        // The weather needs a player to change a message, so what is sent before the log-in goes
        // out directly.
        if (!player) return Pass(message);
        auto& lane = lanes_[Weather::IsPush(message)];
        for (auto& changed : host_.weather.Change(message, *player)) {
            // Counts from the last message in the lane, which keeps the order and adds up the
            // delays. At poll 5, delays of 2 and then 3 make the messages due at 7 and 10.
            const int due = (lane.empty() ? polls_ : lane.back().due) + host_.weather.Delay();
            lane.push_back({due, std::move(changed)});
        }
        // Without a delay, and with nothing ahead of it, the message goes out in this very call.
        Deliver(lane, polls_);
    }

    void DeliverAll() {
        for (auto& lane : lanes_) Deliver(lane, std::numeric_limits<int>::max());
    }

    void Close() override {
        // The set may hold the last reference, and the object is still needed after the erase.
        const auto self = shared_from_this();
        // Held messages go out first, unless Pass or Handle has set closing_ to drop them.
        if (!closing_) DeliverAll();
        closing_ = true;
        host_.connections.erase(self);
        // Writes nothing, but lets the carrier see that the connection is closing and end it.
        Write({});
    }

    std::optional<State::Fault> fault;

protected:
    /// Sends the bytes, and then ends the connection if it is closing.
    virtual void Write(std::string_view bytes) = 0;
    bool Closing() const { return closing_; }

    void Receive(std::string_view bytes) {
        try {
            frames_.Add(bytes);
            // A message can close the connection, and the frames behind it are then left unread.
            for (std::optional<game::ReadMessage> frame; !closing_ && (frame = frames_.Next());) Handle(*frame);
        } catch (const std::exception& error) {
            host_.Say(fmt::format("a connection is ended: {}", error.what()));
            Close();
        }
    }

private:
    struct Held {
        int due;
        std::unique_ptr<Message> message;
    };
    using Lane = std::deque<Held>;

    void Deliver(Lane& lane, int now) {
        // Asks for closing_ each time, because Pass may set it when a fault strikes.
        while (!closing_ && !lane.empty() && lane.front().due <= now) {
            const auto message = std::move(lane.front().message);
            lane.pop_front();
            Pass(*message);
        }
    }

    void Pass(const Message& message) {
        host_.Say("< " + message.GetDescriptor()->name());
        // The client's wait mask falls only for the id of the request.
        const auto id = messages::RequestIdOf(messages::IdOf(*message.GetDescriptor()));
        const auto frame = game::MakeFrame(id, messages::Encode(message));
        // With 10 bytes left, a frame of 16 is cut after 10. One of exactly 10 still goes out
        // whole, and the next fails before its first byte.
        const bool fails = fault && frame.size() > fault->bytesLeft;
        const size_t count = fails ? fault->bytesLeft : frame.size();
        if (fault) fault->bytesLeft -= count;
        Write(std::string_view(frame).substr(0, count));

        // Silence leaves the connection open with no bytes left, so later frames are cut down to
        // nothing.
        if (!fails || fault->failure == Failure::Silence) return;
        closing_ = true; // so nothing else that is held back goes out
        // Stop ends this connection along with all others.
        fault->failure == Failure::Vanish ? host_.Stop() : Close();
    }

    void Handle(const game::ReadMessage& frame) {
        const auto* type = messages::FromClient(frame.Code);
        // An unknown id is only logged, and the connection goes on.
        if (!type) return host_.Say(fmt::format("no client sends {}", frame.Code));
        const auto message = messages::Make(*type);
        auto payload = frame.Payload();
        messages::Decode(payload, *message);

        // Only the name, since there are keys in some.
        host_.Say("> " + type->name());
        if (host_.received.size() == kMostRemembered) host_.received.pop_front();
        // Remembered before the log-in is checked, so refused messages are among the Payloads too.
        // The payload is moved away here, and so has to be decoded before.
        host_.received.emplace_back(frame.Code, std::move(payload));
        if (!player && NeedsLogin(frame.Code)) throw std::runtime_error("it has not logged in");

        // A copy, since a handler may set its successor.
        const auto found = host_.handlers.find(frame.Code);
        const Handler handler = found == host_.handlers.end() ? host_.otherwise : found->second;
        // With LostBefore the handler never runs. With LostAfter it does its work, and only the
        // answer is lost.
        const auto fate = host_.weather.FateOf(*message);
        if (fate == Weather::Fate::LostBefore) return Close();
        closing_ = fate == Weather::Fate::LostAfter; // so nothing of the answer goes out
        if (handler) handler(*this, *message);
        if (closing_) Close();
    }

    State& host_;
    FrameReader frames_;
    /// What the weather holds back: the answers, and the pushes. Each lane keeps its order.
    std::array<Lane, 2> lanes_;
    int polls_ = 0;
    bool closing_ = false;
};

class GameHost::SocketConnection final : public Connection {
public:
    SocketConnection(State& host, tcp::socket socket) : Connection(host), socket_(std::move(socket)) {
        std::error_code ignored;
        // Small frames go out at once instead of waiting to be joined. If the option can't be set,
        // the connection works without it.
        socket_.set_option(tcp::no_delay(true), ignored);
    }

    void Read() {
        // The callback holds a reference, so the connection outlives its pending read even when
        // the set has let go of it.
        socket_.async_read_some(asio::buffer(bytes_), [this, alive = shared_from_this()](auto error, size_t count) {
            error ? Close() : Receive({bytes_.data(), count});
            if (!Closing()) Read();
        });
    }

private:
    void Write(std::string_view bytes) override {
        waiting_ += bytes;
        // The bytes of a running write must stay as they are until it is done, so new ones gather
        // in waiting_. The callback calls Write again to send them.
        if (!writing_.empty()) return;
        if (waiting_.empty()) {
            std::error_code ignored;
            // Reached only when both buffers are empty, so the socket closes after the last bytes
            // have gone out.
            if (Closing()) socket_.close(ignored);
            return;
        }
        writing_.swap(waiting_);
        asio::async_write(socket_, asio::buffer(writing_), [this, alive = shared_from_this()](auto error, size_t) {
            writing_.clear();
            // Without this, the rest would be tried again on a broken socket before it could
            // close.
            if (error) waiting_.clear();
            error ? Close() : Write({});
        });
    }

    tcp::socket socket_;
    std::array<char, 1 << 16> bytes_{};
    std::string writing_, waiting_;
};

class GameHost::DirectConnection final : public Connection {
public:
    DirectConnection(State& host, std::shared_ptr<DirectBytes> line) : Connection(host), line_(std::move(line)) {}

    void Poll() override {
        Connection::Poll();
        // Taken out as a whole, so what the client writes while this is handled waits for the next
        // Poll.
        Receive(std::exchange(line_->toServer, {}));
        // Comes last, so requests that were written just before the client closed are still
        // handled.
        if (line_->closedByClient) Close();
    }

private:
    void Write(std::string_view bytes) override {
        line_->toClient += bytes;
        // Set before Deliver, which tells a waiting reader about the end.
        line_->closedByServer = Closing();
        line_->Deliver();
    }

    const std::shared_ptr<DirectBytes> line_;
};

class GameHost::DirectEnd final : public Transport {
public:
    explicit DirectEnd(std::weak_ptr<State> host) : host_(std::move(host)) {}
    ~DirectEnd() override { Close(); }

    void Connect(std::string, int, TcpSocket::Completion completion) override {
        const auto host = host_.lock();
        // A client may outlive the host, which is why it holds only a weak reference. A host that
        // is stopped refuses in the same way.
        if (!host || !host->acceptor.is_open()) return completion(make_error_code(std::errc::connection_refused));
        host->connections.insert(std::make_shared<DirectConnection>(*host, line_));
        completion({});
    }
    void Read(TcpSocket::Received received) override {
        line_->reader = std::move(received);
        line_->Deliver();
    }
    void Write(std::string bytes, TcpSocket::Completion completion) override {
        line_->toServer += bytes;
        completion({});
    }
    void Close() override {
        line_->closedByClient = true;
        // Nobody is called back after closing.
        line_->reader = {};
    }

private:
    const std::weak_ptr<State> host_;
    const std::shared_ptr<DirectBytes> line_ = std::make_shared<DirectBytes>();
};

void GameHost::State::Accept() {
    acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
        // Stop closes the acceptor, which ends the pending accept. Asking again would then go on
        // failing for ever. Other errors cost only the one connection.
        if (error == asio::error::operation_aborted || !acceptor.is_open()) return;
        if (!error) {
            const auto connection = std::make_shared<SocketConnection>(*this, std::move(socket));
            connections.insert(connection);
            connection->Read();
        }
        Accept();
    });
}

void GameHost::State::Stop() {
    acceptor.close();
    // The set is emptied before the loop, since each Close erases from it.
    for (const auto& connection : std::exchange(connections, {})) connection->Close();
}

GameHost::GameHost(Log log) : state_(std::make_shared<State>()) { state_->log = std::move(log); }

GameHost::~GameHost() { Stop(); }

void GameHost::Start(int port) {
    // A second Start changes nothing, not even the port.
    if (state_->acceptor.is_open()) return;
    try {
        // Only programs on the same machine can connect.
        const tcp::endpoint address(asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port));
        state_->acceptor = tcp::acceptor(state_->context, address);
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("can't listen on port {}: {}", port, error.what()));
    }
    // Asked of the acceptor, because for port 0 the system has chosen one.
    state_->port = state_->acceptor.local_endpoint().port();
    state_->Accept();
}

void GameHost::Stop() { state_->Stop(); }

int GameHost::Port() const { return state_->port; }

void GameHost::Poll(std::chrono::milliseconds patience) {
    // A context that has run out of work stays stopped, and would run nothing more without this.
    state_->context.restart();
    // Returns after one event or when the time is up; poll then runs whatever else is ready,
    // without waiting.
    if (patience.count() > 0) state_->context.run_one_for(patience);
    state_->context.poll();
    for (const auto& connection : std::set(state_->connections)) connection->Poll();
}

std::unique_ptr<Transport> GameHost::DirectLine() { return std::make_unique<DirectEnd>(state_); }

void GameHost::Otherwise(Handler handler) { state_->otherwise = std::move(handler); }

void GameHost::ForEach(const std::function<void(Session&)>& action) {
    for (const auto& connection : std::set(state_->connections)) action(*connection);
}

void GameHost::SetWeather(Weather weather) {
    for (const auto& connection : state_->connections) connection->DeliverAll();
    state_->weather = std::move(weather);
}

void GameHost::FailAfter(size_t bytes, Failure failure) {
    // Open connections get their copy here, and later ones when they are made.
    state_->fault = {bytes, failure};
    for (const auto& connection : state_->connections) connection->fault = state_->fault;
}

// Leaves the copies of open connections as they are.
void GameHost::Recover() { state_->fault.reset(); }

void GameHost::On(std::uint32_t id, Handler handler) { state_->handlers[id] = std::move(handler); }

std::vector<std::string> GameHost::Payloads(std::uint32_t id) const {
    std::vector<std::string> payloads;
    for (const auto& [code, payload] : state_->received)
        if (code == id) payloads.push_back(payload);
    return payloads;
}

} // namespace server
