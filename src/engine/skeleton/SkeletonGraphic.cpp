/*
 * Shows a skeleton on a canvas: it joins Skeletons while enabled, and its mesh is built through
 * Graphic, with the textures filled alongside.
 */
#include "engine/skeleton/SkeletonGraphic.h"

#include "engine/skeleton/Skeletons.h"

namespace engine {

ENGINE_COMPONENT(SkeletonGraphic);

void SkeletonGraphic::OnEnabled() { Skeletons::Get().Add(*this); }
void SkeletonGraphic::OnDisabled() { Skeletons::Get().Remove(*this); }

void SkeletonGraphic::BuildMesh(Mesh& mesh) { Build(mesh, textures_, MeshColor()); }

void SkeletonGraphic::Paint(Painter& painter) {
    const Mesh& mesh = GetMesh(); // also renews the textures
    // No tint is passed, as BuildMesh has already given MeshColor to Build.
    Draw(painter, mesh, textures_, Owner().ToWorld(), GetMaterial());
}

void SkeletonGraphic::Describe(Fields& fields) {
    Graphic::Describe(fields);
    DescribeSkeleton<SkeletonGraphic>(fields);
}

} // namespace engine
