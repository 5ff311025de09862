#include "missions/Open.h"

#include "common/Open.h"

namespace game {

void OpenDungeons() { NotBuiltYet("Page_Dungeon"); }

void OpenDailyMission(int /*kind*/) { NotBuiltYet("Page_DailyMission"); }

void OpenExpMission() { NotBuiltYet("Page_ExpMission"); }

void OpenLineDungeons() { NotBuiltYet("Page_LineDungeon"); }

void OpenLineDungeon(int /*typeId*/) { NotBuiltYet("Page_LineDungoenMission"); }

void OpenChallenges() { NotBuiltYet("Page_Challenge"); }

void OpenWorldBoss() { NotBuiltYet("Page_WorldBoss"); }

} // namespace game
