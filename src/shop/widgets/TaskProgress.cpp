/*
 * Draws one segment of a points bar and runs its endless glow.
 */
#include "shop/widgets/TaskProgress.h"

#include "engine/motion/Tween.h"

namespace game {

ENGINE_COMPONENT(TaskProgress);

void TaskProgress::Show(int points, int start, int end) {
    // Testing the end first means that an empty span, such as 20 to 20, never reaches the
    // division.
    const float part = points >= end     ? 1
                       : points <= start ? 0
                                         : static_cast<float>(points - start) / static_cast<float>(end - start);
    Bar->SetFill(part);
    Full->SetActive(part >= 1);
}

void TaskProgress::Play() {
    // Ends a glow that is still running before another starts.
    Pause();
    Effecf->Owner().SetActive(true);
    Effecf->SetAlpha(1);
    glowing_.Own(FadeTo(Ref<Graphic>(Ref<Image>(Effecf)), 0.3f, 0.8f).Ease(Ease::InSine).Loops(-1, Loop::BackAndForth));
}

void TaskProgress::Pause() {
    glowing_.End();
    Effecf->Owner().SetActive(false);
}

} // namespace game
