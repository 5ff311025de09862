/*
 * Routes two server pushes and the window event into ModelManager, which holds the state they
 * change; this class keeps none of its own.
 */
#include "common/model/ModelDispatcher.h"

#include "common/model/ModelManager.h"
#include "framework/base/AtStart.h"
#include "proto/system.pb.h"

namespace game {
namespace {

const AtStart kJoinModel([] { ModelDispatcher::Join(DispatcherOrder::Model); });

} // namespace

void ModelDispatcher::Regist() {
    Push<pb::S2CNotifyModelInit>(&ModelManager::S2CNotifyModelInit_init);
    Push<pb::S2CNotifyModelOpen>(&ModelManager::S2CNotifyModelOpen_init);
    EventManagerEx::Instance().RegisterEventMsg(
        SharedEventMsg::MsgWindowShow, this, [](const Event& shown) { ModelManager::Instance().OnWindowOpen(shown); });
}

} // namespace game
