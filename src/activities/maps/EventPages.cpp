/*
 * Holds what the pages of events share: closing a page whose activity has ended, clearing the
 * state left by a run or a selection, and turning a mission's row and its held state into facts to
 * display.
 */
#include "activities/maps/EventPages.h"

#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityTrial2Manager.h"
#include "activities/model/ActivityTrialManager.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/model/ModelManager.h"
#include "ui/kit/Toast.h"

namespace game {

// True means that the page has been closed and the run abandoned, so the caller should stop its
// own work.
bool CloseWithActivity(UIBase& page, int activityId) {
    if (ActivityManager::Instance().Open(activityId)) return false;
    Toast("UI_ACTIVITY_NOT_OPEN");
    page.Close();
    AbandonRun();
    return true;
}

void AbandonRun() {
    if (auto& run = BattleContinuousfighting::Instance(); run.IsFighting()) run.EndContinousFight(false);
    // Cleared even when no run is going on, since a wish to retry can stand alone.
    ModelManager::Instance().TryAgain = false;
}

void ForgetSelectedSpot() {
    ActivityTrialManager::Instance().mSelectMissionDataInfo = nullptr;
    ActivityTrial2Manager::Instance().mSelectMissionDataInfo = nullptr;
    ActivityBossManger::Instance().mSelectMissionDataInfo = nullptr;
}

MissionFacts FactsOfEventMission(const ActivityMissionColumns& row, const ActivityMission* held) {
    std::set<int> met;
    // A mission that is not held has met no conditions and counts as not won.
    if (held) met.insert(held->CompleteCondition.begin(), held->CompleteCondition.end());
    return {.stageId = row.StageId,
            .recommendedPower = row.RecommendPower,
            .cost = StaminaIn(*row.Consume),
            .stars = StarsOfMission(row, met),
            .drops = DropsOfMission(row),
            .won = held && held->Finished()};
}

} // namespace game
