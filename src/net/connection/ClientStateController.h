#pragma once
#include <set>

#include "framework/base/Port.h"
#include "net/connection/NetClient.h"

namespace game {

/// Called when a connection stands, so that the player is logged in on it. Set by LoginDataManager.
inline Port<void(bool reconnect)> connectionMade;
/// Called when there is no connection any more, so that the heart-beat rests. Set by LoginDataManager.
inline Port<void()> connectionGone;
/// Called when the player has confirmed that the server can't be reached. Set by start-up, which returns to the log-in
/// scene.
inline Port<void()> connectionGivenUp;

/// Keeps the wait mask up while answers are due, and gets a lost connection back.
///
/// A loss is followed by a series of five attempts. When they fail, Mgr_SOCKET_SERVER_FAIL is posted, and start-up asks
/// the player; each Retry is one attempt and another series. After four of those the player is sent back to the log-in.
class ClientStateController {
public:
    explicit ClientStateController(NetClient& client) : client_(client) {}

    /// A request was queued whose answer has a handler. Noted now, since the answer may overtake the report of Send.
    void Await(std::uint32_t code);
    /// A frame has gone out.
    void Send(std::uint32_t code);
    /// Runs the handler of a message that has come. Its request is done before, since the handler may send another one.
    void Recieve(std::uint32_t code, const Action& handler);

    /// The connection is no longer wanted: failures have no consequences from now on.
    void Stop();
    /// Makes one attempt at once. When the player was asked, it is the beginning of another series.
    void Retry();
    void OnSocketClientStateChange(SocketClientState preState, SocketClientState curState);
    void OnConnectComplete(bool state);
    /// Follows a failure with the next attempt of the series, or with the end of it.
    void Reconnect();

private:
    enum class Phase { Idle, Reconnecting, AskingPlayer };

    NetClient& client_;
    std::set<std::uint32_t> waitCode_;
    Phase phase_ = Phase::Idle;
    int reconnectCount_ = 0, autoReconnectCount_ = 0;
    int changesSeen_ = 0;
};

} // namespace game
