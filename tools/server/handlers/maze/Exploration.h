#pragma once
#include "proto/maze.pb.h"
#include "server/Handler.h"
#include "tables/maze/MazeContent.h"
#include "tables/maze/MazeFormulas.h"

namespace server {

// The running exploration is a part of the log-in push, so it outlasts a fight, a reconnect and a new log-in.

inline constexpr int kFullTeamHealth = 1'000'000;

inline pb::S2CNotifyMarzeInit& Mazes(Player& player) { return player.Get<pb::S2CNotifyMarzeInit>(); }
/// Refuses with the code while no maze is being explored.
pb::MsgMarzeMapInfo& MazeMap(Player& player, int code);
pb::MsgMarzeBoxInfo& MazeBox(Player& player, int boxId, int code);
pb::MsgMarzeBoxInfo& CurrentMazeBox(Player& player, int code);
pb::MsgMarzeGroupInfo* FindMazeTeam(Player& player, int index);
/// The health and action points of a team.
pb::MsgMarzeGroupAttributeInfo& MazeTeamState(Player& player, int index, int code);
/// The liking that the talks have earned. It is given when the exploration is settled.
List<pb::MsgMarzeCampLikingReward>* PendingMazeLiking(Player& player);

/// The first function of a type that the box still has, or null.
const MarzeBoxFuncitionCSVDataInfo* FuncOf(const pb::MsgMarzeBoxInfo& box, pb::MarzeBoxFuncType type);
/// Whether nothing but portals and shops is left on it.
bool IsComplete(const pb::MsgMarzeBoxInfo& box);
/// Whether the box has no door, or all boxes that open it are explored and complete.
bool DoorIsOpen(Player& player, const pb::MsgMarzeBoxInfo& box);

// The changes below need a running exploration, and push themselves.

/// Takes a function off its box, after the response.
void FinishFunc(Player& player, pb::MsgMarzeBoxInfo& box, const MarzeBoxFuncitionCSVDataInfo& func);
/// Counts the completed boxes anew, and unlocks the mazes that follow.
void CountMazeProgress(Player& player);
void AddMorale(Player& player, int change);
void SetTeamHealth(Player& player, pb::MsgMarzeGroupAttributeInfo& team, std::int64_t health);
void AddMazeBuff(Player& player, int buffId);
/// Maze items can be used at once. All else waits until the exploration is settled.
void Gather(Player& player, const std::optional<Resource>& reward);

} // namespace server
