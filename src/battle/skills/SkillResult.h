#pragma once
#include "battle/BattleTypes.h"
#include "tables/Protocol.h"

namespace game {

/// A single hit: the health and shield that it takes, or the health that it gives.
struct DamageData {
    int damage = 0;
    int exposeDamage = 0; // the part of it that is owed to the element
    pb::AtkElement ElementType = pb::NONE;

    bool operator==(const DamageData&) const = default;
};

/// What a skill does to one of its targets.
struct AnimEntityEx {
    EntityTemplateEx* Unit = nullptr;
    /// Has an entry for each hit of the skill. All are 0 when it misses or only lays buffs.
    std::vector<DamageData> Damage;
    bool IsMissing = false;

    /// Returns an empty hit when there is none with this index, and logs that.
    DamageData GetHurtByIndex(int index) const;
    bool CheckIsLastHurt(int index) const { return index + 1 >= std::ssize(Damage); }
    /// Adds up all hits. The sum has the element of the last one.
    DamageData TotalDamage() const;
};

/// What one use of a skill does. It is worked out all at once, and then played hit by hit.
struct SkillResultDataEx {
    SkillDataEx* Skill = nullptr;
    /// The targets in the order in which they were chosen.
    std::vector<AnimEntityEx> TargetData;
    /// The free strikes that follow it.
    std::vector<SkillDataEx*> SupportSkill;
    bool AddCombo = false, crystalAddCombo = false; // each lengthens the combo by one
    bool IsCure = false;
    bool IsNoHurt = false; // it only lays buffs, or does nothing
    bool IsBoost = false;

    int GetHurtCount() const { return TargetData.empty() ? 0 : static_cast<int>(TargetData.front().Damage.size()); }

    // These take the position of the target. A position without a target is logged, and has no hits.
    const AnimEntityEx* GetAnimEntityEx(int pos) const;
    int GetTotalHurt(int pos) const;
    int GetHurtByIndex(int pos, int index) const;
    bool CheckIsLastHurt(int pos, int index) const;
};

} // namespace game
