#include "server/GameHost.h"

#include <array>
#include <asio/dispatch.hpp>
#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <deque>
#include <fmt/format.h>
#include <future>
#include <map>
#include <set>
#include <thread>

#include "net/Frame.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"

namespace server {
namespace {

using asio::ip::tcp;
namespace messages = game::messages;

constexpr size_t kMostRemembered = 10'000;

bool NeedsLogin(std::uint32_t id) {
    return id != pb::ReqUserLogin::ID && id != pb::C2SNotifyHeatBeat::ID && id != pb::C2SNotifyUserLineNum::ID;
}

void AnswerWithSuccess(Session& session, const Message& request) {
    const auto* type = messages::ResponseTo(*request.GetDescriptor());
    // A result that is left out is 0, the code of success.
    if (type) session.Send(*messages::Make(*type));
}

} // namespace

/// All of it belongs to the thread.
struct GameHost::State {
    struct Fault {
        size_t bytesLeft;
        Failure failure;
    };

    /// Runs the task on the thread, waits for it, and gives what it gives or throws.
    auto Do(auto task) {
        std::packaged_task<decltype(task())()> packaged(std::move(task));
        auto result = packaged.get_future();
        asio::dispatch(context, [job = std::move(packaged)]() mutable { job(); });
        return result.get();
    }
    void Say(const std::string& line) const {
        if (log) log(line);
    }
    void Accept();
    void Stop();

    Log log;
    asio::io_context context{1};
    tcp::acceptor acceptor{context};
    int port = 0;
    std::set<std::shared_ptr<Connection>> connections;
    std::map<std::uint32_t, Handler> handlers;
    std::deque<std::pair<std::uint32_t, std::string>> received;
    std::optional<Fault> fault;
    std::thread thread;
};

class GameHost::Connection final : public Session, public std::enable_shared_from_this<Connection> {
public:
    Connection(State& host, tcp::socket socket) : fault(host.fault), host_(host), socket_(std::move(socket)) {
        std::error_code ignored;
        socket_.set_option(tcp::no_delay(true), ignored);
    }

    void Read() {
        socket_.async_read_some(asio::buffer(bytes_), [self = shared_from_this()](std::error_code error, size_t count) {
            error ? self->Close() : self->OnRead(count);
        });
    }

    void Send(const Message& message) override {
        if (closing_) return;
        host_.Say("< " + message.GetDescriptor()->name());
        // The client's wait mask falls only for the id of the request.
        const auto id = messages::RequestIdOf(messages::IdOf(*message.GetDescriptor()));
        const auto frame = game::MakeFrame(id, messages::Encode(message));
        const bool fails = fault && frame.size() > fault->bytesLeft;
        const size_t count = fails ? fault->bytesLeft : frame.size();
        if (fault) fault->bytesLeft -= count;
        waiting_.append(frame, 0, count);
        Write();

        if (fails && fault->failure == Failure::Vanish) host_.Stop();
        if (fails && fault->failure == Failure::HangUp) Close();
    }

    void Close() override {
        const auto self = shared_from_this();
        closing_ = true;
        host_.connections.erase(self);
        Write();
    }

    std::optional<State::Fault> fault;

private:
    void OnRead(size_t count) {
        try {
            frames_.Add({bytes_.data(), count});
            for (std::optional<game::ReadMessage> frame; !closing_ && (frame = frames_.Next());) Handle(*frame);
        } catch (const std::exception& error) {
            host_.Say(fmt::format("a connection is ended: {}", error.what()));
            Close();
        }
        if (!closing_) Read();
    }

    void Handle(const game::ReadMessage& frame) {
        const auto* type = messages::FromClient(frame.Code);
        if (!type) return host_.Say(fmt::format("no client sends {}", frame.Code));
        const auto message = messages::Make(*type);
        auto payload = frame.Payload();
        messages::Decode(payload, *message);

        // Only the name, since there are keys in some.
        host_.Say("> " + type->name());
        if (host_.received.size() == kMostRemembered) host_.received.pop_front();
        host_.received.emplace_back(frame.Code, std::move(payload));
        if (!player && NeedsLogin(frame.Code)) throw std::runtime_error("it has not logged in");

        // A copy, since a handler may set its successor.
        const auto found = host_.handlers.find(frame.Code);
        const Handler handler = found == host_.handlers.end() ? AnswerWithSuccess : found->second;
        handler(*this, *message);
    }

    void Write() {
        if (!writing_.empty()) return;
        if (waiting_.empty()) {
            std::error_code ignored;
            if (closing_) socket_.close(ignored);
            return;
        }
        writing_.swap(waiting_);
        asio::async_write(socket_, asio::buffer(writing_), [self = shared_from_this()](std::error_code error, size_t) {
            self->writing_.clear();
            if (error) self->waiting_.clear();
            error ? self->Close() : self->Write();
        });
    }

    State& host_;
    tcp::socket socket_;
    std::array<char, 1 << 16> bytes_{};
    game::FrameReader frames_;
    std::string writing_, waiting_;
    bool closing_ = false;
};

void GameHost::State::Accept() {
    acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
        if (error == asio::error::operation_aborted || !acceptor.is_open()) return;
        if (!error) (*connections.insert(std::make_shared<Connection>(*this, std::move(socket))).first)->Read();
        Accept();
    });
}

void GameHost::State::Stop() {
    acceptor.close();
    for (const auto& connection : std::exchange(connections, {})) connection->Close();
}

GameHost::GameHost(Log log) : state_(std::make_unique<State>()) {
    state_->log = std::move(log);
    state_->thread = std::thread([&context = state_->context] {
        const auto endless = asio::make_work_guard(context);
        context.run();
    });
}

GameHost::~GameHost() {
    Stop();
    state_->context.stop();
    state_->thread.join();
}

void GameHost::Start(int port) {
    state_->Do([&] {
        if (state_->acceptor.is_open()) return;
        try {
            const tcp::endpoint address(asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port));
            state_->acceptor = tcp::acceptor(state_->context, address);
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("can't listen on port {}: {}", port, error.what()));
        }
        state_->port = state_->acceptor.local_endpoint().port();
        state_->Accept();
    });
}

void GameHost::Stop() {
    state_->Do([&] { state_->Stop(); });
}

int GameHost::Port() const {
    return state_->Do([&] { return state_->port; });
}

void GameHost::ForEach(const std::function<void(Session&)>& action) {
    state_->Do([&] {
        const auto open = state_->connections;
        for (const auto& connection : open) action(*connection);
    });
}

void GameHost::FailAfter(size_t bytes, Failure failure) {
    state_->Do([&] {
        state_->fault = {bytes, failure};
        for (const auto& connection : state_->connections) connection->fault = state_->fault;
    });
}

void GameHost::Recover() {
    state_->Do([&] { state_->fault.reset(); });
}

void GameHost::On(std::uint32_t id, Handler handler) {
    state_->Do([&] { state_->handlers[id] = std::move(handler); });
}

std::vector<std::string> GameHost::Payloads(std::uint32_t id) const {
    return state_->Do([&] {
        std::vector<std::string> payloads;
        for (const auto& [code, payload] : state_->received)
            if (code == id) payloads.push_back(payload);
        return payloads;
    });
}

} // namespace server
