#pragma once
#include "activities/model/ActivityMission.h"
#include "missions/widgets/Com_MissionPanel.h"

/// What the pages of the event maps share.
namespace game {

/// Closes the page, with a toast, as soon as the activity is no longer open. A page calls it in OnOpenUI.
void CloseWithActivity(UIBase& page, int activityId);
/// Ends a run of repeated fights whose mission cannot be entered any more.
void AbandonRun();

/// What the panel says about a mission or a trial. `held` is null while it is locked.
MissionFacts FactsOfEventMission(const ActivityMissionColumns& row, const ActivityMission* held);

} // namespace game
