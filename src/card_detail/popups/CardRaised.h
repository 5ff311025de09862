#pragma once
#include "cards/model/Card.h"

namespace game {

struct CardUpgrade;

/// What was raised.
enum class EPopupType { levelUp, breakUp, fetterUp, likingUp, skillUp };

/// Celebrates a raise with the values before and after. `upgrade` is the payload of its event. Not for skills. `closed`
/// runs when the popup has gone.
void OpenCardRaised(EPopupType type, CardPtr card, const CardUpgrade& upgrade, Action closed = {});
/// Celebrates a raised skill, which is given at its new level.
void OpenSkillRaised(CardPtr card, CardSkill skill);

} // namespace game
