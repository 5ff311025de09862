#pragma once
#include "framework/base/Singleton.h"
#include "net/Messages.h"
#include "net/connection/ClientStateController.h"
#include "net/connection/NetClient.h"
#include "net/connection/ProtocolDispatcher.h"

namespace game {

/// The front of the connection to the game server: every message goes out and comes in through it. Features reach it
/// through their dispatchers (net/Dispatcher.h). For the main thread only.
class NetworkManager final : public Singleton<NetworkManager> {
public:
    /// Begins to listen to the client. Start does it too; a second call does nothing.
    void Init();
    /// Drops all handlers, and lets the dispatchers register theirs anew.
    void ResetDispatcher();

    /// Connects to the address that the log-in service has named, in place of any connection or attempt. When that
    /// fails, the wait mask falls and nothing else happens.
    void Start(std::string ip, int port);
    /// Ends the connection. With `error` it counts as lost and is tried again. Without, it stays closed, and attempts
    /// to get it back end.
    void Disconnect(bool error);
    /// Disconnect(false) for whoever doesn't know whether there is a connection. Attempts to get one back end, too.
    void HangUp();
    /// Another attempt at the last address: the player's "yes" after Mgr_SOCKET_SERVER_FAIL.
    void Reconnect() { controller_.Retry(); }
    bool Connected() const { return client_.SocketClient().State() == SocketClientState::STATE_CONNECTED; }
    const NetClient& Client() const { return client_; }

    /// Sends a message. Without a connection it is logged and dropped. The wait mask is up until the answer has come,
    /// if the answer has a handler.
    template <class M>
    void Send(const M& message) {
        if (const auto code = GetProtocolCode<M>()) SendAs(code, message);
    }
    /// A record has none: that is logged and gives 0.
    template <class M>
    static std::uint32_t GetProtocolCode() {
        if constexpr (messages::WithId<M>) {
            return M::ID;
        } else {
            log::Error("{} : Protocol has no Code enumeration.", M::descriptor()->name());
            return 0;
        }
    }

    /// `sCode` is the id of the request that M answers, or 0 for a push.
    template <class M>
    void RegistDispatcher(std::function<void(const M&)> callBack, std::uint32_t sCode = 0) {
        if (const auto code = GetProtocolCode<M>()) dispatcher_.RegistEvent<M>(code, std::move(callBack), sCode);
    }
    /// Removes the handler of M, whichever dispatcher has registered it.
    template <class M>
    void RemoveDispatcher() {
        dispatcher_.UnRegistEvent(GetProtocolCode<M>());
    }

private:
    void SendAs(std::uint32_t code, const Message& message);
    void OnRecieveMessage(const ReadMessage& message);

    NetClient client_;
    ProtocolDispatcher dispatcher_;
    ClientStateController controller_{client_};
    bool listening_ = false;
};

} // namespace game
