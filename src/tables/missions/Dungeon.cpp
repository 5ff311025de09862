/*
 * Registers the daily, experience and line dungeon tables during static initialisation.
 */
#include "tables/missions/Dungeon.h"

namespace game {

static const bool kDungeonTables = RegisterTables<DailyMissionCSVData, ExpMissionCSVData, LineDungeonTypeCSVData,
                                                  LineDungeonCSVData, LineDungeonTaskCSVData>();

} // namespace game
