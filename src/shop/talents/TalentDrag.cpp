/*
 * Dragging moves the node by the pointer's world position plus the offset taken when the drag
 * began, so the node does not jump to the finger.
 */
#include "shop/talents/TalentDrag.h"

#include "engine/draw/Camera.h"
#include "framework/input/EventTriggerListener.h"

namespace game {

ENGINE_COMPONENT(TalentDrag);

void TalentDrag::OnWake() {
    const auto follow = [this](const PointerEventPtr& event, auto...) {
        Owner().SetPosition(PointerInWorld(*event) + offset_);
        // Reads the height back in local space, because the line above set a world position. This
        // also discards any sideways movement.
        PlaceAt(Owner().LocalPosition().y);
    };
    const auto listener = EventTriggerListener::Get(Ref<Node>(&Owner()));
    listener->onBeginDrag.Set(
        [this](const PointerEventPtr& event, auto...) { offset_ = Owner().Position() - PointerInWorld(*event); });
    listener->onDrag.Set(follow);
    listener->onEndDrag.Set(follow);
}

Vec3 TalentDrag::PointerInWorld(const PointerEvent& event) const {
    const Vec3 screen{event.position.x, event.position.y, 0};
    return event.pressCamera ? event.pressCamera->ScreenToWorld(screen) : screen;
}

void TalentDrag::PlaceAt(float y) {
    constexpr float kTrackX = -162, kReach = 925;
    // A local height of 1000 ends at 925, and -1000 at -925.
    Owner().SetLocalPosition({kTrackX, std::clamp(y, -kReach, kReach), 0});
}

} // namespace game
