/*
 * Fades a nearly black image in and out by its alpha, with fade_ holding the current tween.
 */
#include "ui/masks/Page_BlackMask.h"

namespace game {

ENGINE_COMPONENT(Page_BlackMask);

void Page_BlackMask::Play(float inTime, float outTime, Action action) {
    FadeOut(inTime, [=, this] {
        fade_ = FadeTo(Ref<Graphic>(Img_Mask), 0, outTime).OnComplete([this] { Close(); });
        if (action) action();
    });
}

void Page_BlackMask::FadeOut(float outTime, Action action) {
    constexpr float kDark = 1 / 255.f;
    // Stops the running fade first, so that two tweens don't write the same alpha.
    fade_.Kill();
    Img_Mask->SetColor({kDark, kDark, kDark, 0});
    fade_ = FadeTo(Ref<Graphic>(Img_Mask), 1, outTime).OnComplete(std::move(action));
}

} // namespace game
