/*
 * Takes nodes and components through their lives: hung into a tree, woken, told they are enabled,
 * started, run each frame and ended. Settle turns the flags of a subtree into hook calls, OnWake
 * before OnEnabled; RunStarts later gives OnStart and only then enters the component for the
 * per-frame hooks. Destroy runs the ending hooks and makes references absent at once, while the
 * memory waits in the dead lists until Release. As a hook may change the tree, the lists walked
 * around hooks hold references that are tested again before use.
 */
#include "engine/scene/Life.h"

namespace engine {

void Life::DestroyAll() {
    // Each Destroy takes its node out of the list, which is what ends the loop. Roots that a hook
    // adds meanwhile are ended too.
    for (auto* list : {&roots_, &patterns_})
        while (!list->empty()) Destroy(Ref<Node>(*list->back()));
    Release();
}

std::vector<std::unique_ptr<Node>>& Life::SiblingsOf(Node& node) {
    if (node.parent_) return node.parent_->children_;
    return node.pattern_ ? patterns_ : roots_;
}

Node* Life::Adopt(std::unique_ptr<Node> node, Node* parent) {
    Node* adopted = node.get();
    adopted->parent_ = parent;
    // SiblingsOf picks the list by parent_ and pattern_, so both must be set before the push.
    if (!parent) adopted->pattern_ = makesPatterns_;
    SiblingsOf(*adopted).push_back(std::move(node));
    return adopted;
}

// Gives null when the node is no longer in its list, as while it is being destroyed. The node's
// parent_ stays as it was, so the caller has to hang the node again or keep its storage.
std::unique_ptr<Node> Life::TakeOut(Node& node) {
    auto& siblings = SiblingsOf(node);
    const auto found = std::ranges::find(siblings, &node, &std::unique_ptr<Node>::get);
    if (found == siblings.end()) return nullptr;
    auto taken = std::move(*found);
    siblings.erase(found);
    return taken;
}

bool Life::SpreadActive(Node& node, std::vector<Ref<Node>>& all) {
    // A child reads the flag of its parent, which the recursion has already brought up to date. A
    // root has nothing above it and counts as active there unless it is a pattern or leaving.
    const bool aboveActive = node.parent_ ? node.parent_->activeInTree_ : !node.pattern_ && !node.leaving_;
    const bool active = node.active_ && aboveActive && !node.leaving_;
    const bool changed = active != node.activeInTree_;
    if (!active && !changed) return false; // nothing below an inactive node is active
    node.activeInTree_ = active;
    // A node that stays active is collected as well, since components added to it inside a
    // Together scope still have to wake.
    all.emplace_back(node);
    bool lost = !active;
    // With |= the call runs for every child; a short-circuiting || would skip the rest after the
    // first loss.
    for (const auto& child : node.children_) lost |= SpreadActive(*child, all);
    return lost;
}

void Life::Settle(const std::vector<Ref<Node>>& tops) {
    // Inside a Together scope the tops are only noted; the outermost scope settles them at its
    // end.
    if (held_ > 0) {
        waiting_.insert(waiting_.end(), tops.begin(), tops.end());
        return;
    }
    // The flags of all the nodes are set before any hook runs, and every OnWake comes before the
    // first OnEnabled, so a component can count on the others of its batch having woken.
    std::vector<Ref<Node>> nodes;
    bool lost = false;
    for (const auto& top : tops)
        if (top) lost |= SpreadActive(*top, nodes);

    std::vector<Ref<Component>> components;
    for (const auto& node : nodes)
        for (const auto& component : node->components_) components.emplace_back(*component);
    // The hooks may change anything, so each step looks at the flags anew.
    for (const auto& component : components)
        if (component) Wake(*component);
    for (const auto& component : components)
        if (component) TellEnabled(*component);
    if (lost) nodesDeactivated();
}

void Life::Wake(Component& component) {
    if (component.woken_ || !component.owner_->activeInTree_) return;
    // Set before the hook, so that an OnWake which switches its own node off and on does not run
    // twice.
    component.woken_ = true;
    Call(component, "OnWake", [&] { component.OnWake(); });
}

void Life::TellEnabled(Component& component) {
    const bool enabled = component.woken_ && !component.leaving_ && component.ActiveAndEnabled();
    if (enabled == component.toldEnabled_) return;
    // Noted before the hook for the same reason: a change made inside it is compared with the new
    // state and told in turn.
    component.toldEnabled_ = enabled;
    const auto& overrides = component.Type().Overrides();
    if (enabled) {
        // A component that has not started waits for RunStarts, so OnFrame can't come before
        // OnStart. One that has started is back in the per-frame maps at once.
        if (!component.started_)
            starting_.emplace_back(component);
        else
            Enlist(component);
        Call(component, "OnEnabled", [&] { component.OnEnabled(); });
    } else {
        if (overrides.frame) frames_.erase(component.Id());
        if (overrides.lateFrame) lateFrames_.erase(component.Id());
        Call(component, "OnDisabled", [&] { component.OnDisabled(); });
    }
}

void Life::Enlist(Component& component) {
    // Keyed by id: hooks run in the order of ids, and entering a component twice leaves one entry.
    if (component.Type().Overrides().frame) frames_.emplace(component.Id(), component);
    if (component.Type().Overrides().lateFrame) lateFrames_.emplace(component.Id(), component);
}

void Life::DestroyHook(Component& component) {
    // What never woke gets no OnDestroyed, but the signal still goes out for it.
    if (component.woken_) Call(component, "OnDestroyed", [&] { component.OnDestroyed(); });
    componentDestroyed(component);
}

void Life::RunStarts() {
    // What an OnStart makes joins the end of the list.
    for (size_t i = 0; i < starting_.size(); ++i) {
        // A copy, since an OnStart that enables another component may move the storage of the
        // list.
        const auto component = starting_[i];
        // Switching off and on before the start enters a component twice; started_ drops the
        // second entry.
        if (!component || component->started_ || !component->toldEnabled_) continue;
        component->started_ = true;
        if (component->Type().Overrides().start) Call(*component, "OnStart", [&] { component->OnStart(); });
        if (component && component->toldEnabled_) Enlist(*component);
    }
    starting_.clear();
}

void Life::RunAll(Running& running, void (Component::*hook)(), const char* name) {
    // By key, since a hook may take out or add any component.
    for (auto next = running.begin(); next != running.end();) {
        // Copies the entry, since the hook may erase it. With the ids 3, 7 and 9, a hook of 3 that
        // takes out 7 is followed by 9, and an added 5 would still run in this round.
        const auto [id, component] = *next;
        if (component) Call(*component, name, [&] { (component.Get()->*hook)(); });
        next = running.upper_bound(id);
    }
}

void Life::RunFrames() { RunAll(frames_, &Component::OnFrame, "OnFrame"); }
void Life::RunLateFrames() { RunAll(lateFrames_, &Component::OnLateFrame, "OnLateFrame"); }

void Life::Release() {
    // Destructors may end further objects; those wait for the next time.
    const auto components = std::exchange(deadComponents_, {});
    // Locals end in reverse order, so these nodes are freed before the components above.
    const auto nodes = std::exchange(deadNodes_, {});
}

void Life::TellPaused(bool paused) {
    for (const auto& root : RootNodes()) {
        if (!root) continue;
        for (const auto& component : root->GetBelow<Component>(Node::Which::Active))
            if (component && component->woken_) Call(*component, "OnPaused", [&] { component->OnPaused(paused); });
    }
}

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    // Before waking, the flag alone is enough: TellEnabled reads it once OnWake has run.
    if (!woken_) return;
    owner_->Tell(NodeChange::Shown);
    Life::Get().TellEnabled(*this);
}

