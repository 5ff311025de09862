#pragma once
#include "battle/BattleTypes.h"

namespace game {

/// Lets a unit die, once: it loses its buffs, and an enemy leaves the field with all that this sets off. Bosses grow
/// stronger or suffer with it, and those whom it summoned follow it.
void OnDeath(EntityTemplateEx& unit);
/// Books the whole health of an enemy as dealt by the player, and lets it die.
void Slay(EnemyDataEx& enemy);
void AllCardsDie();
/// Sets the attributes that a summoner has for each of its living summons.
void CountSummons(EntityTemplateEx& summoner);

/// Is called after a skill of a card. The enemies whom it killed, and those whom nobody killed, take their share of the
/// side's health.
void ReduceCardHp(CardDataEx& card);

} // namespace game
