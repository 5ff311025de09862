#pragma once
#include "proto/dormitory.pb.h"
#include "server/Player.h"

namespace server {

inline pb::S2CNotifyDormitoryTaskInit& House(Player& player) { return player.Get<pb::S2CNotifyDormitoryTaskInit>(); }

/// The levels before and after a gain.
struct LevelChange {
    int before = 0, after = 0;
};
/// Each new level opens its rooms and brings its reward.
LevelChange AddProsperity(Player& player, int points);
/// Raises the liking of a role or a card, and grants the rewards of its new levels. Does nothing for a unit
/// that the player has never had.
LevelChange AddUnitLiking(Player& player, int unitId, int points);
/// Returns one of the two numbers of a table's cell: the first is for a role, the second for a card.
int LikingFor(int unitId, const Ints& forRoleAndCard);

/// The player has seen the story of a task's visitor.
void FinishVisit(Player& player, int taskId);
/// Replaces the tasks that are still on offer, and gives back the day's asks.
void RenewHouseTasks(Player& player);

} // namespace server
