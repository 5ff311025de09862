/*
 * Turns the entries of the activity list table into what a page shows, by three rules for each
 * list type: shown, countdown and red point. Check, CountDown and redPoint all go through Apply,
 * which finds the row in kChecks, parses the subject from Params and calls the chosen rule with
 * it. RefreshCsvList filters with Check and sorts, and activitys and AllRedPoint build on its
 * result. Nothing is remembered between calls, so each one asks the managers again.
 */
#include "activities/model/ActivityviewModle.h"

#include <algorithm>
#include <array>

#include "activities/model/ActivityExtractPayManager.h"
#include "activities/model/ActivityGrowManager.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityResourceGiveManager.h"
#include "activities/model/ActivitySevenDayManager.h"
#include "activities/model/ActivityTaskManager.h"
#include "activities/model/SevenDayManager.h"
#include "engine/base/Numbers.h"
#include "framework/util/KeyedList.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Localization.h"

namespace game::ActivityviewModle {
namespace {

// Each rule takes the subject of an entry.

bool Always(int) { return true; }
bool Never(int) { return false; }
bool IsRunning(int activityId) { return ActivityManager::Instance().Open(activityId); }
bool SignInGoesOn(int) { return !SevenDayManager::Instance().Close(); }
bool FirstRechargeIsUnclaimed(int id) {
    // Every status but the received one keeps the entry on the list, so it stays while its reward
    // still waits.
    return PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(id) != pb::FIRST_RECHARGE_RECIVED;
}

std::string NoCountDown(int) { return {}; }
std::string UntilEnd(int activityId) {
    const Activity* activity = ActivityManager::Instance().GetActivity(activityId);
    if (!activity) return {};
    return LocalizationManager::GetFormatLocalString("UI_ACTIVITY_LIST_CLOSE_COUNT_DOUWN",
                                                     MiscUtil::timeLeft(activity->EndTime));
}
std::string UntilReset(int offerId) {
    const auto* offer = ActivityExtractPayManager::Instance().GetMsgExtractPayInfoById(offerId);
    if (!offer) return {};
    return LocalizationManager::GetFormatLocalString("UI_ACTIVITY_LIST_RESET_COUNT_DOUWN",
                                                     MiscUtil::timeLeft(offer->next_reset_time()));
}

bool TaskWaits(int activityId) {
    const auto* list = ActivityTaskManager::Instance().GetActivityTaskList(activityId);
    // The null test has to stand before list->Tasks is read, as an activity can be running without
    // a task list being held for it.
    return IsRunning(activityId) && list && AnyCollectable(list->Tasks);
}
bool GiftWaits(int activityId) {
    return IsRunning(activityId) && ActivityResourceGiveManager::Instance().CanCollect(activityId);
}
bool SignInWaits(int) { return !SevenDayManager::Instance().Close() && SevenDayManager::Instance().HasReward(); }
bool FirstRechargeWaits(int id) {
    return PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(id) == pb::FIRST_RECHARGE_WAIT_RECIEVE;
}
bool FundWaits(int activityId) {
    return IsRunning(activityId) && ActivityGrowManager::Instance().HasReward(activityId);
}
// Does not ask IsRunning itself. AllRedPoint gets here only for entries that Check has let
// through, but a direct call of redPoint has no such filter.
bool DayWaits(int activityId) { return ActivitySevenDayManager::Instance().HasRedReward(activityId); }

/// The rules for the entries of one list type.
struct ActivityListCheck {
    int type;
    bool (*shown)(int subject);
    std::string (*countDown)(int subject);
    bool (*redPoint)(int subject);
};

// A list type without a row here never passes Check. The array size has to match the rows: a
// larger one would still compile and leave rows of type 0 with null rules.
constexpr std::array<ActivityListCheck, 8> kChecks{{
    {pb::ACTIVITY_LIST_TYPE_TASK, IsRunning, UntilEnd, TaskWaits},
    {pb::ACTIVITY_LIST_TYPE_RESOURCE_GIVE, IsRunning, UntilEnd, GiftWaits},
    {pb::ACTIVITY_LIST_TYPE_PERMANENT, IsRunning, UntilEnd, Never},
    {pb::ACTIVITY_LIST_TYPE_SEVEN_SIGN, SignInGoesOn, NoCountDown, SignInWaits},
    {pb::ACTIVITY_LIST_PAY_EXTRACT, Always, UntilReset, Never},
    {pb::ACTIVITY_LIST_FIRST_RECHARGE, FirstRechargeIsUnclaimed, NoCountDown, FirstRechargeWaits},
    {pb::ACTIVITY_LIST_GROW, IsRunning, UntilEnd, FundWaits},
    {pb::ACTIVITY_LIST_TYPE_SEVEN_DAY, IsRunning, UntilEnd, DayWaits},
}};

const ActivityListCheck* ChecksOf(const Entry& entry) {
    return FindById(kChecks, entry.Type, &ActivityListCheck::type);
}

/// Gives false or an empty text for an entry of an unknown type, and for one that lacks its subject.
template <class Result>
Result Apply(Result (*ActivityListCheck::*rule)(int), const Entry& entry) {
    const auto* check = ChecksOf(entry);
    if (!check) return {};
    // The sign-in rules ignore their subject, so 0 stands in for it and Params may be empty. The
    // other types need a number even where the rule ignores it: a paid draw whose Params do not
    // parse is hidden in spite of Always.
    const auto subject = entry.Type == pb::ACTIVITY_LIST_TYPE_SEVEN_SIGN ? 0 : SubjectOf(entry);
    if (subject) return (check->*rule)(*subject);
    log::Error("The parameters of the activity list entry {} do not begin with a number: {}", entry.ID, entry.Params);
    return {};
}

int PositionOf(std::span<const Entry* const> list, int value, int Entry::* column) {
    const auto found = std::ranges::find(list, value, column);
    // A miss falls back to the first position: with ids 7, 3, 9, looking for 9 gives 2, while both
    // 7 and the absent 4 give 0. For an empty list 0 is no valid index, so callers must test for
    // that before they use it.
    return found == list.end() ? 0 : static_cast<int>(found - list.begin());
}

} // namespace

std::optional<int> SubjectOf(const Entry& entry) {
    // Takes the text before the first semicolon, so "305;2" gives 305. Without a semicolon, find
    // returns npos and substr keeps the whole text.
    return ParseNumber<int>(std::string_view(entry.Params).substr(0, entry.Params.find(';')));
}

bool HasChecks(const Entry& entry) { return ChecksOf(entry); }

bool Check(const Entry& entry) { return Apply(&ActivityListCheck::shown, entry); }

std::string CountDown(const Entry& entry) { return Apply(&ActivityListCheck::countDown, entry); }

bool redPoint(const Entry& entry) { return Apply(&ActivityListCheck::redPoint, entry); }

std::vector<const Entry*> RefreshCsvList(int viewType) {
    auto shown = ActivityViewListCSVData::Instance().FindAll(
        [&](const Entry& entry) { return entry.ViewType == viewType && Check(entry); });
    // Entries with Sort and ID of 5 and 8, 9 and 4, 5 and 2 come out as ids 4, 2, 8. The id
    // settles ties, so the order does not hang on that of the table.
    std::ranges::stable_sort(
        shown, [](const Entry* a, const Entry* b) { return a->Sort != b->Sort ? a->Sort > b->Sort : a->ID < b->ID; });
    return shown;
}

bool activitys(int viewType) { return !RefreshCsvList(viewType).empty(); }

bool AllRedPoint(int viewType) {
    // Only shown entries are asked, so a hidden one cannot light up the view.
    return std::ranges::any_of(RefreshCsvList(viewType), [](const Entry* entry) { return redPoint(*entry); });
}

int GetCsvDataInfoIndexByActivityListType(std::span<const Entry* const> list, pb::ActivityListType type) {
    return PositionOf(list, type, &Entry::Type);
}

int GetCsvDataInfoIndexByActivityId(std::span<const Entry* const> list, int entryId) {
    return PositionOf(list, entryId, &Entry::ID);
}

} // namespace game::ActivityviewModle
