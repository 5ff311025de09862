/*
 * Turns events of the network into prompts for the player. HTTP failures show a toast, a failed
 * socket in a running game offers to reconnect, and a repeated login leads to OnFail, which logs
 * out. The handlers are registered with the object's address as their key, so its lifetime decides
 * how long they listen.
 */
#include "startup/boot/NetStateController.h"

#include "framework/base/EventManager.h"
#include "framework/base/Prompts.h"
#include "framework/base/SharedEventMsg.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

using LocalizationManager::GetLocalString;

void OnHttpConnectFail(const Event&) { prompts::toast(GetLocalString("HTTP_CONNECT_FAIL")); }

void OnHttpServerFail(const Event&) { prompts::toast(GetLocalString("HTTP_SERVER_FAIL")); }

void OnSocketServerFail(const Event& event) {
    // Lifted before the branch, so that the mask is gone for the toast as well as for the message
    // box.
    prompts::waitMask(false);
    // Before the game is entered a reconnect is not offered: the server is left, and the toast of
    // a failed HTTP connection is shown.
    if (auto& login = LoginDataManager::Instance(); !login.EnterGame()) {
        login.LeaveServer(); // from the queue, too
        return OnHttpConnectFail(event);
    }
    const auto reconnect = [] { NetworkManager::Instance().Reconnect(); };
    prompts::messageBox(GetLocalString("GAME_RECONNECT_FAIL"), reconnect, NetStateController::OnFail);
}

void OnLoginRepeat(const Event&) {
    prompts::messageBox(GetLocalString("GAME_REPEAT_LOGIN"), NetStateController::OnFail, {});
}

// The constructor and the destructor both walk this table, so an entry added here is also removed
// again.
constexpr std::pair<std::string_view, void (*)(const Event&)> kHandlers[] = {
    {SharedEventMsg::Mgr_HTTP_CONNECT_FAIL, OnHttpConnectFail},
    {SharedEventMsg::Mgr_HTTP_SERVER_FAIL, OnHttpServerFail},
    {SharedEventMsg::Mgr_SOCKET_SERVER_FAIL, OnSocketServerFail},
    {SharedEventMsg::LOGIN_REPEAT, OnLoginRepeat},
};

} // namespace

NetStateController::NetStateController() {
    for (const auto& [name, handler] : kHandlers) EventManagerEx::Instance().RegisterEventMsg(name, this, handler);
}

NetStateController::~NetStateController() {
    for (const auto& [name, handler] : kHandlers) EventManagerEx::Instance().RemoveEventMsg(name, this);
}

void NetStateController::OnFail() { QXBridge::Instance().LogOut(); }

} // namespace game
