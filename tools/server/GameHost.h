#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "server/Player.h"
#include "server/Weather.h"

namespace game {
class Transport;
}

namespace server {

/// One connection, as a handler sees it. Only for the length of that call.
class Session {
public:
    virtual ~Session() = default;
    virtual void Send(const Message& message) = 0;
    /// After what was sent has gone out.
    virtual void Close() = 0;

    /// The player, from the log-in on. Only the log-in, the heart-beat and the question for the queue reach their
    /// handlers without one.
    Player* player = nullptr;
};

/// The game socket. It has no thread: all happens inside Poll, on the thread that owns the tables, so handlers can read
/// them and need no lock.
class GameHost {
public:
    /// Gets a line for each message, and for what goes wrong. May be empty.
    using Log = std::function<void(const std::string& line)>;
    explicit GameHost(Log log);
    ~GameHost();

    /// Listens on this port, or on a free one for 0. Throws when the port is taken.
    void Start(int port);
    /// Ends all connections and refuses new ones.
    void Stop();
    /// Stays known while it is stopped. Callable from any thread.
    int Port() const;

    /// Does all that is due: takes connections, handles what has arrived, and sends. With patience it first waits that
    /// long for something to do.
    void Poll(std::chrono::milliseconds patience = {});
    /// A client's end of a connection that needs no socket. What is written to it is answered by the next Poll.
    std::unique_ptr<game::Transport> DirectLine();

    /// Takes the place of the handler that M had. What it throws is logged and ends the connection.
    ///
    ///     host.On<pb::ReqUserLogin>([](Session& session, const pb::ReqUserLogin& request) { ... });
    template <game::messages::WithId M>
    void On(std::function<void(Session&, const M&)> handler) {
        On(M::ID, [typed = std::move(handler)](Session& session, const Message& message) {
            typed(session, static_cast<const M&>(message));
        });
    }
    using Handler = std::function<void(Session&, const Message&)>;
    /// Gets the messages that have no handler of their own.
    void Otherwise(Handler handler);
    /// Calls the action with each open connection.
    void ForEach(const std::function<void(Session&)>& action);

    // --- For tests ---------------------------------------------------------------------------------------------------

    /// Sends a push to everybody who is connected.
    void Push(const Message& message) {
        ForEach([&](Session& session) { session.Send(message); });
    }
    /// The latest messages of this type, oldest first.
    template <game::messages::WithId M>
    std::vector<M> Received() const {
        std::vector<M> all;
        for (const auto& payload : Payloads(M::ID)) all.push_back(game::messages::Decode<M>(payload));
        return all;
    }

    /// Delivers what the weather before has held back.
    void SetWeather(Weather weather);

    enum class Failure {
        Vanish, ///< stops
        HangUp, ///< ends that connection
        Silence ///< keeps that connection, and says nothing more on it
    };
    /// Happens on each connection when it has sent so many more bytes, be it in the middle of a frame; until Recover.
    void FailAfter(size_t bytes, Failure failure);
    /// New connections are served well again.
    void Recover();

private:
    class Connection;
    class SocketConnection;
    class DirectConnection;
    class DirectEnd;
    struct State;
    void On(std::uint32_t id, Handler handler);
    std::vector<std::string> Payloads(std::uint32_t id) const;

    const std::shared_ptr<State> state_;
};

} // namespace server
