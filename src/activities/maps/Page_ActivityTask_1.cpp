/*
 * Shows the tasks of one event in two tabs, each with its list and the rewards for a number of
 * finished tasks. OnOpenUI picks the tab, and Fill redraws the tabs, the list of the selected kind
 * and either the count row or the row of chests. States and counts are read from
 * ActivityTaskManager at each redraw, while claims go out through ActivityTaskDispatcher. The page
 * registers for the task and activity messages, so a changed state reaches the screen by another
 * Fill. InitData has to set the activity before the page opens.
 */
#include "activities/maps/Page_ActivityTask_1.h"

#include "activities/maps/EventPages.h"
#include "activities/maps/MapRules.h"
#include "activities/model/ListDispatchers.h"
#include "activities/widgets/RowStateOf.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "ui/Palette.h"

namespace game {

ENGINE_COMPONENT(Com_ActivityTaskTypeBtn);
ENGINE_COMPONENT(Com_ActivityTask);
ENGINE_COMPONENT(Com_ActiveGift);
ENGINE_COMPONENT(Page_ActivityTask_1);

namespace {

const ActivityTaskManager& EventTasks() { return ActivityTaskManager::Instance(); }

/// The manager holds no task without a row.
const ActivityTaskCSVDataInfo& RowOfEventTask(const ActivityTaskInfo& task) {
    // The result is dereferenced without a check, so everything that calls this relies on the rule
    // above.
    return *ActivityTaskCSVData::Instance().getInfoByID(task.TaskId);
}

} // namespace

void Com_ActivityTaskTypeBtn::Refresh(ActivityTaskType1 kind, bool selected, bool redPoint) {
    const int type = static_cast<int>(kind);
    // The label is taken from the first task row of this type, whichever event that row belongs
    // to. Without such a row both texts are empty.
    const auto* first = ActivityTaskCSVData::Instance().Find([type](const auto& row) { return row.TagType == type; });
    const std::string label = first ? std::string(first->TagName) : std::string();
    Owner().SetName(fmt::format("Tab{}", type));
    Txt_Val->SetText(label);
    Txt_Unselected->SetText(label);
    Img_bg->SetActive(selected);
    Img_taskRp->SetActive(redPoint);
}

void Com_ActivityTask::Refresh(const ActivityTaskInfo& task) {
    const auto& row = RowOfEventTask(task);
    Show(row.Name, task.Progress, row.Progress(), ItemsOf(row.Award()), RowStateOf(task.Status));
    Txt_TaskDesc->SetText(row.Desc);
    // Any status other than InProgress counts as reached, so a collected task keeps the good
    // colour.
    ShowProgress(task.Progress, row.Progress(), task.Status != ActivityTaskState::InProgress);
}

void Com_ActivityTask::RefreshCount(const ActivityTaskManager::CountReward& reward) {
    const int count = EventTasks().GetCompleteTaskCount(reward.ActivityId, ActivityTaskType1::Brance);
    const auto state = EventTasks().StateOf(reward);
    // Every state but Collected is shown as Complete, also a count that is still in progress.
    // Tran_NoReceive, set below, tells those two apart.
    Show(reward.Title, count, reward.CompleteCount, ItemsOf(reward.Award()),
         state == ActivityTaskState::Collected ? State::Claimed : State::Complete);
    Txt_TaskDesc->SetText(reward.Desc);
    // The colour follows the numbers and not the state: 3 of 5 gives "3/5" in the bad colour, 5 of
    // 5 gives "5/5" in the good one.
    ShowProgress(count, reward.CompleteCount, count >= reward.CompleteCount);
    Tran_NoReceive->SetActive(state == ActivityTaskState::InProgress);
}

void Com_ActivityTask::ShowProgress(int progress, int target, bool reached) {
    Txt_Progress->SetText(fmt::format("{}/{}", progress, target));
    Txt_Progress->SetColor(reached ? colors::kGood : colors::kBad);
}

void Com_ActiveGift::Refresh(const ActivityTaskManager::CountReward* tier) {
    const auto state = EventTasks().StateOf(*tier);
    Show(tier->ID, tier->CompleteCount,
         state == ActivityTaskState::Collected     ? State::Claimed
         : state == ActivityTaskState::Collectable ? State::Ready
                                                   : State::Locked,
         tier->Award());
}

void Page_ActivityTask_1::OnCreate() {
    // Both lists get the same row and the same handlers, so a change here applies to both tabs.
    for (auto* list : {&branchTasks_, &achievements_}) {
        list->Bind(&Com_ActivityTask::Refresh);
        list->OnTap(&TaskRow::Btn_Go, [](const ActivityTaskInfo& task) { GoToSource(RowOfEventTask(task).JumpTo); });
        list->OnTap(&TaskRow::Btn_Claim, [](const ActivityTaskInfo& task) {
            // The claim is sent only if there is room for the award.
            if (Guards::RoomFor(RowOfEventTask(task).Award()))
                ActivityTaskDispatcher::Instance().SendReceiveActivityTaskReward(task.TaskId);
        });
    }
    // The reward is looked up at the tap, because this handler is set once while the activity can
    // differ from one opening to the next. It takes the first reward, the same one that
    // RefreshCountRow shows.
    Tap(countRow_->Btn_Claim, [this] {
        const auto rewards = ActivityTaskManager::CountRewards(activityId_, ActivityTaskType1::Brance);
        if (!rewards.empty() && Guards::RoomFor(rewards.front()->Award()))
            ActivityTaskDispatcher::Instance().SendCompleteCountTaskReward(rewards.front()->ID);
    });
}

void Page_ActivityTask_1::OnOpenUI() {
    using enum ActivityTaskType1;
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_MAINCITY_TASK", .currencies = CurrenciesOfEvent(activityId_)});
    if (activityId_ == 0) log::Error("activityId = 0, please check it!");

    using namespace SharedEventMsg;
    FillAfter({NOTICE_UPDATE_ACTIVITY_TASK, NOTICE_UPDATE_ACTIVITY_TASK_COMPLETE_PROGRESS_REWARD, ACTIVITY_TASK_RESET,
               Fresh_Activity_Data});
    // The achievements come first only if they alone have something to collect. With rewards in
    // both tabs or in neither, the page begins with Brance, whatever tab was shown last.
    selectTab_ = !HasReward(Brance) && HasReward(Achievement) ? Achievement : Brance;
}

bool Page_ActivityTask_1::HasReward(ActivityTaskType1 kind) const {
    // Collectable tasks are looked for first. The manager is asked about the count rewards only if
    // there are none.
    if (AnyCollectable(EventTasks().GetTasksByType(activityId_, kind))) return true;
    return kind == ActivityTaskType1::Brance ? EventTasks().CanReceiveBranceReward(activityId_)
                                             : EventTasks().CanReceiveAchievementReward(activityId_);
}

void Page_ActivityTask_1::SelectTab(ActivityTaskType1 kind) {
    // The exchange returns the old tab, so a tap on the tab that is already selected redraws
    // nothing.
    if (std::exchange(selectTab_, kind) != kind) Fill();
}

void Page_ActivityTask_1::Fill() {
    using enum ActivityTaskType1;
    if (CloseWithActivity(*this, activityId_)) return;
    tabs_.Show(
        std::array{Brance, Achievement},
        [this](Com_ActivityTaskTypeBtn& tab, ActivityTaskType1 kind) {
            tab.Refresh(kind, kind == selectTab_, HasReward(kind));
        },
        [this](ActivityTaskType1 kind) { SelectTab(kind); });
    Tran_BranchTask->SetActive(selectTab_ == Brance);
    // Only the list of the selected tab is filled below. The other one is hidden and gets its
    // tasks when SelectTab calls Fill again.
    Tran_AchievementTask->SetActive(selectTab_ == Achievement);
    (selectTab_ == Brance ? branchTasks_ : achievements_)
        .Show(SortedForDisplay(EventTasks().GetTasksByType(activityId_, selectTab_)));
    selectTab_ == Brance ? RefreshCountRow() : RefreshTiers();
}

void Page_ActivityTask_1::RefreshCountRow() {
    const auto rewards = ActivityTaskManager::CountRewards(activityId_, ActivityTaskType1::Brance);
    // An event without a count reward has no such row, and front() must not be called on the empty
    // list.
    countRow_->Active(!rewards.empty());
    if (!rewards.empty()) countRow_->RefreshCount(*rewards.front());
}

void Page_ActivityTask_1::RefreshTiers() {
    const auto tiers = ActivityTaskManager::CountRewards(activityId_, ActivityTaskType1::Achievement);
    const int count = EventTasks().GetCompleteTaskCount(activityId_, ActivityTaskType1::Achievement);
    // The last tier supplies the total, which relies on the tiers being in ascending order. With
    // tiers at 5, 10 and 20 and a count of 12 this reads "12/20"; without tiers it reads "12/0".
    Txt_Active->SetText(fmt::format("{}/{}", count, tiers.empty() ? 0 : tiers.back()->CompleteCount));

    // However many there are, they share the bar, and each chest stands at the end of its segment.
    const float bar = segments_.Parent()->Width(), step = bar / std::max<float>(tiers.size(), 1);
    segments_.Show(tiers, [&](TaskProgress& segment, Tier tier, int index) {
        segment.Owner().SetWidth(step);
        // Each segment runs from the previous tier to its own. Tiers at 5, 10 and 20 give the
        // ranges 0 to 5, 5 to 10 and 10 to 20, so a count of 12 lies in the third.
        segment.Show(count, index == 0 ? 0 : tiers[index - 1]->CompleteCount, tier->CompleteCount);
        EventTasks().StateOf(*tier) == ActivityTaskState::Collectable ? segment.Play() : segment.Pause();
    });
    tiers_.Show(
        tiers,
        [&](Com_ActiveGift& chest, Tier tier, int index) {
            // Positions count from the middle of the bar, hence the half that is taken off. A bar
            // of 900 with three tiers has steps of 300 and puts the chests at -150, 150 and 450,
            // the last one at the right end.
            chest.Owner().SetLocalPosition({step * (index + 1) - bar / 2, 0, 0});
            chest.Refresh(tier);
        },
        [this](Tier tier, int index) { OnTierTapped(tier, index); });
}

void Page_ActivityTask_1::OnTierTapped(Tier tier, int index) {
    // A chest that is locked or already claimed sends nothing; its tap opens or closes the bubble.
    if (EventTasks().StateOf(*tier) == ActivityTaskState::Collectable)
        ActivityTaskDispatcher::Instance().SendCompleteCountTaskReward(tier->ID);
    else
        TierChest::ToggleBubble(tiers_, index);
}

} // namespace game