bool Component::ActiveAndEnabled() const { return enabled_ && owner_->Active(); }

void Component::Describe(Fields& fields) {
    fields.Add<Component>("enabled", &Component::Enabled, &Component::SetEnabled);
}

void Destroy(Ref<Node> node) {
    if (!node || node->leaving_) return;
    auto& life = Life::Get();
    Node& top = *node;
    // Set first: it stops a second Destroy from a hook, and it makes SpreadActive treat the whole
    // subtree as inactive.
    top.leaving_ = true;
    const Ref<Node> parent = top.Parent();
    // Owns the node while the hooks run, so top stays valid although it is out of its list.
    auto storage = life.TakeOut(top);
    if (parent) parent->Tell(NodeChange::Ordered);

    const auto held = std::exchange(life.held_, 0); // an end is reported at once, also while others wait to wake
    life.Settle(top);
    life.held_ = held;
    for (const auto& component : top.GetBelow<Component>()) {
        // A hook before may have ended it, or saved it by hanging its node elsewhere.
        if (component && (&component->Owner() == &top || component->Owner().IsBelow(top))) life.DestroyHook(*component);
    }
    top.RetireTree();
    if (storage) life.deadNodes_.push_back(std::move(storage));
}

void Destroy(Ref<Component> component) {
    if (!component || component->leaving_) return;
    auto& life = Life::Get();
    Component& ending = *component;
    Node& owner = ending.Owner();
    ending.leaving_ = true;
    ending.enabled_ = false;
    // Out of all look-ups first: a hook that asks for another one must not get this.
    const auto place = std::ranges::find(owner.components_, &ending, &std::unique_ptr<Component>::get);
    // The memory moves to the dead list, so ending can still be used for the hooks below.
    life.deadComponents_.push_back(std::move(*place));
    owner.components_.erase(place);
    // watchers_ holds plain pointers, so one left behind would dangle after Release.
    if (auto* watcher = dynamic_cast<NodeWatcher*>(&ending)) std::erase(owner.watchers_, watcher);

    // With leaving_ set this can only switch off: OnDisabled runs if OnEnabled was told before,
    // and comes ahead of OnDestroyed.
    life.TellEnabled(ending);
    life.DestroyHook(ending);
    ending.Retire();
    owner.Tell(NodeChange::Shown);
}

std::vector<Ref<Node>> RootNodes() {
    std::vector<Ref<Node>> roots;
    // A list of its own, so callers may add or destroy roots while they go through it. Patterns
    // are not in it.
    for (const auto& root : Life::Get().roots_) roots.emplace_back(*root);
    return roots;
}

} // namespace engine
