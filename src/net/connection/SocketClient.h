#pragma once
#include <chrono>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "framework/base/SchedulerManager.h"
#include "net/Frame.h"

namespace game {

enum class SocketClientState { STATE_DISCONNECTED, STATE_CONNECTING, STATE_CONNECTED, STATE_CLOSING };
std::string_view NameOf(SocketClientState state);

/// A frame that has gone out.
struct WriteMessage {
    std::uint32_t Code = 0;
    size_t Length = 0;
};

/// Who owns a SocketClient. It is only called on the main thread, and may connect, send and disconnect from there.
class ISocketHandle {
public:
    /// An attempt is over. Its new state was announced just before.
    virtual void OnConnectComplete(bool complete) = 0;
    /// Hears of each change but the beginning of an attempt. The same pair comes again when the client is used in the
    /// wrong state.
    virtual void OnSocketClientStateChange(SocketClientState preState, SocketClientState curState) = 0;
    virtual void OnRecieveMessage(const ReadMessage& message) = 0;
    virtual void OnSendMessage(const WriteMessage& message) = 0;
    /// May change each payload, before it is framed and after it was cut out.
    virtual void CovertData(std::span<char> payload) = 0;

protected:
    ~ISocketHandle() = default;
};

/// The socket to the game server, one connection after the other. For the main thread only.
///
/// The thread of the socket decides nothing: it only notes what has happened to a connection. That is worked off in
/// the next frame, in its order, and whatever is still to come from a connection that has ended is dropped.
class SocketClient {
public:
    using Clock = std::chrono::steady_clock;
    static constexpr float CONNECT_TIMEOUT_SECONDS = 10;
    /// After this much of a frame has gone into messages, the others wait for the next one.
    static constexpr std::chrono::milliseconds kShareOfFrame{4};

    explicit SocketClient(ISocketHandle& handle) : handle_(handle) {}
    ~SocketClient();
    SocketClient(const SocketClient&) = delete;
    SocketClient& operator=(const SocketClient&) = delete;

    /// Connects to a name or an address. However it fails, the owner hears of it in a later frame.
    void Connect(const std::string& ip, int port);
    /// Announced inside the call: with `error` as a lost connection, else by way of STATE_CLOSING. An attempt that is
    /// under way fails in the next frame.
    void Disconnect(bool error);
    /// False when it is dropped for want of a connection.
    bool SendMsg(std::uint32_t code, std::string payload);
    /// Starts to read, which goes on until the connection ends.
    void ReceiveMsg();

    SocketClientState State() const { return state_; }
    SocketClientState PreState() const { return preState_; }
    /// How often the state has changed. Tells a new pair from one that is announced again.
    int Changes() const { return changes_; }
    /// How long the last heart-beat took there and back, without the wait for a frame.
    Clock::duration RTT() const { return rtt_; }
    /// Announces the state and the one before it.
    void UpdateSocketClientState() { handle_.OnSocketClientStateChange(preState_, state_); }

private:
    struct Connection;
    struct Report;

    void WorkOff(Connection& connection);
    /// False when no whole frame waits.
    bool DeliverFrame(Connection& connection);
    void Handle(Connection& connection, const Report& report);
    void EndAttempt(bool connected);
    void Lose();
    void SetState(SocketClientState state);
    void Drop();

    ISocketHandle& handle_;
    SocketClientState state_ = SocketClientState::STATE_DISCONNECTED, preState_ = state_;
    int changes_ = 0;
    std::shared_ptr<Connection> connection_;
    Timer connectTimer_;
    Clock::time_point sendTime_;
    Clock::duration rtt_{};
};

} // namespace game
