#pragma once
#include "battle/BattleTypes.h"

/// Whom a skill acts on, and on whom it lays which buffs.
namespace game {

/// Returns whether the skill acts on the side of its caster.
bool IsFriendly(const SkillDataEx& skill);

/// Returns the units on which a skill acts. Of enemies the foremost comes first, or the most wounded when they help
/// each other.
std::vector<EntityTemplateEx*> ChooseTargets(const SkillDataEx& skill);

// These two return all with a count below 1. When there are more than the count, chance leaves some out.
std::vector<EntityTemplateEx*> GetSkillRoleTarget(int targetCnt);
/// Returns this enemy and others that have health, or nobody when it is null.
std::vector<EntityTemplateEx*> GetSkillEnemyTarget(EnemyDataEx* curTarget, int targetCnt);
/// Returns the living enemy with the smallest share of its health left, and of equals the last.
EnemyDataEx* GetHealTarget();

/// Files the buffs of a skill with its caster, one for each bearer, in the place of those of the skill before.
void GetCurSkillBuff(const SkillDataEx& skill, std::span<EntityTemplateEx* const> targets);

} // namespace game
