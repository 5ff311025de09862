#pragma once
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace engine {

enum class PointerKind { Enter, Exit, Press, Release, Click, PotentialDrag, BeginDrag, Drag, EndDrag };

/// One finger (or the mouse) from press to release. The same record goes to all events of that press; who keeps the
/// pointer to it can still read it later.
struct PointerEvent {
    int pointerId = 0;
    /// Screen pixels from the bottom left.
    Vec2 position, delta, pressPosition;
    /// Real seconds.
    double pressTime = 0;
    bool dragging = false;
    Ref<Camera> pressCamera;
    Ref<Node> pressed, dragged;
};
using PointerEventPtr = std::shared_ptr<PointerEvent>;

/// A component that takes pointer events. An event goes to the nearest node, from the topmost hit upwards, on which
/// some enabled component handles its kind, and to all components there that do.
class PointerHandler {
public:
    virtual bool Handles(PointerKind kind) const = 0;
    virtual void OnPointer(PointerKind kind, const PointerEventPtr& event) = 0;

protected:
    ~PointerHandler() = default;
};

/// One thing under a point of the screen.
struct Hit {
    Ref<Node> node;
    Ref<Camera> camera;
    /// Hit areas of scene objects are hit too, but do not count as UI.
    bool ui = true;
};

/// Everything under a point of the screen, topmost first.
std::vector<Hit> RayCast(Vec2 screen);

/// Gives an event to the handlers on this very node. Tells whether there was one.
bool Deliver(Ref<Node> node, PointerKind kind, const PointerEventPtr& event);

} // namespace engine
