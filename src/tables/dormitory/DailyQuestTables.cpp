/*
 * Registers the daily quest, quality and scenario tables through a constant's initialiser.
 */
#include "tables/dormitory/DailyQuestTables.h"

namespace game {

static const bool kRegistered =
    RegisterTables<DailyQuestCSVData, DailyQuestQualityCSVData, DailyQuestScenarioCSVData>();

} // namespace game
