#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"

namespace engine {

/// Plain pixels: red, green, blue, alpha, a byte each, top row first.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;

    /// Reads PNG, JPEG, WebP, BMP or SVG. None, with a log line, when the bytes are no picture or a too large one.
    static std::optional<Pixels> Decode(std::span<const std::uint8_t> bytes, float svgScale = 1);
    bool SavePng(const std::string& path) const;
    Color At(int x, int y) const;
};

/// A picture the graphics card can sample. Uploaded at its first drawing, so textures can be made without a display.
class Texture : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Texture;

    explicit Texture(Pixels pixels);
    ~Texture() override;

    int Width() const { return width_; }
    int Height() const { return height_; }
    void SetRepeat(bool repeat);
    /// Replaces a part from (x, y), counted from the top left.
    void Update(int x, int y, const Pixels& part);

    /// The name of the texture on the card; uploads when needed. 0 when drawing is off.
    std::uint32_t Handle() const;

protected:
    Texture(int width, int height) : width_(width), height_(height) {}

    int width_, height_;
    mutable std::uint32_t handle_ = 0;

private:
    mutable Pixels pixels_;
    bool repeat_ = false;
};

/// A picture that is drawn into, by a camera or a full-screen pass. The asked-for size is kept whatever the screen is.
class RenderTarget final : public Texture {
public:
    RenderTarget(int width, int height);
    ~RenderTarget() override;

    /// The frame buffer on the card; 0 when drawing is off.
    std::uint32_t FrameBuffer() const;
    Pixels Read() const;

private:
    mutable std::uint32_t frameBuffer_ = 0, depthBuffer_ = 0;
};

/// A piece of a texture. Many sprites of one bundle share an atlas.
class Sprite final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Sprite;

    /// The whole texture, pivot in its centre.
    explicit Sprite(std::shared_ptr<const Texture> texture);
    /// `area` in pixels of the texture from its top left corner; `border` left, bottom, right, top in pixels.
    Sprite(std::shared_ptr<const Texture> texture, Rect area, Vec2 pivot, Vec4 border);

    const std::shared_ptr<const Texture>& GetTexture() const { return texture_; }
    /// In pixels, which are canvas units; 100 make a world unit.
    Vec2 Size() const { return size_; }
    Vec2 Pivot() const { return pivot_; }
    Vec4 Border() const { return border_; }
    /// Texture coordinates: min bottom left, max top right.
    const Rect& UV() const { return uv_; }

    /// A plain white one, for masks and fades.
    static std::shared_ptr<const Sprite> White();

private:
    std::shared_ptr<const Texture> texture_;
    Vec2 size_, pivot_;
    Vec4 border_;
    Rect uv_;
};

} // namespace engine
