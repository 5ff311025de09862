#pragma once
#include "shop/widgets/TaskRow.h"
#include "tables/activities/NewPlayerBook.h"
#include "ui/widgets/ToggleGroup.h"

namespace game {

/// The tab of one day of the book. While it is locked it counts down, and then asks the server to open it.
class Com_NewPlayerBookTab final : public CheckToggleGroupItem {
public:
    /// Shows the tab of a day. When the row is null, the tab is disabled and its timer stops.
    void Refresh(const NewPlayerBookTapCSVDataInfo* day);
    bool IsUnlocked() const;

    bool CheckEnable(ToggleGroupItem&) override { return day_ != nullptr; }
    bool CheckClick(ToggleGroupItem&) override;
    void OnStateChange(bool selected, ToggleGroupItem&) override;
    using CheckToggleGroupItem::CheckEnable, CheckToggleGroupItem::OnStateChange;

private:
    void Tick();
    /// The milliseconds until it opens; 0 when that time has come or is not known.
    std::int64_t TimeToOpen() const;

    View<Text> Txt_Name{this, "Txt_Name"}, Txt_LockName{this, "Txt_LockName"}, Txt_Time{this, "Txt_Time"};
    View<Node> Tran_Lock{this, "Tran_Lock"}, Img_Bg{this, "Img_Bg"}, Img_Red{this, "Img_Red"};
    const NewPlayerBookTapCSVDataInfo* day_ = nullptr;
    Scope ticking_;
};

/// A task of the book.
class Com_NewPlayerBookTaskItem final : public TaskRow {
public:
    void Refresh(const NewPlayerBookTaskCSVDataInfo* task);
};

/// The tasks of a day: first those that can be claimed, last those that were.
NewPlayerBookTaskCSVData::Rows SortedBookTasks(int tapId);

} // namespace game
