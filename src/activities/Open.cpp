/*
 * Opens the pages of activities and offers through UIManagerEx, handing over starting data in a
 * callback where a page needs it. A type is resolved to an entry id, and an id to its view.
 */
#include "activities/Open.h"

#include "activities/list/Page_Activity.h"
#include "activities/offers/Page_ActivityLimitGift.h"
#include "activities/offers/Page_WeeklyCard.h"

namespace game {

void OpenActivities(int viewType) {
    UIManagerEx::Instance().OpenUI<Page_Activity>([=](auto& page) { page.InitData(viewType, {}); });
}

void OpenActivityEntry(pb::ActivityListType type) {
    const auto* first = ActivityViewListCSVData::Instance().Find([=](const auto& row) { return row.Type == type; });
    if (!first) return log::Error("The activity list has no entry of the type {}", static_cast<int>(type));
    // The first row of the type only supplies the view. The entry to open is picked from that
    // view's refreshed list, and an empty list opens nothing.
    const auto list = ActivityviewModle::RefreshCsvList(first->ViewType);
    if (list.empty()) return;
    OpenActivityEntryById(list[ActivityviewModle::GetCsvDataInfoIndexByActivityListType(list, type)]->ID);
}

void OpenActivityEntryById(int entryId) {
    // An id without a row opens nothing and logs nothing here.
    if (const auto* entry = ActivityViewListCSVData::Instance().getInfoByID(entryId))
        UIManagerEx::Instance().OpenUI<Page_Activity>([=](auto& page) { page.InitData(entry->ViewType, entryId); });
}

void OpenLimitGift(int activityId) {
    UIManagerEx::Instance().OpenUI<Page_ActivityLimitGift>([=](auto& page) { page.InitData(activityId); });
}

void OpenWeeklyCard() { UIManagerEx::Instance().OpenUI<Page_WeeklyCard>(); }

} // namespace game
