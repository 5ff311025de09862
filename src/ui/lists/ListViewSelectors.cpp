/*
 * Offers two ways to mark one selected index of a list. The first only remembers the index and has
 * the old and new items filled again, whereupon the page's fill code asks LoadSelect. The second
 * is a component on a child node of the list, and changes item sizes a little each frame through
 * SetInnerItemSize. It also registers with the list, so that the selected item gets its size back
 * after all items were reset.
 */
#include "ui/lists/ListViewSelectors.h"

#include "engine/Engine.h"

namespace game {

ENGINE_COMPONENT(ListViewScaleSingleSelector);

ListViewSingleSelector::ListViewSingleSelector(Ref<ListView> listv, int defaltSelect)
    : list_(listv), selected_(defaltSelect) {
    if (!list_) log::Error("listv == null  请检擦是否创建了listview");
}

void ListViewSingleSelector::SetSelect(int index) {
    // The new index is stored before the refills, because LoadSelect compares with it while an
    // item is being filled.
    const int before = std::exchange(selected_, index);
    for (const int changed : {before, index})
        if (list_ && list_->Has(changed)) list_->FreshItemData(changed);
}

void ListViewSingleSelector::LoadSelect(int index, IListViewSelector* selectitem) const {
    if (selectitem) selectitem->SelectItem(index == selected_);
}

void ListViewSingleSelector::LoadSelect(int index, ListViewItemBase& item) const {
    LoadSelect(index, item.Owner().Get<IListViewSelector>().Get());
}

Ref<ListViewScaleSingleSelector> ListViewScaleSingleSelector::CreateSelector(Ref<ListView> listv, float from, float to,
                                                                             float time, bool isX, int defaltSelect) {
    if (!listv) return {};
    const auto selector = Node::Create("ScaleSelector", listv->Owner())->Add<ListViewScaleSingleSelector>();
    selector->list_ = listv;
    selector->axis_ = isX ? &Vec2::x : &Vec2::y;
    selector->from_ = from;
    selector->to_ = to;
    // From 100 to 150 in 0.5 seconds gives 100 units per second. The lower bound keeps a time of 0
    // from dividing by zero, and the speed is negative when `to` is less than `from`.
    selector->speed_ = (to - from) / std::max(time, 0.001f);
    selector->SetDefaultSelect(defaltSelect);
    listv->SetCreateInnerStrategy(selector.Get());
    return selector;
}

void ListViewScaleSingleSelector::SetSelect(int index) {
    if (!Has(index) || index == growing_.index) return;
    // Only two items change at a time. If 2 is selected while 1 still shrinks, choosing 5 snaps 1
    // to from_, lets 2 shrink and 5 grow. Choosing 1 instead lets it grow from its present size.
    if (shrinking_.index != index) Resize(shrinking_.index, from_);
    shrinking_ = {.index = growing_.index};
    growing_ = {.index = index};
}

void ListViewScaleSingleSelector::SetDefaultSelect(int index) {
    if (Has(index)) growing_.index = index;
}

// The reset has already happened, so the selected item jumps to its full size instead of growing
// again.
void ListViewScaleSingleSelector::ChangeInnerData(ListView&) { Resize(growing_.index, to_); }

void ListViewScaleSingleSelector::OnFrame() {
    const float step = speed_ * Engine::Get().DeltaTime();
    Advance(growing_, step, to_);
    // SetDefaultSelect can pick the item that is still shrinking; without this check both changes
    // would pull at the same size.
    if (shrinking_.index != growing_.index) Advance(shrinking_, -step, from_);
}

void ListViewScaleSingleSelector::OnDestroyed() {
    // Another strategy may have taken the place since, and must stay.
    if (list_ && list_->CreateInnerStrategy() == this) list_->SetCreateInnerStrategy(nullptr);
}

void ListViewScaleSingleSelector::Advance(Change& change, float step, float goal) {
    if (change.done || !Has(change.index)) return;
    const float before = list_->GetInnerDataByIndex(change.index)->mItemSizeV2.*axis_;
    // The clamp makes the last step land exactly on the goal, which the comparison below relies
    // on: 146 plus a step of 8 becomes 150, not 154. The bounds are sorted because from_ may be
    // the larger one.
    const float length = std::clamp(before + step, std::min(from_, to_), std::max(from_, to_));
    Resize(change.index, length);
    change.done = length == goal;
}

void ListViewScaleSingleSelector::Resize(int index, float length) {
    if (!Has(index)) return;
    Vec2 size = list_->GetInnerDataByIndex(index)->mItemSizeV2;
    size.*axis_ = length;
    list_->SetInnerItemSize(index, size);
}

} // namespace game
