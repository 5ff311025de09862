#include "proto/activities.pb.h"
#include "server/Handler.h"
#include "tables/activities/Activities.h"

namespace server {
namespace {

/// Every activity of the table has been running for two days, and goes on for two weeks.
void ScheduleActivities(Player& player) {
    auto& calendar = player.Get<pb::S2CNotifyActivityInit>();
    calendar.Clear();
    for (const auto& row : Rows<ActivityCSVData>()) {
        auto& activity = *calendar.add_activitys();
        activity.set_id(row.ID);
        activity.set_open(true);
        activity.set_start_time(StartOfDay() - 2 * kDay);
        activity.set_end_time(NextMidnight() + 13 * kDay);
        activity.set_left_close_time(activity.end_time());
        activity.set_left_time(activity.end_time() - Now());
    }
}

const Feature kCalendar([](Rules& rules) { rules.LogIn(ScheduleActivities); });

} // namespace
} // namespace server
