/*
 * Turns a drag on a tile into scrolling or into carrying a copy of it. CheckDragType picks the
 * direction, and OnBeginDrag lifts the copy for a vertical one. From then on Carries decides for
 * each event whether it moves the copy or goes to the scrolling of the base class. The scope
 * lifted_ bounds the life of the copy and is ended by OnEndDrag or by the closing page.
 */
#include "roles/widgets/CardDrag.h"

#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(CardDrag);

void CardDrag::Connect(Com_CardEntityGroup& tile, UIBase& page, DropOn dropOn, float steepness, Action missed) {
    tile_ = &tile;
    page_ = &page;
    dropOn_ = std::move(dropOn);
    steepness_ = steepness;
    missed_ = std::move(missed);
    DragScrollView::Attack(Owner(), tile_, this, this);
}

DragType CardDrag::CheckDragType(DragScrollView&, const PointerEventPtr& event) {
    // A move of (5, 3) is sideways at steepness 1, as 5 > 3, but vertical at 0.5, as 2.5 < 3. A
    // tie is vertical.
    const bool sideways = steepness_ * std::abs(event->delta.x) > std::abs(event->delta.y);
    return sideways ? DragType::HORIZONTAL : DragType::VERTICAL;
}

void CardDrag::OnBeginDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (view.GetDragType() == DragType::VERTICAL) Lift(*event);
    // Lift may have given up, for example because another tile is already lifted. Carries is then
    // false, and even a vertical drag is passed on as scrolling.
    Carries(*event) ? Follow(*event) : IDragScrollView::OnBeginDrag(view, event);
}

void CardDrag::OnDrag(DragScrollView& view, const PointerEventPtr& event) {
    Carries(*event) ? Follow(*event) : IDragScrollView::OnDrag(view, event);
}

void CardDrag::OnEndDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (!Carries(*event)) return IDragScrollView::OnEndDrag(view, event);
    const auto takes = [this](const Hit& hit) { return dropOn_(*dragItem_, *hit.node); };
    // The search stops at the first hit that belongs to a target, so one drop reaches one target
    // at most.
    if (std::ranges::none_of(RayCast(event->position), takes) && missed_) missed_();
    // Comes after the drop, because dropOn_ reads the card from the copy that this destroys.
    lifted_.End();
}

void CardDrag::Lift(const PointerEvent& finger) {
    if (!page_ || !page_->IsOpen()) return;
    // Of two cards that are dropped at once, the second would be saved in a team without the first.
    const auto isLifted = [](const Ref<CardDrag>& other) { return static_cast<bool>(other->dragItem_); };
    if (std::ranges::any_of(page_->FindChild<CardDrag>(), isLifted)) return;
    finger_ = finger.pointerId;
    dragItem_ = UIManagerEx::Instance().OnCreatUI<Com_CardEntityGroup>(page_);
    if (!dragItem_) return;
    lifted_.AtEnd([this] {
        // Emptying dragItem_ makes Carries false and lets another tile of the page be lifted.
        if (const auto copy = std::exchange(dragItem_, {})) Destroy(copy->Owner());
    });
    page_->WhileOpen().AtEnd(lifted_.Guard([this] { lifted_.End(); }));

    dragItem_->SetEnableClick(false);
    if (tile_->assistCard)
        dragItem_->FillAssistCardData(tile_->assistCard);
    else
        dragItem_->FillCardData(tile_->card);
}

void CardDrag::Follow(const PointerEvent& finger) {
    // When the conversion yields no point, the copy stays where it was.
    if (const auto point = ScreenToLocal(page_->Owner(), finger.position, finger.pressCamera))
        dragItem_->Owner().SetLocalPosition({point->x, point->y, 0});
}

} // namespace game
