#pragma once
#include "engine/ui/RawImage.h"
#include "player/welcome/BookPuzzles.h"
#include "player/welcome/BookTasks.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"

namespace game {

/// The book of a new player: on one side the tasks of his first days, on the other the puzzles that they uncover. The
/// layout has a fixed number of tabs and covers, which get the rows of the tables in their order.
class Page_NewPlayerBook final : public UIBase {
public:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;

private:
    using Task = const NewPlayerBookTaskCSVDataInfo*;

    void RegisterEvent();
    void ShowChips();
    void ShowCloseTime();

    void ShowPuzzleToggles();
    /// The puzzle that the player is working on, or else the first.
    static int PuzzleToBeginWith();
    void ShowPuzzle();
    void ShowProgress();
    /// Returns the selected puzzle, or null when the table is empty.
    const NewPlayerPuzzleCSVDataInfo* CurrentPuzzle() const;

    void ShowDayTabs();
    /// The last day before the first locked one.
    int DayToBeginWith() const;
    void ShowTasks(Scroll scroll);

    View<ToggleGroup> Tran_Puzzles{this, "Tran_Puzzles"}, Tran_Days{this, "Tran_Days"};
    View<RawImage> Img_Puzzle{this, "Img_Puzzle"};
    View<Text> Txt_Chips{this, "Txt_Chips"}, Txt_CloseTime{this, "Txt_CloseTime"};
    View<Slider> Sli_Value{this, "Sli_Value"};
    Strip<Com_NewPlayerBookReward> tiers_{this, "Tran_Tiers"};
    RowList<Com_NewPlayerBookTaskItem, Task> tasks_{this, "List_Tasks", {.cell = {1040, 185}}};
    std::vector<Ref<Com_NewPlayerBookPuzzleToggle>> toggles_;
    std::vector<Ref<Com_NewPlayerBookTab>> dayTabs_;
    std::vector<Ref<Puzzle>> chunks_;
};

} // namespace game
