/*
 * Shows a list of entries beside the panel of the selected one. Fill reads the entries anew, then
 * either repaints the panel on show or passes to ShowActivity, which moves the selection and swaps
 * panels. A panel is made when its entry is first shown and is kept by entry id for later visits.
 * InitData sets the view type that opening and filling read, so it belongs before them.
 */
#include "activities/list/Page_Activity.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr float kEntryCountDownSeconds = 30;

} // namespace

ENGINE_COMPONENT(Com_ActivityListitem);
ENGINE_COMPONENT(Page_Activity);

void Com_ActivityListitem::Fresh(const ActivityviewModle::Entry& entry, bool selected) {
    // An entry that has no countdown gives an empty text, which also hides the time node.
    const std::string countDown = entry.CountDown ? ActivityviewModle::CountDown(entry) : "";
    GO_Time->SetActive(!countDown.empty());
    Txt_time->SetText(countDown);
    Txt_Name->SetText(entry.Name);
    ShowSprite(Img_itembg, entry.BundleIcon, entry.Icon);
    Tran_red->SetActive(ActivityviewModle::redPoint(entry));
    Tran_Select->SetActive(selected);
}

void Page_Activity::InitData(int viewType, std::optional<int> entryId) {
    viewType_ = viewType;
    selected_ = entryId;
}

void Page_Activity::OnCreate() {
    entries_.Bind([this](Com_ActivityListitem& row, const Entry* entry) { row.Fresh(*entry, entry->ID == selected_); });
    entries_.OnTap([this](const Entry* entry) {
        if (entry->ID != selected_) ShowActivity(*entry);
    });
}

void Page_Activity::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = viewType_ == ActivityviewModle::kActivities ? "Activity_Top_Title" : "UI_FARE_LOCAL"});
    FillAfter(ActivityviewModle::kChanges);
    WhileOpen().Every(kEntryCountDownSeconds, [this] { entries_.Refill(); });
}

void Page_Activity::OnCloseUI() {
    UIBase::OnCloseUI();
    // With no panel on show, the next Fill goes through ShowActivity, so a reopened page gives its
    // panel a full Refresh and not just a Repaint.
    shown_ = {};
    for (const auto& [id, panel] : panels_) panel->Release();
}

void Page_Activity::Fill() {
    const auto list = ActivityviewModle::RefreshCsvList(viewType_);
    entries_.Show(list, &Entry::ID);
    if (list.empty()) return Close();
    // If the selected id has left the list, the entry found has another id, and the comparison
    // below leads to ShowActivity.
    const Entry& entry = *list[selected_ ? ActivityviewModle::GetCsvDataInfoIndexByActivityId(list, *selected_) : 0];
    if (shown_ && entry.ID == selected_) return shown_->Repaint();
    ShowActivity(entry);
    entries_.ScrollTo(*entries_.SelectedIndex());
}

void Page_Activity::ShowActivity(const Entry& entry) {
    // This comes before the refill, because the rows compare their ids with it to draw the
    // selection mark.
    selected_ = entry.ID;
    entries_.Select(entry.ID);
    entries_.Refill();
    shown_ = PanelOf(entry);
    for (const auto& [id, panel] : panels_) panel->Active(id == entry.ID);
    if (shown_) shown_->Refresh(entry);
}

Ref<AbsActivityListUIBase> Page_Activity::PanelOf(const Entry& entry) {
    if (const auto made = panels_.find(entry.ID); made != panels_.end()) return made->second;
    const auto part = UIManagerEx::Instance().OnCreatUI(entry.Template, Tran_ActivityItem);
    // A part of the wrong type is destroyed and not stored, so showing the entry again makes
    // another attempt.
    if (auto* panel = dynamic_cast<AbsActivityListUIBase*>(part.Get())) return panels_[entry.ID] = panel;
    log::Error("The activity list entry {} names {}, which is no panel", entry.ID, entry.Template);
    if (part) Destroy(part->Owner());
    return {};
}

} // namespace game
