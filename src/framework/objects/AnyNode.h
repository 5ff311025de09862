#pragma once
#include <concepts>

#include "engine/scene/Node.h"
#include "engine/ui/View.h"
#include "framework/Namespace.h"

namespace game {

/// The type of a parameter that wants a node: takes one, or a component that stands for the node it sits on, however
/// the caller holds it. What is absent stays absent.
///
///     Util::SetActive(Txt_Count, count > 1);
///     Util::SetParent(icon, this);
class AnyNode : public Ref<Node> {
public:
    AnyNode() = default;
    AnyNode(std::nullptr_t) {}
    AnyNode(Node* node) : Ref(node) {}
    AnyNode(Node& node) : Ref(node) {}
    AnyNode(const Component* component) : Ref(component ? &component->Owner() : nullptr) {}
    AnyNode(const Component& component) : Ref(component.Owner()) {}
    template <std::derived_from<Object> T>
    AnyNode(const Ref<T>& ref) : AnyNode(ref.Get()) {}
    template <class T>
    AnyNode(const View<T>& view) : AnyNode(*view) {}
};

} // namespace game
