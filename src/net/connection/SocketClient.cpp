/*
 * Runs one connection at a time as a state machine on the main thread, fed by reports from the
 * socket's callbacks. A callback only calls Note, which queues a report under a lock and asks for
 * a frame; WorkOff then takes the queue over, cuts messages out of the received bytes and calls
 * the owner. A connection is current as long as its `client` is set. Drop clears that pointer, so
 * late callbacks may still add reports but nothing reaches the owner. Since each call to the owner
 * may connect or disconnect, the code looks at the connection again afterwards.
 */
#include "net/connection/SocketClient.h"

#include <deque>
#include <mutex>

#include "engine/base/Log.h"
#include "net/connection/Traffic.h"
#include "net/connection/Transport.h"
#include "proto/system.pb.h"
#include "tables/Protocol.h"

namespace game {
namespace {

using enum SocketClientState;

constexpr int kBytesPerRead = 16 << 10;
/// With more than this waiting for the main thread, reading pauses and the server has to wait.
constexpr size_t kLongestBacklog = 4 << 20;
constexpr std::string_view kNoAddress = "IP Address error.";

class TcpTransport final : public Transport {
public:
    void Connect(std::string host, int port, TcpSocket::Completion completion) override {
        socket_.Connect(std::move(host), port, std::move(completion));
    }
    void Read(TcpSocket::Received received) override { socket_.Read(kBytesPerRead, std::move(received)); }
    void Write(std::string bytes, TcpSocket::Completion completion) override {
        // TryWrite tells how many bytes the socket took at once, and only the rest is queued. If
        // it takes 300 of 1000 bytes, 700 go to Write; if it takes all, the completion runs inside
        // this call.
        bytes.erase(0, socket_.TryWrite(bytes));
        bytes.empty() ? completion({}) : socket_.Write(std::move(bytes), std::move(completion));
    }
    void Close() override { socket_.Close(); }

private:
    TcpSocket socket_;
};

} // namespace

std::string_view NameOf(SocketClientState state) {
    // Indexed by the value of the enumerator, so the order has to stay that of SocketClientState.
    constexpr std::string_view kNames[] = {"STATE_DISCONNECTED", "STATE_CONNECTING", "STATE_CONNECTED",
                                           "STATE_CLOSING"};
    return kNames[static_cast<int>(state)];
}

// Something that happened to a connection, on its way to the main thread. The time is taken when
// the report is made, not when it is worked off, and RTT depends on that.
struct SocketClient::Report {
    enum Kind { Connected, NotConnected, Sent, Received, Lost } kind;
    /// The bytes that were received, or what to log of a failure.
    std::string text = {};
    WriteMessage sent = {};
    Clock::time_point time = Clock::now();

    // Counts the report itself too, so that many tiny reads also fill the backlog.
    size_t Weight() const { return sizeof(Report) + text.size(); }
};

/// One attempt and what becomes of it. Whatever is under way on its socket keeps it alive.
struct SocketClient::Connection : std::enable_shared_from_this<Connection> {
    const std::unique_ptr<Transport> transport = otherTransport ? otherTransport() : std::make_unique<TcpTransport>();

    // The main thread's.
    /// Is null once the connection has ended.
    SocketClient* client = nullptr;
    // `reading` keeps a second ReceiveMsg from starting a second chain of reads. `abandoned` turns
    // a success that is already queued into a failure.
    bool reading = false, abandoned = false;
    std::deque<Report> due;
    FrameReader frames;
    /// Of the bytes that went into `frames` last.
    Clock::time_point arrival;

    void Note(Report report) {
        {
            const std::lock_guard lock(mutex_);
            backlog_ += report.Weight();
            noted_.push_back(std::move(report));
        }
        AskForFrame();
    }

    // Lets at most one task wait, however many reports come in. The flag is cleared before the
    // work begins, so a report noted during the work asks for another frame.
    void AskForFrame() {
        if (asked_.exchange(true)) return;
        SchedulerManager::PostTask([self = shared_from_this()] {
            self->asked_ = false;
            if (self->client) self->client->WorkOff(*self);
        });
    }

