/*
 * Sets up the engine and the services once, and then adds up the time without a touch in
 * untouched_. Reaching TOTAL_TIME dims the screen; a touch or a pause event sets the sum back to 0
 * and restores the brightness.
 */
#include "startup/boot/AppController.h"

#include "engine/device/Device.h"
#include "engine/input/Touches.h"
#include "framework/base/LogUtil.h"
#include "framework/base/SchedulerManager.h"
#include "framework/device/BrightnessUtil.h"
#include "net/NetworkManager.h"
#include "net/http/NetWorkConfig.h"
#include "net/platform/QXBridge.h"

namespace game {

ENGINE_COMPONENT(AppController);

void AppController::OnFrame() {
    if (Touches::Get().Count() > 0) return Brighten();
    // Ends the counting at the limit, so that ReduceBrightness is not called again in each later
    // frame.
    if (untouched_ >= TOTAL_TIME) return;
    untouched_ += Engine::Get().DeltaTime();
    if (untouched_ >= TOTAL_TIME) BrightnessUtil::ReduceBrightness();
}

void AppController::BeforeStart() {
    Engine::Get().SetTimeScale(1);
    Engine::Get().SetTargetFrameRate(FrameRate);
    Device::Get().SetScreenSleep(false);
    // Registers the handlers of failed connections before the network starts, so that an early
    // failure finds them.
    netStateController_.emplace();
    QXBridge::Instance().Init();
    NetWorkConfig::Init();
    NetworkManager::Instance().Init();
    SchedulerManager::Instance(); // other threads can post to it from now on
    LogUtil::Init();
}

void AppController::Brighten() {
    untouched_ = 0;
    BrightnessUtil::RecoverBrightness();
}

} // namespace game
