/*
 * Ties the making and loss of a connection to the login, skipping either step when no login
 * manager exists, and registers the login dispatcher.
 */
#include "net/ConnectNet.h"

#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"

namespace game {

void ConnectNet() {
    connectionMade.Set([](bool reconnect) {
        if (const auto login = LoginDataManager::CacheInstance()) login->SendUserLogin(reconnect);
    });
    connectionGone.Set([] {
        if (const auto login = LoginDataManager::CacheInstance()) login->StopHeatBeatThread();
    });

    LoginDataDispatcher::Join(DispatcherOrder::Login);
}

} // namespace game
