/*
 * Runs the book page, where a selected day decides the task list and a selected puzzle decides the
 * picture, its chunks and the reward bar. OnOpenUI hands the table rows to the toggles and tabs
 * and then selects where to begin; the selections draw the rest. Later events redraw just the
 * parts that they touch, while Fill redraws all but the closing time. The views hold no state of
 * the book: each redraw reads the managers and tables again.
 */
#include "player/welcome/Page_NewPlayerBook.h"

#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "framework/util/TimeTexts.h"
#include "player/model/NewPlayerBookDispatcher.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Page_NewPlayerBook);

namespace {

/// Returns null for an index that the table doesn't have.
template <class Table>
const auto* BookRowAt(std::ptrdiff_t index) {
    const auto rows = Table::Instance().mDataInfoList();
    // The address outlives this function, so mDataInfoList has to hand out the table's own rows; a
    // local copy would leave it dangling.
    return index >= 0 && index < std::ssize(rows) ? &rows[index] : nullptr;
}

} // namespace

void Page_NewPlayerBook::OnCreate() {
    toggles_ = FindChild<Com_NewPlayerBookPuzzleToggle>();
    dayTabs_ = FindChild<Com_NewPlayerBookTab>();
    chunks_ = FindChild<Puzzle>();
    // Neither group has a selection after loading. OnOpenUI makes the first one through Fresh.
    Tran_Puzzles->Load([this](int) { ShowPuzzle(); }, ToggleGroup::kNone);
    Tran_Days->Load([this](int) { ShowTasks(Scroll::ToStart); }, ToggleGroup::kNone);

    tasks_.Bind(&Com_NewPlayerBookTaskItem::Refresh);
    tasks_.OnTap(&TaskRow::Btn_Go, [](Task task) { GoToSource(task->JumpTo); });
    tasks_.OnTap(&TaskRow::Btn_Claim, [](Task task) {
        if (Guards::RoomFor(task->Award()))
            NewPlayerBookDispatcher::Instance().SendReqReceiveNewPlayerBookTaskReward(task->ID);
    });
}

void Page_NewPlayerBook::OnOpenUI() {
    UIBase::OnOpenUI();
    // Leaving here keeps a closed book from registering events or starting the timer.
    if (!NewPlayerBookManager::Instance().IsOpen()) {
        log::Error("NewPlayerBook is closed!");
        return Close();
    }
    ShowTopBar(*this, {.title = "NEW_PLAYER_BOOK_NAME"});
    RegisterEvent();
    WhileOpen().Every(1, [this] { ShowCloseTime(); });
    // Fills the text at once, without waiting for the timer.
    ShowCloseTime();
    ShowPuzzleToggles();
    Tran_Puzzles->Fresh(PuzzleToBeginWith());
    // The tabs need their rows before a day is selected: a tab without one fails CheckEnable, and
    // DayToBeginWith asks the tabs whether they are unlocked.
    ShowDayTabs();
    Tran_Days->Fresh(DayToBeginWith());
}

void Page_NewPlayerBook::Fill() {
    ShowChips();
    ShowPuzzleToggles();
    ShowPuzzle();
    ShowDayTabs();
    ShowTasks(Scroll::Stay);
}

void Page_NewPlayerBook::OnCloseUI() {
    UIBase::OnCloseUI();
    // The countdown belongs to the tab's own scope and not to WhileOpen, so it has to be stopped
    // here.
    for (const auto& tab : dayTabs_) tab->Refresh(nullptr);
}

void Page_NewPlayerBook::RegisterEvent() {
    using namespace SharedEventMsg;
    WhileOpen(OPEN_NEW_PUZZLE_CHUNK, [this] {
        ShowPuzzle();
        ShowPuzzleToggles(); // The last chunk unlocks the next puzzle.
    });
    WhileOpen(NEW_PLAYER_BOOK_CHIP_CHANGE, [this] { ShowChips(); });
    WhileOpen(RefreshPlayerProperty, [this] { ShowProgress(); });
    WhileOpen(EXCHANGE_NEW_PLAYER_CHIP, [this] { ShowProgress(); });
    WhileOpen(NEW_PLAYER_BOOK_PUZZLE_ACTIVITY, [this] { ShowPuzzleToggles(); });
    WhileOpen(NEW_PLAYER_BOOKTAP_OPEN, [this] { ShowDayTabs(); });
    WhileOpen(NEW_PLAYER_BOOKTAP_TASK_RECEIVED, [this] {
        // A claimed task moves to the end of the order, so the list is sorted again but keeps its
        // scroll position.
        ShowTasks(Scroll::Stay);
        ShowDayTabs();
    });
}

