/*
 * Follows the first touch of each frame and hands its steps to the callbacks, unless the tutorial
 * stops it.
 */
#include "ui/widgets/Com_Drag.h"

#include "engine/input/Touches.h"

namespace game {

ENGINE_COMPONENT(Com_Drag);

void Com_Drag::HandleMobile() {
    const auto& touches = Touches::Get().All();
    if (touches.empty()) {
        press_ = false;
        return;
    }
    const Touch touch = touches.front();
    if (touch.phase == TouchPhase::Began) {
        // Asked only when the finger comes down, so a refused one stays refused until the next
        // press.
        press_ = CheckEnable();
        previous_ = touch.position;
    }
    if (press_ && (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved)) FreshDrag(touch.position);
}

void Com_Drag::FreshDrag(Vec2 position) {
    // Stored before the callbacks run, so the next step starts from here.
    const Vec2 previous = std::exchange(previous_, position);
    if (OnFreshDragAction) OnFreshDragAction(position, previous);
    if (OnDragAction) OnDragAction(position - previous);
}

void Com_Drag::OnFrame() {
    if (!tutorialStopsSceneTouch()) HandleMobile();
}

} // namespace game
