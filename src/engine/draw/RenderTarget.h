#pragma once
#include "engine/draw/Texture.h"

namespace engine {

/// A picture that is drawn into, by a camera or a full-screen pass. It keeps its size whatever the screen is.
class RenderTarget final : public Texture {
public:
    /// Whether it notes for each pixel how far away it is.
    enum class Depth { None, Noted };
    RenderTarget(int width, int height, Depth depth = Depth::None);
    ~RenderTarget() override;

    std::uint32_t Handle() const override;
    /// The distances as a texture: 0 is the nearest that the camera sees, 1 the farthest. 0 when none are noted.
    std::uint32_t DepthHandle() const { return depthHandle_; }
    /// Returns the picture that was drawn last. It is clear when drawing is off.
    Pixels Read() const;

    // --- Only while there may be GL calls ---------------------------------------------------------------------------
    std::uint32_t FrameBuffer() const;
    /// Makes all drawing fill this part of the target, in pixels from the bottom left.
    void BeginDrawing(const Rect& part) const;
    void BeginDrawing() const { BeginDrawing({{0, 0}, {static_cast<float>(width_), static_cast<float>(height_)}}); }

private:
    Depth depth_;
    mutable std::uint32_t frameBuffer_ = 0, depthHandle_ = 0;
};

} // namespace engine
