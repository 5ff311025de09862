#include "engine/draw/Screen.h"

namespace engine {

Screen::Screen()
    : width_(std::max(1, Engine::Get().GetOptions().screenWidth)),
      height_(std::max(1, Engine::Get().GetOptions().screenHeight)) {}

void Screen::Resize(int width, int height) {
    width = std::clamp(width, 1, Pixels::kMaxSide);
    height = std::clamp(height, 1, Pixels::kMaxSide);
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    resizing();
    resized();
}

float Screen::Factor() const { return std::min(Size().x / kDesignSize.x, Size().y / kDesignSize.y); }

Pixels Screen::Picture() const { return Pixels(width_, height_); }

} // namespace engine
