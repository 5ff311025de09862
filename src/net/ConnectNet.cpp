#include "net/ConnectNet.h"

#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "net/system/ModelDispatcher.h"
#include "net/system/SystemRequestDispatcher.h"

namespace game {

void ConnectNet() {
    connectionMade.Set([](bool reconnect) {
        if (const auto login = LoginDataManager::CacheInstance()) login->SendUserLogin(reconnect);
    });
    connectionGone.Set([] {
        if (const auto login = LoginDataManager::CacheInstance()) login->StopHeatBeatThread();
    });

    LoginDataDispatcher::Join(DispatcherOrder::Login);
    ModelDispatcher::Join(DispatcherOrder::Model);
    SystemRequestDispatcher::Join(DispatcherOrder::System);
}

} // namespace game
