#pragma once
#include <map>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/scene/Node.h"

namespace engine {

/// Settles the layout of a node and all below it now, hidden or not, instead of before the next drawing. Nodes above it
/// are left alone.
void RebuildLayout(Ref<Node> node);

/// A component that sizes its own node or places the children: groups, fitters, elements. When something changes that
/// it depends on, it only marks itself; the work is done once per frame.
class LayoutPart : public Component, public NodeWatcher {
public:
    // The three steps of a pass. Widths and heights are settled from the deepest nodes upwards, so everybody finds the
    // sizes of its children final; places are given from above.
    virtual void FitWidth() {}
    virtual void FitHeight() {}
    virtual void Place() {}

    void OnEnabled() override { MarkDirty(); }
    void OnNodeChanged(Node& where, NodeChange change) override;

protected:
    /// Derived classes call this when a property was set, since others on the node may go by it.
    void Changed() { Owner().Tell(NodeChange::Content); }
    /// Gives the own node a length along one axis.
    void Resize(Axis axis, float length);

private:
    friend class Layout;
    void MarkDirty();
    bool marked_ = false;
};

/// Runs the pass over what was marked. Games use RebuildLayout instead.
class Layout final : public System {
public:
    static Layout& Get() { return Engine::Get().Part<Layout>(); }
    Layout();

    void Mark(LayoutPart& part);
    void Rebuild(Node& top);

private:
    /// Deepest first; at the same depth in the order of creation.
    using Parts = std::map<std::pair<int, std::int64_t>, Ref<LayoutPart>>;
    struct Pass {
        /// The topmost node to lay out. Null means all nodes.
        const Node* top = nullptr;
        Parts parts{};
        bool placing = false;
        void Add(LayoutPart& part);
        bool Covers(const Node& node) const { return !top || &node == top || node.IsBelow(*top); }
    };
    void RunMarked();
    void Run(Pass& pass);

    std::vector<Ref<LayoutPart>> marked_;
    Pass* running_ = nullptr;
};

} // namespace engine
