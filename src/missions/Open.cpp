#include "missions/Open.h"

#include "common/Open.h"

namespace game {

void OpenDailyMission(int /*kind*/) { NotBuiltYet("Page_DailyMission"); }

void OpenExpMission() { NotBuiltYet("Page_ExpMission"); }

void OpenLineDungeons() { NotBuiltYet("Page_LineDungeon"); }

void OpenLineDungeon(int /*typeId*/) { NotBuiltYet("Page_LineDungoenMission"); }

void OpenWorldBoss() { NotBuiltYet("Page_WorldBoss"); }

void OpenWorldBossRankLith() { NotBuiltYet("Page_WorldBossRankLith"); }

} // namespace game
