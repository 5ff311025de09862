#include "net/connection/NetClient.h"

namespace game {

void NetClient::Start(std::string ip, int port) {
    ip_ = std::move(ip);
    port_ = port;
    ReConnecte();
}

std::string NetClient::ToString() const {
    return fmt::format("{} : REQ : {}, REC : {}, RTT : {}", NameOf(socket_.State()), req_, rec_,
                       std::chrono::duration_cast<std::chrono::milliseconds>(socket_.RTT()).count());
}

void NetClient::OnConnectComplete(bool complete) {
    if (complete) ReceiveMsg();
    OnConnectCompleteEvent(complete);
}

void NetClient::OnSocketClientStateChange(SocketClientState preState, SocketClientState curState) {
    OnSocketClientStateChangeEvent(preState, curState);
}

void NetClient::OnRecieveMessage(const ReadMessage& message) {
    OnRecieveMessageEvent(message);
    rec_ += static_cast<std::uint32_t>(message.Length());
}

void NetClient::OnSendMessage(const WriteMessage& message) {
    req_ += static_cast<std::uint32_t>(message.Length);
    OnSendMessageEvent(message);
}

} // namespace game
