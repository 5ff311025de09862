#pragma once
#include "server/Player.h"

namespace server {

/// Whether the activity is open for the player. The game-master command "end" closes one for good.
bool IsRunning(Player& player, int activityId);

} // namespace server
