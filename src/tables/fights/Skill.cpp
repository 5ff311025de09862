#include "tables/fights/Skill.h"

#include <cmath>

namespace game {

static const bool kSkillTables = RegisterTables<SkillCSVData, SkillLvCSVData, BuffCSVData>();

Floats SkillCSVDataInfo::multiDamage(float multi, int injuries) {
    if (multi == 0) return {1};
    // In single precision and in this order: the damage is rounded up, so the last digit shows.
    constexpr float kParts = 10000;
    const int hits = std::max(injuries, 1);
    const float share = std::trunc(std::trunc(multi * kParts) / static_cast<float>(hits)) / kParts;
    const double rest = multi - share * static_cast<float>(hits - 1);

    Floats shares(hits, share);
    shares.back() = static_cast<float>(std::round(rest * kParts) / kParts);
    return shares;
}

} // namespace game
