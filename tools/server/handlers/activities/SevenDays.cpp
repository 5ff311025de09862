#include "proto/activity_seven_day.pb.h"
#include "proto/seven_day.pb.h"
#include "server/Handler.h"
#include "tables/activities/SignIn.h"

namespace server {
namespace {

void AddGiftDay(auto& sheet, int day) {
    auto& gift = *sheet.add_days();
    gift.set_day(day);
    gift.set_status(pb::SEVEN_DAY_CAN_RECEIVE);
}

/// Each day on which the player comes adds the next gift of both sheets.
void AddNextGifts(Player& player) {
    auto& sheet = player.Get<pb::S2CNotifySevenDayInit>();
    if (FindRow<SevenDayCSVData>(sheet.days_size() + 1)) AddGiftDay(sheet, sheet.days_size() + 1);

    const int day = static_cast<int>(++player.Counter("sevenDays.visits"));
    auto* activities = player.Get<pb::S2CNotifyActivitySevenDayInfo>().mutable_activity();
    for (const auto& row : Rows<ActivitySevenDayCSVData>()) {
        if (row.Day != day) continue;
        auto* activity = Find(activities, &pb::MsgActivitySevenDayInfo::activity_id, row.ActivityId);
        if (!activity) activity = activities->Add();
        activity->set_activity_id(row.ActivityId);
        AddGiftDay(*activity, day);
    }
}

void TakeFirstGifts(Player& player) {
    player.Get<pb::S2CNotifySevenDayInit>().mutable_days(0)->set_status(pb::SEVEN_DAY_RECEIVED);
    for (auto& activity : *player.Get<pb::S2CNotifyActivitySevenDayInfo>().mutable_activity())
        activity.mutable_days(0)->set_status(pb::SEVEN_DAY_RECEIVED);
    AddNextGifts(player);
}

const Feature kSevenDays([](Rules& rules) {
    rules.Newcomer(AddNextGifts);
    rules.Veteran(TakeFirstGifts);
    rules.NewDay(AddNextGifts);
});

} // namespace
} // namespace server
