#pragma once
#include <optional>

#include "engine/base/Signal.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Routine.h"
#include "framework/base/Port.h"
#include "framework/objects/AnyNode.h"

namespace game {

/// Whether the tutorial refuses all clicks at the moment. Set by the manager of the tutorial.
inline Port<bool()> tutorialStopsTouch;

/// Tells what fingers do on its node, and posts "MsgClickDown" on the bus of the scene at every press.
///
///     EventTriggerListener::Get(Img_add)->onLongPressFrequence.Set([this](auto...) { SetCount(count_ + 1); });
///
/// It takes drags only while somebody listens to them, so a row that is merely tapped lets its list scroll.
class EventTriggerListener final : public Component, public PointerHandler {
public:
    using DeleGatePointerEvent = Signal<const PointerEventPtr&>;
    /// Is also told the node of the listener, and comes after its twin without the node.
    using DelegateSceneObject = Signal<const PointerEventPtr&, Ref<Node>>;

    /// Seconds. A shorter press is a click, a longer one a long press.
    static constexpr float LONG_PRESS_JUDGE_TIMESPAN = 0.4f;

    /// Returns the listener of the node. Adds one when there is none.
    static Ref<EventTriggerListener> Get(AnyNode node);
    /// Whether the press of the event is still short enough for a click.
    static bool IsShortPress(const PointerEvent& event);

    /// While two fingers are down there is neither a press nor a click. There is no click after a drag that somebody
    /// began to follow.
    DeleGatePointerEvent onDown, onUp, onClick, onEnter, onExit;
    DelegateSceneObject onObjDown, onObjUp, onObjClick, onObjEnter, onObjExit;
    DeleGatePointerEvent onInitializePotentialDrag, onBeginDrag, onDrag, onEndDrag;
    DelegateSceneObject onObjBeginDrag, onObjDrag, onObjDragEnd;
    /// Called after a long press, unless it has become a drag by then. The end is told at every release, however short
    /// the press was.
    DeleGatePointerEvent onLongPress, onLongPressEnd;
    /// Called again and again while a long press lasts, faster and faster. The end is told only after a long press.
    DelegateSceneObject onLongPressFrequence, onLongPressFrequenceEnd;

    /// Whether a drag is under way whose begin was reported to a handler.
    bool IsDraging() const { return dragging_; }
    /// Empties onBeginDrag, onDrag and onEndDrag.
    void RemoveDragEvent();

    /// Begins the repeats of the present press anew, with the longest wait.
    void LongPressFrequnce(PointerEventPtr event, Ref<Node> node);
    /// Calls back after so many seconds of the game.
    static Routine DelayCall(float time, Action callback);

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnDisabled() override { EndHold(); }

private:
    void Raise(const DeleGatePointerEvent& plain, const DelegateSceneObject& withNode, const PointerEventPtr& event);
    void Press(const PointerEventPtr& event);
    void Release(const PointerEventPtr& event);
    void TestLongPress(const PointerEventPtr& event);
    Routine LongPressFrequnceCall(PointerEventPtr event, Ref<Node> node);
    void EndHold();
    /// False once a handler has hidden or destroyed the listener.
    bool InUse() const { return Alive() && ActiveAndEnabled(); }

    /// The time in real seconds at which the press began that was not released yet.
    std::optional<double> pressedAt_;
    /// The wait for the long press, then its repeats. There is never more than one.
    RoutineHandle hold_;
    bool held_ = false, dragging_ = false;
    int repeats_ = 0;
};

} // namespace game
