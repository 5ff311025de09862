/*
 * Keeps the status of the sign-in days in one DaySeries, which SetDays fills as a whole and a push
 * or a reward answer then changes one day at a time, with an event after each single change.
 */
#include "activities/model/SevenDayManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"

namespace game {

const SevenDayCSVDataInfo* SevenDayManager::DayToReceive() const {
    return SevenDayCSVData::Instance().Find([this](const auto& row) { return days_.CanReceive(row.Day); });
}

void SevenDayManager::SetDays(const pb::S2CNotifySevenDayInit& push) {
    days_ = {};
    for (const auto& day : push.days()) days_.Set(day.day(), day.status());
    close_ = push.close();
}

void SevenDayManager::AddSevenDay(const pb::S2CNotifyAddSevenDay& push) {
    if (!push.has_day()) return log::Error("A new day of the sign-in names no day");
    days_.Set(push.day().day(), push.day().status());
    EventManager::Instance().PostNotification(SharedEventMsg::SEVEN_DAY_REWARD_ADD);
}

void SevenDayManager::ReceiveDay(const pb::ResReceiveSevenDay& answer) {
    // Only an open day can become received; an answer for another day changes nothing and posts no
    // event.
    if (!days_.IsOpen(answer.day())) return log::Error("The day {} of the sign-in is not open", answer.day());
    days_.Set(answer.day(), pb::SEVEN_DAY_RECEIVED);
    EventManager::Instance().PostNotification(SharedEventMsg::SEVEN_DAY_REWARD_RECEIVED_RETURN);
}

} // namespace game
