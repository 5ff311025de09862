#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "server/Player.h"

namespace server {

/// One connection, as a handler sees it. Only for the length of that call.
class Session {
public:
    virtual ~Session() = default;
    virtual void Send(const Message& message) = 0;
    /// After what was sent has gone out.
    virtual void Close() = 0;

    /// From the log-in on. Only that, the heart-beat and the question for the queue reach their handlers without one.
    std::shared_ptr<Player> player;
};

/// The game socket. A request without a handler gets its response with the code of success, and a notice without one is
/// dropped. Handlers run one after the other on a thread of the host's; each operation is callable from any thread, and
/// is done when it returns.
class GameHost {
public:
    /// Gets a line for each message, and for what goes wrong. May be empty.
    using Log = std::function<void(const std::string& line)>;
    explicit GameHost(Log log);
    ~GameHost();

    /// With 0 on a free port. Throws when the port is taken.
    void Start(int port);
    /// Ends all connections and refuses new ones.
    void Stop();
    /// Stays known while it is stopped.
    int Port() const;

    /// Takes the place of the handler that M had. What it throws is logged and ends the connection.
    ///
    ///     host.On<pb::ReqMailRead>([](Session& session, const pb::ReqMailRead& request) { ... });
    template <game::messages::WithId M>
    void On(std::function<void(Session&, const M&)> handler) {
        On(M::ID, [typed = std::move(handler)](Session& session, const Message& message) {
            typed(session, static_cast<const M&>(message));
        });
    }
    /// Calls the action, on the thread of the handlers, with each open connection.
    void ForEach(const std::function<void(Session&)>& action);

    // --- For tests ---------------------------------------------------------------------------------------------------

    /// To everybody who is connected.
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
    struct State;
    using Handler = std::function<void(Session&, const Message&)>;
    void On(std::uint32_t id, Handler handler);
    std::vector<std::string> Payloads(std::uint32_t id) const;

    const std::unique_ptr<State> state_;
};

} // namespace server
