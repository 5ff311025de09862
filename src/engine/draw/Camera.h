#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/base/Math.h"
#include "engine/draw/Projection.h"
#include "engine/draw/RenderTarget.h"
#include "engine/scene/Node.h"

namespace engine {

/// An orthographic view of the scene. Cameras draw by depth, lower first; those of the same depth in the order of their
/// creation.
class Camera final : public Component {
public:
    /// Half the height of what it sees on the design screen, in world units. A "ui" camera always sees the canvases
    /// whole.
    float Size() const;
    void SetSize(float size) { size_ = Finite(size); }
    /// Whether it sees more above and below on a screen that is narrower than the design's, so that nothing is lost at
    /// the sides.
    bool KeepsWidth() const { return keepsWidth_; }
    void SetKeepsWidth(bool keepsWidth) { keepsWidth_ = keepsWidth; }
    bool ForUi() const { return forUi_; }
    void SetForUi(bool forUi) { forUi_ = forUi; }

    float Depth() const { return depth_; }
    void SetDepth(float depth) { depth_ = depth; }
    /// A bit for each object layer that it draws; see Layers.h. Unless set, a camera draws all layers but "UI", and a
    /// "ui" camera only that one. Canvases that name a camera are drawn by that one whatever their layer is.
    int LayerMask() const;
    /// The part of the screen that it fills, from 0 to 1.
    Rect Viewport() const { return viewport_; }
    void SetViewport(Rect viewport) { viewport_ = viewport; }
    Vec2 NearFar() const { return nearFar_; }
    void SetNearFar(Vec2 nearFar) { nearFar_ = nearFar; }
    /// The colour that fills its picture first. Without one it draws over what lower cameras drew.
    std::optional<Color> Background() const { return background_; }
    void SetBackground(std::optional<Color> color) { background_ = color; }
    /// The picture into which it draws in place of the screen.
    const std::shared_ptr<RenderTarget>& Target() const { return target_; }
    void SetTarget(std::shared_ptr<RenderTarget> target) { target_ = std::move(target); }

    /// Sets a full-screen pass over the finished picture, from source to target; see Passes.h. An empty one removes it.
    using Pass = std::function<void(const RenderTarget& source, RenderTarget& target)>;
    void SetPass(Pass pass) { pass_ = std::move(pass); }
    const Pass& GetPass() const { return pass_; }

    /// Screen points are pixels from the bottom left; z is the distance from the camera.
    Vec3 WorldToScreen(Vec3 world) const { return GetProjection().ToScreen(world); }
    Vec3 ScreenToWorld(Vec3 screen) const { return GetProjection().ToWorld(screen); }
    /// Viewport points run from 0 to 1.
    Vec3 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec3 viewport) const;
    Projection GetProjection() const;

    /// Returns the camera of the active node named "Main Camera".
    static Ref<Camera> Main();

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    float size_ = 5.4f;
    bool forUi_ = false, keepsWidth_ = false;
    float depth_ = 0;
    std::optional<int> layerMask_;
    Rect viewport_{{0, 0}, {1, 1}};
    Vec2 nearFar_{-1000, 1000};
    std::optional<Color> background_;
    std::shared_ptr<RenderTarget> target_;
    Pass pass_;
};

/// Returns the point of a node's rectangle, relative to its pivot, that lies under a screen point, if there is one.
/// Without a camera the node belongs to a canvas that is drawn straight to the screen.
std::optional<Vec2> ScreenToLocal(const Node& node, Vec2 screen, Ref<Camera> camera);

} // namespace engine
