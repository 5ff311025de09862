/*
 * Fills two ports of lower layers at start, so that they can open the log-in page and load the
 * city without knowing these classes.
 */
#include "framework/base/AtStart.h"
#include "net/login/LoginDataDispatcher.h"
#include "player/city/MainSceneLoader.h"
#include "player/login/Page_Login.h"
#include "startup/StartupPorts.h"
#include "startup/scenes/GameSceneManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

const AtStart kConnectPlayer([] {
    startupPorts::openLoginPage.Set([] { UIManagerEx::Instance().OpenUI<Page_Login>(); });
    loginPorts::loadMainCity.Set([] { GameSceneManager::Instance().Load(std::make_shared<MainSceneLoader>()); });
});

} // namespace
} // namespace game
