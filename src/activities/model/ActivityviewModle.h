#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "framework/base/SharedEventMsg.h"
#include "tables/activities/Activities.h"

/// Decides which entries the activity list shows, with which countdown and which red point. It keeps nothing: the page
/// owns its list and its panels.
namespace game::ActivityviewModle {

using Entry = ActivityViewListCSVDataInfo;

/// The two views of the list page, as in `ViewType`.
inline constexpr int kActivities = 1, kWelfare = 2;

/// The events after which the entries, their countdowns or their red points may be others.
inline const std::vector<std::string_view> kChanges{
    SharedEventMsg::NOTICE_UPDATE_ACTIVITY_TASK,
    SharedEventMsg::NOTICE_ADD_ACTIVITY_TASK,
    SharedEventMsg::NOTICE_UPDATE_ACTIVITY_TASK_COMPLETE_PROGRESS_REWARD,
    SharedEventMsg::ACTIVITY_TASK_RESET,
    SharedEventMsg::RESOURCE_GIVE_ACTIVITY_UPDATE,
    SharedEventMsg::SEVEN_DAY_REWARD_ADD,
    SharedEventMsg::SEVEN_DAY_REWARD_RECEIVED_RETURN,
    SharedEventMsg::MgrSevenDayActivity_CHANGE,
    SharedEventMsg::NOTICE_UPDATE_ACTIVITY_GROW_TASK,
    SharedEventMsg::NOTICE_ACTIVITY_GROW_ACCEPT_CHANGE,
    SharedEventMsg::FIRST_RECHANGE_UPDATE,
    SharedEventMsg::Activity_ExtractPayInfoChange,
    SharedEventMsg::Fresh_Activity_Data};

/// Returns the first of the entry's `Params`: its activity, paid draw or first recharge. Returns nothing when that is
/// no number.
std::optional<int> SubjectOf(const Entry& entry);
/// Tells whether there are rules for entries of this type. The list never shows the others.
bool HasChecks(const Entry& entry);
/// Tells whether the entry is shown now.
bool Check(const Entry& entry);
/// Returns the text of the time that is left; empty when there is none. The entry's own `CountDown` says whether to
/// show it.
std::string CountDown(const Entry& entry);
/// Tells whether something waits to be collected.
bool redPoint(const Entry& entry);

/// Returns the shown entries of a view, by falling `Sort` and then by rising id.
std::vector<const Entry*> RefreshCsvList(int viewType);
/// Tells whether the view has an entry.
bool activitys(int viewType);
/// Tells whether an entry of the view has a red point.
bool AllRedPoint(int viewType);

/// Returns the position in such a list of the first entry of a type, or of the entry with this id; 0 when there is
/// none.
int GetCsvDataInfoIndexByActivityListType(std::span<const Entry* const> list, pb::ActivityListType type);
int GetCsvDataInfoIndexByActivityId(std::span<const Entry* const> list, int entryId);

} // namespace game::ActivityviewModle
