/*
 * Lets a marker take clicks while the control beneath it still gets the press, the release and the
 * exit. A press first looks for a Target by ray cast and is then delivered; release and exit go to
 * the same node, because Target is kept.
 */
#include "framework/input/PassEventTriggerListener.h"

#include <ranges>

#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(PassEventTriggerListener);

Ref<PassEventTriggerListener> PassEventTriggerListener::Get(AnyNode node) {
    return Util::GetComponent<PassEventTriggerListener>(node);
}

void PassEventTriggerListener::OnPointer(PointerKind kind, const PointerEventPtr& event) {
    switch (kind) {
        case PointerKind::Press:
            InitTarget(event->position);
            [[fallthrough]];
        case PointerKind::Release:
        case PointerKind::Exit:
            Deliver(Target, kind, event);
            break;
        case PointerKind::Click:
            // A press that became a drag is no click, even with ignoreLongPress.
            if (!event->dragging && (ignoreLongPress || EventTriggerListener::IsShortPress(*event))) onClick(event);
            break;
        default:
            break;
    }
}

void PassEventTriggerListener::Describe(Fields& fields) {
    using Self = PassEventTriggerListener;
    Component::Describe(fields);
    fields.Add<Self>("pass", &Self::pass)
        .Add<Self>("passedObj", &Self::PassedObj)
        .Add<Self>("ignoreLongPress", &Self::ignoreLongPress);
}

void PassEventTriggerListener::InitTarget(Vec2 screen) {
    if (!pass || Target) return;
    const auto hits = RayCast(screen);
    for (const Hit& hit : hits | std::views::drop(1)) {
        // The marker may be hit below a picture of its own, and would then hand the press to itself without end.
        if (hit.node.Get() == &Owner() || std::ranges::count(PassedObj, hit.node) > 0) continue;
        // Nodes without that listener are passed over and don't block the search, so the target
        // may lie several layers down.
        if (!hit.node->Get<EventTriggerListener>()) continue;
        Target = hit.node;
        return;
    }
}

} // namespace game
