#include "tables/missions/Dungeon.h"

namespace game {

static const bool kRegistered = RegisterTables<DailyMissionCSVData, ExpMissionCSVData, LineDungeonTypeCSVData,
                                               LineDungeonCSVData, LineDungeonTaskCSVData>();

} // namespace game
