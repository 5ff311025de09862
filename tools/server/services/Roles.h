#pragma once
#include <limits>

#include "proto/groups.pb.h"
#include "proto/roles.pb.h"
#include "server/Player.h"

/// The leaders and their teams. Each change is pushed and reported.
namespace server {

inline pb::S2CNotifyRoleInit& Roles(Player& player) { return player.Get<pb::S2CNotifyRoleInit>(); }
inline pb::S2CNotifyGroupInit& Teams(Player& player) { return player.Get<pb::S2CNotifyGroupInit>(); }

// All three give null when there is none.
pb::MsgRoleInfo* FindRole(Player& player, std::int64_t uid);
pb::MsgRoleInfo* FindRoleOfKind(Player& player, int roleId);
pb::MsgGroupInfo* FindTeam(Player& player, int groupId);

/// Does nothing when the player has that role.
void AddRole(Player& player, int roleId);
/// Raises the level of liking by the table, but not beyond the cap.
void AddRoleLiking(Player& player, pb::MsgRoleInfo& role, int points, int cap = std::numeric_limits<int>::max());

} // namespace server
