/*
 * Reads a skill's effect and chance from the texts of a fetter level, where the second variant is
 * the boosted one.
 */
#include "tables/cards/SkillRaise.h"

#include "engine/base/Numbers.h"

namespace game {

SkillRaise RaiseOf(const CardFettersUpCSVDataInfo& level, size_t skill, bool boosted) {
    const auto& skills = level.SkillEffectsArray();
    const size_t variant = boosted ? 1 : 0;
    if (skill >= skills.size() || variant >= skills[skill].size()) return {};
    Floats values = *Cell<Floats, ','>(skills[skill][variant]);
    // Missing numbers become 0, which keeps both indexes below valid.
    values.resize(2);
    return {values[0], Cut(values[1])};
}

} // namespace game
