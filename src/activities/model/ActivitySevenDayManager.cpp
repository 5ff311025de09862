/*
 * Keeps a DaySeries for each activity and matches it with the rows of the activity to find a day
 * whose reward waits. SetDays creates the series; AddSevenDay and ReceiveDay only change one that
 * is held, and then post the change.
 */
#include "activities/model/ActivitySevenDayManager.h"

#include "activities/model/Records.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"

namespace game {

DaySeries ActivitySevenDayManager::Days(int activityId) const {
    const auto* series = records::Find(series_, activityId);
    return series ? *series : DaySeries();
}

const ActivitySevenDayCSVDataInfo* ActivitySevenDayManager::DayToReceive(int activityId) const {
    // Days returns a copy, so it is fetched once here and not again for each row.
    const DaySeries days = Days(activityId);
    for (const auto* row : ActivitySevenDayCSVData::Instance().GetSevenDays(activityId))
        if (days.CanReceive(row->Day)) return row;
    return nullptr;
}

void ActivitySevenDayManager::SetDays(const pb::S2CNotifyActivitySevenDayInfo& push) {
    for (const auto& activity : push.activity()) {
        // Starting from an empty series drops the days that the push no longer names.
        auto& series = series_[activity.activity_id()] = {};
        for (const auto& day : activity.days()) series.Set(day.day(), day.status());
    }
}

void ActivitySevenDayManager::AddSevenDay(const pb::S2CNotifyActivityAddSevenDay& push) {
    // Reading an unset day would yield a message of default values, which would then be stored
    // like a real day.
    if (!push.has_day()) return log::Error("A new day of the activity {} names no day", push.activity_id());
    auto* series = records::Named(records::Find(series_, push.activity_id()), "seven-day activity", push.activity_id());
    if (!series) return;
    series->Set(push.day().day(), push.day().status());
    EventManager::Instance().PostNotification(SharedEventMsg::MgrSevenDayActivity_CHANGE);
}

void ActivitySevenDayManager::ReceiveDay(const pb::ResReceiveActivitySevenDay& answer) {
    auto* series = records::Find(series_, answer.activity_id());
    // Only an open day may become received, so an answer for another day leaves the series
    // unchanged and posts nothing.
    if (!series || !series->IsOpen(answer.day()))
        return log::Error("The day {} of the activity {} is not open", answer.day(), answer.activity_id());
    series->Set(answer.day(), pb::SEVEN_DAY_RECEIVED);
    EventManager::Instance().PostNotification(SharedEventMsg::MgrSevenDayActivity_CHANGE);
}

} // namespace game
