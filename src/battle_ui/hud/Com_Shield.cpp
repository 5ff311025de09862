/*
 * Shows shields in two ways. Com_Shield follows state: Fresh stores the clamped pair, Appear
 * unfolds the bar, and once the progress bar reports empty, FadeOut runs and ends in Init, which
 * makes it ready for the next shield. ShieldManager stores no amounts and plays timed sequences
 * from what its caller passes in.
 */
#include "battle_ui/hud/Com_Shield.h"

namespace game {
namespace {

/// The animations of ShieldManager are laid out in frames of this length.
constexpr float kShieldFrame = 1 / 24.f;

Tween FadeImage(Ref<Graphic> image, float alpha, float frames) { return FadeTo(image, alpha, frames * kShieldFrame); }

} // namespace

ENGINE_COMPONENT(Com_Shield);
ENGINE_COMPONENT(ShieldManager);

// --- Com_Shield ------------------------------------------------------------------------------------------------------

void Com_Shield::Init() {
    fade_.Kill();
    curValue_ = maxValue_ = 0;
    shown_ = false;
    group->Owner().SetActive(false);
}

void Com_Shield::Fresh(int current, int maximum) {
    current = std::max(current, 0);
    maximum = std::max(maximum, 0);
    if (current == curValue_ && maximum == maxValue_) return;
    // Stored before Appear runs, because the listener in OnCreate compares curValue_ with 0: a
    // report of an empty bar must not start the fade when a new shield has just come.
    curValue_ = current;
    maxValue_ = maximum;
    if (current > 0) Appear();
    if (shown_) playerShield->UpdateValue(static_cast<float>(current), static_cast<float>(maximum));
}

void Com_Shield::OnCreate() {
    WhileAlive().Listen(playerShield->OnValueChage, [this](bool, float fraction) {
        if (fraction == 0 && curValue_ == 0) FadeOut();
    });
    Init();
}

// A new shield may come while the last one is still fading.
void Com_Shield::Appear() {
    fade_.Kill();
    group->SetAlpha(1);
    if (std::exchange(shown_, true)) return;
    playerShield->Init(0, 1);
    auto& node = group->Owner();
    node.SetActive(true);
    node.SetLocalScale({1, 0, 1});
    ScaleYTo(node, 1, 0.2f).Ease(Ease::OutBack);
}

void Com_Shield::FadeOut() {
    // Repeated reports of an empty bar keep the running fade instead of restarting it. Init then
    // clears the stored pair, so the same values count as a change next time.
    if (!fade_) fade_ = FadeTo(Ref<FadeGroup>(group), 0, 0.3f).OnComplete([this] { Init(); });
}

// --- ShieldManager ---------------------------------------------------------------------------------------------------

void ShieldManager::ShieldShow() {
    constexpr float kRise = 5 * kShieldFrame;
    bar->SetFill(1);
    Sequence()
        .Append(FadeImage(bar_hight, 1, 5))
        .Join(ScaleYTo(bar_hight->Owner(), 1, kRise))
        .Join(FadeImage(icon_hight, 1, 5))
        .Join(ScaleTo(icon->Owner(), 1, kRise))
        .Join(ScaleTo(icon_hight->Owner(), 1, kRise))
        .Append(FadeImage(bar_hight, 0, 5))
        .Join(FadeImage(icon_hight, 0, 5))
        .Join(FadeImage(icon, 1, 0))
        .Join(FadeImage(bg, 1, 0))
        .Join(FadeImage(bar, 1, 0));
}

void ShieldManager::ReDuceShield(float used, float taken, float total, Action callback) {
    constexpr float kDrain = 10 * kShieldFrame;
    const auto share = [total](float amount) { return total > 0 ? amount / total : 0; };
    // The marker sits at the end of the filled part, measured from the right edge. With edge 145,
    // width 290, total 100, used 60 and taken 20, it starts at 145 - 0.4 * 290 = 29 and moves to
    // 29 - 0.2 * 290 = -29, while the fill goes from 0.6 to 0.4. A larger loss stops at -edge.
    const float edge = isEnemyBoss ? 228 : 145, width = bar->Owner().Width();
    const float from = edge - share(total - used) * width;
    auto& marker = move_bar->Owner();
    marker.SetLocalPosition({from, marker.LocalPosition().y});
    bar->SetFill(share(used));
    Sequence()
        .Append(FillTo(bar, share(used - taken), kDrain))
        .Join(MoveXTo(marker, std::max(from - share(taken) * width, -edge), kDrain))
        .Join(FadeImage(move_bar, 1, 1))
        .Append(FadeImage(move_bar, 0, 10))
        .Owner(*this)
        .OnComplete(std::move(callback));
}

void ShieldManager::HideShield() {
    // Both inserts start after one frame, when the bar has gone; the highlight's four-frame fade
    // then ends together with its five-frame growth.
    Sequence()
        .Append(FadeImage(bar, 0, 1).OnComplete([this] { barAnim->SetActive(true); }))
        .Join(FadeImage(icon, 0, 1))
        .Join(ScaleTo(icon_hight->Owner(), 2.4f, 5 * kShieldFrame))
        .Join(FadeImage(icon_hight, 1, 1))
        .Insert(kShieldFrame, FadeTo(Ref<Graphic>(bg), 0, 0.01f))
        .Insert(kShieldFrame, FadeImage(icon_hight, 0, 4))
        .Owner(*this)
        .OnComplete([this] { barAnim->SetActive(false); });
}

} // namespace game
