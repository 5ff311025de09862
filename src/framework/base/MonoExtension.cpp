/*
 * Lets work wait for a frame, a time or a condition, and keeps what a hook throws away from the
 * engine. The member forms hand a routine to StartRoutine, while the static ones only make it. The
 * engine's callbacks are final and all pass through Guarded, so a derived class overrides the hook
 * and not the callback.
 */
#include "framework/base/MonoExtension.h"

#include "engine/base/Log.h"

namespace game {

RoutineHandle MonoExtension::DelayHide(Ref<Node> node, Action onHideComplete) {
    return StartRoutine(DelayHideRoutine(node, std::move(onHideComplete)));
}

RoutineHandle MonoExtension::DelayAction(Action action, int delayFrame) {
    return StartRoutine(DelayActionRoutine(std::move(action), delayFrame));
}

RoutineHandle MonoExtension::DelayTimeAction(Action action, float time) {
    return StartRoutine(DelayTimeRoutine(std::move(action), time));
}

RoutineHandle MonoExtension::ConditionAction(std::function<bool()> condition, Action callback, float delayCondition,
                                             float delayTime) {
    return StartRoutine(ConditionRoutine(std::move(condition), std::move(callback), delayCondition, delayTime));
}

// Node and action are taken by value, so that the routine holds its own copies while it is
// suspended; references could outlive the caller's objects.
Routine MonoExtension::DelayHideRoutine(Ref<Node> node, Action onHideComplete) {
    co_await EndOfFrame();
    // Tested only after the wait, since the node may have gone by then. The action runs either
    // way.
    if (node) node->SetActive(false);
    onHideComplete();
}

Routine MonoExtension::DelayActionRoutine(Action action, int delayFrame) {
    // Fixed once, when the routine first runs. Begun in frame 100 with 2, it is due in 102 and
    // waits for the ends of 100, 101 and 102. A negative count acts like 0.
    const auto due = Engine::Get().FrameCount() + delayFrame;
    while (Engine::Get().FrameCount() < due) co_await EndOfFrame();
    action();
}

Routine MonoExtension::DelayTimeRoutine(Action action, float time) {
    co_await Seconds(time);
    action();
}

Routine MonoExtension::ConditionRoutine(std::function<bool()> condition, Action callback, float delayCondition,
                                        float delayTime) {
    // The condition is first asked right after this delay, without a frame between, and then once
    // a frame. It isn't asked again during `delayTime`, so it may have ceased to hold when the
    // callback runs.
    if (delayCondition > 0) co_await Seconds(delayCondition);
    while (condition && !condition()) co_await NextFrame();
    if (delayTime > 0) co_await Seconds(delayTime);
    callback();
}

void MonoExtension::OnWake() {
    Guarded("OnAwake", [this] { OnAwake(); });
}

void MonoExtension::OnDestroyed() {
    Guarded("OnRelease", [this] { OnRelease(); });
}

void MonoExtension::OnPaused(bool paused) {
    Guarded("OnPause", [=, this] { OnPause(paused); });
}

void MonoExtension::OnEnabled() {
    Guarded("OnBecameEnable", [this] { OnBecameEnable(); });
}

void MonoExtension::OnDisabled() {
    Guarded("OnBecameDisable", [this] { OnBecameDisable(); });
}

// Catches everything, also what isn't a std::exception, and goes no further than logging it: the
// rest of the hook is skipped, but the engine's callback returns normally. `name` is used only for
// that line.
void MonoExtension::Guarded(const char* name, const Action& hook) {
    try {
        hook();
    } catch (...) {
        log::Error("<Exception> [Description]: {} \n[StackTrace]: {}.{} of {}",
                   log::MessageOf(std::current_exception()), Type().Name(), name, Owner().Name());
    }
}

} // namespace game