    // Each completion starts the next read. The chain ends with an error or an empty read, and
    // halts when the backlog is full until Collect takes it up again.
    void Read() {
        transport->Read([self = shared_from_this()](std::error_code error, std::string_view bytes) {
            if (error || bytes.empty())
                return self->Note(
                    {Report::Lost, "Socket receive: " + (error ? error.message() : "closed by the server")});
            self->Note({Report::Received, std::string(bytes)});
            if (!self->PauseIfFull()) self->Read();
        });
    }

    /// Makes all that was noted due, but only when the last lot is done: so no more than twice the limit waits.
    void Collect() {
        if (!due.empty()) return;
        std::unique_lock lock(mutex_);
        due.swap(noted_);
        backlog_ = 0;
        // The flag is read under the lock that PauseIfFull sets it under, so just one side goes on
        // reading. The lock has to go before Read, which may complete inside the call and come
        // back to Note.
        if (!std::exchange(paused_, false)) return;
        lock.unlock();
        Read();
    }

    bool HasNoted() {
        const std::lock_guard lock(mutex_);
        return !noted_.empty() || paused_;
    }

    /// Lets the attempt fail, even if it has just succeeded.
    void Abandon() {
        abandoned = true;
        // A restart empties the scheduler before it disconnects, so a frame that was asked for may never come.
        asked_ = false;
        Note({Report::NotConnected});
        transport->Close();
    }

private:
    bool PauseIfFull() {
        const std::lock_guard lock(mutex_);
        return paused_ = backlog_ > kLongestBacklog;
    }

