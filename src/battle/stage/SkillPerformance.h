#pragma once
#include "battle/skills/SkillResult.h"

namespace game {

/// A skill while it is played. The figure of the caster sets the pace, by calling the three marks in their
/// order; what happens at each is decided here. A mark that was left out is made up for by the next one, and one too
/// many does nothing. So do all, once the skill was cut short.
class SkillPerformance final : public std::enable_shared_from_this<SkillPerformance> {
public:
    /// Begins a skill that was worked out. Targets that have left the stage since then are left out.
    explicit SkillPerformance(SkillDataEx& skill);

    SkillDataEx& Skill() const { return skill_; }
    const SkillResultDataEx& Result() const { return *result_; }
    std::span<const AnimEntityEx* const> Targets() const { return targets_; }
    /// Returns how often the skill strikes, which is at least once.
    int Hits() const;
    /// Returns the index of the hit that is landing, or of the next one.
    int atkCounter() const { return hit_; }

    /// Lands one hit on every target.
    void Atk();
    /// Ends the action: lays the buffs that come after it and calls the summons.
    void SkillOver();
    /// Finishes the skill. The caster is back in its place.
    void EventOver();

    /// Finishes the skill at once and leaves out the rest, for example when its caster dies.
    void CutShort();

private:
    enum class Progress { Striking, Acted, Finished };

    void ShowCombo() const;
    void Heal(const AnimEntityEx& target) const;
    void Hurt(const AnimEntityEx& target) const;
    void StealLife(int damage) const;
    /// Fires those buffs of the skill that come with hits: the brands on this target, or all the others.
    void FireBrands(const EntityTemplateEx& target) const;
    void FireHitBuffs() const;
    void LayAfterBuffs() const;
    void ShowTotals() const;
    void Summon() const;
    void GrowCosts() const;

    SkillDataEx& skill_;
    EntityTemplateEx& caster_;
    std::shared_ptr<const SkillResultDataEx> result_;
    std::vector<const AnimEntityEx*> targets_;
    int hit_ = 0;
    Progress progress_ = Progress::Striking;
};

} // namespace game
