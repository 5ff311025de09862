/*
 * Routes the pointer events of a node to scroll views, either to the one a DragForwarder names,
 * along with its follower, or to a list and the list around it. Both functions set handlers on the
 * node's EventTriggerListener and do nothing without one. The handlers keep Refs and test them at
 * each event, since the targets may be gone by then.
 */
#include "framework/input/DragRouting.h"

#include "framework/input/EventTriggerListener.h"

namespace game::Util {
namespace {

/// The favoured direction counts double.
DragType DirectionOf(Vec2 move, DragType favoured) {
    // With HORIZONTAL favoured, a move of (3, -5) compares 6 with 5 and counts as horizontal. A
    // tie, as with (3, 6), goes to VERTICAL.
    const float across = std::abs(move.x) * (favoured == DragType::HORIZONTAL ? 2 : 1);
    const float along = std::abs(move.y) * (favoured == DragType::VERTICAL ? 2 : 1);
    return across > along ? DragType::HORIZONTAL : DragType::VERTICAL;
}

} // namespace

void SetDragScrollViewListener(Ref<DragForwarder> view) {
    const auto listener = EventTriggerListener::Get(view);
    if (!listener) return;
    using ToScrollView = void (ScrollView::*)(const PointerEventPtr&);
    using ToFollower = void (DragFollower::*)(const PointerEventPtr&);
    // Builds one handler from two member functions; a null one means that this target isn't told.
    // Scroll view and follower are asked for at each event, so a later change of them takes
    // effect.
    const auto route = [view](ToScrollView scroll, ToFollower follow) {
        return [=](const PointerEventPtr& event) {
            if (!view) return;
            if (const auto scrollView = view->GetScrollView(); scrollView && scroll) (*scrollView.*scroll)(event);
            if (const auto follower = view->GetDragFollower(); follower && follow) (*follower.*follow)(event);
        };
    };
    listener->onBeginDrag.Set(route(&ScrollView::BeginDrag, &DragFollower::OnBeginDrag));
    listener->onDrag.Set(route(&ScrollView::Drag, nullptr));
    listener->onEndDrag.Set(route(&ScrollView::EndDrag, &DragFollower::OnEndDrag));
    // Leaving the node ends the drag just as letting go does, so both calls can come for one drag.
    listener->onExit.Set(route(&ScrollView::EndDrag, &DragFollower::OnEndDrag));
    listener->onUp.Set(route(nullptr, &DragFollower::OnPointerUp));
}

void SetDragListViewListener(AnyNode element, Ref<ScrollView> scrollRect, Ref<ScrollView> parentScrollRect,
                             DragType dragType) {
    const auto listener = EventTriggerListener::Get(element);
    if (!listener) return;
    // Both views begin and end each drag, because either may have to take over in the middle of
    // it.
    listener->onBeginDrag.Set([=](const PointerEventPtr& event) {
        if (parentScrollRect) parentScrollRect->BeginDrag(event);
        if (scrollRect) scrollRect->BeginDrag(event);
    });
    listener->onDrag.Set([=](const PointerEventPtr& event) {
        // Decided anew for each event by its own delta: moves along dragType go to the parent,
        // others to the inner view. Without a parent the inner view gets them all.
        const bool outer = parentScrollRect && DirectionOf(event->delta, dragType) == dragType;
        if (const auto moved = outer ? parentScrollRect : scrollRect) moved->Drag(event);
    });
    listener->onEndDrag.Set([=](const PointerEventPtr& event) {
        if (parentScrollRect) parentScrollRect->EndDrag(event);
        if (scrollRect) scrollRect->EndDrag(event);
    });
}

} // namespace game::Util
