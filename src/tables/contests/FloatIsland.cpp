#include "tables/contests/FloatIsland.h"

namespace game {

static const bool kRegistered = RegisterTables<FloatIslandCSVData, FloatIslandRankCSVData, FloatIslandTaskCSVData>();

} // namespace game
