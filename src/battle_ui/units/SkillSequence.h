#pragma once
#include "battle_ui/units/AnimationController.h"
#include "battle_ui/units/SkillStaging.h"

namespace game {

class SkillPerformance;
struct SkillCSVDataInfo;

/// Plays the skills of the model that it sits on. The marks of the action's clip set the pace: they move the unit,
/// start effects and tell the performance when a hit lands. What a clip has left undone at its end is done then, so a
/// missing clip or mark never holds the fight. While no skill plays, as in the arena, the marks do nothing.
class SkillSequence final : public Component {
public:
    /// The targets are those of the AnimationController.
    void OnSkill(std::shared_ptr<SkillPerformance> performance);
    bool Playing() const { return performance_ != nullptr; }
    /// Gives up the skill without telling the fight, and takes its backdrop, close-up, shake and slow motion away.
    void Stop();

    void OnWake() override;
    static void Describe(Fields& fields);

private:
    /// A support skill that is played on the spot makes its unit jump to the middle first, and back afterwards.
    enum class Step { JumpingIn, Acting, Acted, JumpingBack };

    // The marks.
    void JumpStart();
    void JumpEnd(float withDust);
    void JumpOver();
    void Atk();
    void AtkEff();
    void BottomEff();
    void BackStart();
    void ExtendStart();
    void ShockStart();
    void ShockEnd();
    void SkillOver();
    void EventOver();

    const SkillCSVDataInfo& Row() const;
    std::shared_ptr<const AnimationClip> ActionClip() const;
    /// The clip whose marks time the way out and back.
    std::shared_ptr<const AnimationClip> MoveClip() const;
    /// Whether the cut-in of another unit hides its effects.
    bool Suppressed() const;

    void PlaySkill();
    /// Calls `next` when the clip has had its time, unless another step has begun by then.
    void AfterClip(const std::shared_ptr<const AnimationClip>& clip, void (SkillSequence::*next)());
    Routine Wait(float seconds, void (SkillSequence::*next)());
    void Finish();

    void MoveToSkillPoint();
    Vec3 SkillPoint(int movePos) const;
    /// The x from the middle of its target to where it stands to strike it.
    float FrontOffset(Vec3 target) const;
    void GoHome(float seconds);

    Ref<AnimationController> unit_;
    Ref<SkillStaging> staging_;
    std::shared_ptr<SkillPerformance> performance_;
    Step step_ = Step::Acting;
    bool supportJump_ = false, away_ = false;
    /// The step of the attack effects that comes next.
    int count_ = 0;
    RoutineHandle deadline_;
    Tween move_;
};

} // namespace game
