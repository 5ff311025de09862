#pragma once
#include <algorithm>
#include <map>

#include "proto/seven_day.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The messages of both kinds of series share one enumeration.
using ActivitySevenDayStatus = pb::SevenDayStatus;

/// Daily rewards that the server opens one after the other: the sign-in of a new player, or a seven-day activity. Days
/// count from 1.
class DaySeries {
public:
    bool IsOpen(int day) const { return days_.contains(day); }
    bool CanReceive(int day) const { return Is(day, pb::SEVEN_DAY_CAN_RECEIVE); }
    bool Received(int day) const { return Is(day, pb::SEVEN_DAY_RECEIVED); }
    /// Tells whether the day is marked as the next one: its reward waits, and that of the day before is received.
    bool IsNext(int day) const { return CanReceive(day) && (day == 1 || (day > 1 && Received(day - 1))); }
    /// Tells whether any reward waits.
    bool HasReward() const {
        return std::ranges::any_of(days_, [](const auto& day) { return day.second == pb::SEVEN_DAY_CAN_RECEIVE; });
    }

    void Set(int day, pb::SevenDayStatus status) { days_[day] = status; }

private:
    bool Is(int day, pb::SevenDayStatus status) const {
        const auto found = days_.find(day);
        return found != days_.end() && found->second == status;
    }

    std::map<int, pb::SevenDayStatus> days_;
};

} // namespace game
