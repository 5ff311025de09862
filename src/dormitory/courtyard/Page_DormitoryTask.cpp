/*
 * Leads the player through one task, from the offer to the thanks for finishing it. The page works
 * on task_, a copy that Fill renews from the model, and on scenario_, which supplies the button
 * texts, remarks and stories. Accepting and giving up send a request first and play a story on the
 * answer; submitting plays the story first and then sends. The reward comes back as an event:
 * ShowThanks stores it in reward_, and a tap passes it to DormitoryTaskFinishView, whose last step
 * leaves for the room.
 */
#include "dormitory/courtyard/Page_DormitoryTask.h"

#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "dormitory/Open.h"
#include "dormitory/courtyard/DormitoryTaskFinishView.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/courtyard/UnitHeads.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRequstDispatcher.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "framework/util/Chance.h"
#include "net/RequestFailed.h"
#include "net/login/LoginDataManager.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Page_DormitoryTask);

namespace {

/// A room that is open below the task stays as it is.
void LeaveTaskForRoom(int roomId) {
    auto& pages = UIManagerEx::Instance();
    const auto room = pages.GetUI<Page_DormitoryRole>();
    if (room && room->RoomId() == roomId)
        pages.OpenUI<Page_DormitoryRole>();
    else
        Page_DormitoryRole::Show(roomId);
    pages.closeUIInRoot<Page_DormitoryTask>();
}

void PlayTaskStory(int storyId, const DormitoryTask& task, Action done) {
    PlayRoomStory(storyId, task.UnitId, task.RoomId, {TaskDescription(task.TaskId)}, std::move(done));
}

} // namespace

// Opens nothing if the model doesn't hold the task or there is no scenario. The task is copied, so
// the page doesn't hang on an entry that the model may drop.
void Page_DormitoryTask::Show(int taskId, const DailyQuestScenarioCSVDataInfo* scenario) {
    const auto* task = DormitoryManager::Instance().GetTask(taskId);
    if (!task || !scenario) return;
    UIManagerEx::Instance().OpenUI<Page_DormitoryTask>([task = *task, scenario](auto& page) {
        page.task_ = task;
        page.scenario_ = scenario;
    });
}

void Page_DormitoryTask::OnCreate() {
    Tap(Img_RoleClick, kPlain, [this] { ShowRemarks(); });
    Tap(GO_Ensure, [this] { Accept(); });
    Tap(GO_Giveup, [this] { GiveUp(); });
    // GO_Exit and GO_ExitAccepted do the same; RefreshBtn picks the one that fits the status.
    Tap(GO_Exit, [this] { LeaveTaskForRoom(task_.RoomId); });
    Tap(GO_ExitAccepted, [this] { LeaveTaskForRoom(task_.RoomId); });
    Tap(GO_Finish, [this] { Submit(); });
    Tap(GO_ToFinish, [this] { GoToFeatureOfTask(task_.TaskId); });
    Tap(Tran_Mask, kPlain, [this] { ShowRewards(); });
}

void Page_DormitoryTask::OnOpenUI() {
    UIBase::OnOpenUI();
    if (!scenario_) return Close();
    // A reward left from an earlier opening would make Fill return early and would keep the new
    // task from being drawn.
    reward_.reset();
    if (const auto* room = DormitoryRoomCSVData::Instance().getInfoByID(task_.RoomId))
        LoadInto(Raw_bg, room->BundleRoomBackground, room->RoomBackground);
    // Undoes what ShowThanks did the last time: the unit and the card are back in place, the mask
    // is off and the remarks can be seen.
    unitSlide_.JumpTo(true);
    card_.JumpTo(true);
    Tran_Mask->SetActive(false);
    Tran_Phrase->SetActive(true);
    unit_.Show(task_.UnitId);
    ShowRemarks();
    WhileOpen(SharedEventMsg::ReceiveDormitoryTaskReward,
              [this](const Event& answer) { ShowThanks(answer.Data<pb::ResReceiveDormitoryTaskReward>()); });
    WhileOpen().Listen(EventManagerEx::Instance(), kRequestFailed, [this] { Refill(); }); // the task may have gone
}

