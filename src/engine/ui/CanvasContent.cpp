/*
 * Turns the tree below a canvas into a flat list in drawing order, parents before children and
 * children by index. The Collector first runs down from the outermost node to the parent of the
 * canvas, to learn which groups and masks already apply, and then walks the canvas itself with
 * that state. State is passed by value, so what a node does reaches those below it but not its
 * siblings. Masks form chains through indexes into one list, which both Clips for drawing and
 * InMask for hits follow.
 */
#include "engine/ui/CanvasContent.h"

namespace engine {
namespace {

/// Walks the nodes of a canvas and notes what is drawn, and under which groups and masks.
class Collector {
public:
    Collector(const Canvas& canvas, CanvasContent& content) : canvas_(canvas), content_(content) {}

    void Collect() {
        std::vector<Ref<Node>> above;
        for (auto node = canvas_.Owner().Parent(); node; node = node->Parent()) above.push_back(node);
        State state;
        // Outermost first, so that each mask is noted after the one that encloses it and can refer
        // to its index.
        for (auto node = above.rbegin(); node != above.rend(); ++node) state = Below(**node, Look(**node), state);
        content_.items.clear(); // what is drawn above belongs to another canvas
        Walk(canvas_.Owner(), state);
    }

private:
    /// What the nodes so far do to all below them.
    struct State {
        float alpha = 1;
        int mask = -1;
        bool unhittable = false;
    };
    struct Found {
        const FadeGroup* group = nullptr;
        const RectMask* mask = nullptr;
        Canvas* canvas = nullptr;
    };

    /// Notes the graphics of the node, and gives what decides about all below.
    Found Look(const Node& node) {
        Found found;
        node.VisitComponents([&](Component& component) {
            const auto* type = &component.Type();
            // Noted even when disabled, unlike the other components, since Walk has to leave out
            // all below a disabled canvas.
            if (type == &ComponentType::Of<Canvas>())
                found.canvas = static_cast<Canvas*>(&component);
            else if (!component.Enabled())
                return;
            else if (type == &ComponentType::Of<FadeGroup>())
                found.group = static_cast<const FadeGroup*>(&component);
            else if (type == &ComponentType::Of<RectMask>())
                found.mask = static_cast<const RectMask*>(&component);
            else if (auto* graphic = dynamic_cast<Graphic*>(&component))
                content_.items.push_back({graphic});
        });
        return found;
    }

    static State InGroup(const Found& found, State state) {
        if (!found.group) return state;
        // Nested groups multiply: 0.5 inside 0.5 gives 0.25. Each factor is clamped first, so that
        // no group can make things more opaque than those above it allow.
        state.alpha *= std::clamp(Finite(found.group->Alpha()), 0.f, 1.f);
        state.unhittable |= !found.group->BlocksHits();
        return state;
    }

    State Below(const Node& node, const Found& found, State state) {
        state = InGroup(found, state);
        if (!found.mask) return state;
        // At this point the state still holds the enclosing mask, which becomes the link upwards.
        // Only then does the new mask become the innermost one.
        content_.masks.push_back({const_cast<Node&>(node), state.mask});
        state.mask = static_cast<int>(content_.masks.size()) - 1;
        return state;
    }

    void Walk(const Node& node, const State& state) {
        if (!node.Active()) return;
        const size_t first = content_.items.size();
        const Found found = Look(node);
        if (found.canvas && found.canvas != &canvas_ && (found.canvas->OverridesOrder() || !found.canvas->Enabled())) {
            // Look has already noted the graphics on this node. They belong to the nested canvas,
            // or to nobody while it is disabled, so they are taken back and the walk ends here.
            content_.items.resize(first);
            if (found.canvas->OverridesOrder()) content_.apart.emplace_back(*found.canvas);
            return;
        }
        // A group fades the graphics on its own node too, but a mask cuts only what is below it.
        // So the items of this node get the state without its mask, and the children get the one
        // with it.
        const State own = InGroup(found, state);
        for (size_t i = first; i < content_.items.size(); ++i) {
            auto& item = content_.items[i];
            item.alpha = own.alpha;
            item.mask = own.mask;
            item.unhittable = own.unhittable;
        }
        const State below = Below(node, found, state);
        for (int i = 0; i < node.ChildCount(); ++i) Walk(*node.Child(i), below);
    }

    const Canvas& canvas_;
    CanvasContent& content_;
};

} // namespace

bool LiesOn(const Node& node, const Projection& projection, Vec2 screen) {
    // A little more, so that rounding doesn't push a finger off the edge of a thing that moves with it.
    constexpr Vec2 kMore{0.01f, 0.01f};
    const auto point = projection.OnPlane(node.ToWorld(), screen);
    // Both the rectangle and the point are in the node's own space, so turned and scaled nodes
    // need no special case.
    const auto [min, max] = node.LocalRect();
    return point && Rect{min - kMore, max + kMore}.Contains(*point);
}

CanvasContent CanvasContent::Of(const Canvas& canvas) {
    CanvasContent content;
    Collector(canvas, content).Collect();
    return content;
}

std::vector<Clip> CanvasContent::Clips(const Matrix& fromWorld) const {
    std::vector<Clip> clips;
    for (const Mask& mask : masks) {
        // The masks above come first.
        clips.push_back(mask.above < 0 ? Clip() : clips[static_cast<size_t>(mask.above)]);
        // The clip of a mask whose node is gone stays in the list, cut only by those above, so
        // that the indexes in the items still match.
        if (!mask.node) continue;
        auto corners = mask.node->WorldCorners();
        for (Vec3& corner : corners) corner = fromWorld.Point(corner);
        clips.back().Add(corners);
    }
    return clips;
}

bool CanvasContent::InMask(int mask, const Projection& projection, Vec2 screen) const {
    // An index of -1 ends the chain, so an item without a mask passes at once.
    for (; mask >= 0; mask = masks[static_cast<size_t>(mask)].above) {
        if (!LiesOn(*masks[static_cast<size_t>(mask)].node, projection, screen)) return false;
    }
    return true;
}

} // namespace engine
