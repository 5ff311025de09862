/*
 * Leads from the server list through a chosen server and its address to a connection and a log-in,
 * and keeps the replies so that a reconnect can log in again. Until the heart-beat starts, a timer
 * watches for silence; a counter stops log-ins that no heart-beat confirms. loggingIn_ holds back
 * questions and reports while records are on their way. LeaveServer is the common way out, and
 * GiveUp adds a message to it.
 */
#include "net/login/LoginDataManager.h"

#include <algorithm>

#include "framework/base/Prompts.h"
#include "framework/base/SharedEventMsg.h"
#include "net/connection/Traffic.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/platform/QXBridge.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using LocalizationManager::GetLocalString;

// The timer acts on the fifteenth silent tick in a row. Five unproven log-ins are sent, and the
// sixth call gives up instead.
constexpr int kMostSilentSeconds = 15, kMostUnprovenLogins = 5;

void TellOfFailedRequest() {
    prompts::waitMask(false);
    EventManagerEx::Instance().PostNotification(SharedEventMsg::Mgr_HTTP_CONNECT_FAIL);
}

} // namespace

ENGINE_COMPONENT(LoginDataManager);

void LoginDataManager::SendHttpLoginServer(const std::string& openid, const std::string& token) {
    prompts::waitMask(true);
    request_ = LoginService::RequestServerList(QXBridge::Instance().ChannelCode(), openid, token,
                                               Only(&LoginDataManager::OnServerList));
}

// The pointer leads into login_.servers, so it must not be kept beyond the arrival of the next
// list.
const ServerData* LoginDataManager::CurServerData(int serverid) const {
    const auto found = std::ranges::find(login_.servers, serverid, &ServerData::serverId);
    return found == login_.servers.end() ? nullptr : &*found;
}

void LoginDataManager::SetCurSelectServerData(ServerData server) {
    selected_ = std::move(server);
    if (enterGame_) chosenInGame_ = selected_->serverId;
}

void LoginDataManager::SendHttpGameServer() {
    if (!selected_) return log::Error("no server is chosen");
    // LeaveServer takes the wait mask down, so it has to run before the mask is raised. Clearing
    // the token keeps SendUserLogin from using the key of an earlier server.
    LeaveServer();
    gameToken_.reset();
    prompts::waitMask(true);
    request_ = LoginService::RequestHost(selected_->serverId, login_.userId, login_.loginTime, login_.key,
                                         Only(&LoginDataManager::OnGameServer));
}

void LoginDataManager::SendUserLogin(bool reconnectFlag) {
    // A token also proves that selected_ is filled: it comes from a request that needs a chosen
    // server, and selected_ is never emptied again.
    if (!gameToken_) return log::Error("there is no key to log in with");
    if (++unprovenLogins_ > kMostUnprovenLogins) return GiveUp();
    WatchLogin();
    LoginDataDispatcher::Instance().SendUserLogin(login_.userId, login_.loginTime, gameToken_->data.serverKey,
                                                  selected_->serverId, reconnectFlag);
}

void LoginDataManager::WatchLogin() {
    // Without this, a second call, as from RecevInitStart, would leave two timers running.
    EndWatch();
    loggingIn_ = true;
    prompts::waitMask(true);
    // The tick compares the count of received bytes with that of the tick before. Fourteen silent
    // ticks followed by one byte start again at 0, so a slow but living transfer isn't cut off.
    auto tick = [self = Ref(this), heard = Traffic::Instance().received, silent = 0]() mutable {
        const auto now = Traffic::Instance().received;
        silent = now == heard ? silent + 1 : 0;
        heard = now;
        if (!self || silent < kMostSilentSeconds) return;
        // In the game only the connection is dropped, so that it can be got back. Before that
        // there is nothing to return to, and the whole attempt ends.
        self->EnterGame() ? NetworkManager::Instance().Disconnect(true) : self->GiveUp();
    };
    watch_ = SchedulerManager::Instance().WaitTime(1, 1, -1, true, std::move(tick));
}

// enterGame_ stays as it is, because GiveUp reads it afterwards to choose between box and toast.
// The event comes last, when request, watch and reports are gone.
void LoginDataManager::LeaveServer() {
    HttpRequestManager::Instance().Release(std::exchange(request_, nullptr));
    EndWatch();
    loggingIn_ = false;
    reports_.clear();
    NetworkManager::Instance().HangUp();
    prompts::waitMask(false);
    EventManager::Instance().PostNotification(kServerLeft);
}

