#pragma once
#include "battle/BattleTypes.h"

/// Whom a skill acts on, and on whom it lays which buffs.
namespace game {

/// It acts on the side of its caster.
bool IsFriendly(const SkillDataEx& skill);

/// Cards, or enemies with the foremost first; when enemies help each other, with the most wounded first.
std::vector<EntityTemplateEx*> ChooseTargets(const SkillDataEx& skill);

// A count below 1 is all. Of more than that, chance leaves some out.
std::vector<EntityTemplateEx*> GetSkillRoleTarget(int targetCnt);
/// This one, and others that have health. Without it none.
std::vector<EntityTemplateEx*> GetSkillEnemyTarget(EnemyDataEx* curTarget, int targetCnt);
/// The living enemy with the smallest share of its health left; of equals the last.
EnemyDataEx* GetHealTarget();

/// Files the buffs of a skill with its caster, one for each bearer, in the place of those of the skill before.
void GetCurSkillBuff(const SkillDataEx& skill, std::span<EntityTemplateEx* const> targets);

} // namespace game
