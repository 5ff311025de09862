/*
 * Hands out one gift for each day on which the player comes, on the general sign-in sheet and on a
 * sheet for each activity that has one. A sheet only grows at its end, so the gift of day n always
 * stands at position n - 1, and the claims find it by that position. New days append gifts, and
 * claims turn them from CAN_RECEIVE to RECEIVED.
 */
#include "proto/activity_seven_day.pb.h"
#include "proto/seven_day.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"
#include "tables/activities/SignIn.h"

namespace server {
namespace {

const ActivitySevenDayCSVDataInfo* FindActivityDay(int activityId, int day) {
    return ActivitySevenDayCSVData::Instance().Find(
        [=](const auto& row) { return row.ActivityId == activityId && row.Day == day; });
}

void AddGiftDay(auto& sheet) {
    auto& gift = *sheet.add_days();
    // The size already includes the new gift, so an empty sheet gets day 1 and a sheet of three
    // gets day 4.
    gift.set_day(sheet.days_size());
    gift.set_status(pb::SEVEN_DAY_CAN_RECEIVE);
}

/// Each day on which the player comes adds the next gift of all sheets.
void AddNextGifts(Player& player) {
    auto& sheet = player.Get<pb::S2CNotifySevenDayInit>();
    // The table sets the length of the sheet: with rows for 7 days, a sheet of 7 looks for day 8,
    // finds none and stays as it is. Gifts not yet taken do not hold back the next.
    if (FindRow<SevenDayCSVData>(sheet.days_size() + 1)) AddGiftDay(sheet);
    for (auto& activity : *player.Get<pb::S2CNotifyActivitySevenDayInfo>().mutable_activity())
        if (FindActivityDay(activity.activity_id(), activity.days_size() + 1)) AddGiftDay(activity);
}

void TakeFirstGifts(Player& player) {
    // Needs day 1 on each sheet already. The newcomer step below puts it on the general sheet, so
    // it has to run before this one, and BeginGiftDays never leaves an activity's sheet empty.
    player.Get<pb::S2CNotifySevenDayInit>().mutable_days(0)->set_status(pb::SEVEN_DAY_RECEIVED);
    for (auto& activity : *player.Get<pb::S2CNotifyActivitySevenDayInfo>().mutable_activity())
        activity.mutable_days(0)->set_status(pb::SEVEN_DAY_RECEIVED);
    AddNextGifts(player);
}

void TakeGiftDay(Player& player, auto& sheet, const auto& row, auto& response) {
    // The range check must come before the access by position. A day the table knows but the
    // player has not reached yet is refused here.
    Require(row.Day >= 1 && row.Day <= sheet.days_size(), response.SEVEN_DAY_NOT_COMPLETE);
    auto& gift = *sheet.mutable_days(row.Day - 1);
    Require(gift.status() == pb::SEVEN_DAY_CAN_RECEIVE, response.SEVEN_DAY_STATUS_RECEIVED);
    gift.set_status(pb::SEVEN_DAY_RECEIVED);
    GrantAndShow(player, row.Rewards());
    response.set_day(row.Day);
}

/// The sheet closes with its last gift, which the client learns at the next log-in.
void ClaimSignInDay(Player& player, const pb::ReqReceiveSevenDay& request, pb::ResReceiveSevenDay& response) {
    auto& sheet = player.Get<pb::S2CNotifySevenDayInit>();
    TakeGiftDay(player, sheet, Row<SevenDayCSVData>(request.day(), response.SEVEN_DAY_CONF_NOT_EXSIT), response);
    const auto taken = std::ranges::count(sheet.days(), pb::SEVEN_DAY_RECEIVED, &pb::SevenDayStruct::status);
    // Compares with the whole table and not with the sheet's present size, so a player who has
    // taken all 3 gifts so far still has an open sheet.
    sheet.set_close(taken == std::ssize(Rows<SevenDayCSVData>()));
}

void ClaimActivityDay(Player& player, const pb::ReqReceiveActivitySevenDay& request,
                      pb::ResReceiveActivitySevenDay& response) {
    const int id = request.activity_id();
    Require(IsRunning(player, id), response.ACTIVITY_NOT_OPEN);
    auto* sheets = player.Get<pb::S2CNotifyActivitySevenDayInfo>().mutable_activity();
    auto& sheet = Need(Find(sheets, &pb::MsgActivitySevenDayInfo::activity_id, id), response.SEVEN_DAY_CONF_NOT_EXSIT);
    TakeGiftDay(player, sheet, Need(FindActivityDay(id, request.day()), response.SEVEN_DAY_CONF_NOT_EXSIT), response);
    response.set_activity_id(id);
}

const Feature kSevenDays([](Rules& rules) {
    rules.Newcomer([](Player& player) { AddGiftDay(player.Get<pb::S2CNotifySevenDayInit>()); });
    rules.Veteran(TakeFirstGifts);
    rules.NewDay(AddNextGifts);
    rules.Answer(ClaimSignInDay);
    rules.Answer(ClaimActivityDay);
});

} // namespace

void BeginGiftDays(Player& player, int activityId) {
    auto* sheets = player.Get<pb::S2CNotifyActivitySevenDayInfo>().mutable_activity();
    Erase(sheets, &pb::MsgActivitySevenDayInfo::activity_id, activityId);
    // An activity without a row for day 1 gets no sheet, and ClaimActivityDay then refuses its
    // requests.
    if (FindActivityDay(activityId, 1)) AddGiftDay(InfoOfActivity(sheets, activityId));
}

} // namespace server
