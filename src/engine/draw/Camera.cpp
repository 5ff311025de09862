/*
 * Works out on demand how the world maps to pixels, from the place of the owning node, the
 * settings here and the size of the screen or target. GetProjection gathers all this, and the
 * conversions between world and viewport go through it, so they follow each change at once. A
 * camera takes part in drawing between OnEnabled and OnDisabled, which enter it in the DrawList
 * and take it out.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Layers.h"

namespace engine {

ENGINE_COMPONENT(Camera);

// While forUi_ is set, size_ is kept but has no effect. A canvas 1080 high with 100 units to a
// world unit would give 5.4.
float Camera::Size() const { return forUi_ ? Screen::Get().CanvasSize().y / kUnitsPerWorld / 2 : size_; }

int Camera::LayerMask() const {
    constexpr int kUi = 1 << kUiLayer;
    // Only a missing mask falls back to the default: a mask of 0 is a choice too, and draws no
    // layer.
    return layerMask_.value_or(forUi_ ? kUi : ~kUi);
}

Projection Camera::GetProjection() const {
    const Node& node = Owner();
    const Vec3 at = node.Position();
    const Vec2 whole = target_ ? Vec2{static_cast<float>(target_->Width()), static_cast<float>(target_->Height())}
                               : Screen::Get().Size();
    Projection projection;
    // The scale is fixed at 1, so scaling the node or its parents does not zoom the view.
    projection.fromWorld = Matrix::Of(at.x, at.y, at.z, node.Rotation(), {1, 1, 1}).Inverse();
    projection.pixels = {viewport_.min * whole, viewport_.max * whole};
    const float half = Size() * (keepsWidth_ ? Screen::Get().Heightening() : 1);
    // The width follows the shape of the viewport: its right half on a 1920 x 1080 screen is 960 x
    // 1080 pixels, so half a height of 5.4 gives half a width of 4.8. A viewport without height
    // divides by zero, hence Finite.
    projection.half = {Finite(half * projection.pixels.Width() / projection.pixels.Height()), half};
    projection.nearFar = nearFar_;
    return projection;
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
    const Projection projection = GetProjection();
    const Vec3 screen = projection.ToScreen(world);
    const Vec2 size = projection.pixels.Size(), from = screen.XY() - projection.pixels.min;
    return {Finite(Vec2{from.x / size.x, from.y / size.y}), screen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 viewport) const {
    const Projection projection = GetProjection();
    return projection.ToWorld({projection.pixels.min + viewport.XY() * projection.pixels.Size(), viewport.z});
}

Ref<Camera> Camera::Main() {
    const auto node = FindActive("Main Camera");
    return node ? node->Get<Camera>() : Ref<Camera>();
}

// Add does not look for duplicates, so each call needs its Remove before the next.
void Camera::OnEnabled() { DrawList::Get().Add(*this); }
void Camera::OnDisabled() { DrawList::Get().Remove(*this); }

namespace {

/// Templates name the layers.
struct LayerSet {
    std::optional<int> mask;
};

void ReadValue(const Json& json, const ValueContext& context, LayerSet& set) {
    std::vector<std::string> names;
    ReadValue(json, context, names);
    // Starting from 0 makes an empty list mean no layers, while a field left unset keeps the
    // default of LayerMask.
    set.mask = 0;
    for (const auto& name : names) *set.mask |= LayerBit(name);
}

} // namespace

void Camera::Describe(Fields& fields) {
    Component::Describe(fields);
    // Reads the field and not Size(), so that a "ui" camera does not write out the height of the
    // canvas as its own size.
    fields.Add<Camera>("size", &Camera::size_, &Camera::SetSize)
        .Add<Camera>("ui", &Camera::ForUi, &Camera::SetForUi)
        .Add<Camera>("keepsWidth", &Camera::KeepsWidth, &Camera::SetKeepsWidth)
        .Add<Camera>("depth", &Camera::Depth, &Camera::SetDepth)
        .Add<Camera>(
            "layers", [](const Camera& self) { return LayerSet{self.layerMask_}; },
            [](Camera& self, LayerSet set) { self.layerMask_ = set.mask; })
        .Add<Camera>("viewport", &Camera::Viewport, &Camera::SetViewport)
        .Add<Camera>("background", &Camera::Background, &Camera::SetBackground)
        .Add<Camera>("nearFar", &Camera::NearFar, &Camera::SetNearFar);
}

} // namespace engine
