#pragma once
#include "tables/dormitory/Date.h"
#include "ui/kit/RowList.h"

namespace game {

/// A place for a date. A locked one is grey and says what opens it.
class Com_DormitoryDateHead final : public UIBase {
public:
    void setItemInfo(const DormitoryDateBgResCSVDataInfo& place, bool selected);

private:
    View<Image> Img_DormitoryIcon{this, "Img_DormitoryIcon"};
    View<Node> Img_Select{this, "Img_Select"};
    View<Text> Txt_DormitoryDateName{this, "Txt_DormitoryDateName"}, Txt_lock{this, "Txt_lock"};
};

/// The list of places in the tab of dates.
class Com_dormitoryDate final : public UIBase {
public:
    /// Lists all places and selects the first.
    void RefreshDate();
    /// Returns the place that the player has selected. Null while there are no places.
    const DormitoryDateBgResCSVDataInfo* SelectInfo() const { return places_.SelectedRecord().value_or(nullptr); }

private:
    using Place = const DormitoryDateBgResCSVDataInfo*;

    void OnCreate() override;

    RowList<Com_DormitoryDateHead, Place> places_{this, "Tran_deteList", {.cell = {460, 330}, .perLine = 2}};
};

} // namespace game
