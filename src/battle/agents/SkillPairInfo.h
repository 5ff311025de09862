#pragma once
#include <optional>

#include "battle/BattleTypes.h"

namespace game {

/// A skill, and what the automatic fight thinks it is worth.
struct RatedSkill {
    SkillDataEx* skill = nullptr;
    float value = -1;
};

/// The upper and the lower skill of a card. One of them may be missing, when it does not come into question.
struct SkillPairInfo {
    RatedSkill up, down;

    EntityTemplateEx& Card() const;
    /// Returns the skill that the card should play with so many action points, or none.
    std::optional<RatedSkill> CheckCanUse(int ap, bool severalEnemies) const;
};

} // namespace game
