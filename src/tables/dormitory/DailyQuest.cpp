/*
 * Registers the three daily quest tables through the initialiser of a constant.
 */
#include "tables/dormitory/DailyQuest.h"

namespace game {

static const bool kDailyQuestTables =
    RegisterTables<DailyQuestCSVData, DailyQuestQualityCSVData, DailyQuestScenarioCSVData>();

} // namespace game
