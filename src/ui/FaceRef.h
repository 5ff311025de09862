#pragma once
#include <concepts>

#include "engine/scene/Ref.h"
#include "framework/Namespace.h"

namespace game {

/// Leads to an interface of a component for as long as the component lives. As a parameter it takes a plain `this`.
template <class Face>
class FaceRef : public Ref<Face> {
public:
    FaceRef() = default;
    FaceRef(std::nullptr_t) {}
    /// Refers to a member that implements the interface for its component.
    FaceRef(Face* face, const Object& life) : Ref<Face>(face, life) {}
    template <std::derived_from<Face> T>
    FaceRef(T* component) : Ref<Face>(Ref<T>(component)) {}
    template <std::derived_from<Face> T>
    FaceRef(const Ref<T>& component) : Ref<Face>(component) {}
};

} // namespace game
