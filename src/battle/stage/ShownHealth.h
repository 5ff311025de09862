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

/// Works out what a change leaves. Damage is negative, and goes to the shield first. Healing stops at the full health.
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
/// Counts the amount as damage that the player has dealt, if it is `recorded`.
void Enemy(EnemyDataEx& enemy, int change, bool recorded);
} // namespace ShownHealthOf

/// Returns what a unit, or its side, lacks to full health, by what is shown.
int MissingHealth(const EntityTemplateEx& unit);

/// Tells the record what an enemy shows.
void ReportHealth(const EnemyDataEx& enemy);

/// Takes away what is left of the shield that protects this unit, and posts MgrToData_RemoveShieldEff.
void EndShield(EntityTemplateEx& unit);

struct Settling {
    /// The record gets the damage to an enemy in any case, and with this also what an enemy gains.
    bool recordHealing = false;
    /// Whether damage makes the unit flinch.
    bool flinches = true;
};
/// Changes the real and the shown health of a unit, or of its side, at once, and shows the number. Buffs and deaths use
/// it. Damage is negative and goes to the shield first. Returns whether nothing is left. Then the unit has died, and
/// when it was a card, the fight is over.
bool SettleHealth(EntityTemplateEx& unit, int change, Settling how = {});

/// Heals a unit, or its side, up to full health. The number shows the whole amount, also when less was missing.
void StealHealth(EntityTemplateEx& unit, int amount);

} // namespace game
