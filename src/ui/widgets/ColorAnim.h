#pragma once
#include <string>

#include "engine/draw/Renderable.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/Namespace.h"

namespace game {

/// Leads to a colour that blends evenly into another. It shows the first at once and runs by itself, so only who may
/// want to stop it keeps this; once it is over, Stop does nothing. It ends silently with its target.
class ColorBlend {
public:
    /// Whether it still runs.
    explicit operator bool() const { return static_cast<bool>(tween_); }
    /// Stops the blend at its present colour, without the callback.
    void Stop() const { tween_.Kill(); }

protected:
    using Setter = std::function<void(Color)>;
    void Blend(Ref<Object> target, Setter set, float time, Color from, Color to, Action callBack);

private:
    Tween tween_;
};

/// Blends the colour of a graphic, or one of the material of a renderer, which no other renderer shares from then on.
class ColorAnim final : public ColorBlend {
public:
    /// Between equal colours nothing happens, and the callback never comes.
    static ColorAnim Start(Ref<Graphic> graphic, float time, Color color, Color toColor, Action callBack = {});
    static ColorAnim Start(Ref<Renderable> renderer, float time, Color color, Color toColor, std::string property,
                           Action callBack = {});
};

/// Blends the colour that is laid over a picture, "_OverColor", on this one target alone. A time below 0.03 seconds is
/// over inside the call.
class OverColorAnim final : public ColorBlend {
public:
    /// Begins a blend. A blend that still runs on the graphic is no longer seen.
    static OverColorAnim Start(Ref<Graphic> graphic, float time, Color color, Color toColor, Action callBack = {});
    static OverColorAnim Start(Ref<Renderable> renderer, float time, Color color, Color toColor, Action callBack = {});

private:
    static OverColorAnim Run(Ref<Object> target, Setter set, float time, Color color, Color toColor, Action callBack);
};

} // namespace game
