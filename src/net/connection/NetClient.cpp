/*
 * Passes the events of the socket on to listeners, counts the bytes in both directions and
 * scrambles the beginning of payloads with a session key. Start forgets the key and stores the
 * address that later attempts use.
 */
#include "net/connection/NetClient.h"

#include <algorithm>

#include "net/http/NetWorkConfig.h"

namespace game {

void NetClient::Start(std::string ip, int port) {
    // Without a key the scrambled length is 0, so payloads stay as they are until a new key is
    // set.
    SetSessionKey({}, 0);
    ip_ = std::move(ip);
    port_ = port;
    ReConnecte();
}

void NetClient::SetSessionKey(std::string_view sessionKey, int encryptLength) {
    const std::string_view shared = NetWorkConfig::SCRAMBLING_KEY;
    sessionKey_ = sessionKey;
    for (size_t i = 0; i < sessionKey_.size(); ++i) sessionKey_[i] ^= shared[i % shared.size()];
    // An empty key must give 0, or CovertData would divide by zero. A negative length would turn
    // into a huge unsigned one.
    scrambledLength_ = sessionKey.empty() ? 0 : std::max(encryptLength, 0);
}

// XOR undoes itself, so the same call scrambles and restores. With a length of 4, a payload of 10
// bytes has its first 4 changed, and one of 2 bytes is changed whole.
void NetClient::CovertData(std::span<char> payload) {
    for (size_t i = 0; i < std::min(scrambledLength_, payload.size()); ++i)
        payload[i] ^= sessionKey_[i % sessionKey_.size()];
}

std::string NetClient::ToString() const {
    return fmt::format("{} : REQ : {}, REC : {}, RTT : {}", NameOf(socket_.State()), req_, rec_,
                       std::chrono::duration_cast<std::chrono::milliseconds>(socket_.RTT()).count());
}

void NetClient::OnConnectComplete(bool complete) {
    // Receiving is started before the listeners are told, since they may send at once and expect
    // an answer.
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
