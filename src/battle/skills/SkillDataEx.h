#pragma once
#include "battle/BattleTypes.h"
#include "framework/base/DataWacher.h"
#include "tables/fights/Skill.h"

namespace game {

/// The boosted variant of a plain skill, and the other way round.
inline int PartnerSkillId(int id) { return id < 2 * kBoostedOffset ? id + kBoostedOffset : id - kBoostedOffset; }

/// One skill of one unit in one fight.
class SkillDataEx {
public:
    /// Makes a skill of `caster`. A `cost` of 0 stands for the cost in its row.
    SkillDataEx(const SkillCSVDataInfo& row, EntityTemplateEx& caster, int cost = 0);
    SkillDataEx(const SkillDataEx&) = delete;
    SkillDataEx& operator=(const SkillDataEx&) = delete;

    const SkillCSVDataInfo& SkillData;
    EntityTemplateEx& CurEntity;
    game::SkillType SkillType = SkillType::COMMON;
    /// False for a skill that is passive by its row.
    bool IsActiveSkill;
    /// The skill plays alone, and on the player's side after a cut-in.
    bool IsEndSkill;
    /// What fetters add: to the share of the attack, and to the odds of its buffs. Only cards have them.
    std::vector<float> effectUp;
    /// The double hit that made this skill. Only support skills have one.
    BuffPtr mBuff;

    int CurAP;
    DataWacher<int> CD;
    int CurSkillUsedCount = 0;
    bool useCurSkill = false;     // it was played in this round
    bool mIsSupportSkill = false; // it is announced as the start of a chain in this turn

    // The use that is under way
    eBattleOperation Operation = eBattleOperation::Auto;
    std::shared_ptr<SkillResultDataEx> SkillResult;

    eCamp CurCamp() const;
    /// Which of the two use counts of its unit is its own: 0 for an odd id, else 1.
    size_t Slot() const { return SkillData.ID % 2 == 1 ? 0 : 1; }

    /// Starts the cooldown with `fresh`, and counts it down by one without. The first count after the start is left
    /// out.
    void FreshCD(bool fresh);
    /// Whether its unit has used the skills of this slot as often as it may in one fight.
    bool IsUsedUp() const;
    /// Whether its unit has not acted yet, and neither cooldown, use limit nor conditions forbid the skill. Its cost is
    /// not looked at.
    bool CheckCanUse() const;
    /// Returns how many of `ap` action points a use takes. Some cards spend all that are there.
    int CostOf(int ap) const;
    /// Rolls whether its double hit is announced in this turn.
    bool SetSupportSkill();

private:
    bool cdWait_ = false;
};

namespace SkillConditionCheckUtil {
/// Returns whether all conditions of its row hold.
bool Check(const SkillDataEx& skillData);
/// A 1 and ids asks for all these buffs on the caster. Anything else holds.
bool CheckCondition(const SkillDataEx& skillData, const Ints& condition);
} // namespace SkillConditionCheckUtil

} // namespace game
