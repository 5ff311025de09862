#pragma once
#include <memory>

#include "engine/draw/Texture.h"

namespace engine {

/// A piece of a texture. Many sprites of one bundle share an atlas.
class Sprite final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Sprite;

    /// The whole texture, pivot in its centre.
    explicit Sprite(std::shared_ptr<const Texture> texture);
    /// `area` in pixels of the texture, counted from its top left corner; `pivot` 0..1 from the bottom left;
    /// `border` left, bottom, right, top in canvas units: what a sliced image does not stretch. A picture drawn finer
    /// than the design has more than one pixel per canvas unit.
    Sprite(std::shared_ptr<const Texture> texture, Rect area, Vec2 pivot, Vec4 border, float pixelsPerUnit = 1);

    const std::shared_ptr<const Texture>& GetTexture() const { return texture_; }
    /// The size in canvas units, which are pixels unless the picture was drawn finer. 100 units make a world unit.
    Vec2 Size() const { return size_; }
    Vec2 Pivot() const { return pivot_; }
    Vec4 Border() const { return border_; }
    /// Texture coordinates: min bottom left, max top right.
    const Rect& UV() const { return uv_; }

    /// A plain white one, for masks and fades. Templates name it "white".
    static const std::shared_ptr<const Sprite>& White();

private:
    std::shared_ptr<const Texture> texture_;
    Vec2 size_, pivot_;
    Vec4 border_;
    Rect uv_;
};

} // namespace engine
