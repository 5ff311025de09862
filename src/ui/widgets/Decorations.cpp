/*
 * Starts decorative movement as soon as a component starts. DelayPlayAnim waits in a routine and
 * then plays whatever player it finds on its node. MoveAnim starts two independent endless tweens,
 * one for the position and one for the rotation, with the same time and ease.
 */
#include "ui/widgets/Decorations.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/skeleton/Skeleton.h"

namespace game {

ENGINE_COMPONENT(DelayPlayAnim);
ENGINE_COMPONENT(MoveAnim);

void DelayPlayAnim::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("delayTime", &DelayPlayAnim::delayTime).Add("animation", &DelayPlayAnim::SkelAnimName);
}

Routine DelayPlayAnim::DelayCall() {
    co_await Seconds(delayTime);
    // The skeleton comes first; SkelAnimName is not used for a clip player, and with neither of
    // them nothing happens.
    if (const auto skeleton = Owner().Get<Skeleton>()) {
        skeleton->Play(SkelAnimName, true);
    } else if (const auto clips = Owner().Get<ClipPlayer>()) {
        clips->SetEnabled(true);
        clips->Play();
    }
}

void MoveAnim::OnStart() {
    Bob();
    Turn();
}

void MoveAnim::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("distance", &MoveAnim::Distance)
        .Add("time", &MoveAnim::time)
        .Add("horizontal", &MoveAnim::IsHorizontal)
        .Add("moveUp", &MoveAnim::IsMoveUp)
        .Add("startRotation", &MoveAnim::mStartRotationDegree)
        .Add("endRotation", &MoveAnim::mEndRotationDegree)
        .Add("clockwise", &MoveAnim::IsClockwise)
        .Add("ease", &MoveAnim::LoopTpye);
}

void MoveAnim::Bob() {
    // The place at the start is one end of the way: from y 50 with a Distance of 10 and IsMoveUp
    // it goes to 40 and back.
    const Vec3 start = Owner().Position();
    const float offset = IsMoveUp ? -Distance : Distance;
    const Tween way = IsHorizontal ? MoveInWorldXTo(Owner(), start.x + offset, time)
                                   : MoveInWorldYTo(Owner(), start.y + offset, time);
    way.Loops(kEndless, Loop::BackAndForth).Ease(LoopTpye).Owner(this);
}

void MoveAnim::Turn() {
    // Set before the return below, so a node with both angles at 0 loses a rotation it had.
    Owner().SetLocalRotation({0, 0, mStartRotationDegree});
    if (mStartRotationDegree == 0 && mEndRotationDegree == 0) return;

    const auto turnBy = [&](float degrees) {
        // A start of 10 and an end of 20 sway between 10 and 30 when not clockwise.
        const float end = (mStartRotationDegree + degrees) * (IsClockwise ? -1.f : 1.f);
        return TurnTo(Owner(), {0, 0, end}, time).Ease(LoopTpye).Owner(this);
    };
    // Swaying returns the way it came, while a spin goes on from each full turn into the next.
    if (mEndRotationDegree != 0)
        turnBy(mEndRotationDegree).Loops(kEndless, Loop::BackAndForth);
    else
        turnBy(360).FullTurns().Loops(kEndless, Loop::Onward);
}

} // namespace game
