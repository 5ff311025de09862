#pragma once
#include <string>

#include "framework/base/LogUtil.h"
#include "framework/base/MonoExtension.h"

/// Components of which there is one. For the main thread only.
namespace game {

namespace singletons {

/// The known component, else one that a scene brought along, else a new one on a node of its own.
template <class T>
T& FindOrMake(Ref<T>& known, const char* namePrefix = "") {
    if (!known) known = FindActive<T>();
    if (!known) known = Node::Create(namePrefix + ComponentType::Of<T>().Name())->template Add<T>();
    return *known;
}

} // namespace singletons

/// Outlives all scenes. A second one, from a scene that is loaded again, destroys its node as it wakes.
template <class T>
class GlobalMonoSingleton : public MonoExtension {
public:
    static T& Instance() { return singletons::FindOrMake(instance_); }

    /// Ends it, with its node; the next access makes a new one.
    void OnRelease() final {
        if (instance_.Get() != this) return;
        OnDelete();
        instance_ = {};
        Destroy(Ref<Node>(Owner()));
    }

protected:
    /// Called at the beginning and at the end of the one instance that counts. A second one gets neither call.
    virtual void BeforeStart() {}
    virtual void OnDelete() {}

private:
    void OnAwake() final {
        if (instance_ && instance_.Get() != this) {
            DLog::Log("Destroy the new monoSingleton.", Owner().Name());
            return Destroy(Ref<Node>(Owner()));
        }
        instance_ = static_cast<T*>(this);
        Owner().SurviveScenes();
        BeforeStart();
    }

    static inline Ref<T> instance_;
};

/// Lives and dies with its scene. Of several, the first one that woke is the instance.
template <class T>
class MonoSingleton : public MonoExtension {
public:
    static T& Instance() { return singletons::FindOrMake(instance_, "_"); }

protected:
    /// Called at the beginning and at the end of each instance.
    virtual void BeforeStart() {}
    virtual void OnDelete() {}

private:
    void OnAwake() final {
        if (!instance_) instance_ = static_cast<T*>(this);
        BeforeStart();
    }
    void OnRelease() final {
        OnDelete();
        if (instance_.Get() == this) instance_ = {};
    }

    static inline Ref<T> instance_;
};

namespace Tarnex::UtilityTools {

/// A MonoSingleton with the plain hooks of the engine.
template <class T>
class SingletonComponent : public Component {
public:
    static T& Instance() { return singletons::FindOrMake(instance_); }

private:
    static inline Ref<T> instance_;
};

} // namespace Tarnex::UtilityTools
} // namespace game
