/*
 * Draws the day tabs of the book and the tasks of a day. A locked tab counts down every second
 * and, once its time is up, asks the server to check the day. The task rows and their sorting take
 * the state from the same function, so the order fits what the rows show.
 */
#include "player/welcome/BookTasks.h"

#include "framework/util/TimeTexts.h"
#include "net/login/LoginDataManager.h"
#include "player/model/NewPlayerBookDispatcher.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/welcome/BookPuzzles.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_NewPlayerBookTab);
ENGINE_COMPONENT(Com_NewPlayerBookTaskItem);

namespace {

// A task that the manager doesn't hold is Unknown; a status other than complete or rewarded counts
// as Doing.
TaskRow::State StateOfBookTask(int taskId) {
    const auto* task = NewPlayerBookManager::Instance().GetTask(taskId);
    if (!task) return TaskRow::State::Unknown;
    if (task->Status == pb::NEW_PLAYER_BOOK_COMPLETE) return TaskRow::State::Complete;
    return task->Status == pb::NEW_PLAYER_BOOK_REWARDED ? TaskRow::State::Claimed : TaskRow::State::Doing;
}

} // namespace

void Com_NewPlayerBookTab::Refresh(const NewPlayerBookTapCSVDataInfo* day) {
    day_ = day;
    // The old countdown must end first, because Tick uses day_, which may now be another day or
    // null.
    ticking_.End();
    FreshEnable();
    if (!day) return;
    const bool unlocked = IsUnlocked();
    Txt_Name->SetText(day->Name);
    Txt_Name->Owner().SetActive(unlocked);
    Txt_LockName->SetText(day->Name);
    Tran_Lock->SetActive(!unlocked);
    Img_Red->SetActive(NewPlayerBookManager::Instance().HasTaskComplete(day->ID));
    // The background depends on the lock as well as on the selection, so it is set again here.
    OnStateChange(Group()->Select() == Index(), *this);
    if (unlocked) return;
    Txt_Time->SetText(MiscUtil::TimeToString2(TimeToOpen()));
    // Without data for the day TimeToOpen gives 0, and a countdown would ask the server at its
    // first tick.
    if (NewPlayerBookManager::Instance().GetTap(day->ID)) ticking_.Every(1, [this] { Tick(); });
}

bool Com_NewPlayerBookTab::IsUnlocked() const {
    const auto* tap = day_ ? NewPlayerBookManager::Instance().GetTap(day_->ID) : nullptr;
    return tap && tap->IsOpen();
}

bool Com_NewPlayerBookTab::CheckClick(ToggleGroupItem&) {
    // A locked day can't be selected; a tap on it shows the time left instead.
    if (IsUnlocked()) return true;
    prompts::toast(MiscUtil::TimeToString2(TimeToOpen()));
    return false;
}

void Com_NewPlayerBookTab::OnStateChange(bool selected, ToggleGroupItem&) {
    Txt_Name->SetColor(BookTabColor(selected));
    Img_Bg->SetActive(selected && IsUnlocked());
}

void Com_NewPlayerBookTab::Tick() {
    Txt_Time->SetText(MiscUtil::TimeToString2(TimeToOpen()));
    // While MayAsk is false the countdown goes on, so the request is tried again a second later.
    // Once it is sent, the countdown ends and it isn't repeated.
    if (TimeToOpen() > 0 || !LoginDataManager::Instance().MayAsk()) return;
    NewPlayerBookDispatcher::Instance().SendReqNewPlayerBookTapCheck(std::array{day_->ID});
    ticking_.End();
}

std::int64_t Com_NewPlayerBookTab::TimeToOpen() const {
    const auto* tap = day_ ? NewPlayerBookManager::Instance().GetTap(day_->ID) : nullptr;
    // 0 means that the time is up or that there is no data, so it doesn't prove that the day is
    // open; IsUnlocked decides that.
    return tap ? std::max<std::int64_t>(MiscUtil::TimeUntil(tap->OpenTime), 0) : 0;
}

void Com_NewPlayerBookTaskItem::Refresh(const NewPlayerBookTaskCSVDataInfo* task) {
    const auto* held = NewPlayerBookManager::Instance().GetTask(task->ID);
    const int progress = held ? held->Progress() : 0;
    Show(fmt::format("{}（{}/{}）", std::string(task->Name), progress, task->Progress()), progress, task->Progress(),
         task->GetAward(), StateOfBookTask(task->ID));
}

NewPlayerBookTaskCSVData::Rows SortedBookTasks(int tapId) {
    NewPlayerBookTaskCSVData::Rows tasks = NewPlayerBookTaskCSVData::Instance().GetTasks(tapId);
    std::ranges::stable_sort(tasks, {}, [](const auto* task) {
        const auto state = StateOfBookTask(task->ID);
        // False sorts before true, so complete tasks come first, claimed ones last and the others
        // between, each group by id. If task 1 is claimed, 2 is in progress and 3 is complete, the
        // order is 3, 2, 1.
        return std::tuple(state != TaskRow::State::Complete, state == TaskRow::State::Claimed, task->ID);
    });
    return tasks;
}

} // namespace game
