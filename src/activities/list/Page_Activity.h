#pragma once
#include <map>

#include "activities/list/AbsActivityListUIBase.h"
#include "ui/kit/RowList.h"

namespace game {

/// An entry of the activity list.
class Com_ActivityListitem final : public UIBase {
public:
    void Fresh(const ActivityviewModle::Entry& entry, bool selected);

private:
    View<Image> Img_itembg{this, "Img_itembg"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_time{this, "Txt_time"};
    View<Node> Tran_Select{this, "Tran_Select"}, Tran_red{this, "Tran_red"}, GO_Time{this, "GO_Time"};
};

/// The list of activities or of welfare: the entries on the left, and the panel of the selected one on the right.
class Page_Activity final : public UIBase {
public:
    /// The first entry is shown in place of one that is not listed.
    void InitData(int viewType, std::optional<int> entryId);

private:
    using Entry = ActivityviewModle::Entry;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    /// Keeps the selection if it is still among the entries. An empty list closes the page.
    void Fill() override;

    void ShowActivity(const Entry& entry);
    Ref<AbsActivityListUIBase> PanelOf(const Entry& entry);

    RowList<Com_ActivityListitem, const Entry*> entries_{this, "Tran_LeftItemTag", {.cell = {480, 148}}};
    View<Node> Tran_ActivityItem{this, "Tran_ActivityItem"};
    /// The panels that were made so far, by the ids of their entries.
    std::map<int, Ref<AbsActivityListUIBase>> panels_;
    Ref<AbsActivityListUIBase> shown_;
    int viewType_ = ActivityviewModle::kActivities;
    std::optional<int> selected_;
};

} // namespace game
