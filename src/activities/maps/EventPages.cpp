#include "activities/maps/EventPages.h"

#include "activities/model/ActivityManager.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "ui/kit/Toast.h"

namespace game {

void CloseWithActivity(UIBase& page, int activityId) {
    const auto check = [&page, activityId] {
        if (ActivityManager::Instance().Open(activityId)) return;
        Toast("UI_ACTIVITY_NOT_OPEN");
        page.Close();
        AbandonRun();
    };
    page.WhileOpen().Listen(SharedEventMsg::Fresh_Activity_Data, check);
    // No event tells of an end that came while the page was covered, or with the list that a reconnect brings.
    page.WhileOpen().Every(0.25f, check);
}

void AbandonRun() {
    if (auto& run = BattleContinuousfighting::Instance(); run.IsFighting()) run.EndContinousFight(false);
}

MissionFacts FactsOfEventMission(const ActivityMissionColumns& row, const ActivityMission* held) {
    std::set<int> met;
    if (held) met.insert(held->CompleteCondition.begin(), held->CompleteCondition.end());
    return {.stageId = row.StageId,
            .recommendedPower = row.RecommendPower,
            .cost = StaminaIn(*row.Consume),
            .stars = StarsOfMission(row, met),
            .drops = DropsOfMission(row),
            .won = held && held->Finished()};
}

} // namespace game
