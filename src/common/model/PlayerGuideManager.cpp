/*
 * Tracks the tutorial's guides by their heads. InitGuides builds the pending set from the table,
 * less what the server or this client knows to be complete, and Complete moves guides from there
 * to the completed sets. The ports set at the start let other code read the state and the
 * switches.
 */
#include "common/model/PlayerGuideManager.h"

#include "framework/base/AtStart.h"
#include "framework/input/EventTriggerListener.h"
#include "proto/guide.pb.h"
#include "startup/boot/AppController.h"
#include "ui/pages/UIBase.h"
#include "ui/widgets/Com_Drag.h"

namespace game {
namespace {

const AtStart kAnswerTutorial([] {
    tutorialRuns.Set([] { return !PlayerGuideManager::Instance().Steps.empty(); });
    tutorialStopsTouch.Set([] { return PlayerGuideManager::Instance().StopTouch; });
    tutorialStopsSceneTouch.Set([] { return !PlayerGuideManager::Instance().SceneTouch; });
    guideSkillRate.Set([] { return PlayerGuideManager::Instance().GuideSkillRate; });
    guideBoost.Set([] { return PlayerGuideManager::Instance().GuideBoost; });
});

} // namespace

const PlayerGuideCSVDataInfo* PlayerGuideManager::CheckGuideToFight() const {
    return Steps.contains(kFirstGuide) ? PlayerGuideCSVData::Instance().getInfoByID(kFirstGuide) : nullptr;
}

bool PlayerGuideManager::CheckStepDone(std::span<const int> steps) const {
    // An empty list gives true, and so does an id that was never pending.
    return std::ranges::none_of(steps, [this](int head) { return Steps.contains(head); });
}

std::vector<int> PlayerGuideManager::Complete(int head) {
    // The erase doubles as the test, so a second call for the same head returns nothing.
    if (Steps.erase(head) == 0) return {};
    std::vector completed{head};
    // Appended guides that are already done are left out: head 5 with 6 and 7 appended, of which 7
    // is complete, gives {5, 6}.
    if (const auto* row = PlayerGuideCSVData::Instance().getInfoByID(head))
        for (const int appended : row->Appends())
            if (Steps.erase(appended) > 0) completed.push_back(appended);
    CompleteSteps.insert(completed.begin(), completed.end());
    NewlyComplete.insert(completed.begin(), completed.end());
    return completed;
}

void PlayerGuideManager::Reset() {
    Pause.SetValue(false);
    StepHead = 0;
    GuideInfo = nullptr;
    StepsRecord.clear();
    StopSkill = StopTouch = false;
    GuideSkillRate = game::GuideSkillRate::NONE;
    GuideBoost = 0;
}

void PlayerGuideManager::InitGuides(const pb::S2CNotifyPlayerGuideInit& data) {
    // Left are those of which the server hasn't heard, without those that are to be repeated.
    std::erase_if(NewlyComplete,
                  [&](int head) { return Steps.contains(head) || std::ranges::count(data.guides(), head); });
    // Cleared only after the filter above, which still needs the old pending heads.
    Steps.clear();
    // Steps stays empty here, so the tutorial counts as not running.
    if (AppController::Instance().SkipPlayerGuide) return;
    for (const auto& step : PlayerGuideCSVData::Instance().mDataInfoList())
        if (step.Head) Steps.insert(step.ID);
    for (const int head : data.guides()) {
        Steps.erase(head);
        CompleteSteps.insert(head);
    }
    for (const int head : NewlyComplete) Steps.erase(head);
}

} // namespace game
