#pragma once
#include <optional>

#include "battle/skills/SkillResult.h"

namespace game {

/// Returns how often a skill strikes each target.
int HitsOf(const SkillDataEx& skill);

/// What a skill does to one target, before floors and shields. The server computes the same: all is done in floats, in
/// the order in which it is written, so nothing here may be rearranged.
class DamageFormula {
public:
    /// Reads the constants of the formula from the tables.
    DamageFormula();

    /// Rolls whether it hits. When it does, it uses up the defence that was laid on the defender for one attack.
    AnimEntityEx GetDamage(const SkillDataEx& skill, EntityTemplateEx& defender, bool boost) const;
    static std::vector<DamageData> GetHeal(const SkillDataEx& skill, const EntityTemplateEx& target);

    /// Rolls whether the attack misses. A boosted attack always hits.
    static bool CheckSkillMiss(EntityTemplateEx& attacker, const EntityTemplateEx& defender, bool boost);
    /// Returns the factor by which a combo of so many hits multiplies the damage of the next one.
    static float ComboFactor(int combo);
    static float BuffIncreaseInjury(const EntityTemplateEx& attacker, const EntityTemplateEx& defender);
    static float BuffReduceInjury(const EntityTemplateEx& defender);

private:
    float Enhancement(const EntityTemplateEx& attacker) const;
    float Restraint(const EntityTemplateEx& attacker, const EntityTemplateEx& defender) const;

    std::optional<float> enhancePerPercent_;
    float restraint_;
};

} // namespace game
