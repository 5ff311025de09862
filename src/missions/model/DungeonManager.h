#pragma once
#include "tables/Descriptions.h"

/// Finds a mission by its mode and id, for code that handles the missions of all modes alike.
namespace game::DungeonManager {

/// Returns the row of the mission. Returns none when it is missing, which is logged, and for the modes DEFAULT, WEEK,
/// WORLD_BOSS and ACTIVITY_TRIAL2. A `sweepSourceId` of 0 means that the mission cannot be swept.
std::optional<ImssionConf> GetMissionConf(pb::DungeonType type, int missionId);

/// Returns where the player stands with the mission, or none while it is locked. Only the chapter map, the three
/// dungeons and the activities' map, first trial and bosses are known here.
std::optional<Imission> GetMission(pb::DungeonType type, int missionId);

/// Returns where the player stands with the mission of the last fight, whose result is known already. Returns none also
/// when that fight had no mission, or one of the maze.
std::optional<Imission> LastFought();

} // namespace game::DungeonManager
