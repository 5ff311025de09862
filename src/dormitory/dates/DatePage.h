#pragma once
#include <optional>

#include "tables/dormitory/Date.h"
#include "ui/kit/UnitPicture.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A date: with whom, where, and the story that opens it. What it brings has come with the server's answer already; its
/// pages only play it out.
struct DatePlan {
    int unitId = 0;
    const DormitoryDateBgResCSVDataInfo* place = nullptr;
    const DormitoryDateStoryCSVDataInfo* story = nullptr;
};

/// Whether a row with `OpenLv` and `CloseLv` is for this liking level.
bool FitsLiking(const auto& row, int level) { return row.OpenLv <= level && level < row.CloseLv; }

/// Draws one of the stories that fit the unit's liking. Returns nothing without a place, or when no story fits.
std::optional<DatePlan> PlanDate(int unitId, const DormitoryDateBgResCSVDataInfo* place);
/// Opens the game of the date's place, questions or cakes.
void OpenDate(const DatePlan& date);
/// Shows what was held back during a date: the rewards, `delay` seconds later the liking, and then the prosperity. The
/// last two are shown in the open room alone.
void ShowDateResults(float delay);

/// The base of the pages of a date. It shows the place and the unit.
class DatePage : public UIBase {
public:
    /// Called by the opener.
    void SetDate(const DatePlan& date) { date_ = date; }

protected:
    void OnOpenUI() override;
    /// Closes the page, returns to the tab of dates and shows the results. Only the first call counts.
    void EndDate();

    DatePlan date_;
    UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }

    View<RawImage> Raw_bg{this, "Raw_bg"};
};

} // namespace game
