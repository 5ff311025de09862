#pragma once
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"

namespace game {

/// The events of fights, and their payloads, are listed in stage/BattleView.h.
namespace msg = SharedEventMsg;

/// Posts an event of the fight on the bus of the scene.
template <class... Payload>
void PostBattleEvent(std::string_view name, const Payload&... payload) {
    EventManager::Instance().PostNotification(name, payload...);
}

} // namespace game
