/*
 * Keeps a bar of tabs with one selection and tells a callback when it changes. Load collects the
 * tabs, gives each its index and handler, and then selects. A tap goes from the tab's OnClick, if
 * the handler agrees, to SetSelect, which switches the two looks and then tells the page. The tabs
 * keep their enabled state from the last FreshEnable, and SetSelect goes by that.
 */
#include "ui/widgets/ToggleGroup.h"

#include "engine/ui/Graphic.h"
#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(ToggleGroup);
ENGINE_COMPONENT(CheckToggleGroupItem);
ENGINE_COMPONENT(CommonToggleGroupItem);

// --- The group -------------------------------------------------------------------------------------------------------

void ToggleGroup::Load(OnSelect onSelect, int select, FaceRef<IToggleGroupItem> handler) {
    onSelect_ = std::move(onSelect);
    select_ = kNone;
    lit_ = 0;
    items_.clear();
    // By their own flags, so that a bar can be loaded while it is hidden as a whole.
    Owner().Visit([&](Node& node) {
        // The group's own node is exempt, so a hidden bar still finds its tabs.
        if (&node != &Owner() && !node.ActiveSelf()) return false;
        if (const auto item = node.Get<ToggleGroupItem>()) items_.push_back(item);
        return true;
    });
    for (int index = 0; index < Count(); ++index)
        if (const auto item = Item(index)) item->Load(this, index, handler);
    // Comes after all tabs are loaded, because it needs their enabled state. With kNone it returns
    // at once, as select_ is already that.
    SetSelect(select);
}

void ToggleGroup::SetSelect(int index) {
    const auto enabled = [](const Ref<ToggleGroupItem>& item) { return item && item->Enable(); };
    const auto first = std::ranges::find_if(items_, enabled);
    if (index == select_ || first == items_.end()) return;
    // With three tabs an index of 7 becomes 2; if that tab is disabled, the first enabled one is
    // taken.
    index = std::clamp(index, 0, Count() - 1);
    if (!enabled(items_[index])) index = static_cast<int>(first - items_.begin());
    // The index may have become the present selection only through the two steps above, and that
    // is no change.
    if (index == select_) return;

    // Uses lit_ rather than select_, because after SetDefault select_ is kNone while a tab still
    // looks selected.
    if (const auto before = Item(lit_)) before->OnStateChange(false);
    select_ = lit_ = index;
    if (const auto item = SelectItem()) item->OnStateChange(true);
    // Told last, so a callback that asks for the selection or loads the group anew finds it
    // settled.
    TellSelection();
}

void ToggleGroup::Fresh(int select) {
    if (items_.empty()) return;
    // Without a selection, -1 is cut to 0, so Fresh() after SetDefault asks for the first tab.
    const int index = std::clamp(select < 0 ? select_ : select, 0, Count() - 1);
    if (index == select_)
        TellSelection();
    else
        SetSelect(index);
}

void ToggleGroup::SetDefault() {
    // Goes through a copy, since a handler that is asked here could load the group and change
    // items_.
    for (const auto& item : std::vector(items_))
        if (item) item->FreshEnable();
    select_ = kNone;
}

void ToggleGroup::OnPageOpen() {
    for (const auto& item : std::vector(items_))
        if (item) item->OnPageOpen();
}

Ref<ToggleGroupItem> ToggleGroup::Item(int index) const {
    return index >= 0 && index < Count() ? items_[index] : nullptr;
}

void ToggleGroup::TellSelection() const {
    // A copy, since it may load the group anew.
    if (const OnSelect tell = onSelect_) tell(select_);
}

// --- The tabs --------------------------------------------------------------------------------------------------------

void ToggleGroupItem::Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) {
    group_ = group;
    index_ = index;
    // Has to be set before the two calls below, which ask the handler whether the tab is enabled
    // and let it draw the unselected look.
    handler_ = handler;
    FreshEnable();
    OnStateChange(false);
}

void ToggleGroupItem::OnStateChange(bool flag) {
    if (handler_) handler_->OnStateChange(flag, *this);
}

void ToggleGroupItem::OnPageOpen() {
    if (handler_) handler_->OnPageOpen(*this);
}

bool ToggleGroupItem::CheckEnable() { return !handler_ || handler_->CheckEnable(*this); }

void ToggleGroupItem::FreshEnable() {
    enable_ = CheckEnable();
    Active(enable_);
}

void ToggleGroupItem::SetClick(AnyNode target) {
    Tap(target, kPlain, [this] { OnClick(); });
}

void ToggleGroupItem::OnClick() {
    // The handler is asked even when there is no group.
    if ((!handler_ || handler_->CheckClick(*this)) && group_) group_->SetSelect(index_);
}

void CheckToggleGroupItem::Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> handler) {
    // Hidden before the base loads, because the handler is asked in there and may show the lock
    // again.
    Util::SetActive(lockNode_, false);
    ToggleGroupItem::Load(group, index, handler ? handler : Ref<IToggleGroupItem>(this, *this));
    SetClick(click_ ? click_ : Owner());
}

void CheckToggleGroupItem::OnStateChange(bool flag, ToggleGroupItem& item) {
    // Works on the tab it is given, not on this one, so a tab can also serve as handler for
    // others. Other kinds of tabs are left as they are.
    const auto* tab = dynamic_cast<CheckToggleGroupItem*>(&item);
    if (!tab) return;
    Util::SetActive(tab->select_, flag);
    Util::SetActive(tab->unSelect_, !flag);
}

void CheckToggleGroupItem::Describe(Fields& fields) {
    ToggleGroupItem::Describe(fields);
    fields.Add("click", &CheckToggleGroupItem::click_)
        .Add("select", &CheckToggleGroupItem::select_)
        .Add("unSelect", &CheckToggleGroupItem::unSelect_)
        .Add("lockNode", &CheckToggleGroupItem::lockNode_);
}

void CommonToggleGroupItem::Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem>) {
    // The handler is dropped, so CheckEnable gives true unless a subclass overrides it, and no one
    // can refuse a tap.
    ToggleGroupItem::Load(group, index, {});
    SetClick(btn_);
}

void CommonToggleGroupItem::OnStateChange(bool flag) {
    Util::SetActive(normalName_, !flag);
    Util::SetActive(selectedName_, flag);
    Util::SetEnabled(Owner().Get<Graphic>(), flag);
}

void CommonToggleGroupItem::Describe(Fields& fields) {
    ToggleGroupItem::Describe(fields);
    fields.Add("btn", &CommonToggleGroupItem::btn_)
        .Add("selectedName", &CommonToggleGroupItem::selectedName_)
        .Add("normalName", &CommonToggleGroupItem::normalName_);
}

} // namespace game
