#pragma once
#include "engine/Engine.h"
#include "engine/base/Signal.h"
#include "engine/draw/Pixels.h"

namespace engine {

/// The size every page is laid out for. A screen of another shape shows more in one direction.
inline constexpr Vec2 kDesignSize{2342, 1080};
/// A world unit is this many canvas units.
inline constexpr float kUnitsPerWorld = 100;

/// The surface that the player sees. Its size is there from the start, also when drawing is off.
class Screen final : public System {
public:
    static Screen& Get() { return Engine::Get().Part<Screen>(); }
    Screen();

    /// The size in pixels.
    int Width() const { return width_; }
    int Height() const { return height_; }
    Vec2 Size() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }
    /// Canvases take the new size first, then `resized` is told.
    void Resize(int width, int height);
    Signal<> resizing, resized;

    /// Returns the pixels per canvas unit: the smaller of width / 2342 and height / 1080.
    float Factor() const;
    /// Returns the size of the screen in canvas units, which is that of every page.
    Vec2 CanvasSize() const { return Size() / Factor(); }
    /// Returns how many times as high as the design a page is: more than 1 on a screen that is narrower than the
    /// design's, and else 1.
    float Heightening() const { return CanvasSize().y / kDesignSize.y; }

    /// What the last frame showed; clear when drawing is off.
    Pixels Picture() const;

private:
    int width_, height_;
};

} // namespace engine
