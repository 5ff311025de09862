/*
 * Replaces the image's mesh with two quads, one above the other, coloured so that the upper is
 * flat and the lower blends. The setters only store a colour and call MarkDirty; Change works out
 * the geometry.
 */
#include "ui/effects/GradientImg.h"

namespace game {

ENGINE_COMPONENT(GradientImg);

namespace {

/// The place on a side of the image where the blend begins.
Vertex SplitEdge(const Vertex& bottom, Vertex top) {
    constexpr float kBlended = 0.75f;
    // Only the position and the texture coordinate move, so the vertex keeps the top colour. With
    // the bottom at 0 and the top at 200, the split lies at 150.
    top.position.y = Lerp(bottom.position.y, top.position.y, kBlended);
    top.uv0.y = Lerp(bottom.uv0.y, top.uv0.y, kBlended);
    return top;
}

} // namespace

void GradientImg::SetTopColor(Color color) {
    if (std::exchange(top_, color) != color) MarkDirty();
}

void GradientImg::SetBottomColor(Color color) {
    if (std::exchange(bottom_, color) != color) MarkDirty();
}

void GradientImg::Change(Mesh& mesh) {
    if (mesh.QuadCount() == 0) return;
    const auto corners = mesh.Vertices();
    // These are copies, because Clear below drops the vertices that `corners` looks at.
    Vertex bottomLeft = corners[0], topLeft = corners[1], topRight = corners[2], bottomRight = corners[3];
    topLeft.color = topRight.color = top_.Clamped();
    bottomLeft.color = bottomRight.color = bottom_.Clamped();
    const Vertex left = SplitEdge(bottomLeft, topLeft), right = SplitEdge(bottomRight, topRight);

    mesh.Clear();
    mesh.AddQuad({topLeft, topRight, right, left});
    mesh.AddQuad({left, right, bottomRight, bottomLeft});
}

void GradientImg::Describe(Fields& fields) {
    MeshEffect::Describe(fields);
    fields.Add<GradientImg>("topColor", &GradientImg::TopColor, &GradientImg::SetTopColor)
        .Add<GradientImg>("bottomColor", &GradientImg::BottomColor, &GradientImg::SetBottomColor);
}

} // namespace game
