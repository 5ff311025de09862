/*
 * Registers the mission, rank and robot tables during static initialization.
 */
#include "tables/contests/WorldBoss.h"

namespace game {

static const bool kWorldBossTables =
    RegisterTables<WorldBossMissionCSVData, WorldBossRankCSVData, WorldBossRobotCSVData>();

} // namespace game
