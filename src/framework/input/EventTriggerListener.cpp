/*
 * Turns the pointer events of a node into signals and tells clicks, long presses and drags apart.
 * OnPointer sorts the events by kind and hands them on, mainly through Raise. A press also starts
 * a wait in real time, held in hold_, which TestLongPress may replace with quickening repeats; a
 * release or a disabling stops whatever hold_ runs. Handlers may hide or destroy the listener, so
 * Alive or InUse is asked again before the owner is used or a routine is started.
 */
#include "framework/input/EventTriggerListener.h"

#include "engine/input/Touches.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(EventTriggerListener);

namespace {

bool IsRecent(double realTime) {
    return Engine::Get().RealTime() - realTime <= EventTriggerListener::LONG_PRESS_JUDGE_TIMESPAN;
}

/// 0.45 seconds before the first repeat, down to 0.05 before the ninth and all later ones.
float WaitBeforeRepeat(int number) { return 0.5f - 0.05f * static_cast<float>(std::min(number, 9)); }

/// A press is as long as the player makes it, whatever the speed of the game. So no press is both a click and a long
/// one.
Routine AfterRealSeconds(double seconds, Action action) {
    const double end = Engine::Get().RealTime() + seconds;
    while (Engine::Get().RealTime() < end) co_await NextFrame();
    action();
}

} // namespace

Ref<EventTriggerListener> EventTriggerListener::Get(AnyNode node) {
    return Util::GetComponent<EventTriggerListener>(node);
}

bool EventTriggerListener::IsShortPress(const PointerEvent& event) {
    // A finger that has left by the next frame has only tapped, however long that frame took.
    const auto& engine = Engine::Get();
    // With a press at 10.0 and a frame of 0.7 seconds after it, a finger that leaves at 10.7 is
    // past the 0.4 but within the frame, so the press still counts as short.
    const double lastFrame = engine.UnscaledDeltaTime() + kTimeRounding;
    return IsRecent(event.pressTime) || engine.RealTime() - event.pressTime <= lastFrame;
}

// Leaves the onObj handlers and onInitializePotentialDrag alone. Clearing dragging_ means that it
// no longer holds back a click.
void EventTriggerListener::RemoveDragEvent() {
    onBeginDrag.Clear();
    onDrag.Clear();
    onEndDrag.Clear();
    dragging_ = false;
}

void EventTriggerListener::LongPressFrequnce(PointerEventPtr event, Ref<Node> node) {
    hold_.Stop();
    repeats_ = 0;
    hold_ = StartRoutine(LongPressFrequnceCall(std::move(event), node));
}

Routine EventTriggerListener::DelayCall(float time, Action callback) {
    co_await Seconds(time);
    if (callback) callback();
}

bool EventTriggerListener::Handles(PointerKind kind) const {
    if (IsPartOfTap(kind) || kind == PointerKind::Enter || kind == PointerKind::Exit) return true;
    // One handler for any stage of a drag is enough to take all the stages.
    return !(onInitializePotentialDrag.Empty() && onBeginDrag.Empty() && onDrag.Empty() && onEndDrag.Empty() &&
             onObjBeginDrag.Empty() && onObjDrag.Empty() && onObjDragEnd.Empty());
}

void EventTriggerListener::OnPointer(PointerKind kind, const PointerEventPtr& event) {
    // Runs after the handlers, so one that calls RemoveDragEvent leaves no drag noted, unless
    // onObjBeginDrag has a handler. Moves note it too, since leaving the node clears it.
    const auto noteDrag = [this] { dragging_ |= !onBeginDrag.Empty() || !onObjBeginDrag.Empty(); };
    switch (kind) {
        case PointerKind::Enter:
            return Raise(onEnter, onObjEnter, event);
        case PointerKind::Exit:
            dragging_ = false;
            return Raise(onExit, onObjExit, event);
        case PointerKind::Press:
            return Press(event);
        case PointerKind::Release:
            return Release(event);
        case PointerKind::Click:
            // EndDrag clears dragging_, so a click is held back by a drag only if it comes before
            // that event.
            if (tutorialStopsTouch() || Touches::Get().SeveralFingers() || dragging_ || !IsShortPress(*event)) return;
            return Raise(onClick, onObjClick, event);
        case PointerKind::PotentialDrag:
            return onInitializePotentialDrag(event);
        case PointerKind::BeginDrag:
            Raise(onBeginDrag, onObjBeginDrag, event);
            return noteDrag();
        case PointerKind::Drag:
            Raise(onDrag, onObjDrag, event);
            return noteDrag();
        case PointerKind::EndDrag:
            Raise(onEndDrag, onObjDragEnd, event);
            dragging_ = false;
            return;
    }
}

void EventTriggerListener::Raise(const DeleGatePointerEvent& plain, const DelegateSceneObject& withNode,
                                 const PointerEventPtr& event) {
    plain(event);
    // The plain handlers may have destroyed the listener, and then there is no owner to pass.
    if (Alive()) withNode(event, Owner());
}

void EventTriggerListener::Press(const PointerEventPtr& event) {
    // Posted before the checks, so the press of a second finger is announced as well.
    EventManager::Instance().PostNotification(SharedEventMsg::MsgClickDown);
    if (!Alive() || Touches::Get().SeveralFingers()) return;
    Raise(onDown, onObjDown, event);
    if (!InUse() || (onLongPress.Empty() && onLongPressFrequence.Empty())) return;

    EndHold();
    repeats_ = 0;
    const auto before = std::exchange(pressedAt_, Engine::Get().RealTime());
    // A time is left here only by a press that was not released. A new press within 0.4 seconds of
    // it starts no wait, while quick taps with releases between them each start their own.
    if (before && IsRecent(*before)) return;
    held_ = true;
    hold_ = StartRoutine(AfterRealSeconds(LONG_PRESS_JUDGE_TIMESPAN, [this, event] { TestLongPress(event); }));
}

void EventTriggerListener::Release(const PointerEventPtr& event) {
    Raise(onUp, onObjUp, event);
    EndHold();
    pressedAt_.reset();
    // The count rises before the first wait, so the end is told even if no repeat has come: after
    // 0.6 seconds, say, when the first is due at about 0.85.
    if (Alive() && std::exchange(repeats_, 0) > 0) onLongPressFrequenceEnd(event, Owner());
    if (Alive()) onLongPressEnd(event);
}

void EventTriggerListener::TestLongPress(const PointerEventPtr& event) {
    if (event->dragging) return;
    onLongPress(event);
    if (InUse() && !onLongPressFrequence.Empty()) LongPressFrequnce(event, Owner());
}

Routine EventTriggerListener::LongPressFrequnceCall(PointerEventPtr event, Ref<Node> node) {
    for (;;) {
        co_await Seconds(WaitBeforeRepeat(++repeats_));
        // Without a press held_ is false, and repeats begun from outside end after one wait.
        if (!held_) break;
        onLongPressFrequence(event, node);
    }
    repeats_ = 0;
}

void EventTriggerListener::EndHold() {
    hold_.Stop();
    held_ = false;
}

} // namespace game
