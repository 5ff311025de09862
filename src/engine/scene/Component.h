#pragma once
#include "engine/scene/ComponentType.h"
#include "engine/scene/Ref.h"

namespace engine {

class Node;
class Routine;
class RoutineHandle;

/// A piece of behaviour or looks that sits on a node. Derive, override the hooks you need, and register the class with
/// ENGINE_COMPONENT in its source file; what Describe lists can then be set in templates, copied by clones and moved by
/// clips.
///
/// The engine calls the hooks in this order: OnWake and OnEnabled inside the call that creates the component (for a
/// node that is inactive: inside the call that first activates it), OnStart before the first frame, then OnFrame and
/// OnLateFrame each frame, OnDisabled, OnDestroyed. An exception ends the hook and is logged.
class Component : public Object {
public:
    /// The node it sits on. It stays valid while code of a component that was just destroyed is still running.
    Node& Owner() const { return *owner_; }

    /// Switched off, a component gets no start, no frames and no pointer events. Its operations and routines work on.
    void SetEnabled(bool enabled);
    bool Enabled() const { return enabled_; }
    /// Enabled, and its node and all nodes above are active.
    bool ActiveAndEnabled() const;

    const ComponentType& Type() const { return *type_; }

    /// Runs a coroutine that belongs to this component, up to its first wait at once; see motion/Routine.h. On an
    /// inactive node it logs a warning and runs nothing.
    RoutineHandle StartRoutine(Routine routine);
    /// Ends all that were started on this component.
    void StopRoutines();

    virtual void OnWake() {}
    virtual void OnEnabled() {}
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}
    /// The application went to the background or came back.
    virtual void OnPaused(bool /*paused*/) {}

    /// Lists what templates, clones and clips may set. A derived class calls that of its base first.
    static void Describe(Fields& fields);

protected:
    Component() = default;

private:
    friend class Node;
    friend class Life;
    friend void Destroy(Ref<Component> component);
    Node* owner_ = nullptr;
    const ComponentType* type_ = nullptr;
    bool enabled_ = true;
    bool woken_ = false, toldEnabled_ = false, started_ = false, leaving_ = false;
};

} // namespace engine
