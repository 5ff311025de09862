#pragma once

namespace ProtoNetWorkMessage {
class ResSweepMission;
} // namespace ProtoNetWorkMessage

/// The ways into the chapter map, the dungeons and the world boss.
namespace game {

struct EventMission;
struct HideMission;
struct ImssionConf;
struct ResourceItem;

/// Opens the chapter map at once, without the wipe of the city.
void OpenSandTable();
/// Opens the chapter map on the area of a mission that the player holds, and then the entry page of that mission.
void OpenSandTableMission(int missionId);
/// Open the entry page of a mission that stands on the map or in the dormitory.
void OpenMissionEntry(const EventMission& mission);
void OpenMissionEntry(const HideMission& mission);
/// Lets the player choose how often to sweep a mission that he has won.
void OpenSweep(const ImssionConf& mission);
/// Lets the player choose how often to sweep a mission, in order to collect `target`.
void OpenSweepBatch(const ImssionConf& mission, const ResourceItem& target, int sourceId);
/// Shows what a sweep has brought.
void OpenSweepReward(const ProtoNetWorkMessage::ResSweepMission& result);
/// Opens the hub of the dungeons.
void OpenDungeons();
/// Opens the daily dungeons on a kind from 1 to 4; 0 keeps the kind and the mission that were chosen last.
void OpenDailyMission(int kind = 0);
void OpenExpMission();
/// Open the list of the line dungeons, and the missions of one of them by the id of its type row.
void OpenLineDungeons();
void OpenLineDungeon(int typeId);
/// Opens the hub of the world boss and the arena.
void OpenChallenges();
void OpenWorldBoss();
/// Opens the portraits of the best players, which stand in for the world boss while it is closed.
void OpenWorldBossRankLith();

/// Moves from the city to the chapter map, with its transition.
void MoveToSandTable();
/// The first two remove the mission that the server has reported as finished. The third brings a position of the open
/// map into view.
void FinishEventMissionOnMap();
void FinishHideMissionOnMap();
void ShowEventMissionOnMap(int positionId);

/// The tabs of the story collection, in the order of the table StoryType.
enum class EStoryType { Main, Role, Card, Activity };
/// Opens the story collection. A single story is played with LoadStoryData.
void OpenStories(EStoryType tab = EStoryType::Main);

} // namespace game
