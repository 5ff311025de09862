#include "engine/net/Tcp.h"

#include <asio.hpp>
#include <deque>
#include <mutex>
#include <sys/socket.h>
#include <thread>

#include "engine/base/Log.h"

namespace engine {
namespace {

using asio::ip::tcp;

/// Where all completions run. Never destroyed, since it may wait for a name when the program ends.
asio::io_context& Context() {
    static auto* context = [] {
        auto* made = new asio::io_context(1);
        std::thread([made] {
            const auto endless = asio::make_work_guard(*made);
            made->run();
        }).detach();
        return made;
    }();
    return *context;
}

} // namespace

/// Only touched on the thread of the context, but for `shortcut`.
struct TcpSocket::State : std::enable_shared_from_this<State> {
    tcp::socket socket{Context()};
    tcp::resolver resolver{Context()};
    bool closed = false, reading = false;
    std::string incoming;
    struct Outgoing {
        std::string bytes;
        Completion completion;
    };
    std::deque<Outgoing> outgoing;

    /// What TryWrite has to know, on the thread of its caller.
    struct {
        std::mutex mutex;
        int descriptor = -1; ///< only from the end of Connect to the call of Close
        bool closed = false;
        int writes = 0;
    } shortcut;

    /// What was under way when the socket was closed ends in different ways; the caller hears of one.
    void Tell(const Completion& completion, std::error_code error) const {
        if (closed) error = asio::error::operation_aborted;
        Fenced("socket", [&] {
            if (completion) completion(error);
        });
    }

    void Connect(const std::string& host, int port, Completion completion) {
        if (closed) return Tell(completion, {});
        if (port < 1 || port > 65535) return Tell(completion, asio::error::invalid_argument);
        // A numeric address needs no look-up, which might have to wait for an earlier one.
        std::error_code isName;
        const auto address = asio::ip::make_address(host, isName);
        if (!isName) {
            const tcp::endpoint endpoint(address, static_cast<std::uint16_t>(port));
            return ConnectTo(tcp::resolver::results_type::create(endpoint, host, ""), std::move(completion));
        }
        resolver.async_resolve(
            host, std::to_string(port), tcp::resolver::numeric_service,
            [self = shared_from_this(), completion = std::move(completion)](std::error_code error, auto found) {
                if (self->closed || error) return self->Tell(completion, error);
                self->ConnectTo(found, completion);
            });
    }

    void ConnectTo(const tcp::resolver::results_type& addresses, Completion completion) {
        asio::async_connect(
            socket, addresses,
            [self = shared_from_this(), completion = std::move(completion)](std::error_code error, auto) {
                // Messages are small and wait for answers: none may wait for a fuller packet.
                std::error_code ignored;
                self->socket.set_option(tcp::no_delay(true), ignored);
                if (const std::lock_guard lock(self->shortcut.mutex); !error && !self->shortcut.closed)
                    self->shortcut.descriptor = self->socket.native_handle();
                self->Tell(completion, error);
            });
    }

    void Read(int most, Received received) {
        if (reading) return Tell([&](std::error_code error) { received(error, {}); }, asio::error::already_started);
        reading = true;
        incoming.resize(static_cast<size_t>(std::max(most, 1)));
        socket.async_read_some(asio::buffer(incoming), [self = shared_from_this(), received = std::move(received)](
                                                           std::error_code error, size_t count) {
            self->reading = false;
            if (error == asio::error::eof) error = {};
            // The receiver may start the next read, which is posted and so can't change the bytes before the receiver
            // has returned.
            self->Tell([&](std::error_code e) { received(e, {self->incoming.data(), count}); }, error);
        });
    }

    void Write(std::string bytes, Completion completion) {
        outgoing.push_back({std::move(bytes), std::move(completion)});
        if (outgoing.size() == 1) WriteNext();
    }

    void WriteNext() {
        asio::async_write(socket, asio::buffer(outgoing.front().bytes),
                          [self = shared_from_this()](std::error_code error, size_t) {
                              const auto written = std::move(self->outgoing.front());
                              self->outgoing.pop_front();
                              self->CountWrites(-1);
                              if (!self->outgoing.empty()) self->WriteNext();
                              self->Tell(written.completion, error);
                          });
    }

    void CountWrites(int change) {
        const std::lock_guard lock(shortcut.mutex);
        shortcut.writes += change;
    }

    void Close() {
        closed = true;
        std::error_code ignored;
        resolver.cancel();
        socket.shutdown(tcp::socket::shutdown_both, ignored);
        socket.close(ignored);
    }
};

TcpSocket::TcpSocket() : state_(std::make_shared<State>()) {}
TcpSocket::~TcpSocket() { Close(); }

void TcpSocket::Connect(std::string host, int port, Completion completion) {
    asio::post(Context(), [state = state_, host = std::move(host), port, completion = std::move(completion)]() mutable {
        state->Connect(host, port, std::move(completion));
    });
}

void TcpSocket::Read(int most, Received received) {
    asio::post(Context(), [state = state_, most, received = std::move(received)]() mutable {
        state->Read(most, std::move(received));
    });
}

void TcpSocket::Write(std::string bytes, Completion completion) {
    state_->CountWrites(1);
    asio::post(Context(), [state = state_, bytes = std::move(bytes), completion = std::move(completion)]() mutable {
        state->Write(std::move(bytes), std::move(completion));
    });
}

size_t TcpSocket::TryWrite(std::string_view bytes) {
    auto& shortcut = state_->shortcut;
    const std::lock_guard lock(shortcut.mutex);
    if (shortcut.descriptor < 0 || shortcut.writes > 0) return 0;
    const auto sent = send(shortcut.descriptor, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    return sent < 0 ? 0 : static_cast<size_t>(sent);
}

void TcpSocket::Close() {
    const std::lock_guard lock(state_->shortcut.mutex);
    state_->shortcut.closed = true;
    state_->shortcut.descriptor = -1;
    asio::post(Context(), [state = state_] { state->Close(); });
}

} // namespace engine
