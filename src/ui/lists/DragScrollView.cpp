/*
 * Routes the pointer events of an element to a handler, and by default from there to the scroll
 * view around it and to an optional carousel. Attack wires the listener's slots to the component;
 * each event then looks up the handler, which is the component itself unless a page gave its own.
 * The direction of a drag is settled once, at its beginning.
 */
#include "ui/lists/DragScrollView.h"

#include "framework/input/EventTriggerListener.h"
#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(DragScrollView);

void IDragScrollView::OnInitializePotentialDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (const auto scroll = view.GetScrollView()) scroll->PotentialDrag(event);
}

void IDragScrollView::OnBeginDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (const auto scroll = view.GetScrollView()) scroll->BeginDrag(event);
    if (const auto carousel = view.GetDragFollower()) carousel->OnBeginDrag(event);
}

void IDragScrollView::OnDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (const auto scroll = view.GetScrollView()) scroll->Drag(event);
}

void IDragScrollView::OnEndDrag(DragScrollView& view, const PointerEventPtr& event) {
    if (const auto scroll = view.GetScrollView()) scroll->EndDrag(event);
    if (const auto carousel = view.GetDragFollower()) carousel->OnEndDrag(event);
}

void IDragScrollView::OnExit(DragScrollView& view, const PointerEventPtr& event) {
    IDragScrollView::OnEndDrag(view, event); // not the override: a page's own gesture goes on beyond the element
}

void IDragScrollView::OnUp(DragScrollView& view, const PointerEventPtr& event) {
    if (const auto carousel = view.GetDragFollower()) carousel->OnPointerUp(event);
}

DragType IDragType::CheckDragType(DragScrollView&, const PointerEventPtr& event) {
    // Only the amounts count, not the signs: a movement of (3, -5) is vertical, because 5 is more
    // than 3.
    return std::abs(event->delta.x) > std::abs(event->delta.y) ? DragType::HORIZONTAL : DragType::VERTICAL;
}

Ref<DragScrollView> DragScrollView::Attack(AnyNode element, Ref<UIBase> ui, FaceRef<IDragScrollView> dragScroll,
                                           FaceRef<IDragType> dragType) {
    const auto view = Util::GetComponent<DragScrollView>(element);
    // An empty result means that the element has no such component, and its listener is left as it
    // was.
    if (!view) return {};
    view->ui_ = ui;
    view->handler_ = dragScroll;
    view->classifier_ = dragType;

    const auto route = [view](void (IDragScrollView::*operation)(DragScrollView&, const PointerEventPtr&)) {
        return [=](const PointerEventPtr& event) {
            // The handler is asked for at each event, so the component steps in whenever handler_
            // is empty. Calling through the member pointer still reaches an override.
            if (view) (view->Handler().*operation)(*view, event);
        };
    };
    const auto listener = EventTriggerListener::Get(element);
    listener->onInitializePotentialDrag.Set(route(&IDragScrollView::OnInitializePotentialDrag));
    listener->onBeginDrag.Set([view, begin = route(&IDragScrollView::OnBeginDrag)](const PointerEventPtr& event) {
        // Stored before the handler hears of the drag, so that its OnBeginDrag can already read
        // GetDragType.
        if (view) view->dragType_ = view->Classifier().CheckDragType(*view, event);
        begin(event);
    });
    listener->onDrag.Set(route(&IDragScrollView::OnDrag));
    listener->onEndDrag.Set(route(&IDragScrollView::OnEndDrag));
    listener->onExit.Set(route(&IDragScrollView::OnExit));
    listener->onUp.Set(route(&IDragScrollView::OnUp));
    return view;
}

Ref<ScrollView> DragScrollView::GetScrollView() {
    // Kept after the first search, so the moves of a drag don't climb the parents again.
    if (!scrollView_) scrollView_ = Owner().GetInParents<ScrollView>();
    return scrollView_;
}

} // namespace game