    std::atomic<bool> asked_ = false;
    std::mutex mutex_;
    std::deque<Report> noted_;
    size_t backlog_ = 0;
    bool paused_ = false;
};

SocketClient::~SocketClient() { Drop(); }

void SocketClient::Connect(const std::string& ip, int port) {
    // STATE_CLOSING passes, so the owner may connect anew while a disconnection is being
    // announced. An abandoned attempt may be replaced as well; its failure is then never reported.
    if (state_ == STATE_CONNECTED || (state_ == STATE_CONNECTING && !connection_->abandoned)) {
        log::Error("Connect Socket State Error : {}", NameOf(state_));
        return UpdateSocketClientState();
    }
    Drop();
    const auto connection = connection_ = std::make_shared<Connection>();
    connection->client = this;
    SetState(STATE_CONNECTING);
    // The timer holds the connection instead of the client, so when it fires late it finds a null
    // `client` and does nothing.
    connectTimer_ = SchedulerManager::Instance().WaitTime(CONNECT_TIMEOUT_SECONDS, 0, 1, true, [connection] {
        if (!connection->client) return;
        log::Error("Socket connect timeout, abort. {}s", CONNECT_TIMEOUT_SECONDS);
        connection->Abandon();
    });

    // To the resolver, no name would mean this machine.
    if (ip.empty()) return connection->Note({Report::NotConnected, std::string(kNoAddress)});
    connection->transport->Connect(ip, port, [connection](std::error_code error) {
        connection->Note(error ? Report{Report::NotConnected, error.message()} : Report{Report::Connected});
    });
}

void SocketClient::Disconnect(bool error) {
    SchedulerManager::Instance().RemoveTimer(connectTimer_);
    if (state_ != STATE_CONNECTED) {
        if (state_ == STATE_CONNECTING) connection_->Abandon();
        log::Error("Disconnect : {}", NameOf(state_));
        return UpdateSocketClientState();
    }
    const auto ending = connection_;
    // Without an error the owner hears CONNECTED to CLOSING, then CLOSING to DISCONNECTED. With
    // one, it first hears the current pair again, CONNECTING to CONNECTED, and then CONNECTED to
    // DISCONNECTED.
    if (!error) SetState(STATE_CLOSING);
    UpdateSocketClientState();
    // The owner may have begun another one meanwhile.
    if (connection_ == ending) Lose();
}

bool SocketClient::SendMsg(std::uint32_t code, std::string payload) {
    if (state_ != STATE_CONNECTED) {
        log::Error("Socket SendMsg Invalid State : {} => {}", NameOf(state_), code);
        UpdateSocketClientState();
        return false;
    }
    // Changes the payload in place, so it has to happen once and before the frame is built around
    // it.
    handle_.CovertData(payload);
    auto frame = MakeFrame(code, payload);
    const WriteMessage sent{code, frame.size()};
    // Noted here, since the answer may overtake the report.
    if (code == pb::C2SNotifyHeatBeat::ID) sendTime_ = Clock::now();
    // Even a write that completes at once goes through Note, so OnSendMessage is never called from
    // inside SendMsg.
    connection_->transport->Write(std::move(frame), [connection = connection_, sent](std::error_code error) {
        if (!error) return connection->Note({Report::Sent, {}, sent});
        connection->Note({Report::Lost, fmt::format("{} => Socket Send : {}", sent.Code, error.message())});
    });
    return true;
}

void SocketClient::ReceiveMsg() {
    if (state_ == STATE_CONNECTED && !std::exchange(connection_->reading, true)) connection_->Read();
}

// Empties the frame reader before it takes the next report. Messages that arrived ahead of a loss
// are thus delivered ahead of it.
void SocketClient::WorkOff(Connection& connection) {
    const auto end = Clock::now() + kShareOfFrame;
    connection.Collect();
    while (connection.client) {
        if (DeliverFrame(connection)) {
            // Looked at after a delivery, so each call gets at least one waiting message through,
            // even when its handler takes longer than the share. What is left stays in `frames`
            // and `due`.
            if (Clock::now() > end) return connection.AskForFrame();
        } else if (!connection.due.empty()) {
            const Report report = std::move(connection.due.front());
            // Removed before it is handled, so that an exception in there can't bring it up twice.
            connection.due.pop_front();
            Fenced("connection", [&] { Handle(connection, report); });
        } else {
            if (connection.HasNoted()) connection.AskForFrame();
            return;
        }
    }
}

bool SocketClient::DeliverFrame(Connection& connection) {
    std::optional<ReadMessage> message;
    try {
        message = connection.frames.Next();
    } catch (const std::runtime_error& error) {
        log::Error("Socket receive: {}", error.what());
        Lose();
        // True although nothing was delivered: Lose has cleared `client`, which ends the loop in
        // WorkOff.
        return true;
    }
    if (!message) return false;
    // Sent at 1000 ms, arrived at 1040 and worked off at 1056 gives 40 ms. The lower bound covers
    // bytes that arrived before the latest heart-beat was sent.
    if (message->Code == pb::S2CNotifyHeatBeat::ID) rtt_ = std::max(connection.arrival - sendTime_, Clock::duration{});
    handle_.CovertData(message->Stream);
    Fenced("message", [&] { handle_.OnRecieveMessage(*message); });
    return true;
}

void SocketClient::Handle(Connection& connection, const Report& report) {
    switch (report.kind) {
        case Report::Connected:
            return EndAttempt(!connection.abandoned);
        case Report::NotConnected:
            if (!connection.abandoned) log::Error("Socket connect: {}", report.text);
            return EndAttempt(false);
        case Report::Sent:
            return handle_.OnSendMessage(report.sent);
        case Report::Received:
            connection.arrival = report.time;
            Traffic::Instance().received += report.text.size();
            return connection.frames.Add(report.text);
        case Report::Lost:
            log::Write(log::Level::Error, report.text);
            return Lose();
    }
}

// Timer, connection and state are settled before the owner is called, so it can send, read or
// connect again from either callback.
void SocketClient::EndAttempt(bool connected) {
    SchedulerManager::Instance().RemoveTimer(connectTimer_);
    if (!connected) Drop();
    SetState(connected ? STATE_CONNECTED : STATE_DISCONNECTED);
    UpdateSocketClientState();
    handle_.OnConnectComplete(connected);
}

void SocketClient::Lose() {
    Drop();
    SetState(STATE_DISCONNECTED);
    UpdateSocketClientState();
}

// Setting the same state again changes neither the previous state nor the count, so a repeated
// announcement shows the same pair.
void SocketClient::SetState(SocketClientState state) {
    if (state == state_) return;
    preState_ = std::exchange(state_, state);
    ++changes_;
}

void SocketClient::Drop() {
    // Taking the pointer out first makes a second Drop harmless, and `ended` keeps the connection
    // alive until it is closed.
    if (const auto ended = std::exchange(connection_, nullptr)) {
        ended->client = nullptr;
        ended->transport->Close();
    }
}

} // namespace game
