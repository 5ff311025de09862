#include "tables/dormitory/DailyQuest.h"

namespace game {

static const bool kRegistered =
    RegisterTables<DailyQuestCSVData, DailyQuestQualityCSVData, DailyQuestScenarioCSVData>();

} // namespace game
