#pragma once
#include <functional>

#include "engine/motion/Routine.h"
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// A component with hooks that report what they throw, and with actions that come later. OnStart and the hooks of the
/// frame are those of the engine.
class MonoExtension : public Component {
public:
    // Each runs as a routine of this component, and ends with it. Seconds are those of the game.

    /// Hides the node at the end of this frame.
    RoutineHandle DelayHide(Ref<Node> node, Action onHideComplete);
    /// Runs the action at the end of the frame that is `delayFrame` frames away, or at once when that is 0.
    RoutineHandle DelayAction(Action action, int delayFrame);
    RoutineHandle DelayTimeAction(Action action, float time);
    /// Waits `delayCondition`, then until the condition holds (an empty one does), then `delayTime`.
    RoutineHandle ConditionAction(std::function<bool()> condition, Action callback, float delayCondition = 0,
                                  float delayTime = 0);

    // These make the same routines, to be started elsewhere.
    static Routine DelayHideRoutine(Ref<Node> node, Action onHideComplete);
    static Routine DelayActionRoutine(Action action, int delayFrame);
    static Routine DelayTimeRoutine(Action action, float time);
    static Routine ConditionRoutine(std::function<bool()> condition, Action callback, float delayCondition,
                                    float delayTime);

protected:
    virtual void OnAwake() {}
    virtual void OnRelease() {}
    virtual void OnPause(bool /*isPause*/) {}
    virtual void OnBecameEnable() {}
    virtual void OnBecameDisable() {}

private:
    void OnWake() final;
    void OnDestroyed() final;
    void OnPaused(bool paused) final;
    void OnEnabled() final;
    void OnDisabled() final;
    void Guarded(const char* name, const Action& hook);
};

} // namespace game
