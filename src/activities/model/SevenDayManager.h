#pragma once
#include "activities/model/DaySeries.h"
#include "framework/base/DataModel.h"
#include "tables/activities/SignIn.h"

namespace game {

/// The sign-in of a new player's first week. It belongs to no activity.
class SevenDayManager final : public DataModel<SevenDayManager> {
public:
    const DaySeries& Days() const { return days_; }
    bool HasReward() const { return days_.HasReward(); }
    /// Tells whether the server has ended the series.
    bool Close() const { return close_; }
    /// Returns the first row whose reward waits, or null.
    const SevenDayCSVDataInfo* DayToReceive() const;

    // Called by the dispatcher.
    /// Replaces all days. Posts no event.
    void SetDays(const pb::S2CNotifySevenDayInit& push);
    /// Posts SEVEN_DAY_REWARD_ADD.
    void AddSevenDay(const pb::S2CNotifyAddSevenDay& push);
    /// Posts SEVEN_DAY_REWARD_RECEIVED_RETURN.
    void ReceiveDay(const pb::ResReceiveSevenDay& answer);

private:
    DaySeries days_;
    bool close_ = false;
};

} // namespace game
