#pragma once
#include "proto/roles.pb.h"
#include "server/Player.h"

namespace server {

/// Gives the rewards of the levels that are gained, and begins the tasks of the level at which the role stops.
void RaiseRoleLiking(Player& player, pb::MsgRoleInfo& role, int points);

} // namespace server
