#include "player/city/Page_MainCity.h"

#include "net/platform/QXBridge.h"

namespace game {

ENGINE_COMPONENT(Page_MainCity);

void Page_MainCity::OnCreate() {
    Tap(Btn_LogOut, [] { QXBridge::Instance().LogOut(); });
}

} // namespace game
