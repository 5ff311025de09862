#pragma once
#include <string_view>

#include "battle/BattleTypes.h"

/// Computes the formulas of buffs. In them "AP1" is an attribute of the caster and "AP2" one of the target, as a whole
/// number; of somebody who is not there it is 0. The health of a card is that of its side. A formula that makes no
/// sense throws.
namespace game::ConculationToolEx {

/// Between two enemies an `influenceValue` other than 0 takes the place of the number at the end of the formula.
float InfluenceResult(std::string_view influence, float influenceValue, const EntityTemplateEx* caster,
                      const EntityTemplateEx* target);

/// Returns whether one of the conditions holds. They have ";" between them, and "0" always holds. The conditions of an
/// execution see the target only during a skill of their caster.
bool CanTakeEffect(std::string_view conditions, const BuffDataEx& buff, const SkillResultDataEx* skillResult);

} // namespace game::ConculationToolEx
