#pragma once
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"

namespace engine {

enum class PointerKind { Enter, Exit, Press, Release, Click, PotentialDrag, BeginDrag, Drag, EndDrag };

/// The events that a widget handles to be tapped. It takes the press as well as the click, since otherwise a node above
/// it would take the press and look pressed.
constexpr bool IsPartOfTap(PointerKind kind) {
    return kind == PointerKind::Press || kind == PointerKind::Release || kind == PointerKind::Click;
}

/// One finger (or the mouse) from press to release. The same record goes to all events of that press; who keeps the
/// pointer to it can still read it later. How many fingers there are is known to Touches.
struct PointerEvent {
    int pointerId = 0;
    /// Screen pixels from the bottom left; delta is the way since the last frame.
    Vec2 position, delta, pressPosition;
    /// Real seconds.
    double pressTime = 0;
    /// True from the begin of a drag until after its end, so also during the click that may follow. A finger that has
    /// strayed further than the threshold drags even if nobody takes its drags.
    bool dragging = false;
    /// A handler of PotentialDrag sets it when the drag shall begin with the first movement, however small.
    bool dragsAtOnce = false;
    /// The camera that shows the pressed thing. It is absent for a canvas that is drawn straight to the screen.
    Ref<Camera> pressCamera;
    /// The node that took the press, and the one that takes the drags.
    Ref<Node> pressed, dragged;
};
using PointerEventPtr = std::shared_ptr<PointerEvent>;

/// A component that takes pointer events. An event goes to the nearest node, from the topmost hit upwards, on which
/// some enabled component handles its kind, and to all components there that do.
///
/// A finger that comes down gives Enter, Press and PotentialDrag. Once it strayed further than the threshold of the
/// EventSystem, BeginDrag and Drag go to the node that took the potential drag, wherever the finger is; if another node
/// took the press, that one gets its Release now and no Click. At the end come Release, Click (when the finger is still
/// on what it pressed), EndDrag and Exit. Release, EndDrag and Exit reach their node even if it was hidden meanwhile.
///
/// The rest of a double or triple tap gives no Press and no Click on a page that the first tap has opened or uncovered.
///
/// Enter and Exit go to every node between the topmost hit and the root that the finger was not, or is no longer, over.
class PointerHandler {
public:
    virtual bool Handles(PointerKind kind) const = 0;
    virtual void OnPointer(PointerKind kind, const PointerEventPtr& event) = 0;

protected:
    ~PointerHandler() = default;
};

/// A component that the wheel of a mouse moves.
class WheelHandler {
public:
    /// Positive notches go towards the beginning.
    virtual void OnWheel(float notches) = 0;

protected:
    ~WheelHandler() = default;
};

/// One thing under a point of the screen.
struct Hit {
    Ref<Node> node;
    Ref<Camera> camera;
    /// Hit areas of scene objects are hit too, but do not count as UI.
    bool ui = true;
};

/// Everything under a point of the screen, topmost first; things of the scene come after the whole interface.
std::vector<Hit> RayCast(Vec2 screen);

/// Whether something of the interface lies under the primary pointer of Touches. False while there is none.
bool PointerOverUi();

/// Gives an event to the handlers on this very node, without looking further up. Tells whether there was one.
bool Deliver(Ref<Node> node, PointerKind kind, const PointerEventPtr& event);

/// Turns the nearest enabled WheelHandler, from the topmost hit at this point of the screen upwards.
void TurnWheel(Vec2 screen, float notches);

} // namespace engine
