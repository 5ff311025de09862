/*
 * Lists the daily tasks or the achievements, lets the player claim rewards, and jumps to where a
 * task can be done. Task events and tab changes both go through ShowFromTop, and Fill takes a
 * freshly sorted list from the manager each time. Claiming only sends a request; the list changes
 * when the matching event arrives.
 */
#include "guild/float_island/Page_FloatIslandTask.h"

#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/FloatIslandDispatcher.h"
#include "tables/contests/FloatIsland.h"

namespace game {
namespace {

constexpr Color ColorProgressDoing{237 / 255.f, 94 / 255.f, 77 / 255.f, 1};
constexpr Color ColorProgressComplete{105 / 255.f, 244 / 255.f, 151 / 255.f, 1};

/// The model keeps only tasks that have a row.
const FloatIslandTaskCSVDataInfo& IslandTaskRow(const pb::MsgFITask& task) {
    return *FloatIslandTaskCSVData::Instance().Lookup(task.task_id());
}

TaskRow::State IslandTaskState(const pb::MsgFITask& task) {
    if (task.status() == pb::FITASK_STATUS_DOING) return TaskRow::State::Doing;
    // Any status other than running or complete is treated as claimed.
    return task.status() == pb::FITASK_STATUS_COMPLETE ? TaskRow::State::Complete : TaskRow::State::Claimed;
}

void ClaimIslandTask(const pb::MsgFITask& task) {
    // Without room for the rewards no request is sent, so the task stays claimable.
    if (Guards::RoomFor(*IslandTaskRow(task).Rewards))
        FloatIslandDispatcher::Instance().ReqReceiveFITaskReward(task.task_id());
}

bool HasIslandAchievement() { return FloatIslandManager::Instance().HasTaskComplete(FloatIslandTaskType::ACHIEVEMENT); }
bool HasIslandDaily() { return FloatIslandManager::Instance().HasTaskComplete(FloatIslandTaskType::DAILY); }

} // namespace

ENGINE_COMPONENT(Com_FloatIslandTask);
ENGINE_COMPONENT(Page_FloatIslandTask);

std::vector<pb::MsgFITask> SortedIslandTasks(FloatIslandTaskType type) {
    // This is a copy, so the filter and the sorting leave the manager's list as it is.
    auto tasks = FloatIslandManager::Instance().Tasks();
    std::erase_if(tasks, [type](const auto& task) { return IslandTaskRow(task).Type != static_cast<int>(type); });
    std::ranges::stable_sort(tasks, {}, [](const pb::MsgFITask& task) {
        // False sorts before true, so a complete task starts with (false, true), a running one
        // with (true, false) and a claimed one with (true, true). The negated id puts task 12
        // before task 7 when their Sort is equal.
        return std::tuple(task.status() != pb::FITASK_STATUS_COMPLETE, task.status() != pb::FITASK_STATUS_DOING,
                          IslandTaskRow(task).Sort, -task.task_id());
    });
    return tasks;
}

void Com_FloatIslandTask::Refresh(const pb::MsgFITask& task) {
    const auto& row = IslandTaskRow(task);
    const int target = (*row.ConditionParams).target;
    const auto& reward = *row.Rewards;
    const auto state = IslandTaskState(task);
    Show(row.Name.Text(), task.progress(), target, ItemsOf(reward), state);
    Img_title->SetActive(row.Type == static_cast<int>(FloatIslandTaskType::DAILY));
    Txt_TaskDesc->SetText(row.Desc.Text());
    Txt_Progress->SetText(fmt::format("{}/{}", task.progress(), target));
    // Only a running task has the colour of unfinished progress; complete and claimed ones share
    // the other.
    Txt_Progress->SetColor(state == State::Doing ? ColorProgressDoing : ColorProgressComplete);
}

void Page_FloatIslandTask::OnCreate() {
    tasks_.Bind(&Com_FloatIslandTask::Refresh);
    tasks_.OnTap(&TaskRow::Btn_Go, [this](const pb::MsgFITask& task) { OnClickJump(task); });
    tasks_.OnTap(&TaskRow::Btn_Claim, [](const pb::MsgFITask& task) { ClaimIslandTask(task); });
    tabs_.Load([this](int) { ShowFromTop(); });
}

void Page_FloatIslandTask::OnOpenUI() {
    UIBase::OnOpenUI();
    using namespace SharedEventMsg;
    for (const auto event :
         {FLOATISLAND_ADD_TASK, FLOATISLAND_CHANGE_TASK, FLOATISLAND_REMOVE_TASK, FLOATISLAND_RECEIVE_TASK_REWARD})
        WhileOpen(event, [this] { ShowFromTop(); });
    ShowTopBar(*this, {.title = "UI_FLOATISLAND_TASK_PAGE"});
    WatchRedPoint(WhileOpen(), Img_DailyRp, HasIslandDaily);
    WatchRedPoint(WhileOpen(), Img_AchievementRp, HasIslandAchievement);
    // Starts with the achievements if one can be claimed, otherwise with the daily tasks, even
    // when neither kind has a reward waiting.
    tabs_.Begin(HasIslandAchievement() ? 1 : 0);
    tasks_.ScrollTo(0);
}

void Page_FloatIslandTask::Fill() {
    // The tab index must match the order of the tabs: 1 is the achievements, and any other index
    // falls back to the daily tasks.
    const auto type = tabs_.Selected() == 1 ? FloatIslandTaskType::ACHIEVEMENT : FloatIslandTaskType::DAILY;
    tasks_.Show(SortedIslandTasks(type));
}

void Page_FloatIslandTask::ShowFromTop() {
    tasks_.ScrollTo(0);
    Fill();
}

void Page_FloatIslandTask::OnClickJump(const pb::MsgFITask& task) {
    const int source = IslandTaskRow(task).JumpTo;
    // A source below 1 names no place to go, so the page just closes.
    source < 1 ? Close() : GoToSource(source);
}

} // namespace game
