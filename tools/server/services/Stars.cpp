// EarnsStar of Fights.h.
#include "server/Records.h"
#include "server/services/Fights.h"
#include "tables/missions/SandTable.h"

namespace server {
namespace {

// Adds up the uses of all skills: entries of 2 and 3 give 5, and no entries give 0.
int SkillsUsed(const pb::MsgBattleRecord& record) {
    int count = 0;
    for (const auto& skill : record.skill()) count += skill.num();
    return count;
}

int LongestCombo(const pb::MsgBattleRecord& record) {
    int longest = 0;
    for (const auto& combo : record.combo()) longest = std::max(longest, combo.combo());
    return longest;
}

// Measures the lowest health against the full health of leader and members together: 450 left of
// 1500 is 30 percent. The floor of 1 avoids a division by zero for a team without health.
float LowestHealthPercent(const Lineup& team, const pb::MsgBattleRecord& record) {
    float full = team.roleAttributes.Get(pb::MaxHP);
    for (const auto& member : team.members) full += member.attributes.Get(pb::MaxHP);
    return 100 * static_cast<float>(record.low_hp()) / std::max(full, 1.0f);
}

} // namespace

bool EarnsStar(int conditionId, const Lineup& team, const pb::MsgBattleRecord& record) {
    const auto& condition = Row<SandTableStarConditionCSVData>(conditionId);
    // Parameters that aren't a number count as 0, which suits the conditions that need none.
    const int value = ParseNumber<int>(condition.Params).value_or(0);
    switch (condition.Type) {
        case pb::STAR_CONDITION_PASS_MISSION:
            // Holds whatever the record says, so the outcome of the fight is not examined here.
            return true;
        case pb::STAR_CONDITION_TURN:
            return record.turn() <= value;
        case pb::STAR_CONDITION_HP_MIN:
            return record.low_hp() >= value;
        case pb::STAR_HP_NOT_LOW_PERCENT:
            return LowestHealthPercent(team, record) >= static_cast<float>(value);
        case pb::STAR_USE_SKILL_COUNT:
            return SkillsUsed(record) >= value;
        case pb::STAR_CONDITION_NO_USE_SKILL:
            return SkillsUsed(record) == 0;
        case pb::STAR_CONDITION_MAX_COMBO:
            return LongestCombo(record) >= value;
        case pb::STAR_ONE_ENEMY_HURT:
            return record.one_enemy_max_hurt() >= value;
        case pb::STAR_USE_LESS_AP:
            return record.ap().use_ap() <= value;
        default:
            // A new type in the table needs its own case above, since an unlisted one throws
            // instead of just denying the star.
            throw std::runtime_error(fmt::format("stars of type {} can't be judged", condition.Type));
    }
}

} // namespace server
