/*
 * Shows one type of task at a time, with its rewards for activity points. The selected type is the
 * state that everything shares: opening the page or tapping a tab sets it, and the list, the tabs,
 * the points and the chests are then drawn from it and from TaskManager. Claims only send a
 * request, and the page is drawn again when the matching event arrives. Fill keeps the scroll
 * position, while FillFromStart goes back to the top.
 */
#include "shop/tasks/Page_Task.h"

#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/widgets/TopBar.h"
#include "shop/model/TaskRequestDispatcher.h"
#include "ui/Palette.h"

namespace game {

ENGINE_COMPONENT(Com_TaskTypeBtn);
ENGINE_COMPONENT(Com_Task);
ENGINE_COMPONENT(Com_ActiveReward);
ENGINE_COMPONENT(Page_Task);

namespace {

constexpr std::array kTaskTabs{pb::TASK_TYPE_DAILY, pb::TASK_TYPE_WEEK, pb::TASK_TYPE_MAIN};

// A tab asked for by the guide wins, then the first of daily, weekly and main with a completed
// task, then daily if it is open, and main otherwise. The first two choices are not checked for a
// lock, so the caller has to do that.
pb::TaskType BestTaskTab() {
    if (const auto taught = PlayerGuideManager::Instance().TaskType; taught != pb::TASK_TYPE_NONE) return taught;
    for (const auto type : kTaskTabs)
        if (TaskManager::Instance().hasComplete(type)) return type;
    return TaskManager::IsTabOpen(pb::TASK_TYPE_DAILY, false) ? pb::TASK_TYPE_DAILY : pb::TASK_TYPE_MAIN;
}

TaskRow::State StateOfTask(const TaskData& task) {
    switch (task.Status) {
        case pb::TASK_STATUS_DOING:
            return TaskRow::State::Doing;
        case pb::TASK_STATUS_COMPLETE:
            return TaskRow::State::Complete;
        case pb::TASK_STATUS_FINISH:
            return TaskRow::State::Claimed;
        default:
            return TaskRow::State::Unknown;
    }
}

/// What can be claimed comes first, and what was claimed last.
std::pair<int, int> PlaceOfTask(const TaskData& task) {
    // The index in this array is the first sort key: a completed task gets 1, one in progress 2
    // and a finished one 3. A status that is not listed gets 4 and goes to the end. Equal statuses
    // are ordered by Sort.
    static constexpr std::array kOrder{pb::TASK_STATUS_DEFAULT, pb::TASK_STATUS_COMPLETE, pb::TASK_STATUS_DOING,
                                       pb::TASK_STATUS_FINISH};
    return {static_cast<int>(std::ranges::find(kOrder, task.Status) - kOrder.begin()), task.Sort};
}

// The result of the lookup is dereferenced directly, so the id of the task must have a row in the
// quest table.
const QuestCSVDataInfo& QuestOf(const TaskData& task) { return *QuestCSVData::Instance().getInfoByID(task.TaskId); }

} // namespace

void Com_TaskTypeBtn::Refresh(pb::TaskType type, bool selected) {
    const std::string label = LocalizationManager::GetLocalString(type == pb::TASK_TYPE_DAILY  ? "UI_DAILY_TASK"
                                                                  : type == pb::TASK_TYPE_WEEK ? "UI_WEEK_TASK"
                                                                                               : "UI_MAIN_TASK");
    Owner().SetName(std::string(pb::EnumName(type)));
    Txt_Val->SetText(label);
    Txt_Unselected->SetText(label);
    Img_bg->SetActive(selected);
    Img_taskRp->SetActive(TaskManager::Instance().hasComplete(type));
}

void Com_Task::Refresh(const TaskData& task) {
    const QuestCSVDataInfo& row = QuestOf(task);
    const int target = row.ConditionParams->target;
    Show(row.Name, task.Progress, target, ItemsOf(row.Award()), StateOfTask(task));
    Txt_TaskDesc->SetText(row.Desc);
    Txt_Progress->SetText(fmt::format("{}/{}", task.Progress, target));
    Txt_Progress->SetColor(task.Status == pb::TASK_STATUS_DOING ? colors::kBad : colors::kGood);
    // Main tasks hide both the title and the activity points, so the weekly title that they are
    // given below is not seen.
    const bool daily = row.Type == pb::TASK_TYPE_DAILY, periodic = daily || row.Type == pb::TASK_TYPE_WEEK;
    Img_title->SetActive(periodic);
    Txt_title->SetText(LocalizationManager::GetLocalString(daily ? "UI_DAILY_TASK" : "UI_WEEK_TASK"));
    Tran_vitality->SetActive(periodic);
    Txt_vitality->SetText(std::to_string(row.Active));
}

void Com_ActiveReward::Refresh(const QuestActiveCSVDataInfo* tier) {
    const auto& tasks = TaskManager::Instance();
    // Claimed is tested before ready, so a claimed tier shows an open chest whatever the second
    // test would say.
    const auto state = tasks.IsTierClaimed(*tier) ? State::Claimed
                       : tasks.IsTierReady(*tier) ? State::Ready
                                                  : State::Locked;
    Show(tier->ID, tier->Active, state, tier->Award());
}

void Page_Task::OnCreate() {
    for (auto* list : {&tasks_, &mainTasks_}) {
        list->Bind(&Com_Task::Refresh);
        list->OnTap(&TaskRow::Btn_Go, [](const TaskData& task) { GoToSource(QuestOf(task).JumpTo); });
        // The room for the reward is checked before the request goes out. The row itself is not
        // changed here.
        list->OnTap(&TaskRow::Btn_Claim, [](const TaskData& task) {
            if (Guards::RoomFor(QuestOf(task).Award()))
                TaskRequestDispatcher::Instance().SendReceiveTaskReward(QuestOf(task));
        });
    }
}

void Page_Task::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_QUEST_Page"});
    // A change of the tasks redraws only the list and the tabs, whereas a received reward also
    // redraws the points and the chests.
    WhileOpen(SharedEventMsg::MgrToData_CHANGE_TASK, [this] { RefreshTaskList(Scroll::ToStart); });
    WhileOpen(SharedEventMsg::ReceiveTaskReward, [this] { FillFromStart(); });
    FillAfter({SharedEventMsg::MgrToData_Active_Receive_TASK});

