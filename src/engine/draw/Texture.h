#pragma once
#include <cstdint>

#include "engine/assets/Asset.h"
#include "engine/base/Math.h"
#include "engine/draw/Pixels.h"

namespace engine {

/// A picture the graphics card can sample. Uploaded at its first drawing, so textures can be made without a display and
/// on any thread.
///
/// Texture coordinates run from (0, 0) in the bottom left corner to (1, 1) in the top right one, pixels are counted
/// from the top left one: Coordinates() leads from pixels to coordinates.
class Texture : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Texture;

    explicit Texture(Pixels pixels);
    ~Texture() override;

    int Width() const { return width_; }
    int Height() const { return height_; }
    /// The texture coordinates of an area in pixels, counted from the top left corner.
    Rect Coordinates(const Rect& area) const;

    /// Replaces a part from (x, y), counted from the top left. What lies outside is cut off.
    void Update(int x, int y, const Pixels& part);

    /// The name of the texture on the card; uploads when needed. 0 when drawing is off.
    virtual std::uint32_t Handle() const;

protected:
    Texture(int width, int height);

    int width_, height_;
    mutable std::uint32_t handle_ = 0;

private:
    /// Emptied by the upload.
    mutable Pixels pixels_;
    /// A texture that changes after its upload has no smaller copies for far views.
    mutable bool changes_ = false;
};

} // namespace engine
