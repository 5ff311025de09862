/*
 * Ties a recycling list to the scroll view above it and to an ILoopList that supplies sizes, views
 * and data. Init stores the source and connects to the scroll view, whose movements then lead to
 * Bind. ScrolledList passes the size questions on to the source, and can shrink the window to the
 * content. LoopList adds jumping to an item, switches the scroll view off when everything fits,
 * and lays out again when the window's length changes.
 */
#include "ui/lists/LoopList.h"

#include "engine/ui/ScrollBar.h"
#include "framework/objects/Util.h"
#include "ui/lists/DragScrollView.h"

namespace game {

ENGINE_COMPONENT(LoopList);

void LoopListItem::Init(FaceRef<ILoopList> iLoopList, Ref<LoopList> loopList) {
    source_ = iLoopList;
    list_ = loopList;
    HangOnSide(0);
}

void LoopListItem::LoadData() {
    if (source_) source_->LoadItemData(*this);
}

// --- In a scroll view ------------------------------------------------------------------------------------------------

void ScrolledList::Init(FaceRef<ILoopList> loopList) {
    source_ = loopList;
    Connect(); // a list on a hidden tab has not woken yet
}

void ScrolledList::Release() {
    // The source is forgotten last, since GiveBack needs it to hand views back.
    RecyclingList::Release();
    source_ = {};
}

Ref<ScrollView> ScrolledList::GetScrollView() const {
    if (!scroll_) scroll_ = Owner().GetInParents<ScrollView>();
    return scroll_;
}

void ScrolledList::Describe(Fields& fields) {
    RecyclingList::Describe(fields);
    fields.Add<ScrolledList>("fitScrollRectSize", &ScrolledList::fitScrollRectSize);
}

bool ScrolledList::IsHorizontal() const {
    const auto scroll = GetScrollView();
    return scroll && scroll->Horizontal();
}

void ScrolledList::OnLaidOut(float length) {
    const auto window = Window();
    if (!fitScrollRectSize || !window) return;
    Vec2 size = window->Size();
    size.*Along() = std::min(size.*Along(), length);
    window->SetSize(size);
}

void ScrolledList::Connect() {
    const auto scroll = GetScrollView();
    // connected_ is set only once a scroll view was found, so a failed attempt from Init can be
    // repeated by OnWake. After that, further calls add no second listener.
    if (!scroll || std::exchange(connected_, true)) return;
    scroll->changed.Add(Ref(this), [this](Vec2 position) { OnScrolled(position); });
    HangContent(0);
    if (const auto viewport = Util::GetComponent<DragScrollView>(Owner().Parent())) {
        Util::SetDragScrollViewListener(viewport);
        OnConnected(*viewport);
    }
}

Ref<Node> ScrolledList::Window() const { return AnyNode(GetScrollView()); }

std::optional<Vec2> ScrolledList::AskBaseSize() {
    if (!source_) return {};
    return source_->GetItemBaseSize();
}

std::vector<Vec2> ScrolledList::AskSizes(int count) {
    // An empty result means that no item has a size of its own. Otherwise the source is asked once
    // for each index, which costs time in a long list.
    if (!source_ || source_->AllHaveBaseSize()) return {};
    ILoopList& source = *source_;
    std::vector<Vec2> sizes;
    sizes.reserve(static_cast<size_t>(count));
    for (int index = 0; index < count; ++index) sizes.push_back(source.GetItemSizeByIndex(index));
    return sizes;
}

void ScrolledList::GiveBack(RecycledItem& item) {
    if (source_) source_->ReleaseItem(static_cast<LoopListItem&>(item));
}

// --- LoopList --------------------------------------------------------------------------------------------------------

void LoopList::LocateItem(int index) {
    // Stops the scroll view first, so that leftover motion doesn't carry the content away from its
    // new place.
    if (const auto scroll = GetScrollView()) scroll->Stop();
    Owner().SetAnchoredPosition(GetIndexOffset(index));
    Bind();
}

Vec2 LoopList::GetIndexOffset(int index) const {
    const auto scroll = GetScrollView();
    const bool moves = scroll && (scroll->Horizontal() || scroll->Vertical());
    // The start of the line is capped at the furthest offset. With ten lines of 100 in a window of
    // 300, index 9 starts at 900 but gives 700, which leaves no gap after the last line.
    if (index >= 0) return moves ? PlaceFor(std::min(LineStart(LineOf(index)), MaxOffset())) : Vec2{};
    Vec2 place = Owner().AnchoredPosition();
    // Also when it fits exactly: the scroll view is off then, and would never bring it back.
    if (moves && MaxOffset() == 0) place.*Along() = 0;
    return place;
}

void LoopList::EnableScroll(bool enable) {
    const auto scroll = GetScrollView();
    // needScroll_ has the last word, so a caller can't switch on a list that has nothing to
    // scroll. When the state is already right, the return below leaves a running scroll alone.
    const bool on = enable && needScroll_;
    if (!scroll || scroll->Enabled() == on) return;
    scroll->Stop();
    scroll->SetEnabled(on);
}

void LoopList::Release() {
    ScrolledList::Release();
    Owner().SetAnchoredPosition({});
}

void LoopList::OnLateFrame() {
    if (laidOutFor_ == WindowLength() || !Source()) return;
    RefreshItem();
    // A larger window lowers the furthest offset, so the old one is clamped: content of 1000 at
    // offset 700 moves to 500 when the window grows from 300 to 500.
    Owner().SetAnchoredPosition(PlaceFor(std::clamp(Offset(), 0.f, MaxOffset())));
    Bind();
}

void LoopList::Describe(Fields& fields) {
    ScrolledList::Describe(fields);
    fields.Add<LoopList>("noEnoughScroll", &LoopList::noEnoughScroll);
}

void LoopList::OnLaidOut(float length) {
    const bool overflows = length > WindowLength();
    ScrolledList::OnLaidOut(length);
    if (const auto scroll = GetScrollView(); scroll && !overflows)
        if (const auto bar = IsHorizontal() ? scroll->HorizontalBar() : scroll->VerticalBar()) bar->SetSize(1);
    // Has to be set before EnableScroll, which reads it.
    needScroll_ = overflows || noEnoughScroll;
    // Read after the window was fitted. If that shrank it from 600 to 450, a stored 600 would make
    // OnLateFrame lay everything out once more.
    laidOutFor_ = WindowLength();
    EnableScroll(true);
}

Ref<RecycledItem> LoopList::MakeItem() {
    const auto item = Source() ? Source()->LoadItem() : nullptr;
    // Without a source, or when it supplies no view, the caller gets an empty reference.
    if (!item) return {};
    Util::SetParent(item, this);
    item->Init(Source(), this);
    return item;
}

} // namespace game