    // The weekly tab has no lock, so it stands in for a locked one.
    const pb::TaskType best = BestTaskTab();
    // The type is set directly, because Select would show the toast of a locked tab and would fill
    // the page at once.
    type_ = TaskManager::IsTabOpen(best, false) ? best : pb::TASK_TYPE_WEEK;
    for (auto* list : {&tasks_, &mainTasks_}) list->ScrollTo(0);
}

void Page_Task::Select(pb::TaskType type) {
    // The lock is tested first. A tap on the tab that is already selected returns early too, which
    // keeps the scroll position of its list.
    if (!TaskManager::IsTabOpen(type, true) || type == type_) return;
    type_ = type;
    FillFromStart();
}

void Page_Task::FillFromStart() {
    RefreshTaskList(Scroll::ToStart);
    RefreshActive();
}

void Page_Task::Fill() {
    RefreshTaskList(Scroll::Stay);
    RefreshActive();
}

void Page_Task::RefreshTaskList(Scroll scroll) {
    const bool main = type_ == pb::TASK_TYPE_MAIN;
    tabs_.Show(
        kTaskTabs, [this](Com_TaskTypeBtn& tab, pb::TaskType type) { tab.Refresh(type, type == type_); },
        [this](pb::TaskType type) { Select(type); });
    Tran_Main->SetActive(main);
    Tran_Periodic->SetActive(!main);

    // This is a copy, so the filter and the sort below leave the manager's own tasks as they are.
    std::vector<TaskData> listed = TaskManager::Instance().Tasks;
    std::erase_if(listed, [&](const TaskData& task) {
        // Claimed main tasks disappear from the list, while claimed daily and weekly tasks stay
        // and are sorted to the bottom.
        return task.TaskType != type_ || (main && task.Status == pb::TASK_STATUS_FINISH);
    });
    // Tasks with the same status and the same Sort keep the order that the manager has them in.
    std::ranges::stable_sort(listed, {}, PlaceOfTask);
    (main ? mainTasks_ : tasks_).Show(std::move(listed), scroll);
}

void Page_Task::RefreshActive() {
    constexpr size_t kMostTiers = 5;
    std::vector<Tier> tiers;
    for (const auto& tier : QuestActiveCSVData::Instance().mDataInfoList())
        if (tier.Type == type_) tiers.push_back(&tier);
    const auto& tasks = TaskManager::Instance();
    const int points = tasks.ActivePoints(type_);
    Txt_ActiveType->SetText(
        LocalizationManager::GetLocalString(type_ == pb::TASK_TYPE_DAILY ? "UI_DAILY_ACTIVE" : "UI_WEEK_ACTIVE"));
    // The total must be read before the list is cut to five tiers, as it comes from the last tier
    // of this type in the table. Without tiers it is 0.
    Txt_Active->SetText(fmt::format("{}/{}", points, tiers.empty() ? 0 : tiers.back()->Active));

    tiers.resize(std::min(tiers.size(), kMostTiers));
    segments_.Show(tiers, [&](TaskProgress& segment, Tier tier, int index) {
        // Each segment starts where the tier before it ends, and the first starts at 0. With tiers
        // at 20 and 50 and 35 points, the first segment is full and the second is half full, from
        // (35 - 20) / (50 - 20).
        segment.Show(points, index == 0 ? 0 : tiers[index - 1]->Active, tier->Active);
        tasks.IsTierReady(*tier) ? segment.Play() : segment.Pause();
    });
    tiers_.Show(tiers, &Com_ActiveReward::Refresh, [this](Tier tier, int index) { OnTierTapped(tier, index); });
}

void Page_Task::OnTierTapped(Tier tier, int index) {
    // Only a ready tier is claimed by a tap. A tap on another chest opens or closes its bubble.
    if (!TaskManager::Instance().IsTierReady(*tier)) return TierChest::ToggleBubble(tiers_, index);
    if (Guards::RoomFor(tier->Award())) TaskRequestDispatcher::Instance().SendReceiveActiveReward(*tier);
}

} // namespace game
