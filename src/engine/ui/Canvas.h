#pragma once
#include "engine/draw/Camera.h"
#include "engine/draw/Renderable.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"

namespace engine {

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
    /// Which camera draws it. Without one a screen canvas is drawn after all cameras.
    Ref<Camera> GetCamera() const { return camera_; }
    void SetCamera(Ref<Camera> camera);
    /// Whether a canvas inside another one has a place in the draw list of its own.
    bool OverridesOrder() const { return overridesOrder_; }
    void SetOverridesOrder(bool overrides);

    /// The canvas that the graphics of a node belong to; absent when there is none.
    static Ref<Canvas> Of(const Node& node);
    /// The outermost canvas above this one, or itself.
    Ref<Canvas> RootCanvas();

    /// Screen pixels per canvas unit.
    static float ScreenFactor() { return Screen::Get().Factor(); }

    void Paint(Painter& painter) override;
    void OnNodeChanged(Node& where, NodeChange change) override;
    static void Describe(Fields& fields);

private:
    /// Whether it sets the size of its node.
    bool FillsScreen() const;
    void Fit();

    Space space_ = Space::Screen;
    Ref<Camera> camera_;
    bool overridesOrder_ = false;
};

std::span<const std::pair<std::string_view, Canvas::Space>> EnumNames(Canvas::Space);

/// Lets fingers hit the graphics of the canvas on its node.
class RayCaster final : public Component {};

/// Fades all below together, and can make it deaf to fingers.
class FadeGroup final : public Component {
public:
    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);
    /// Off, nothing below can be hit.
    bool BlocksHits() const { return blocksHits_; }
    void SetBlocksHits(bool blocks) { blocksHits_ = blocks; }
    static void Describe(Fields& fields);

private:
    float alpha_ = 1;
    bool blocksHits_ = true;
};

/// Cuts off whatever below it leaves its rectangle, for the eye and for the finger.
class RectMask final : public Component {
public:
    void OnEnabled() override { Owner().Tell(NodeChange::Looks); }
    void OnDisabled() override { Owner().Tell(NodeChange::Looks); }
};

} // namespace engine
