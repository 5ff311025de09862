#pragma once
#include "battle/stage/HeadlessBattleView.h"
#include "battle_ui/units/AnimationController.h"

namespace game {

class SkillSequence;
class UnitMarkers;

/// The view of a card or an enemy on the stage. It owns the model, and passes what the fight wants on to the components
/// there. Without a model it shows nothing and answers at once.
class UnitFigure final : public HeadlessUnitView {
public:
    explicit UnitFigure(Ref<AnimationController> model);
    ~UnitFigure() override;

    Ref<AnimationController> Model() const { return model_; }

    void OnEnter(Action done) override;
    void OnSkill(std::shared_ptr<SkillPerformance> performance) override;
    void SetWalking(bool walking) override;
    void SetDizzy(bool dizzy) override;
    void OnHurt() override;
    void OnDeath() override;
    void ShowHit(const DamageData& hit, const SkillDataEx* skill) override;
    void ShowTotal(const DamageData& total) override;
    void ShowCure(int amount, const SkillDataEx* skill) override;
    void ShowMiss(const SkillDataEx& skill) override;
    void ShowBuffMark(bool isBuff, bool shown) override;
    void ShowShield(bool shown) override;

private:
    /// Numbers of a skill are not shown during the cut-in of another unit. Those of buffs and deaths always are.
    bool ShowsNumbersOf(const SkillDataEx* skill) const;

    const Ref<AnimationController> model_;
    Ref<SkillSequence> skills_;
    Ref<UnitMarkers> markers_;
};

/// Returns an absent reference when the unit has no model, or is a dead enemy.
Ref<AnimationController> ModelOf(const EntityTemplateEx& unit);

/// The sound of a hit that this unit lands: that of its model, or the general one of its side.
void PlayAttackSound(const EntityTemplateEx& caster);

} // namespace game
