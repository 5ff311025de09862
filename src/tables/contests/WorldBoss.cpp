#include "tables/contests/WorldBoss.h"

namespace game {

static const bool kRegistered = RegisterTables<WorldBossMissionCSVData, WorldBossRankCSVData, WorldBossRobotCSVData>();

} // namespace game
