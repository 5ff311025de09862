/*
 * Joins the client, the table of handlers and the state controller. Events of the client go to the
 * controller, which does its bookkeeping and runs the dispatch of each arriving message. Init must
 * have run before these events have any effect.
 */
#include "net/NetworkManager.h"

#include "framework/base/EventManager.h"
#include "net/RequestFailed.h"

namespace game {

void NetworkManager::Init() {
    // The flag keeps a second call from adding the listeners again, which would handle each
    // message twice.
    if (std::exchange(listening_, true)) return;
    client_.OnConnectCompleteEvent.Add([this](bool state) { controller_.OnConnectComplete(state); });
    client_.OnSocketClientStateChangeEvent.Add(
        [this](auto preState, auto curState) { controller_.OnSocketClientStateChange(preState, curState); });
    client_.OnSendMessageEvent.Add([this](const WriteMessage& message) { controller_.Send(message.Code); });
    client_.OnRecieveMessageEvent.Add([this](const ReadMessage& message) { OnRecieveMessage(message); });
}

void NetworkManager::ResetDispatcher() {
    dispatcher_.Clear();
    dispatcher_.Regist();
}

void NetworkManager::Start(std::string ip, int port) {
    Init();
    HangUp();
    client_.Start(std::move(ip), port);
}

void NetworkManager::Disconnect(bool error) {
    if (!error) controller_.Stop();
    client_.Disconnect(error);
}

void NetworkManager::HangUp() {
    controller_.Stop();
    if (client_.SocketClient().State() != SocketClientState::STATE_DISCONNECTED) client_.Disconnect(false);
}

void NetworkManager::SendAs(std::uint32_t code, const Message& message) {
    const bool sent = client_.SendMsg(code, messages::Encode(message));
    // Without an awaited answer there is nothing to note, and a failure to send is not announced.
    if (!dispatcher_.CheckWait(code)) return;
    sent ? controller_.Await(code) : EventManagerEx::Instance().PostNotification(kRequestFailed);
}

void NetworkManager::OnRecieveMessage(const ReadMessage& message) {
    // The dispatch is handed over as a function, so that the controller can act both before and
    // after it.
    controller_.Recieve(message.Code, [&] { dispatcher_.DispatchEvent(message); });
}

} // namespace game
