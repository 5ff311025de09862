/*
 * Registers the island, rank and task tables during static initialization.
 */
#include "tables/contests/FloatIsland.h"

namespace game {

static const bool kFloatIslandTables =
    RegisterTables<FloatIslandCSVData, FloatIslandRankCSVData, FloatIslandTaskCSVData>();

} // namespace game
