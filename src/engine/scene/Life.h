#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Signal.h"
#include "engine/scene/Node.h"

namespace engine {

/// Keeps the root nodes, wakes and ends what hangs below them, calls the hooks of components, and frees what was
/// destroyed. Games use Node, Clone and Destroy instead.
class Life final : public System {
public:
    static Life& Get() { return Engine::Get().Part<Life>(); }

    /// Nodes made inside such a scope are patterns to clone from: they belong to no scene and never wake.
    class Patterns {
    public:
        Patterns() : before_(std::exchange(Get().makesPatterns_, true)) {}
        ~Patterns() { Get().makesPatterns_ = before_; }
        Patterns(const Patterns&) = delete;
        Patterns& operator=(const Patterns&) = delete;

    private:
        bool before_;
    };

    /// What is made, hung or activated inside such a scope wakes together at its end.
    class Together {
    public:
        Together() { ++Get().held_; }
        ~Together() {
            if (--Get().held_ == 0) Get().Settle(std::exchange(Get().waiting_, {}));
        }
        Together(const Together&) = delete;
        Together& operator=(const Together&) = delete;
    };

    /// Nodes have just become inactive, and their disabled hooks have run.
    Signal<> nodesDeactivated;
    /// The hooks have run; the reference is about to become absent.
    Signal<Component&> componentDestroyed;

    /// Runs a hook or handler of a component. What it throws is logged under the names of the class and the node.
    template <class Action>
    static void Call(const Component& component, std::string_view name, Action&& action) {
        try {
            action();
        } catch (...) {
            log::Exception(fmt::format("{}.{} of {}", component.Type().Name(), name, component.Owner().Name()),
                           std::current_exception());
        }
    }

    // --- For the frame ----------------------------------------------------------------------------------------------
    void RunStarts();
    void RunFrames();
    void RunLateFrames();
    void Release();
    void TellPaused(bool paused);
    void DestroyAll();

private:
    friend class Node;
    friend class Component;
    friend class Cloner;
    friend Ref<Node> Clone(Ref<Node> original, Ref<Node> parent, Node::Keep keep);
    friend void Destroy(Ref<Node> node);
    friend void Destroy(Ref<Component> component);
    friend std::vector<Ref<Node>> RootNodes();

    using Running = std::map<std::int64_t, Ref<Component>>;

    Node* Adopt(std::unique_ptr<Node> node, Node* parent);
    std::unique_ptr<Node> TakeOut(Node& node);
    std::vector<std::unique_ptr<Node>>& SiblingsOf(Node& node);

    /// Brings the nodes below to what their flags say: wakes what is active and new, then tells what became active or
    /// not.
    void Settle(const std::vector<Ref<Node>>& tops);
    void Settle(Node& top) { Settle(std::vector<Ref<Node>>{top}); }
    /// Collects what is active or was so until now. Returns whether any of it has become inactive.
    bool SpreadActive(Node& node, std::vector<Ref<Node>>& all);
    void Wake(Component& component);
    /// Tells a component when it was switched on or off by any of the flags above it.
    void TellEnabled(Component& component);
    /// Gives the component the per-frame hooks that its class overrides, from now on.
    void Enlist(Component& component);
    void DestroyHook(Component& component);
    static void RunAll(Running& running, void (Component::*hook)(), const char* name);

    std::vector<std::unique_ptr<Node>> roots_, patterns_;
    std::vector<std::unique_ptr<Node>> deadNodes_;
    std::vector<std::unique_ptr<Component>> deadComponents_;
    std::vector<Ref<Component>> starting_;
    Running frames_, lateFrames_;
    std::vector<Ref<Node>> waiting_;
    int held_ = 0;
    bool makesPatterns_ = false;
};

} // namespace engine
