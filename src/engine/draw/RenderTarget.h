#pragma once
#include "engine/draw/Texture.h"

namespace engine {

/// A picture that is drawn into, by a camera or a full-screen pass. It keeps its size whatever the screen is.
class RenderTarget final : public Texture {
public:
    RenderTarget(int width, int height);
    ~RenderTarget() override;

    std::uint32_t Handle() const override;
    /// The frame buffer on the card; 0 when drawing is off.
    std::uint32_t FrameBuffer() const;
    /// What was drawn last; clear when drawing is off.
    Pixels Read() const;

private:
    mutable std::uint32_t frameBuffer_ = 0;
};

} // namespace engine
