/*
 * Animates the crystal's figure: the shadow fades in on entry and out on exit, and UseSkill shows
 * an effect for the length of one clip. A missing shadow, animator or effect only drops its own
 * step. OnExit must be the last call, since it ends by destroying the node.
 */
#include "battle_ui/units/CrystalRoleController.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/motion/AnimationExtendUtil.h"

namespace game {
namespace {

constexpr float kEnterSeconds = 0.5f, kExitSeconds = 0.1f;

Ref<SpriteRenderer> ShadowOf(const Node& crystal) {
    const auto shadow = crystal.Find("shadow");
    return shadow ? shadow->Get<SpriteRenderer>() : nullptr;
}

} // namespace

ENGINE_COMPONENT(CrystalRoleController);

void CrystalRoleController::OnEnter() {
    const auto shadow = ShadowOf(Owner());
    if (!shadow) return;
    shadow->SetAlpha(0);
    FadeTo(shadow, 1, kEnterSeconds);
}

void CrystalRoleController::UseSkill() {
    const auto effect = trigger ? trigger->Get<Skeleton>() : nullptr;
    if (!effect) return;
    trigger->SetActive(true);
    // The end of the clip hides the effect again, so it is seen only while it plays.
    effect->Play("Hit01").Completed().Add(trigger, [node = trigger] { node->SetActive(false); });
}

void CrystalRoleController::OnExit() {
    const auto animator = Owner().Get<Animator>();
    if (animator) animator->SetTrigger("Death");
    if (const auto shadow = ShadowOf(Owner())) {
        // The figure may leave within the half second of its fade-in, which would otherwise keep
        // raising the alpha.
        KillTweens(shadow);
        FadeTo(shadow, 0, kExitSeconds);
    }
    // A negative length counts as 0, so a figure without a usable clip is removed without a wait.
    const float seconds = std::max(AnimationExtendUtil::AnimationTime(animator, "death"), 0.f);
    Sequence().Interval(seconds).OnComplete([node = Ref(Owner())] { Destroy(node); });
}

void CrystalRoleController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<CrystalRoleController>("trigger", &CrystalRoleController::trigger);
}

} // namespace game
