#include "server/handlers/activities/Calendar.h"

#include "proto/activities.pb.h"
#include "server/Handler.h"
#include "tables/activities/Activities.h"

namespace server {
namespace {

auto& EndedMark(Player& player, int activityId) { return player.Counter(fmt::format("activity.{}.ended", activityId)); }

void MarkEnded(pb::MsgActivityInfo& activity) {
    activity.set_open(false);
    activity.set_left_close_time(Now());
    activity.set_left_time(-1);
}

/// Every activity runs for as many days as the table says, unless it is ended by the command. One whose time is over
/// begins anew at the next log-in, so that there is always something to see.
void ScheduleActivities(Player& player) {
    Ints begun;
    auto& calendar = player.Get<pb::S2CNotifyActivityInit>();
    auto before = calendar;
    calendar.Clear();
    for (const auto& row : Rows<ActivityCSVData>()) {
        auto& activity = *calendar.add_activitys();
        const auto* known = Find(before.mutable_activitys(), &pb::MsgActivityInfo::id, row.ID);
        const bool goesOn = known && known->end_time() > Now();
        if (!goesOn) begun.push_back(row.ID);
        activity.set_id(row.ID);
        activity.set_open(true);
        activity.set_start_time(goesOn ? known->start_time() : StartOfDay());
        activity.set_end_time(goesOn ? known->end_time() : MidnightAfter(row.Duration / (kDay / kSecond)));
        activity.set_left_close_time(activity.end_time());
        activity.set_left_time(activity.end_time() - Now());
        if (EndedMark(player, row.ID)) MarkEnded(activity);
    }
    // The goals come last, since some of them count what the maps have given.
    for (const auto begin : {BeginEventMap, BeginOffers, BeginGiftDays, BeginGoals})
        for (const int id : begun) begin(player, id);
}

/// Ends an activity and all that are parts of it.
void EndActivity(Player& player, int activityId) {
    auto* calendar = player.Get<pb::S2CNotifyActivityInit>().mutable_activitys();
    auto* activity = Find(calendar, &pb::MsgActivityInfo::id, activityId);
    if (!activity || !activity->open()) return;
    EndedMark(player, activityId) = 1;
    MarkEnded(*activity);
    *player.Push<pb::S2CNotifyActivityChange>().mutable_activity() = *activity;
    for (const auto& row : Rows<ActivityCSVData>())
        if (row.Pid == activityId) EndActivity(player, row.ID);
}

const Feature kCalendar([](Rules& rules) {
    rules.Newcomer(ScheduleActivities);
    rules.LogIn(ScheduleActivities);
    rules.Command("end ACTIVITY",
                  [](Player& player, const Rules::Numbers& numbers) { EndActivity(player, numbers[0]); });
});

} // namespace

bool IsRunning(Player& player, int activityId) {
    return FindRow<ActivityCSVData>(activityId) && !EndedMark(player, activityId);
}

} // namespace server
