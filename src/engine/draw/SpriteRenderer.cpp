/*
 * Draws one sprite as a single tinted quad in the space of its node. Place gives the quad there;
 * Paint hands it on and Bounds turns it into a box in the world.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_COMPONENT(SpriteRenderer);

// The pivot lands on the node's origin: 200 x 100 units with a centred pivot reach from (-1, -0.5)
// to (1, 0.5).
Rect SpriteRenderer::Place() const {
    if (!sprite_) return {};
    const Vec2 size = sprite_->Size() / kUnitsPerWorld, corner = -(size * sprite_->Pivot());
    return {corner, corner + size};
}

Rect SpriteRenderer::Bounds() const {
    const Rect place = Place();
    const Matrix& toWorld = Owner().ToWorld();
    const Vec2 center = toWorld.Point(place.Center()).XY();
    // When it is turned, both sides add to the width and to the height.
    const Vec3 right = toWorld.Vector({place.Width() / 2, 0}), up = toWorld.Vector({0, place.Height() / 2});
    // A 2 x 1 sprite turned by 90 degrees has right (0, 1) and up (-0.5, 0), so half is (0.5, 1).
    const Vec2 half{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
    return {center - half, center + half};
}

void SpriteRenderer::Paint(Painter& painter) {
    if (!sprite_) return;
    // The mesh is reused, so without this each frame would add another quad.
    mesh_.Clear();
    mesh_.AddQuad(Place(), sprite_->UV(), color_);
    painter.Draw(mesh_, Owner().ToWorld(), sprite_->GetTexture(), GetMaterial());
}

void SpriteRenderer::Describe(Fields& fields) {
    Renderable::Describe(fields);
    fields.Add<SpriteRenderer>("sprite", &SpriteRenderer::GetSprite, &SpriteRenderer::SetSprite)
        .Add<SpriteRenderer>("color", &SpriteRenderer::GetColor, &SpriteRenderer::SetColor);
}

} // namespace engine
