#include "startup/GameUtil.h"

#include "engine/assets/Scenes.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/SchedulerManager.h"

namespace game::GameUtil {
namespace {

Routine FadeAndRestart() {
    co_await NextFrame();
    ports::fadeToBlack(1 / 3.f, RestartFinal);
}

Routine AfterRestart() {
    co_await NextFrame();
    ports::forgetPages();
}

} // namespace

void BackLoginScene() {
    if (!ports::hasEnteredGame()) return;
    ports::loadLoginScene();
    ports::releasePlayer();
    ports::disconnect();
}

void Restart() { StartAppRoutine(FadeAndRestart()); }

void RestartFinal() {
    ports::leaveScene();
    SchedulerManager::Instance().StopAll();
    ports::releasePlayer();
    ports::resetDispatchers();
    ports::disconnect();
    AssetPoolManager::Instance().Clear();
    Scenes::Get().Load(0);
    StartAppRoutine(AfterRestart());
}

} // namespace game::GameUtil
