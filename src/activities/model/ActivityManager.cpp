/*
 * Holds the announced activities and answers which are open, by id or by kind. SetActivities
 * starts the list over, while ChangeActivity adds or updates one entry and tells the listeners.
 * The kind is not part of the record but read from the table on each query. Queries for several
 * activities return copies; those for one return a pointer into the held map.
 */
#include "activities/model/ActivityManager.h"

#include "framework/base/AtStart.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "tables/activities/Activities.h"
#include "tables/activities/OpenActivities.h"

namespace game {
namespace {

// Supplies the answer behind isActivityOpen, so that code using the tables can ask without
// depending on this manager. The manager is fetched at each call, not when the function is set.
const AtStart kAnswerOpenActivities([] {
    isActivityOpen.Set([](int activityId) { return ActivityManager::Instance().Open(activityId); });
});

} // namespace

bool ActivityManager::Open(int activityId) const {
    const Activity* activity = GetActivity(activityId);
    return activity && activity->Open;
}

std::vector<Activity> ActivityManager::AllOpen(pb::ActivityType kind) const {
    auto found = GetActivityByType(kind);
    // Erases from the copy only; the closed activities stay held.
    std::erase_if(found, [](const Activity& activity) { return !activity.Open; });
    return found;
}

const Activity* ActivityManager::FirstOpen(pb::ActivityType kind) const {
    const auto open = AllOpen(kind);
    // The list is a local copy, so a pointer to its front would dangle. The id is looked up again
    // to return the held record.
    return open.empty() ? nullptr : GetActivity(open.front().ID);
}

std::vector<Activity> ActivityManager::GetActivityByType(pb::ActivityType kind) const {
    std::vector<Activity> found;
    for (const auto& [id, activity] : activities_) {
        const auto* row = ActivityCSVData::Instance().getInfoByID(id);
        // An activity without a table row has no kind, so it turns up in no query by kind, though
        // GetActivity still finds it.
        if (row && row->Type == kind) found.push_back(activity);
    }
    return found;
}

const Activity* ActivityManager::FindActivityOne(pb::ActivityType kind) const {
    const auto all = GetActivityByType(kind);
    // Looks the id up again for the same reason as FirstOpen.
    return all.empty() ? nullptr : GetActivity(all.front().ID);
}

void ActivityManager::SetActivities(const pb::S2CNotifyActivityInit& push) {
    activities_.Clear();
    for (const auto& info : push.activitys()) AddActivity(info);
}

void ActivityManager::ChangeActivity(const pb::S2CNotifyActivityChange& push) {
    // An unset activity would read as one with default values and be added under its default id.
    if (!push.has_activity()) return log::Error("A change of an activity names no activity");
    const auto& info = push.activity();
    if (Activity* held = activities_.Find(info.id())) {
        // Only these three fields are taken over. A new start or end time for a held activity
        // reaches the record only through SetActivities.
        held->Open = info.open();
        held->LeftTime = info.left_time();
        held->LeftCloseTime = info.left_close_time();
    } else {
        AddActivity(info);
    }
    // Both events follow the update, so listeners to either one read the new state.
    EventManager::Instance().PostNotification(SharedEventMsg::Fresh_Activity_Data);
    EventManager::Instance().PostNotification(SharedEventMsg::Fresh_Activity_Data1);
}

void ActivityManager::AddActivity(const pb::MsgActivityInfo& info) {
    // Writes the whole record, so an id that comes twice in one message keeps the later entry.
    activities_[info.id()] = {.ID = info.id(),
                              .Open = info.open(),
                              .LeftTime = info.left_time(),
                              .LeftCloseTime = info.left_close_time(),
                              .StartTime = info.start_time(),
                              .EndTime = info.end_time()};
}

} // namespace game
