/*
 * Moves the widgets of a tab in and out by group. MotionOf gives each group its times and
 * movement, and Play turns these into tweens owned by one scope, so that a new Play or KillAllAni
 * can end them together. Homes are noted at the first Play and kept, since later calls may find a
 * widget displaced.
 */
#include "card_detail/page/CardInfoAnimation.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"

namespace game {
namespace {

/// How the widgets of one group move. All times are seconds.
struct GroupMotion {
    // The delay counts only on the way in; on the way out a group starts at once, apart from
    // turns.
    float delay, in, out;
    /// Where a widget is while it is away, seen from its home.
    Vec2 away{};
    /// Each widget waits for the one before, and perhaps only on the way in.
    bool inTurn = false, leavesTogether = false;
    /// It grows from no width.
    bool grows = false;
    Ease ease = Ease::OutSine;
};

GroupMotion MotionOf(ECardAniData group) {
    using enum ECardAniData;
    switch (group) {
        case Top:
            return {.delay = 0, .in = 0.3f, .out = 0.2f, .away = {0, 248}, .ease = Ease::OutBack};
        case TitleBar:
            return {.delay = 0, .in = 0.167f, .out = 0.2f};
        case TitleLine:
            return {.delay = 0.167f, .in = 0.3f, .out = 0.1f, .grows = true};
        case Text:
            return {.delay = 0.15f, .in = 0.15f, .out = 0.1f, .away = {-60, 0}, .inTurn = true};
        case Item:
            return {.delay = 0.2f, .in = 0.1f, .out = 0.1f, .inTurn = true};
        case GoldNum:
            return {.delay = 0.2f, .in = 0.1f, .out = 0.1f, .away = {0, -39}};
        case SureBtn:
            return {.delay = 0.2f, .in = 0.1f, .out = 0.2f};
        case SkiiIcon:
            return {.delay = 0.2f, .in = 0.1f, .out = 0.1f};
        case Labels:
            return {.delay = 0.2f, .in = 0.2f, .out = 0.2f};
        case LikingBar:
            // Two widgets start at 0.2 and 0.3 seconds and are done at 0.4, just when the fill
            // begins to grow.
            return {.delay = 0.2f, .in = 0.1f, .out = 0.2f, .inTurn = true, .leavesTogether = true};
        case LikingFill:
            return {.delay = 0.4f, .in = 0.1f, .out = 0.2f, .grows = true};
    }
    return {};
}

bool Slides(const GroupMotion& motion) { return motion.away != Vec2{}; }

/// Puts a widget at its home, or where it waits unseen.
void PoseWidget(Node& node, const GroupMotion& motion, Vec2 home, bool present) {
    node.GetOrAdd<FadeGroup>()->SetAlpha(present ? 1 : 0);
    if (Slides(motion)) node.SetAnchoredPosition(present ? home : home + motion.away);
    if (motion.grows) node.SetLocalScale({present ? 1.f : 0.f, 1, 1});
}

} // namespace

void CardInfoAnimation::SetActionAniData(ECardAniData group, std::initializer_list<AnyNode> elements) {
    // Empty nodes are skipped. The order of adding is the order in which widgets of a group take
    // turns.
    for (const AnyNode& node : elements)
        if (node) elements_.push_back({group, node});
}

void CardInfoAnimation::Play(bool isForward) {
    playing_.End();
    std::map<ECardAniData, int> turns;
    for (auto& [group, node, home] : elements_) {
        if (!node) continue;
        if (!home) home = node->AnchoredPosition();
        const GroupMotion motion = MotionOf(group);
        const bool seen = node->Active();
        // On the way in, a visible widget is first put away, so that it has a way to go. On the
        // way out it starts from where it is, even halfway through an entrance.
        if (isForward || !seen) PoseWidget(*node, motion, *home, !seen);
        if (!seen) continue;

        const float seconds = isForward ? motion.in : motion.out;
        const bool waits = motion.inTurn && (isForward || !motion.leavesTogether);
        // The third Text widget enters after 0.15 + 2 * 0.15 = 0.45 seconds, and leaves after 2 *
        // 0.1 = 0.2.
        const float delay = (isForward ? motion.delay : 0) + (waits ? turns[group]++ * seconds : 0);
        const auto play = [&](Tween tween, Ease ease) { playing_.Own(tween.Delay(delay).Ease(ease)); };
        play(FadeTo(node->GetOrAdd<FadeGroup>(), isForward ? 1 : 0, seconds), Ease::OutSine);
        if (Slides(motion)) play(MoveAnchoredTo(node, isForward ? *home : *home + motion.away, seconds), motion.ease);
        // On the way out a growing widget only fades and keeps its width. The next entrance sets
        // the width back to 0.
        if (motion.grows && isForward) play(ScaleXTo(node, 1, seconds), motion.ease);
    }
}

void CardInfoAnimation::KillAllAni() {
    playing_.End();
    // A widget without a home has never been animated, so there is nothing to restore.
    for (const auto& [group, node, home] : elements_)
        if (node && home) PoseWidget(*node, MotionOf(group), *home, true);
}

} // namespace game
