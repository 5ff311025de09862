/*
 * Registers the area, mission, trial and boss tables of activities during static initialisation.
 */
#include "tables/missions/ActivityMission.h"

namespace game {

static const bool kActivityMissionTables =
    RegisterTables<ActivitySandTableAreaCSVData, ActivitySandTableMissionCSVData, ActivityTrialMissionCSVData,
                   ActivityTrialMission2CSVData, ActivityBossMissionCSVData>();

} // namespace game
