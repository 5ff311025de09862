#include "missions/Open.h"

#include "common/Open.h"

namespace game {

void OpenWorldBoss() { NotBuiltYet("Page_WorldBoss"); }

void OpenWorldBossRankLith() { NotBuiltYet("Page_WorldBossRankLith"); }

} // namespace game
