/*
 * Runs colour blends as tweens that write each colour in between through a setter. A Start builds
 * the setter for its kind of target and passes it to Blend, which shows the first colour and keeps
 * the tween in the returned handle. The overlay blends take a way through Run, which settles very
 * short ones without a tween, so their handle is empty from the beginning.
 */
#include "ui/widgets/ColorAnim.h"

#include "engine/motion/TweenValue.h"

namespace game {
namespace {

constexpr std::string_view kOverColor = "_OverColor";

// Compares the squared distance, so colours closer than 0.00001 count as equal. One channel that
// differs by 1/255 gives about 0.000015 and counts as different.
bool Same(Color a, Color b) {
    const auto square = [](float x) { return x * x; };
    return square(a.r - b.r) + square(a.g - b.g) + square(a.b - b.b) + square(a.a - b.a) < 1e-10f;
}

} // namespace

void ColorBlend::Blend(Ref<Object> target, Setter set, float time, Color from, Color to, Action callBack) {
    if (!target) return;
    set(from);
    tween_ = TweenValue(target, from, to, time, std::move(set)).OnComplete(std::move(callBack));
}

ColorAnim ColorAnim::Start(Ref<Graphic> graphic, float time, Color color, Color toColor, Action callBack) {
    const auto set = [=](Color now) { graphic->SetColor(now); };
    ColorAnim anim;
    // For equal colours even the first colour is not set, so the graphic keeps what it had.
    if (!Same(color, toColor)) anim.Blend(graphic, set, time, color, toColor, std::move(callBack));
    return anim;
}

ColorAnim ColorAnim::Start(Ref<Renderable> renderer, float time, Color color, Color toColor, std::string property,
                           Action callBack) {
    const auto set = [=](Color now) { renderer->OwnMaterial().SetColor(property, now); };
    ColorAnim anim;
    // Equal colours are not left out here: the blend runs its whole time and the callback comes.
    anim.Blend(renderer, set, time, color, toColor, std::move(callBack));
    return anim;
}

OverColorAnim OverColorAnim::Start(Ref<Graphic> graphic, float time, Color color, Color toColor, Action callBack) {
    if (!graphic) return {};
    const auto material = Material::ForOne(graphic->GetMaterial().get());
    graphic->SetMaterial(material);
    // The setter holds the material, not the graphic, so an older blend goes on writing to the
    // material it began with.
    const auto set = [=](Color now) { material->SetColor(kOverColor, now); };
    return Run(graphic, set, time, color, toColor, std::move(callBack));
}

OverColorAnim OverColorAnim::Start(Ref<Renderable> renderer, float time, Color color, Color toColor, Action callBack) {
    if (!renderer) return {};
    const auto set = [=](Color now) { renderer->OwnMaterial().SetColor(kOverColor, now); };
    return Run(renderer, set, time, color, toColor, std::move(callBack));
}

OverColorAnim OverColorAnim::Run(Ref<Object> target, Setter set, float time, Color color, Color toColor,
                                 Action callBack) {
    constexpr float kShortestBlend = 0.03f;
    OverColorAnim anim;
    // With 0.02 the callback runs before the caller has the returned handle; 0.03 itself still
    // blends.
    if (time < kShortestBlend) {
        set(toColor);
        if (callBack) callBack();
    } else {
        anim.Blend(target, std::move(set), time, color, toColor, std::move(callBack));
    }
    return anim;
}

} // namespace game