void Page_DormitoryTask::Fill() {
    if (reward_) return; // the unit still gives its thanks for a task that has gone
    const auto* held = DormitoryManager::Instance().GetTask(task_.TaskId);
    // A task that has gone from the model or is complete has nothing left to decide here, so the
    // page closes.
    if (!held || held->Status == pb::TASK_COMPLETE) return Close();
    task_ = *held;
    RefreshBtn();
    RefreshTask();
}

void Page_DormitoryTask::RefreshBtn() {
    Txt_Ensure->SetText(scenario_->AcceptQuest);
    Txt_Giveup->SetText(scenario_->AbandonQuest);
    Txt_Exit->SetText(scenario_->Back);
    Txt_ExitAccepted->SetText(scenario_->Back);
    Txt_Finish->SetText(scenario_->SubmitTask);

    // A status below TASK_ACCEPTED counts as an offer. An offer can be taken, refused or left for
    // later; an accepted task leads to its feature; a finished one can be submitted or left.
    const bool offered = task_.Status < pb::TASK_ACCEPTED, accepted = task_.Status == pb::TASK_ACCEPTED,
               finished = task_.Status == pb::TASK_FINISH;
    GO_Ensure->SetActive(offered);
    GO_Giveup->SetActive(offered);
    GO_Exit->SetActive(offered || finished);
    GO_Finish->SetActive(finished);
    GO_ExitAccepted->SetActive(accepted);
    GO_ToFinish->SetActive(accepted);
}

void Page_DormitoryTask::RefreshTask() {
    constexpr Color kOpen{206 / 255.f, 206 / 255.f, 206 / 255.f, 1}, kDone{114 / 255.f, 1, 247 / 255.f, 1};
    const auto& quest = Quest();
    if (const auto* badge = BadgeOfTask(task_.TaskId)) {
        ShowSprite(Img_Quality, badge->BundleImg, badge->Img2());
        ShowSprite(Img_Type, badge->BundleTipImg, badge->TipImg);
    }
    const Ints& likings = quest.LikingRewardInts();
    // The first entry of the liking rewards is for role units, the second for others. With {20,
    // 10} a role unit shows +20 and another +10; with {20} alone the other shows +0.
    const size_t kind = IsRoleUnit(task_.UnitId) ? 0 : 1;
    Txt_liking->SetText(fmt::format("+{}", kind < likings.size() ? likings[kind] : 0));
    Txt_Prosperity->SetText(fmt::format("+{}", quest.ProsperityValue));
    liking_->Fresh(task_.UnitId);
    ShowSmallIcon(Img_Currency, pb::RESOURCE_SPECIAL, pb::SPECIAL_EXECUTION);
    Txt_Execution->SetText(fmt::format("{}/{}", PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_EXECUTION),
                                       DormitoryConstant("DEFAULT_ACTION_POINT_LIMIT")));
    rewards_.Show(quest.Award());
    Txt_TaskDesc->SetText(quest.Desc.Text());
    Txt_Progress->SetText(fmt::format("{}/{}", task_.Progress, TaskTarget(task_)));
    Txt_TaskDesc->SetColor(task_.Status == pb::TASK_FINISH ? kDone : kOpen);
    Txt_Progress->SetColor(task_.Status == pb::TASK_FINISH ? kDone : kOpen);
}

// Spreads up to three sentences over the bubbles, both drawn at random. Draws are taken out of the
// local lists, so neither a bubble nor a sentence is used twice: with four bubbles and two
// sentences, two bubbles speak.
void Page_DormitoryTask::ShowRemarks() {
    const auto bubbles = Tran_Phrase->GetBelow<Com_DormitoryPhrase>();
    const auto hideAll = [bubbles] {
        for (const auto& bubble : bubbles) bubble->Active(false);
    };
    hideAll();
    auto free = bubbles;
    Strings sentences = scenario_->ShortSentences();
    for (int said = 0; said < 3 && !free.empty() && !sentences.empty(); ++said) {
        const auto bubble = MiscUtil::TakeAtRandom(free);
        bubble->SetText(MiscUtil::TakeAtRandom(sentences));
    }
    // Drops the timer of the former remarks. Otherwise a tap after four seconds would have its new
    // remarks hidden one second later.
    remarks_.End();
    remarks_.After(5, hideAll);
}

