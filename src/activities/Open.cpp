#include "activities/Open.h"

#include "common/Open.h"

namespace game {

void OpenActivities(int /*viewType*/) { NotBuiltYet("Page_Activity"); }

void OpenActivityEntry(pb::ActivityListType /*type*/) { NotBuiltYet("Page_Activity"); }

void OpenActivityMap(ActivityModuleType /*map*/) { NotBuiltYet("Page_ActivitySandTable"); }

void OpenMapActivity(int /*activityId*/, int /*param*/) { NotBuiltYet("Page_ActivitySandTable"); }

void OpenLimitGift(int /*activityId*/) { NotBuiltYet("Page_ActivityLimitGift"); }

void OpenWeeklyCard() { NotBuiltYet("Page_WeeklyCard"); }

} // namespace game
