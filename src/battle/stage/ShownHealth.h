#pragma once
#include "battle/BattleTypes.h"

/// A skill changes the health of its targets the moment it is worked out. What is shown follows as its hits land, and
/// it is that which decides who dies.
namespace game {

/// The shown health of an enemy, or of the player's side.
struct ShownHealth {
    int hp = 0, maxHp = 0;
    int shield = 0; // 0 is none

    bool operator==(const ShownHealth&) const = default;
};

struct HealthOutcome {
    ShownHealth after;
    bool shieldBroke = false;
    bool fell = false; // nothing is left of the health
};

/// Damage is negative, and goes to the shield first. Healing stops at the full health.
HealthOutcome Book(ShownHealth before, int change);

/// A change of the shown health of an enemy.
struct EnemyPosToHp {
    int pos = 0;
    int Hp = 0;
    bool isBoss = false;
};

/// Books a change for the side of the cards or for one enemy, and tells screens and record. A shield that it breaks
/// ends with its buff. Nobody dies of it here, for a skill lets its target stand until the last hit.
namespace ShownHealthOf {
void Team(int change);
/// With `recorded` the amount counts as damage that the player has dealt.
void Enemy(EnemyDataEx& enemy, int change, bool recorded);
} // namespace ShownHealthOf

/// Tells the record what an enemy shows.
void ReportHealth(const EnemyDataEx& enemy);

/// Takes away what is left of the shield that protects this unit, and posts MgrToData_RemoveShieldEff.
void EndShield(EntityTemplateEx& unit);

/// Changes the real and the shown health of a unit, or of its side, at once, and shows the number: what buffs and
/// deaths do. Damage is negative and goes to the shield first. Tells whether nothing is left; then its bearer has died,
/// and with the cards the fight is over.
/// The record gets the damage to an enemy, and with `recordHealing` also what an enemy gains.
bool SettleHealth(EntityTemplateEx& unit, int change, bool recordHealing = false);

} // namespace game
