#pragma once
#include <string>

#include "engine/motion/Ease.h"
#include "engine/motion/Routine.h"
#include "framework/Namespace.h"

// Movements that a template sets and that start by themselves.
namespace game {

/// Some seconds after its start, loops an animation of the skeleton on its node, or else plays the default clip there.
class DelayPlayAnim final : public Component {
public:
    float delayTime = 0;
    std::string SkelAnimName;

    void OnStart() override { StartRoutine(DelayCall()); }
    static void Describe(Fields& fields);

private:
    Routine DelayCall();
};

/// Lets its node bob for ever, and sway or spin. The settings count when it starts.
class MoveAnim final : public Component {
public:
    /// How far it bobs, in units of the world.
    float Distance = 10;
    /// The seconds of one way, or of a turn while it spins.
    float time = 1;
    bool IsHorizontal = false;
    /// Whether it first moves downwards, or to the left.
    bool IsMoveUp = true;
    /// When the end is not 0, it sways from the start to the sum of both. Otherwise, when the start is not 0, it spins.
    float mStartRotationDegree = 0, mEndRotationDegree = 0;
    bool IsClockwise = false;
    Ease LoopTpye = Ease::Linear;

    void OnStart() override;
    static void Describe(Fields& fields);

private:
    void Bob();
    void Turn();
};

} // namespace game