void LoginDataManager::GiveUp() {
    LeaveServer();
    if (!enterGame_) return prompts::toast(GetLocalString("HTTP_CONNECT_FAIL"));
    prompts::messageBox(GetLocalString("GAME_NET_BAD"), [] { connectionGivenUp(); }, {});
}

void LoginDataManager::WhenLetIn(Action report) { MayAsk() ? report() : reports_.push_back(std::move(report)); }

void LoginDataManager::StartHeatBeatThread() {
    EndWatch();
    // Thread and listener are made once, and later calls just resume the thread. Adding the
    // listener again would pass each beat on twice.
    if (!thread_) {
        thread_.emplace();
        thread_->Start();
        LoginDataDispatcher::Instance().OnCNotifyHeatBeat.Add(Ref(this), [this](const pb::S2CNotifyHeatBeat& beat) {
            // An answered beat proves that the server really keeps this connection, so the count
            // of log-ins starts anew.
            unprovenLogins_ = 0;
            thread_->RecevWearHeatBeatResult(beat);
        });
    }
    thread_->Resume();
    beating_ = true;
}

// loggingIn_ is cleared before the reports run, as they may ask the server now. The list is
// emptied first, so a report added by a running one doesn't alter the list being walked.
void LoginDataManager::EndLogin() {
    StartHeatBeatThread();
    loggingIn_ = false;
    prompts::waitMask(false);
    for (const auto& report : std::exchange(reports_, {})) Fenced("report", report);
}

// The thread is paused and not destroyed, so its listener stays valid for the next start.
void LoginDataManager::StopHeatBeatThread() {
    EndWatch();
    loggingIn_ = false;
    if (thread_) thread_->Pause();
    beating_ = false;
}

// beating_ becomes true only after thread_ was made, so the thread can be used without a test. A
// pause leaves it true, which is how the return to the front knows to resume.
void LoginDataManager::OnPause(bool isPause) {
    // A phone ends the connection of a game that isn't in front, often before a heart-beat was answered.
    if (isPause) unprovenLogins_ = 0;
    // Coming back to the front is no reason to beat without a connection.
    if (beating_) isPause ? thread_->Pause() : thread_->Resume();
}

void LoginDataManager::OnServerList(const HttpRequest& request) {
    auto token = LoginService::Read<LoginService::Token>(request);
    // A success without servers counts as a failure, which makes front() below valid.
    if (!token || (token->code == LoginService::kSuccess && token->data.servers.empty())) return TellOfFailedRequest();
    prompts::waitMask(false);
    if (token->code != LoginService::kSuccess) return prompts::toast(GetLocalString("UI_Login_FAIL_Check_NetWork"));

    login_ = std::move(token->data);
    selected_ = login_.servers.front();
    // Later ids override earlier ones, and an id missing from the list is passed over. With
    // recommend 3, last server 7 and no choice in the game, 7 wins; if 7 is gone, 3 stays. The
    // choice made in the game is used up here.
    for (const int id : {login_.recommend, login_.lastLoginServerId, std::exchange(chosenInGame_, 0)})
        if (const auto* better = id == 0 ? nullptr : CurServerData(id)) selected_ = *better;
    EventManager::Instance().PostNotification(SharedEventMsg::LoginSuccesseRefreshUI);
}

void LoginDataManager::OnGameServer(const HttpRequest& request) {
    const auto token = LoginService::Read<GameToken>(request);
    if (!token) return TellOfFailedRequest();
    if (token->code != LoginService::kSuccess) {
        prompts::toast(token->msg);
        return prompts::waitMask(false);
    }
    // The token has to be in place before Start, because the new connection calls SendUserLogin,
    // which needs it. The wait mask stays up meanwhile.
    gameToken_ = token;
    unprovenLogins_ = 0;
    NetworkManager::Instance().Start(token->data.ip, token->data.port);
    QXBridge::Instance().TrackingEvent("EnterGameBtnClicked", std::to_string(selected_->serverId));
}

// Being an argument of the new request, this runs before that one is sent, so the old one is
// released first. A reply that outlives the manager is dropped by the test of self.
HttpRequest::Callback LoginDataManager::Only(void (LoginDataManager::*onReply)(const HttpRequest&)) {
    HttpRequestManager::Instance().Release(request_);
    return [self = Ref(this), onReply](const HttpRequest& request) {
        if (self) std::invoke(onReply, *self, request);
    };
}

void LoginDataManager::EndWatch() { SchedulerManager::Instance().RemoveTimer(watch_); }

} // namespace game
