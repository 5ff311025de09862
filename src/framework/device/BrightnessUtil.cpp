#include "framework/device/BrightnessUtil.h"

#include <utility>

#include "engine/device/Device.h"
#include "framework/base/Singleton.h"

namespace game::BrightnessUtil {
namespace {

struct State : Singleton<State> {
    bool dimmed = false;
};

} // namespace

int GetBrightness() { return Device::Get().SystemBrightness(); }

void SetBrightness(int brightness) { Device::Get().SetBrightness(brightness); }

void ReduceBrightness() {
    State::Instance().dimmed = true;
    SetBrightness(1);
}

void RecoverBrightness() {
    if (std::exchange(State::Instance().dimmed, false)) SetBrightness(-1);
}

} // namespace game::BrightnessUtil
