/*
 * Gives one sign-in reward a day from a table that repeats from the start when it ends. SignIn
 * pays for the current day and marks it, and the next new day moves on if it was marked.
 */
#include "proto/month_sign.pb.h"
#include "server/Handler.h"
#include "tables/activities/SignIn.h"

namespace server {
namespace {

void NextSignInDay(Player& player) {
    auto& sheet = player.Get<pb::S2CNotifhMonthSignInit>();
    // A day that wasn't signed stays, so missing a day delays the rewards but loses none.
    if (!sheet.rewarded()) return;
    // Days count from 1. With 30 rows, day 4 becomes 5 and day 30 becomes 30 % 30 + 1 = 1.
    sheet.set_day(sheet.day() % static_cast<int>(Rows<MonthSignCSVData>().size()) + 1);
    sheet.set_rewarded(false);
}

void SignIn(Player& player, const pb::ReqMonthSign&, pb::ResMonthSign& response) {
    auto& sheet = player.Get<pb::S2CNotifhMonthSignInit>();
    Require(!sheet.rewarded(), response.TODAY_SIGNED);
    GrantAndShow(player, Row<MonthSignCSVData>(sheet.day(), response.MONTH_SIGN_CONF_NOT_EXSIT).Award());
    sheet.set_rewarded(true);
}

const Feature kMonthSign([](Rules& rules) {
    rules.Newcomer([](Player& player) { player.Get<pb::S2CNotifhMonthSignInit>().set_day(1); });
    rules.Veteran([](Player& player) { player.Get<pb::S2CNotifhMonthSignInit>().set_day(4); });
    rules.NewDay(NextSignInDay);
    rules.Answer(SignIn);
});

} // namespace
} // namespace server
