#pragma once
#include "tables/Protocol.h"

/// The ways into the activities and the offers.
namespace game {

enum class ActivityModuleType;

/// Opens the list on the first entry of a view: ActivityviewModle::kActivities or kWelfare.
void OpenActivities(int viewType);
/// Opens the list on the first entry of this type, in the view that has it.
void OpenActivityEntry(pb::ActivityListType type);
/// Opens the list on the entry of this row of the table ActivityViewList.
void OpenActivityEntryById(int entryId);
/// Opens the page of an event map, which the caller has found open.
void OpenActivityMap(ActivityModuleType map);
/// Opens one activity of an event map. `param` is the mission or the trial to show, or the activity's id again.
void OpenMapActivity(int activityId, int param);
/// Closes the first event map.
void CloseActivitySandTable();
void OpenLimitGift(int activityId);
void OpenWeeklyCard();

/// Tells the tutorial whether the first event map is shown and its trial is open. If so, the figure moves to the trial.
bool MoveToOpenTrial();

} // namespace game