void Page_NewPlayerBook::ShowChips() { Txt_Chips->SetText(std::to_string(NewPlayerBookManager::Instance().Chips)); }

void Page_NewPlayerBook::ShowCloseTime() {
    const auto& book = NewPlayerBookManager::Instance();
    // When the time runs out under an open page, only this text changes; the page stays open.
    Txt_CloseTime->SetText(book.IsOpen() ? MiscUtil::timeLeft(book.ClostTime)
                                         : LocalizationManager::GetLocalString("NEW_PLAYER_BOOK_CLOSED"));
}

void Page_NewPlayerBook::ShowPuzzleToggles() {
    // A toggle's index is its row number in the table, and a toggle beyond the last row gets null.
    for (const auto& toggle : toggles_) toggle->Refresh(BookRowAt<NewPlayerPuzzleCSVData>(toggle->Index()));
}

int Page_NewPlayerBook::PuzzleToBeginWith() {
    const auto rows = NewPlayerPuzzleCSVData::Instance().mDataInfoList();
    // Puzzles that the manager doesn't have are passed over. If the first is finished and the
    // second is not, the result is 1; if none qualifies, it is 0.
    const auto found = std::ranges::find_if(rows, [](const auto& row) {
        const auto* puzzle = NewPlayerBookManager::Instance().GetPuzzle(row.PuzzleId);
        return puzzle && !puzzle->IsFinished();
    });
    return found == rows.end() ? 0 : static_cast<int>(found - rows.begin());
}

void Page_NewPlayerBook::ShowPuzzle() {
    const auto* puzzle = CurrentPuzzle();
    if (!puzzle) return;
    LoadInto(Img_Puzzle, puzzle->BundlePuzzleImg, puzzle->PuzzleImg);
    const auto rows = NewPlayerPuzzleChunkCSVData::Instance().GetPuzzleCSVDataInfo(puzzle->PuzzleId);
    // The layout fixes the number of chunk views. With nine views and six rows, the last three get
    // null.
    for (size_t index = 0; index < chunks_.size(); ++index)
        chunks_[index]->SetData(index < rows.size() ? rows[index] : nullptr);
    ShowProgress();
}

void Page_NewPlayerBook::ShowProgress() {
    using Tier = Com_NewPlayerBookReward::Tier;
    const auto* puzzle = CurrentPuzzle();
    if (!puzzle) return;
    const auto& tiers = NewPlayerChipExchangeCSVData::Instance().GetChipExchange(puzzle->PuzzleId);
    // The bar runs from the value before the first tier to the value of the last, so the tiers
    // must come in rising order. On a bar from 100 to 300, the value 150 lies a quarter of the way
    // along, and 350 is held at the end.
    const int from = tiers.empty() ? 0 : Com_NewPlayerBookReward::ValueBefore(tiers.front());
    const int span = tiers.empty() ? 0 : tiers.back()->PuzzleValue - from;
    const auto placeOf = [&](int value) { return std::clamp(MiscUtil::Share(value - from, span), 0.f, 1.f); };
    Sli_Value->SetValue(placeOf(PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_PUZZLE_VALUE)));
    const auto fill = [&](Com_NewPlayerBookReward& view, Tier tier) {
        view.Refresh(tier);
        // Giving both anchors the same point pins the reward to its place on the bar, whatever the
        // bar's width.
        const Vec2 place{placeOf(tier->PuzzleValue), 0.5f};
        view.Owner().SetAnchors(place, place);
    };
    tiers_.Show(tiers, fill, &Com_NewPlayerBookReward::Exchange);
}

const NewPlayerPuzzleCSVDataInfo* Page_NewPlayerBook::CurrentPuzzle() const {
    return BookRowAt<NewPlayerPuzzleCSVData>(Tran_Puzzles->Select());
}

void Page_NewPlayerBook::ShowDayTabs() {
    for (const auto& tab : dayTabs_) tab->Refresh(BookRowAt<NewPlayerBookTapCSVData>(tab->Index()));
}

int Page_NewPlayerBook::DayToBeginWith() const {
    // If tab 3 is the first locked one, the result is 2. With seven tabs and none locked, the
    // search ends at 7 and gives 6. If tab 0 is locked, the -1 is raised to 0.
    const auto locked = std::ranges::find_if(dayTabs_, [](const auto& tab) { return !tab->IsUnlocked(); });
    return std::max(static_cast<int>(locked - dayTabs_.begin()) - 1, 0);
}

void Page_NewPlayerBook::ShowTasks(Scroll scroll) {
    const auto* day = BookRowAt<NewPlayerBookTapCSVData>(Tran_Days->Select());
    tasks_.Show(SortedBookTasks(day ? day->ID : 0), scroll);
}

} // namespace game
