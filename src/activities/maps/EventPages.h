#pragma once
#include "activities/model/ActivityMission.h"
#include "missions/widgets/Com_MissionPanel.h"

/// What the pages of the event maps share.
namespace game {

/// Closes the page, with a toast, when the activity is not open any more, and tells whether it did so. A page begins
/// its Fill with this, and fills itself after Fresh_Activity_Data.
[[nodiscard]] bool CloseWithActivity(UIBase& page, int activityId);
/// Ends a run of repeated fights, or the wish to try again, when the mission cannot be entered any more.
void AbandonRun();
/// Makes the maps put the figure at a mission again, and not at the trial or boss that was opened last.
void ForgetSelectedSpot();

/// Returns what the panel says about a mission or a trial. `held` is null while that is locked.
MissionFacts FactsOfEventMission(const ActivityMissionColumns& row, const ActivityMission* held);

} // namespace game
