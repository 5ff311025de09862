#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Quads.h"
#include "engine/draw/Renderable.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"

namespace engine {

class Graphic;
struct CanvasContent;

/// Draws the graphics below its node, as one entry of the draw list, and rebuilds only what changed.
///
/// A screen canvas that hangs in no other canvas sets the size of its node to that of the screen in canvas units, and
/// scales all below it to world units. A world canvas keeps its own rectangle and scale. A canvas inside another one
/// belongs to that, unless it overrides the order.
class Canvas final : public Renderable, public NodeWatcher {
public:
    enum class Space { Screen, World };

    Space GetSpace() const { return space_; }
    void SetSpace(Space space);
    /// The camera that draws it. A screen canvas without one is drawn after all cameras.
    Ref<Camera> GetCamera() const { return camera_; }
    void SetCamera(Ref<Camera> camera);
    /// Whether a canvas inside another one has a place in the draw list of its own.
    bool OverridesOrder() const { return overridesOrder_; }
    void SetOverridesOrder(bool overrides);

    /// The canvas that the graphics of a node belong to; absent when there is none.
    static Ref<Canvas> Of(const Node& node);
    /// The outermost canvas above this one, or itself.
    Ref<Canvas> RootCanvas() const;
    /// The moment at which it was switched on last, in real seconds.
    double ShownSince() const { return shownSince_; }

    /// The projection by which it is seen: that of its camera, or the one that lays it over the screen.
    Projection GetProjection() const override;

    /// The graphics that a finger at a point of the screen hits, topmost first: those that take hits, lie inside all
    /// masks, and are in no group that blocks hits.
    std::vector<Ref<Graphic>> Under(Vec2 screen) const;

    /// Brings the meshes of its graphics up to date; for the Meshes phase.
    void BuildMeshes();
    const Quads* KeptQuads() override;
    void OnEnabled() override;
    void OnDisabled() override;
    bool SeenBy(const Camera* camera) const override;
    void OnNodeChanged(Node& where, NodeChange change) override;
    static void Describe(Fields& fields);

private:
    /// The next canvas around this one; absent for the outermost.
    Ref<Canvas> Above() const;
    /// Whether it sets the size of its node.
    bool FillsScreen() const;
    void Fit();
    /// Whether it belongs to another one, which draws it.
    bool DrawnByAnother() const;
    const std::shared_ptr<const CanvasContent>& Content() const;
    /// Everything is to be looked up anew: what there is, and in which groups and masks.
    void ForgetContent();
    /// Makes the canvas build its quads anew, with the same content.
    void ForgetQuads();
    /// Whether a change below only matters to a canvas that has its own place in the draw list.
    bool ConcernsAnother(const Node& where, NodeChange change) const;

    Space space_ = Space::Screen;
    Ref<Camera> camera_;
    bool overridesOrder_ = false;
    double shownSince_ = 0;
    mutable std::shared_ptr<const CanvasContent> content_;
    Quads quads_;
    bool meshesKnown_ = false, quadsKnown_ = false;
};

std::span<const std::pair<std::string_view, Canvas::Space>> EnumNames(Canvas::Space);

/// Lets fingers hit the graphics of the canvas on its node.
class RayCaster final : public Component {};

/// Fades all below together, and can keep fingers from hitting it.
class FadeGroup final : public Component {
public:
    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);
    /// Whether what is below can be hit.
    bool BlocksHits() const { return blocksHits_; }
    void SetBlocksHits(bool blocks);
    static void Describe(Fields& fields);

private:
    float alpha_ = 1;
    bool blocksHits_ = true;
};

/// Cuts off whatever below it leaves its rectangle, for the eye and for the finger.
class RectMask final : public Component {
public:
    void OnEnabled() override { Owner().Tell(NodeChange::Around); }
    void OnDisabled() override { Owner().Tell(NodeChange::Around); }
};

} // namespace engine
