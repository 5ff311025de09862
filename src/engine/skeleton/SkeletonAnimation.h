#pragma once
#include "engine/draw/Renderable.h"
#include "engine/skeleton/Skeleton.h"

namespace engine {

/// A skeleton in the scene. It only moves; the SkeletonRenderer beside it shows it. So one that is disabled stands
/// still and is seen, and one whose renderer is disabled moves on unseen.
class SkeletonAnimation final : public Component, public Skeleton {
public:
    Component& Self() override { return *this; }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override { Clear(); }
    static void Describe(Fields& fields);

private:
    float Unit() const override;
};

/// Shows the skeleton on its node, 100 pixels to a world unit.
class SkeletonRenderer final : public Renderable {
public:
    /// Multiplies all pieces.
    Color GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }

    void Paint(Painter& painter) override;
    static void Describe(Fields& fields);

private:
    Color color_;
    Mesh mesh_;
    Skeleton::Textures textures_;
};

} // namespace engine
