#pragma once
#include "engine/draw/Renderable.h"
#include "engine/draw/Sprite.h"

namespace engine {

/// Shows a sprite in a scene: 100 of its units are a world unit, and its pivot lies on the node.
class SpriteRenderer final : public Renderable {
public:
    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
    void SetSprite(std::shared_ptr<const Sprite> sprite) { sprite_ = std::move(sprite); }
    /// Multiplies the picture; kept as written, clamped when drawn.
    Color GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    void SetAlpha(float alpha) { color_.a = alpha; }

    /// The upright rectangle that it covers in the world, also while it is hidden. Without a sprite it is empty and
    /// lies on the node.
    Rect Bounds() const;

    void Paint(Painter& painter) override;
    static void Describe(Fields& fields);

private:
    /// The rectangle of the picture in units of the node, around its origin.
    Rect Place() const;

    std::shared_ptr<const Sprite> sprite_;
    Color color_;
    Mesh mesh_;
};

} // namespace engine
