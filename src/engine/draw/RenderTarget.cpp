#include "engine/draw/RenderTarget.h"

#include "engine/draw/Gl.h"

namespace engine {

RenderTarget::RenderTarget(int width, int height)
    : Texture(std::clamp(width, 1, Pixels::kMaxSide), std::clamp(height, 1, Pixels::kMaxSide)) {}

RenderTarget::~RenderTarget() { gl::Drop(gl::Kind::FrameBuffer, frameBuffer_); }

std::uint32_t RenderTarget::Handle() const {
    if (handle_ || !gl::Ready()) return handle_;
    glGenTextures(1, &handle_);
    glActiveTexture(gl::kUploadUnit);
    glBindTexture(GL_TEXTURE_2D, handle_);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width_, height_);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &frameBuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    return handle_;
}

std::uint32_t RenderTarget::FrameBuffer() const {
    Handle();
    return frameBuffer_;
}

Pixels RenderTarget::Read() const {
    Pixels pixels(width_, height_);
    if (!FrameBuffer()) return pixels;
    std::vector<std::uint8_t> bytes(pixels.rgba.size());
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    // The card has the bottom row first, and colours with the alpha multiplied in.
    const size_t row = static_cast<size_t>(width_) * 4;
    for (size_t from = 0, to = bytes.size(); from < bytes.size(); from += row) {
        to -= row;
        for (size_t i = 0; i < row; ++i) {
            const unsigned alpha = bytes[from + (i | 3)], value = bytes[from + i];
            const bool isAlpha = (i & 3) == 3;
            pixels.rgba[to + i] = static_cast<std::uint8_t>(
                isAlpha || alpha == 0 ? value : std::min(255u, (value * 255 + alpha / 2) / alpha));
        }
    }
    return pixels;
}

} // namespace engine
