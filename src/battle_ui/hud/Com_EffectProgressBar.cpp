/*
 * Moves a bar to a new fraction in one stage for a gain and in two for a loss. UpdateValue starts
 * the main glide from the fraction now shown; when it ends after a loss, a second tween drains the
 * trailing bar down to it. Listeners are told after each stage, with "finished" only after the
 * last. A new target kills both tweens, so values may arrive in the middle of a movement.
 */
#include "battle_ui/hud/Com_EffectProgressBar.h"

#include "engine/motion/TweenValue.h"

namespace game {
namespace {

/// The longest that a movement takes, and the slowest speeds in bars per second.
constexpr float kMaxSpeedTime = 0.5f, kAddSpeed = 0.01f, kReduceSpeed = 0.02f;
constexpr float kHandleSeconds = 0.1f;

// A maximum of 0 or less gives an empty bar instead of a division by zero.
float FractionOf(float current, float maximum) { return maximum > 0 ? std::clamp(current / maximum, 0.f, 1.f) : 0; }

// A loss of 0.005 takes 0.005 / 0.02 = 0.25 s; from 0.01 upwards each loss takes the full 0.5 s.
float SecondsFor(float way, float speed) { return std::min(kMaxSpeedTime, std::abs(way) / speed); }

} // namespace

ENGINE_COMPONENT(Com_EffectProgressBar);

void Com_EffectProgressBar::Init(float current, float maximum) {
    // Stopped first, so that no running tween overwrites the value set next.
    for (const Tween& tween : {valueTween_, reduceTween_, handleTween_}) tween.Kill();
    SetValue(current, maximum);
    handle->Owner().SetActive(false);
}

void Com_EffectProgressBar::SetValue(float current, float maximum) {
    targetValue_ = FractionOf(current, maximum);
    Show(targetValue_);
    reduce->SetValue(targetValue_);
    reduce->Owner().SetActive(false);
}

void Com_EffectProgressBar::UpdateValue(float current, float maximum) {
    const float target = FractionOf(current, maximum);
    // Compared with the target, not the shown fraction: repeating the target in mid-glide leaves
    // the glide running and tells the fraction reached so far.
    if (target == targetValue_) return OnValueChage(true, showValue_);

    targetValue_ = target;
    valueTween_.Kill();
    reduceTween_.Kill();
    const bool wasReducing = std::exchange(isReduce_, target < showValue_);
    // Only the first of several losses places the trailing bar. If a fall from 1 to 0.6 is cut off
    // at 0.8 by a new target of 0.3, the trailing bar stays at 1 and shows the whole loss.
    if (isReduce_ && !wasReducing) reduce->SetValue(showValue_);
    reduce->Owner().SetActive(isReduce_);
    HandleShow();
    const float seconds = SecondsFor(showValue_ - target, isReduce_ ? kReduceSpeed : kAddSpeed);
    valueTween_ = TweenValue(*this, showValue_, target, seconds, [this](float fraction) { Show(fraction); });
    valueTween_.OnComplete([this] { OnCompleteValueSlider(); });
}

void Com_EffectProgressBar::Show(float fraction) {
    showValue_ = fraction;
    value->SetValue(fraction);
}

void Com_EffectProgressBar::OnCompleteValueSlider() {
    if (isReduce_) {
        // The handle stays visible during the drain and is hidden when that ends.
        reduceTween_ = SlideTo(reduce, showValue_, SecondsFor(reduce->Value() - showValue_, kReduceSpeed));
        reduceTween_.OnComplete([this] { OnCompleteReduceSlider(); });
    } else {
        reduce->SetValue(showValue_);
        HandleHide();
    }
    OnValueChage(!isReduce_, showValue_);
}

void Com_EffectProgressBar::OnCompleteReduceSlider() {
    reduce->Owner().SetActive(false);
    HandleHide();
    OnValueChage(true, showValue_);
}

void Com_EffectProgressBar::HandleShow() {
    // A hide still in progress would switch the handle off at its end, so it is stopped first.
    handleTween_.Kill();
    handle->Owner().SetActive(true);
    handle->SetAlpha(0);
    handleTween_ = ColorTo(Ref<Graphic>(handle), kWhite, kHandleSeconds);
}

void Com_EffectProgressBar::HandleHide() {
    handleTween_.Kill();
    handleTween_ = FadeTo(Ref<Graphic>(handle), 0, kHandleSeconds);
    handleTween_.OnComplete([this] { handle->Owner().SetActive(false); });
}

} // namespace game
