#include "activities/Open.h"

#include "common/Open.h"

namespace game {

void OpenActivities(int /*viewType*/) { NotBuiltYet("Page_Activity"); }

void OpenActivityEntry(pb::ActivityListType /*type*/) { NotBuiltYet("Page_Activity"); }

void OpenLimitGift(int /*activityId*/) { NotBuiltYet("Page_ActivityLimitGift"); }

void OpenWeeklyCard() { NotBuiltYet("Page_WeeklyCard"); }

// The client has no page for the first event map yet, so that map is never shown.
} // namespace game
