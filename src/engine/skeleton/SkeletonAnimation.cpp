/*
 * Splits a scene skeleton into two components: one joins and leaves the list that Skeletons moves
 * as it is enabled and disabled, the other builds and draws the mesh afresh at each paint. They
 * meet only through their node.
 */
#include "engine/skeleton/SkeletonAnimation.h"

#include "engine/draw/Screen.h"
#include "engine/skeleton/Skeletons.h"

namespace engine {

ENGINE_COMPONENT(SkeletonAnimation);
ENGINE_COMPONENT(SkeletonRenderer);

void SkeletonAnimation::OnEnabled() { Skeletons::Get().Add(*this); }
void SkeletonAnimation::OnDisabled() { Skeletons::Get().Remove(*this); }
float SkeletonAnimation::Unit() const { return 1 / kUnitsPerWorld; }

void SkeletonAnimation::Describe(Fields& fields) {
    Component::Describe(fields);
    DescribeSkeleton<SkeletonAnimation>(fields);
}

void SkeletonRenderer::Paint(Painter& painter) {
    const auto skeleton = Owner().Get<Skeleton>();
    // A renderer may stand on a node without a skeleton and then draws nothing.
    if (!skeleton) return;
    skeleton->Build(mesh_, textures_);
    Skeleton::Draw(painter, mesh_, textures_, Owner().ToWorld(), GetMaterial(), color_);
}

void SkeletonRenderer::Describe(Fields& fields) {
    Renderable::Describe(fields);
    fields.Add<SkeletonRenderer>("color", &SkeletonRenderer::GetColor, &SkeletonRenderer::SetColor);
}

} // namespace engine
