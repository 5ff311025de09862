/*
 * Keeps a list of ids, the selected one and the row widgets in step, on top of either a LoopList
 * or a ListView. ShowIds stores the ids and sets the count, whereupon the list widget asks for
 * rows and has them filled by index. MakeRow and Fill are the shared path for this: the first
 * creates and prepares a row, the second binds it and marks the selection. Rows are reused for
 * other indices, so the code asks for a row's present index when it needs it.
 */
#include "ui/kit/RowList.h"

#include "ui/lists/ListViewSelectors.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(ListArea);

void ListArea::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<ListArea>("margins", &ListArea::margins).Add<ListArea>("bar", &ListArea::bar);
}

Rows::Rows(UIBase& page, const ComponentType& row, RowShape shape) : page_(page), rowType_(row), shape_(shape) {}

void Rows::Refill() {
    // Goes over a copy, because a bind function might lead to new rows and so change rows_. A row
    // counts only if the list shows it at the index that it claims, which leaves out spare ones.
    for (const auto& row : std::vector(rows_))
        if (row && ShownRow(ShownIndex(*row)) == row) Fill(*row, ShownIndex(*row));
}

void Rows::Refill(int index) {
    if (const auto row = ShownRow(index)) Fill(*row, index);
}

void Rows::ScrollTo(int index) {
    if (Has(index)) Locate(index);
}

void Rows::Select(std::optional<Id> id) {
    // Changed before the refills, since Fill reads the selection to mark each row. Only the old
    // and the new row are filled again, and an id that isn't in the list is skipped.
    const auto before = std::exchange(selected_, id);
    if (before == id) return;
    for (const auto index : {IndexOf(before), IndexOf(id)})
        if (index) Refill(*index);
}

void Rows::ShowIds(std::vector<Id> ids, Scroll scroll) {
    // The ids have to be in place before SetCount, which can fill rows from them.
    ids_ = std::move(ids);
    // A selected id that the new list lacks is forgotten, so it isn't selected again if it returns
    // later.
    if (!SelectedIndex()) selected_.reset();
    SetCount(Count(), scroll == Scroll::ToStart);
    if (scroll == Scroll::ToEnd) ScrollTo(Count() - 1);
}

Ref<UIBase> Rows::MakeRow() {
    const auto row = UIManagerEx::Instance().OnCreatUI(rowType_.Name());
    if (!row) return {};
    rows_.push_back(row);
    // Runs once for each row, when it is made, and not at each fill; what depends on the index
    // belongs in bind_.
    for (const auto& prepare : preparations_) prepare(*row);
    return row;
}

void Rows::Fill(UIBase& row, int index) {
    if (!Has(index)) return;
    if (bind_) bind_(row, index);
    // Comes after the binding, so that the mark of the selection has the last word on the row's
    // look.
    if (auto* const selectable = dynamic_cast<IListViewSelector*>(&row)) selectable->SelectItem(IsSelected(index));
}

void Rows::ForEachRow(std::function<void(UIBase&)> prepare) {
    // Treats the rows that exist already; the stored copy serves those that MakeRow creates later.
    for (const auto& row : rows_)
        if (row) prepare(*row);
    preparations_.push_back(std::move(prepare));
}

Action Rows::WithIndex(UIBase& row, std::function<void(int)> action) {
    return [this, tapped = Ref(row), action = std::move(action)] {
        // Looked up at the tap and not when the action is made, as the row may show another index
        // by then.
        if (const int index = ShownIndex(*tapped); Has(index)) action(index);
    };
}

std::optional<Rows::Id> Rows::IdAt(int index) const {
    if (!Has(index)) return {};
    return ids_[static_cast<size_t>(index)];
}

std::optional<int> Rows::IndexOf(std::optional<Id> id) const {
    // No id and an id that isn't found both end up at ids_.end(), and so give no index.
    const auto found = id ? std::ranges::find(ids_, *id) : ids_.end();
    if (found == ids_.end()) return {};
    return static_cast<int>(found - ids_.begin());
}

// --- In a LoopList ---------------------------------------------------------------------------------------------------

void RowsIn<LoopList>::SetCount(int count, bool toStart) {
    list_->Count = Shape().perLine;
    if (const auto scroll = list_->GetScrollView()) {
        scroll->SetHorizontal(Shape().horizontal);
        scroll->SetVertical(!Shape().horizontal);
        // There is one gap fewer than there are cells, so one gap is added to the width. A width
        // of 640, a gap of 10 and cells of 120 give 650 / 130 = 5 per line.
        const float gap = list_->Space.x;
        if (Shape().perLine == RowShape::kAsFit)
            list_->Count = static_cast<int>((scroll->Owner().Width() + gap) / (Shape().cell.x + gap));
    }
    list_->Init({this, Page()});
    list_->Refresh(count, toStart ? 0 : -1);
}

// --- In a ListView ---------------------------------------------------------------------------------------------------

Ref<ListView> RowsIn<ListView>::Widget() {
    // Made at the first need and kept from then on. Without an area there is no list, and the
    // callers have to cope with null.
    if (list_ || !area_) return list_;
    const bool horizontal = Shape().horizontal;
    list_ = ListView::CreateList({
        .mMakeFunc = [this]() -> Ref<Node> { return AnyNode(MakeRow()); },
        .mListViewSize = area_->Owner().Size(),
        .mItemSize = Shape().cell,
        .mDirection = horizontal ? ListView::Direction::Horizontal : ListView::Direction::Vertical,
        .mRepeatnum = Shape().perLine,
        .mFreshdataFunc = [this](ListViewItemBase& item, int index) { Fill(*item.Owner().Get<UIBase>(), index); },
        .mParent = area_,
        .mCornerOffset = area_->margins,
    });
    if (!list_) return {};
    list_->Owner().FillParent(); // so it follows the area when that changes its size
    const auto scroll = list_->GetScrollView();
    horizontal ? scroll->SetHorizontalBar(area_->bar) : scroll->SetVerticalBar(area_->bar);
    return list_;
}

Ref<UIBase> RowsIn<ListView>::ShownRow(int index) {
    // Null for an index that the list lacks or before the list is made, so Refill passes over it.
    const auto item = list_ && list_->Has(index) ? list_->GetItemByIndex(index) : nullptr;
    return item ? item->Owner().Get<UIBase>() : nullptr;
}

void RowsIn<ListView>::SetCount(int count, bool toStart) {
    if (!Widget()) return;
    list_->ChangeTotalNum(count, toStart);
    list_->FreshNow();
}

void RowsIn<ListView>::Locate(int index) {
    if (!list_) return;
    // Stopped first, so that a running scroll doesn't carry the list away from the item.
    list_->GetScrollView()->Stop();
    list_->ShowItem(index, true);
}

int RowsIn<ListView>::ShownIndex(UIBase& row) {
    const auto item = row.Owner().Get<ListViewItemBase>();
    // A row that isn't an item of the list gets -1.
    return item ? item->Index() : -1;
}

} // namespace game
