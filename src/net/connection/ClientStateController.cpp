/*
 * Tracks the requests whose answers are due and steers the recovery of a lost connection. Await
 * notes a request, and Recieve or a loss removes it; the wait mask follows that set. The phase
 * decides what a failed attempt leads to, while two counters limit the attempts of a series and
 * the retries of the player.
 */
#include "net/connection/ClientStateController.h"

#include "framework/base/EventManager.h"
#include "framework/base/Prompts.h"
#include "framework/base/SharedEventMsg.h"
#include "net/Messages.h"
#include "net/RequestFailed.h"
#include "proto/cards.pb.h"
#include "proto/login.pb.h"
#include "tables/Protocol.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

// If everything fails, a loss costs 5 attempts, and each of the 4 retries costs 1 + 5 more, so 29
// in all before the player is sent back.
constexpr int kAttemptsOfSeries = 5, kMostRetries = 4;

} // namespace

void ClientStateController::Await(std::uint32_t code) {
    // The log-in sees to the mask by itself, and the pools are asked for in the background.
    if (code != pb::ReqUserLogin::ID && code != pb::ReqExtractCardInfo::ID) waitCode_.insert(code);
}

void ClientStateController::Send(std::uint32_t code) {
    if (waitCode_.contains(code)) prompts::waitMask(true);
}

void ClientStateController::Recieve(std::uint32_t code, const Action& handler) {
    // A push finds no entry here and so leaves the mask alone.
    const bool awaited = waitCode_.erase(messages::RequestIdOf(code)) > 0;
    Fenced("message", handler);
    // Tested after the handler: if that has sent another awaited request, the set is not empty and
    // the mask stays up.
    if (awaited && waitCode_.empty()) prompts::waitMask(false);
}

void ClientStateController::Stop() {
    phase_ = Phase::Idle;
    reconnectCount_ = autoReconnectCount_ = 0;
}

void ClientStateController::Retry() {
    // In the other phases this is a bare attempt that leaves the phase and the counters as they
    // are.
    if (phase_ == Phase::AskingPlayer) {
        phase_ = Phase::Reconnecting;
        ++reconnectCount_;
        autoReconnectCount_ = 0;
    }
    client_.ReConnecte();
}

void ClientStateController::OnSocketClientStateChange(SocketClientState preState, SocketClientState curState) {
    using enum SocketClientState;
    // A pair that is only repeated must cost no attempt and open no second dialog.
    const int changes = client_.SocketClient().Changes();
    if (std::exchange(changesSeen_, changes) == changes || curState == STATE_CONNECTING) return;
    if (curState != STATE_DISCONNECTED) return Stop();

    // Emptied before anything is posted, so a request that a listener sends isn't taken for a lost
    // one.
    const LostRequests lost = std::exchange(waitCode_, {});
    connectionGone();
    if (!lost.empty()) {
        EventManagerEx::Instance().PostNotification(kRequestFailed);
        EventManager::Instance().PostNotification(kAnswerLost, lost);
    }
    // The loss of a standing connection starts the recovery. A first attempt that fails finds the
    // phase Idle and just drops the mask below.
    if (preState == STATE_CONNECTED) phase_ = Phase::Reconnecting;
    if (phase_ == Phase::Reconnecting) return Reconnect();
    // No answer is going to drop it.
    if (!lost.empty()) prompts::waitMask(false);
}

void ClientStateController::OnConnectComplete(bool state) {
    // Every connection logs in afresh.
    state ? connectionMade(false) : prompts::waitMask(false);
}

void ClientStateController::Reconnect() {
    if (autoReconnectCount_++ < kAttemptsOfSeries) {
        prompts::waitMask(true);
        return client_.ReConnecte();
    }
    prompts::waitMask(false);
    // The count grows in Retry, so this holds for 0 to 3 retries and the player is asked at most
    // four times.
    if (reconnectCount_ < kMostRetries) {
        phase_ = Phase::AskingPlayer;
        return EventManagerEx::Instance().PostNotification(SharedEventMsg::Mgr_SOCKET_SERVER_FAIL);
    }
    Stop();
    prompts::messageBox(LocalizationManager::GetLocalString("GAME_NET_BAD"), [] { connectionGivenUp(); }, {});
}

} // namespace game
