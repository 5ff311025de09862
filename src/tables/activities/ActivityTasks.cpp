/*
 * Registers the tables of task activities and growth funds, and finds the highest count among an
 * activity's tasks.
 */
#include "tables/activities/ActivityTasks.h"

namespace game {

static const bool kActivityTasksTables = RegisterTables<ActivityTaskCSVData, ActivityTaskCompleteCountRewardCSVData,
                                                        ActivityGrowTaskCSVData, ActivityGrowBuyCSVData>();

int ActivityTaskCSVData::MaxProgressAcitivtyTask(int activityId) const {
    int highest = 0;
    // Compares counts as shown: a recharge target of 3000 enters as 30.
    for (const auto* task : GetActivityConfs(activityId)) highest = std::max(highest, task->Progress());
    return highest;
}

} // namespace game
