/*
 * Ends a running game either by going to the login scene or by beginning again with scene 0. A
 * restart passes through two routines: FadeAndRestart hands RestartFinal to the fade as its last
 * step, and RestartFinal ends the services and starts EnterFirstScene, which loads the scene and
 * then forgets the pages.
 */
#include "startup/GameUtil.h"

#include "engine/assets/Scenes.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/SchedulerManager.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/PayPorts.h"
#include "startup/scenes/GameSceneManager.h"
#include "startup/scenes/LoginSceneLoader.h"

namespace game::GameUtil {
namespace {

Routine FadeAndRestart() {
    co_await NextFrame();
    ports::fadeToBlack(1 / 3.f, RestartFinal);
}

Routine EnterFirstScene() {
    // A scene that is still being loaded would replace the first one.
    while (GameSceneManager::Instance().SceneUnderWay()) co_await NextFrame();
    Scenes::Get().Load(0);
    co_await NextFrame();
    ports::forgetPages();
}

} // namespace

void BackLoginScene() {
    tellPayMask("0;0"); // the mask would outlast the switch of scenes
    auto& login = LoginDataManager::Instance();
    // The server is left in either case; a player who has not entered the game stays in the
    // present scene.
    login.LeaveServer();
    if (!login.EnterGame()) return;
    GameSceneManager::Instance().Load(std::make_shared<LoginSceneLoader>());
    ports::releasePlayer();
}

void Restart() { StartAppRoutine(FadeAndRestart()); }

void RestartFinal() {
    GameSceneManager::Instance().Load(nullptr);
    SchedulerManager::Instance().StopAll();
    ports::releasePlayer();
    LoginDataManager::Instance().LeaveServer();
    // From here on BackLoginScene returns early, until the flag is set again.
    LoginDataManager::Instance().SetEnterGame(false);
    NetworkManager::Instance().ResetDispatcher();
    AssetPoolManager::Instance().Clear();
    StartAppRoutine(EnterFirstScene());
}

} // namespace game::GameUtil
