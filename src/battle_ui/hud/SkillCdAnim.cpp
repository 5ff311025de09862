/*
 * Animates a cool-down ring: FreshcdState fills it, and a full ring leads to ShowReady. Everything
 * runs in motion_, which is ended before a new state starts, so no old callback can light the ring
 * late.
 */
#include "battle_ui/hud/SkillCdAnim.h"

namespace game {

ENGINE_COMPONENT(SkillCdAnim);

void SkillCdAnim::FreshcdState(int remaining, int length) {
    if (remaining > 0 && remaining >= length) return RestCd();

    motion_.End();
    // With 1 of 4 turns remaining the ring fills to 0.75. The check above leaves length greater
    // than remaining here, so the divisor can't be 0.
    const float fill = remaining > 0 ? static_cast<float>(length - remaining) / static_cast<float>(length) : 1;
    const Tween filling = motion_.Own(FillTo(progress, fill, 5 / 12.f));
    if (remaining <= 0) filling.OnComplete([this] { ShowReady(); });
}

void SkillCdAnim::RestCd() {
    motion_.End();
    for (auto* part : {&frameChange, &frameIdle, &tipNode}) (*part)->SetActive(false);
    bg->SetActive(true);
    progress->SetFill(0);
}

void SkillCdAnim::ShowReady() {
    bg->SetActive(false);
    frameChange->SetActive(true);
    frameChange->SetLocalScale(1);
    motion_.Own(ScaleTo(frameChange, 1.4f, 0.3f).Ease(Ease::OutQuad).OnComplete([this] {
        frameChange->SetActive(false);
        frameIdle->SetActive(true);
        frameIdle->SetLocalScale(1);
        motion_.Own(ScaleTo(frameIdle, 1.12f, 0.9f).Loops(kEndless, Loop::BackAndForth));
    }));
    tipNode->SetActive(true);
    tipNode->SetLocalScale(0);
    motion_.Own(ScaleTo(tipNode, 1, 0.3f).Ease(Ease::OutBack));
}

} // namespace game
