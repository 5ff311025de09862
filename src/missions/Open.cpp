#include "missions/Open.h"

#include "common/Open.h"

namespace game {

void OpenSandTable() { NotBuiltYet("Page_SandTable"); }

void OpenSandTableMission(int /*missionId*/) { NotBuiltYet("Page_SandTable"); }

void OpenSweepBatch(const ImssionConf&, const ResourceItem&, int) { NotBuiltYet("Page_SweepBatch"); }

void OpenSweepReward(const ProtoNetWorkMessage::ResSweepMission& /*result*/) { NotBuiltYet("Page_SweepReward"); }

void OpenDungeons() { NotBuiltYet("Page_Dungeon"); }

void OpenDailyMission(int /*kind*/) { NotBuiltYet("Page_DailyMission"); }

void OpenExpMission() { NotBuiltYet("Page_ExpMission"); }

void OpenLineDungeons() { NotBuiltYet("Page_LineDungeon"); }

void OpenLineDungeon(int /*typeId*/) { NotBuiltYet("Page_LineDungoenMission"); }

void OpenChallenges() { NotBuiltYet("Page_Challenge"); }

void OpenWorldBoss() { NotBuiltYet("Page_WorldBoss"); }

void MoveToSandTable() { NotBuiltYet("Page_SandTable"); }

void FinishEventMissionOnMap() { NotBuiltYet("Page_SandTable"); }

void FinishHideMissionOnMap() { NotBuiltYet("Page_SandTable"); }

void ShowEventMissionOnMap(int /*positionId*/) { NotBuiltYet("Page_SandTable"); }

} // namespace game
