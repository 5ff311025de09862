#pragma once
#include <map>

#include "activities/model/DaySeries.h"
#include "framework/base/DataModel.h"
#include "proto/activity_seven_day.pb.h"
#include "tables/activities/SignIn.h"

namespace game {

/// The activities that give a reward for each day of a week.
class ActivitySevenDayManager final : public DataModel<ActivitySevenDayManager> {
public:
    /// Returns a series without days for an activity that is not held.
    DaySeries Days(int activityId) const;
    bool HasRedReward(int activityId) const { return Days(activityId).HasReward(); }
    /// Returns the first row of the activity whose reward waits, or null.
    const ActivitySevenDayCSVDataInfo* DayToReceive(int activityId) const;

    // Called by the dispatcher.
    /// Replaces the named activities. Posts no event.
    void SetDays(const pb::S2CNotifyActivitySevenDayInfo& push);
    /// This and ReceiveDay post MgrSevenDayActivity_CHANGE.
    void AddSevenDay(const pb::S2CNotifyActivityAddSevenDay& push);
    void ReceiveDay(const pb::ResReceiveActivitySevenDay& answer);

private:
    std::map<int, DaySeries> series_;
};

} // namespace game
