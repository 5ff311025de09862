// Clone of Node.h.
#include "engine/scene/Life.h"

namespace engine {

/// Copies a subtree: first all nodes and components, then the values, since references among them lead to the copies.
class Cloner final : public CloneMap {
public:
    Ref<Node> Copy(const Node& original) {
        Node* copy = Life::Get().Adopt(CopyNode(original), nullptr);
        // A component on the first child may refer to one on the last: copies_ already holds the
        // copy of the latter when that field is remapped.
        for (const auto& [from, to] : components_)
            for (const auto& field : from->Type().Values().All()) field.copy(*from, *to, *this);
        return copy;
    }

    // Null tells Remap that the object lies outside the copied subtree, and the reference then
    // keeps its old target.
    Object* CopyOf(const Object* original) const override {
        const auto found = copies_.find(original);
        return found == copies_.end() ? nullptr : found->second;
    }

private:
    // Goes down depth first. A node's components are listed before those of its children, so Copy
    // sets values from the top down.
    std::unique_ptr<Node> CopyNode(const Node& original) {
        std::unique_ptr<Node> copy(new Node(original.name_));
        copies_.emplace(&original, copy.get());
        copy->anchorMin_ = original.anchorMin_;
        copy->anchorMax_ = original.anchorMax_;
        copy->pivot_ = original.pivot_;
        copy->sizeDelta_ = original.sizeDelta_;
        copy->at_ = original.at_;
        copy->z_ = original.z_;
        copy->rotation_ = original.rotation_;
        copy->scale_ = original.scale_;
        copy->layer_ = original.layer_;
        copy->active_ = original.active_;
        for (const auto& component : original.components_) {
            // The values follow in Copy, and only those that Describe lists.
            Component& made = copy->Attach(component->Type());
            copies_.emplace(component.get(), &made);
            components_.emplace_back(component.get(), &made);
        }
        for (const auto& child : original.children_) {
            copy->children_.push_back(CopyNode(*child));
            copy->children_.back()->parent_ = copy.get();
        }
        return copy;
    }

    std::unordered_map<const Object*, Object*> copies_;
    std::vector<std::pair<const Component*, Component*>> components_;
};

// An empty original gives an empty Ref and a warning. Without a parent the copy goes to Settle
// instead of SetParent, and `keep` has no effect.
Ref<Node> Clone(Ref<Node> original, Ref<Node> parent, Node::Keep keep) {
    if (!original) {
        log::Warning("nothing to clone");
        return {};
    }
    Ref<Node> copy;
    {
        const Life::Together together;
        copy = Cloner().Copy(*original);
        if (parent)
            copy->SetParent(parent, keep);
        else
            Life::Get().Settle(*copy);
    }
    return copy;
}

} // namespace engine
