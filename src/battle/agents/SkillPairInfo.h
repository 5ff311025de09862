#pragma once
#include <optional>

#include "battle/BattleTypes.h"

namespace game {

/// A skill, and what the automatic fight thinks it is worth.
struct RatedSkill {
    SkillDataEx* skill = nullptr;
    float value = -1;
};

/// The upper and the lower skill of a card, as far as they come into question. At least one does.
struct SkillPairInfo {
    RatedSkill up, down;

    EntityTemplateEx& Card() const;
    /// The one that the card should play with so many action points, if any.
    std::optional<RatedSkill> CheckCanUse(int ap, bool severalEnemies) const;
};

} // namespace game
