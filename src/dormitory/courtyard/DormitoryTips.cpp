/*
 * Works off two queues that DormitoryManager holds: ChangeTasks feeds the task banner,
 * notPopExperiences feeds the page of new experiences. Both pages have a ShowNext that takes one
 * entry from the front and shows it; the banner calls it again by itself after sliding out, the
 * experience page waits for a tap. ExperienceTipsManager starts the second path when the main
 * scene is entered or through the hook in screens.
 */
#include "dormitory/courtyard/DormitoryTips.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/model/Screens.h"
#include "common/widgets/Pictures.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRules.h"
#include "dormitory/widgets/Com_LikingInfo.h"
#include "startup/scenes/GameSceneManager.h"

namespace game {

ENGINE_COMPONENT(Com_DormitoryTaskTip);
ENGINE_COMPONENT(Page_DormitoryTaskTip);
ENGINE_COMPONENT(Page_ExperienceReward);
ENGINE_COMPONENT(Com_ExperienceReward);
ENGINE_COMPONENT(ExperienceTipsManager);

namespace {

const AtStart kShowNewExperiences([] { screens::showNewExperiences.Set(ExperienceTipsManager::tips); });

void PresentExperiences() {
    // A run may have ended during a fight. Then they are presented when the player is back.
    if (GameSceneManager::Instance().CurrentScene != SceneType::MAIN) return;
    if (DormitoryManager::Instance().notPopExperiences.empty()) return;
    auto& pages = UIManagerEx::Instance();
    // Has to be read before OpenUI, which would make it true in any case. If the page was open
    // already, its listener leaves the current experience in place, and the new one waits in the
    // queue for a tap.
    const bool wasOpen = pages.checkTargetUIActive<Page_ExperienceReward>();
    pages.OpenUI<Page_ExperienceReward>(
        [wasOpen](auto&) { EventManager::Instance().PostNotification(SharedEventMsg::ExperienceTipsOpen, wasOpen); });
}

} // namespace

void Com_DormitoryTaskTip::Fresh(const DormitoryTask& task) {
    const auto* quest = DailyQuestCSVData::Instance().Lookup(task.TaskId);
    taskName->SetText(WithTaskCount(quest ? quest->Name.Text() : "", task));
    ShowUnitPortrait(taskHead, task.UnitId);
    taskTag->SetActive(task.Status == pb::TASK_FINISH);
    taskProgress->SetValue(MiscUtil::Share(task.Progress, TaskTarget(task)));
}

void Page_DormitoryTaskTip::OnOpenUI() {
    UIBase::OnOpenUI();
    banner_.JumpTo(false);
    WhileOpen(SharedEventMsg::DormitoryTaskDramaChangeUI, [this] {
        // An active tip means that a chain is running and will reach the new change by itself.
        // Starting a second one would replace a task before its time.
        if (!taskTip->Owner().ActiveSelf()) ShowNext();
    });
    ShowNext();
}

// Slides the tip in, holds it for a second, slides it out and calls itself again. The chain ends
// on an empty queue by hiding the tip, which is what lets the next change event start a new chain.
void Page_DormitoryTaskTip::ShowNext() {
    auto& changes = DormitoryManager::Instance().ChangeTasks;
    taskTip->Active(!changes.empty());
    if (changes.empty()) return;
    taskTip->Fresh(changes.front());
    changes.pop_front();
    banner_.SlideTo(true, [this] { WhileOpen().After(1, [this] { banner_.SlideTo(false, [this] { ShowNext(); }); }); });
}

void Page_ExperienceReward::OnCreate() {
    Tap(Owner(), kPlain, [this] { ShowNext(); });
    WhileAlive(SharedEventMsg::ExperienceTipsOpen, [this](const Event& wasOpen) {
        if (!wasOpen.Data<bool>()) ShowNext();
    });
}

void Page_ExperienceReward::ShowNext() {
    auto& waiting = DormitoryManager::Instance().notPopExperiences;
    // The tap after the last experience finds the queue empty and closes the page.
    if (waiting.empty()) return Close();
    reward_->Refresh(waiting.front().ExpId);
    waiting.pop_front();
}

void Com_ExperienceReward::Refresh(int expId) {
    const auto* row = ExperienceCSVData::Instance().getInfoByID(expId);
    // An unknown id leaves the former picture and name in place.
    if (!row) return;
    ShowSprite(Img_bg, row->BundleImg, row->Img);
    Txt_Name->SetText(LocalizationManager::GetFormatLocalString("UI_EXPERIENCE_ROLE_GET", row->Name.Text()));
}

void ExperienceTipsManager::init() {
    listening_.Listen(EventManagerEx::Instance(), SharedEventMsg::ENTER_MAIN_SCENE, tips);
}

// The scene and the queue are checked inside PresentExperiences, when it is run, because both may
// have changed since this call.
void ExperienceTipsManager::tips() { BattleContinuousfighting::Instance().ShowAfterRun(PresentExperiences); }

} // namespace game
