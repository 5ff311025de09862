#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/scene/Ref.h"

namespace engine {

/// The active and enabled components of one class, so that who asks for them each frame needs no walk through the
/// scenes. The class adds and removes itself in OnEnabled and OnDisabled.
template <class T>
class ActiveList final : public System {
public:
    /// All of them, in the order in which they became active.
    static const std::vector<Ref<T>>& All() { return Get().all_; }
    static void Add(T& component) { Get().all_.emplace_back(component); }
    static void Remove(T& component) { std::erase(Get().all_, Ref<T>(component)); }

private:
    static ActiveList& Get() { return Engine::Get().Part<ActiveList>(); }
    std::vector<Ref<T>> all_;
};

} // namespace engine
