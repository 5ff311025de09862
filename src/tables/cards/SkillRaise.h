#pragma once
#include "tables/cards/CardFetters.h"

namespace game {

/// What a fetter level adds to a skill of its card.
struct SkillRaise {
    float effect = 0; // a share
    int chance = 0;   // in 10000
};

/// The skill is given by its place among those of the card.
SkillRaise RaiseOf(const CardFettersUpCSVDataInfo& level, size_t skill, bool boosted);

} // namespace game
