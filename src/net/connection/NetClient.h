#pragma once
#include "engine/base/Signal.h"
#include "net/connection/SocketClient.h"

namespace game {

/// The socket client with the address that it last went to, counters of its traffic, and signals for what it tells.
class NetClient final : public ISocketHandle {
public:
    Signal<bool> OnConnectCompleteEvent;
    Signal<SocketClientState, SocketClientState> OnSocketClientStateChangeEvent;
    Signal<const WriteMessage&> OnSendMessageEvent;
    Signal<const ReadMessage&> OnRecieveMessageEvent;

    /// Switches scrambling off.
    void Start(std::string ip, int port);
    /// Connects to the address of the last Start.
    void ReConnecte() { socket_.Connect(ip_, port_); }
    void Disconnect(bool error) { socket_.Disconnect(error); }
    bool SendMsg(std::uint32_t code, std::string payload) { return socket_.SendMsg(code, std::move(payload)); }
    void ReceiveMsg() { socket_.ReceiveMsg(); }

    /// Scrambles the first `encryptLength` bytes of each payload from now on, in both directions. An empty key or a
    /// length below 1 switches that off. This only disguises the traffic; it is no encryption.
    void SetSessionKey(std::string_view sessionKey, int encryptLength);
    /// Scrambles a payload, or restores a scrambled one.
    void CovertData(std::span<char> payload) override;

    const game::SocketClient& SocketClient() const { return socket_; }
    /// Bytes sent and received, with their headers. Both wrap around.
    std::uint32_t Req() const { return req_; }
    std::uint32_t Rec() const { return rec_; }
    std::string ToString() const;

private:
    void OnConnectComplete(bool complete) override;
    void OnSocketClientStateChange(SocketClientState preState, SocketClientState curState) override;
    void OnRecieveMessage(const ReadMessage& message) override;
    void OnSendMessage(const WriteMessage& message) override;

    game::SocketClient socket_{*this};
    std::string ip_;
    int port_ = 0;
    std::string sessionKey_;
    size_t scrambledLength_ = 0;
    std::uint32_t req_ = 0, rec_ = 0;
};

} // namespace game
