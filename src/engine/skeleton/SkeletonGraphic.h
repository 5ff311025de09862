#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A skeleton on a canvas. It stands on the pivot of its node, a pixel to a canvas unit; the rectangle only matters for
/// fingers.
class SkeletonGraphic final : public Graphic, public Skeleton {
public:
    Component& Self() override { return *this; }
    void Paint(Painter& painter) override;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override { Clear(); }
    static void Describe(Fields& fields);

private:
    void Changed() override { MarkDirty(); }
    void BuildMesh(Mesh& mesh) override;

    Textures textures_;
};

} // namespace engine