void Page_DormitoryTask::Accept() {
    if (!Guards::Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_EXECUTION, 1}, "UI_EXECUTION_NOT_ENOUGH")) return;
    // The task and the story are captured by value, because the page closes right after the story
    // has been started and the story's end still needs the room.
    const auto accepted = [this, task = task_, story = scenario_->AcceptDrama](const auto&) {
        PlayTaskStory(story, task, [task] { LeaveTaskForRoom(task.RoomId); });
        Close();
    };
    // The story and the closing wait for the answer, so a request that fails leaves the offer on
    // the screen.
    DormitoryRequstDispatcher::Instance().ReqReceiveDormitoryTask(task_.TaskId, WhileOpen().Guard(accepted));
}

void Page_DormitoryTask::GiveUp() {
    // Unlike Accept, it doesn't close the page itself; LeaveTaskForRoom does so when the story
    // ends.
    const auto givenUp = WhileOpen().Guard([task = task_, story = scenario_->AbandonDrama](const auto&) {
        PlayTaskStory(story, task, [task] { LeaveTaskForRoom(task.RoomId); });
    });
    // Handed to the dialog as its OK action, so nothing is sent before the player confirms.
    const auto send = [taskId = task_.TaskId, givenUp] {
        DormitoryRequstDispatcher::Instance().ReqGiveUpDormitoryTask(taskId, givenUp);
    };
    using LocalizationManager::GetLocalString;
    Page_Dialog::Show(GetLocalString("UI_HOUYUAN_TASK"), GetLocalString("UI_ENSURE_GIVE_UP_TASK"), OkAndCancel(send));
}

void Page_DormitoryTask::Submit() const {
    // Checked before the story, so the player doesn't sit through it just to learn that the award
    // has no room.
    if (!Guards::RoomFor(Quest().Award())) return;
    // A scenario is drawn anew for the submission; if none is found, the one the page was opened
    // with supplies the story.
    const auto* drawn = DrawScenario(task_.TaskId, task_.UnitId);
    // Captures the id alone, so the request can still be sent if the page has closed during the
    // story.
    const auto report = [taskId = task_.TaskId] { DormitoryManager::SendReceiveDormitoryTaskReward(taskId); };
    PlayRoomStory((drawn ? drawn : scenario_)->SubmitDrama, task_.UnitId, task_.RoomId,
                  {UnitName(task_.UnitId), TaskDescription(task_.TaskId)},
                  [report] { LoginDataManager::Instance().WhenLetIn(report); });
}

void Page_DormitoryTask::ShowThanks(const pb::ResReceiveDormitoryTaskReward& reward) {
    // The event is shared, so an answer for another task is ignored.
    if (reward.task_id() != task_.TaskId) return;
    // From here on Fill leaves the page as it is, even when the model drops the task.
    reward_ = reward;
    // The mask catches the tap that leads on to ShowRewards.
    Tran_Mask->SetActive(true);
    Tran_Phrase->SetActive(false);
    unitSlide_.SlideTo(false);
    card_.SlideTo(false, [this] {
        if (const auto* phrase = PhraseOfUnit(DialogType::SAY_HELLO, task_.UnitId))
            thanks_.Say(phrase->Dialogue.Text());
    });
}

void Page_DormitoryTask::ShowRewards() {
    // Taps are ignored until the unit has finished sliding, and the mask is then switched off, so
    // the rewards are queued once.
    if (unitSlide_.Slides()) return;
    Tran_Mask->SetActive(false);
    // Changes the page's own copy, since Fill no longer renews it, and RefreshBtn then sets the
    // buttons by it.
    task_.Status = pb::TASK_COMPLETE;
    RefreshBtn();
    // Leaving is the last step of the chain, so the room appears after the popups have closed. The
    // guard ties it to this page still being open.
    DormitoryTaskFinishView::Instance().OnTaskFinish(*reward_,
                                                     WhileOpen().Guard([this] { LeaveTaskForRoom(task_.RoomId); }));
}

const DailyQuestCSVDataInfo& Page_DormitoryTask::Quest() const {
    return *DailyQuestCSVData::Instance().Lookup(task_.TaskId); // the model holds no task without its row
}

} // namespace game
