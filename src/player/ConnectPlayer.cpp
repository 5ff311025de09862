#include "player/ConnectPlayer.h"

#include "player/login/Page_Login.h"
#include "startup/StartupPorts.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

void ConnectPlayer() {
    startupPorts::openLoginPage.Set([] { UIManagerEx::Instance().OpenUI<Page_Login>(); });
}

} // namespace game
