/*
 * Holds the size of the screen, announces changes to it and fetches the last picture from the
 * Renderer.
 */
#include "engine/draw/Screen.h"

#include <SDL.h>

#include "engine/draw/Gl.h"
#include "engine/draw/Renderer.h"

namespace engine {

Screen::Screen()
    : width_(std::max(1, Engine::Get().GetOptions().screenWidth)),
      height_(std::max(1, Engine::Get().GetOptions().screenHeight)) {
    // The device may give the window another size than was asked for.
    if (Engine::Get().GetOptions().window && gl::Ready()) SDL_GL_GetDrawableSize(gl::TheWindow(), &width_, &height_);
}

void Screen::Resize(int width, int height) {
    width = std::clamp(width, 1, Pixels::kMaxSide);
    height = std::clamp(height, 1, Pixels::kMaxSide);
    // Compared after clamping, so asking for width 0 on a screen 1 wide is no change.
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    // Both sides are stored by now, so listeners already read the new size.
    resizing();
    resized();
}

// A screen of 1171 x 1080 gives min(0.5, 1) = 0.5, and so a canvas of 2342 x 2160.
float Screen::Factor() const { return std::min(Size().x / kDesignSize.x, Size().y / kDesignSize.y); }

Pixels Screen::Picture() const {
    const RenderTarget* picture = Renderer::Get().Picture();
    return picture ? picture->Read() : Pixels(width_, height_);
}

} // namespace engine
