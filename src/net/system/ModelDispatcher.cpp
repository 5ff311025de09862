/*
 * Connects two server pushes and the window event to ports by reference, so a handler set later is
 * still reached.
 */
#include "net/system/ModelDispatcher.h"

#include "framework/base/SharedEventMsg.h"

namespace game {

void ModelDispatcher::Regist() {
    Push<pb::S2CNotifyModelInit>(std::cref(openFeaturesAre));
    Push<pb::S2CNotifyModelOpen>(std::cref(featuresHaveOpened));
    EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::MsgWindowShow, this, std::cref(lockFeaturesOfPage));
}

} // namespace game
