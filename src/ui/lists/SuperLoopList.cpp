/*
 * Turns the recycling list into a carousel that comes to rest on an item. Each scroll passes
 * through OnScrolled, which updates the state, binds the views and lets ChooseFront pick the item
 * nearest to the reference line. Once the state is STOP and no finger drags, OnFrame calls Glide,
 * which moves the content a step per frame. When less than one unit is left, the state becomes END
 * and the source learns of the selection.
 */
#include "ui/lists/SuperLoopList.h"

#include "framework/objects/Util.h"
#include "ui/lists/DragScrollView.h"

namespace game {

ENGINE_COMPONENT(SuperLoopList);

using enum SuperLoopList::ScrollRectMoveState;

void SuperLoopListItem::Init(FaceRef<ILoopList> loopList, SuperLoopList& superLoopList) {
    LoopListItem::Init(loopList, {});
    carousel_ = superLoopList;
    const auto scroll = superLoopList.GetScrollView();
    if (scroll && !scroll->Horizontal()) HangOnSide(1);
}

void SuperLoopListItem::Selet() {
    if (carousel_ && Index() >= 0) carousel_->LocateItem(Index());
}

void SuperLoopList::LocateItem(int index) {
    PlaceByBlocks(index);
    state_ = NONE;
    located_.reset();
    // NONE turns into STOP in this call, so the next frames glide to the exact place. The empty
    // position isn't read, because the test for NONE comes before HasSlowedDown.
    OnScrolled({});
}

void SuperLoopList::LocateShowItem(int index) {
    // Without a view there is no rectangle to glide to, and in other states a drag or glide is
    // still under way.
    if (state_ != END || !ItemAt(index)) return;
    located_ = index;
    state_ = STOP;
}

void SuperLoopList::OnBeginDrag(const PointerEventPtr&) {
    dragged_ = true;
    state_ = MOVING;
    located_.reset();
}

void SuperLoopList::OnEndDrag(const PointerEventPtr&) { dragged_ = false; }

void SuperLoopList::OnPointerUp(const PointerEventPtr&) {
    // Letting go in a drag must leave the list free to coast. A tap on a list that already coasts
    // stops it.
    if (dragged_ || state_ != MOVING) return;
    state_ = STOP;
    if (const auto scroll = GetScrollView()) scroll->Stop();
}

void SuperLoopList::OnFrame() {
    const auto scroll = GetScrollView();
    if (dragged_ || !scroll) return;
    // A finger that rested before it let go leaves no movement that could slow down.
    if (state_ == MOVING && scroll->Velocity() == Vec2{}) state_ = STOP;
    if (state_ == STOP) Glide();
}

void SuperLoopList::Describe(Fields& fields) {
    ScrolledList::Describe(fields);
    fields.Add<SuperLoopList>("keepCenter", &SuperLoopList::keepCenter)
        .Add<SuperLoopList>("fixSpeed", &SuperLoopList::fixSpeed)
        .Add<SuperLoopList>("locateFixSpeed", &SuperLoopList::locateFixSpeed);
}

void SuperLoopList::OnScrolled(Vec2 position) {
    if (state_ == NONE || (state_ == MOVING && HasSlowedDown(position)))
        state_ = STOP;
    else if (state_ == END && dragged_)
        state_ = MOVING;
    // ChooseFront reads the views that Bind has just assigned, so the order matters.
    Bind();
    ChooseFront();
}

void SuperLoopList::OnConnected(DragScrollView& viewport) { viewport.SetSuperLoopList(this); }

// With a window of 500 and items of 100 the margin is 200, so at offset 0 the middle of the first
// item lies at 250, the middle of the window.
float SuperLoopList::Margin() const { return ((keepCenter ? WindowLength() : 0) - BaseSize().*Along()) / 2; }

void SuperLoopList::OnLaidOut(float length) {
    Util::SetEnabled(GetScrollView(), length > WindowLength());
    ScrolledList::OnLaidOut(length);
}

Ref<RecycledItem> SuperLoopList::MakeItem() {
    const auto loaded = Source() ? Source()->LoadItem() : nullptr;
    if (!loaded) return {};
    auto* const item = dynamic_cast<SuperLoopListItem*>(loaded.Get());
    if (!item) {
        log::Error("the carousel {} can't show a {}", Owner().Name(), loaded->Type().Name());
        // The source made this view, so it gets it back when the carousel can't use it.
        Source()->ReleaseItem(*loaded);
        return {};
    }
    Util::SetParent(item, this);
    item->Init(Source(), *this);
    return item;
}

bool SuperLoopList::HasSlowedDown(Vec2 position) {
    const Vec2 before = std::exchange(position_, position);
    // Scales the change of position by the offset: at 600, a change of 0.001 gives 0.6 and counts
    // as slow, one of 0.01 gives 6 and doesn't.
    return Offset() * std::abs((position - before).*Along()) < 1;
}

void SuperLoopList::ChooseFront() {
    front_.reset();
    // Below any real factor, so the first item is always taken as the front for a start.
    float factorBefore = -1;
    bool nearing = true;
    for (const auto& entry : std::map(Shown())) {
        const auto item = ShownItem(entry.first);
        if (!item) continue;
        const float distance = std::abs(OffsetOf(*item->ItemRect()) - Offset());
        // 1 on the reference line, 0 from two item lengths away: items of 100 at a distance of 50
        // get 1 - 50 / 200 = 0.75.
        const float factor = 1 - std::min(1.f, distance / (2 * BaseSize().*Along()));
        if (factor < factorBefore) nearing = false;
        // In index order the factors rise up to the front item and then fall. While they rise,
        // each item goes on top of the one before; afterwards each goes to the bottom. With 0.5,
        // 0.9, 0.7 the second ends as front and on top.
        if (factor > factorBefore || (factor == factorBefore && nearing)) {
            item->Owner().SetLastSibling();
            front_ = entry.first;
        } else {
            item->Owner().SetFirstSibling();
        }
        factorBefore = factor;
        Source()->OnFactorSet(*item, factor);
    }
    if (const auto front = ShownItem(front_)) Source()->OnPreSelectItem(front->Index(), *front);
}

void SuperLoopList::Glide() {
    const auto located = ShownItem(located_), front = ShownItem(front_);
    if (!front) return;
    // Beyond its ends the scroll view would pull against it for ever.
    const float goal = std::clamp(OffsetOf(*(located ? located : front)->ItemRect()), 0.f, MaxOffset());
    if (const float way = goal - Offset(); std::abs(way) >= 1) {
        // The last step is cut to what is left, so that it doesn't overshoot: 5 units at a speed
        // of 2 go 2, 2, 1.
        const float step = std::min(std::abs(way), located ? locateFixSpeed : fixSpeed);
        return Owner().SetAnchoredPosition(PlaceFor(Offset() + std::copysign(step, way)));
    }
    // Set before the source is told, so that it can call LocateShowItem from there, which works
    // only in END.
    state_ = END;
    located_.reset();
    GetScrollView()->Stop();
    Source()->OnSelectItem(front->Index(), *front);
}

float SuperLoopList::OffsetOf(const LoopListItemRect& rect) const {
    const float start = IsHorizontal() ? rect.Position().x : -(rect.Position().y + rect.Size().y);
    // An item of 100 that starts at 300 in a window of 500 needs the offset 300 - 200 = 100, which
    // puts both middles at 350.
    return keepCenter ? start + (rect.Size().*Along() - WindowLength()) / 2 : start - WindowLength();
}

Ref<LoopListItem> SuperLoopList::ShownItem(std::optional<int> index) const {
    // The cast holds because MakeItem turns away all other types. Null without a source also lets
    // callers use Source() once they have an item.
    return index && Source() ? static_cast<LoopListItem*>(ItemAt(*index).Get()) : nullptr;
}

} // namespace game
