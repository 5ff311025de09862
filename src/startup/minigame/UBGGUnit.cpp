/*
 * Takes one figure of the mini-game through crossing, falling and fading. Update moves it and
 * answers false when it can go; Covers tests a tap, and Hit takes one life. While the figure
 * lives, its way is counted in the seconds given to Update; once it has fallen, deadTime_ and
 * removeTime_ are compared with real time.
 */
#include "startup/minigame/UBGGUnit.h"

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/motion/AnimationExtendUtil.h"

namespace game {
namespace {

constexpr char kHitEffect[] = "effectHit";

double Now() { return Engine::Get().RealTime(); }

} // namespace

// The speed must be above 0, as the crossing lasts way / speed: 12 at a speed of 3 takes 4
// seconds. The box grows with the scale, so 1 by 2 at scale 1.5 becomes 1.5 by 3.
UBGGUnit::UBGGUnit(Ref<Node> figure, const RefTypeCfg& strength, Vec2 box, bool walks, float way, float speed)
    : figure_(figure),
      animator_(figure->GetOrAdd<Animator>()),
      hp_(strength.hp),
      score_(strength.score),
      box_(box * strength.scale),
      speed_(speed),
      moveTime_(way / speed) {
    figure_->SetLocalScale(strength.scale);
    Destroy(figure_->Get("AnimationController")); // it obeys a fight, and there is none
    if (walks) {
        animator_->SetFlag("Walk", true);
        animator_->Play("Walk");
    } else {
        animator_->SetTrigger("Enter");
    }
}

bool UBGGUnit::Update(float seconds, float fadeTime) {
    if (!IsValid()) return false;
    if (IsAlive()) {
        moveTime_ -= seconds;
        // The x axis of a figure turned by 180 degrees points left, which gives -1 here.
        const float forward = std::copysign(1.f, figure_->VectorToWorld({1, 0, 0}).x);
        figure_->SetPosition(figure_->Position() + Vec3{forward * speed_ * seconds, 0, 0});
        return moveTime_ > 0;
    }
    // With deadTime_ at 10.8 and a fadeTime of 0.35, the first frame from 10.8 on starts the fade,
    // and from 11.15 on the answer is false.
    if (removeTime_) return Now() < *removeTime_;
    if (Now() >= deadTime_) {
        removeTime_ = deadTime_ + fadeTime;
        if (const auto renderers = figure_->GetBelow<Renderable>(); !renderers.empty())
            ColorTo(renderers.front(), "_Color", {0, 0, 0, 0}, fadeTime).Ease(Ease::Linear);
    }
    return true;
}

bool UBGGUnit::Covers(Vec2 point) const {
    if (!IsValid() || !IsAlive()) return false;
    const Vec2 fromFeet = point - figure_->Position().XY();
    return std::abs(fromFeet.x) <= box_.x / 2 && fromFeet.y >= 0 && fromFeet.y <= box_.y;
}

// Expects a living figure, which Covers makes sure of. The last hit sets the time at which the
// death animation ends; a negative length counts as 0, so that the fade starts with the next
// Update.
void UBGGUnit::Hit(const Template* effect) {
    --hp_;
    if (effect) ShowHit(*effect);
    if (IsAlive()) return animator_->SetTrigger("Hurt");
    animator_->SetFlag("Death", true);
    deadTime_ = Now() + std::max(AnimationExtendUtil::AnimationTime(animator_, "death"), 0.f);
}

void UBGGUnit::ShowHit(const Template& effect) {
    Destroy(figure_->Find(kHitEffect));
    const auto node = effect.Instantiate(figure_);
    node->SetName(kHitEffect);
    node->SetLocalScale(1);
    node->SetLocalPosition({0, box_.y / 2, 0});
    if (const auto renderer = node->Get<Renderable>()) renderer->SetSortingLayer("RoleEff");
    if (const auto skeleton = node->Get<Skeleton>()) skeleton->Play("Hit01").Completed().Add([node] { Destroy(node); });
}

} // namespace game
