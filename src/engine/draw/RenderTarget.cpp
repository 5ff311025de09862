/*
 * Makes the card's objects for a picture that is drawn into, each at its first use, and reads that
 * picture back. Handle makes the colour texture; FrameBuffer builds on it, with a depth texture
 * when depths are noted, and BeginDrawing and Read go through FrameBuffer. So a target may be made
 * before GL is ready: until then the handles are 0 and Read returns a clear picture.
 */
#include "engine/draw/RenderTarget.h"

#include "engine/draw/Gl.h"

namespace engine {

namespace {

// Leaves the new texture bound to the upload unit, which Handle needs for the upload that clears
// it. The storage has one level and a fixed size.
std::uint32_t MakeTexture(GLenum format, GLenum filter, int width, int height) {
    GLuint handle = 0;
    glGenTextures(1, &handle);
    glActiveTexture(gl::kUploadUnit);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexStorage2D(GL_TEXTURE_2D, 1, format, width, height);
    for (const GLenum use : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, use, static_cast<GLint>(filter));
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    return handle;
}

void Attach(GLenum place, std::uint32_t texture) {
    glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, texture, 0);
}

} // namespace

RenderTarget::RenderTarget(int width, int height, Depth depth)
    : Texture(std::clamp(width, 1, Pixels::kMaxSide), std::clamp(height, 1, Pixels::kMaxSide)), depth_(depth) {}

RenderTarget::~RenderTarget() {
    // Dropped, not deleted on the spot: Renderer::Draw deletes what was dropped once it knows that
    // GL is ready.
    gl::Drop(gl::Kind::FrameBuffer, frameBuffer_);
    gl::Drop(gl::Kind::Texture, depthHandle_);
}

std::uint32_t RenderTarget::Handle() const {
    if (handle_ || !gl::Ready()) return handle_;
    handle_ = MakeTexture(GL_RGBA8, GL_LINEAR, width_, height_);
    // Cleared by an upload: it may be shown, in the middle of other drawing, before anything was drawn into it.
    const Pixels clear(width_, height_);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, clear.rgba.data());
    return handle_;
}

std::uint32_t RenderTarget::FrameBuffer() const {
    // Asking for Handle() first also fills handle_, which is attached below.
    if (frameBuffer_ || !Handle()) return frameBuffer_;
    glGenFramebuffers(1, &frameBuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    Attach(GL_COLOR_ATTACHMENT0, handle_);
    if (depth_ == Depth::Noted) {
        depthHandle_ = MakeTexture(GL_DEPTH_COMPONENT24, GL_NEAREST, width_, height_);
        Attach(GL_DEPTH_ATTACHMENT, depthHandle_);
    }
    return frameBuffer_;
}

void RenderTarget::BeginDrawing(const Rect& part) const {
    glBindFramebuffer(GL_FRAMEBUFFER, FrameBuffer());
    // A damaged scene can ask for any part. What lies so far outside is not seen anyway.
    const auto whole = [](float pixels) { return static_cast<GLint>(std::lround(std::clamp(pixels, -1e6f, 1e6f))); };
    const GLint left = whole(part.min.x), bottom = whole(part.min.y);
    // Both edges are rounded before subtracting, so neighbouring parts meet: 0 to 100.5 and 100.5
    // to 201 become 101 and 100 pixels wide.
    const GLint width = std::max(whole(part.max.x) - left, 0), height = std::max(whole(part.max.y) - bottom, 0);
    glViewport(left, bottom, width, height);
    // A clear ignores the viewport but heeds the scissor, so this is what keeps it inside the
    // part.
    glScissor(left, bottom, width, height);
    glEnable(GL_SCISSOR_TEST);
}

Pixels RenderTarget::Read() const {
    Pixels pixels(width_, height_);
    if (!FrameBuffer()) return pixels;
    std::vector<std::uint8_t> bytes(pixels.rgba.size());
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    // The card has the bottom row first, and colours with the alpha multiplied in.
    const size_t row = static_cast<size_t>(width_) * 4;
    // Rows are written from the end backwards: with three rows of 8 bytes, those at 0, 8 and 16 go
    // to 16, 8 and 0.
    for (size_t from = 0, to = bytes.size(); from < bytes.size(); from += row) {
        to -= row;
        for (size_t i = 0; i < row; ++i) {
            const unsigned alpha = bytes[from + (i | 3)], value = bytes[from + i];
            const bool isAlpha = (i & 3) == 3;
            // Divides the alpha out again, rounding to the nearest: value 64 with alpha 128 gives
            // 16384 / 128 = 128. A value above its alpha would pass 255 without the limit, and
            // alpha 0 must not be divided by.
            pixels.rgba[to + i] = static_cast<std::uint8_t>(
                isAlpha || alpha == 0 ? value : std::min(255u, (value * 255 + alpha / 2) / alpha));
        }
    }
    return pixels;
}

} // namespace engine
