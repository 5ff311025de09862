/*
 * Decides whether a unit may use a skill now, and at what cost. A skill keeps references to its
 * table row and its caster, so both must outlive it. Cooldown and flags are its own, while the use
 * counts live in the caster and are shared by the skills of a slot.
 */
#include "battle/skills/SkillDataEx.h"

#include "battle/BattleManager.h"
#include "framework/util/Chance.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

bool PlaysAlone(const SkillCSVDataInfo& row, const EntityTemplateEx& caster) {
    if (const auto* enemy = caster.AsEnemy(); enemy && enemy->EnemyInfo.CheckBoost(row.ID)) return true;
    return row.Classification == 2 || (row.Classification == 3 && row.SkillUseType == 1);
}

} // namespace

SkillDataEx::SkillDataEx(const SkillCSVDataInfo& row, EntityTemplateEx& caster, int cost)
    : SkillData(row),
      CurEntity(caster),
      IsActiveSkill(row.SkillUseType == 1),
      IsEndSkill(PlaysAlone(row, caster)),
      CurAP(cost != 0 ? cost : row.AP),
      CD(std::max(row.PreCD, 0)) {}

eCamp SkillDataEx::CurCamp() const { return CurEntity.CurCamp; }

// With a row cooldown of 3, the start sets 3, the first count only clears cdWait_, and the next
// ones give 2, 1 and 0.
void SkillDataEx::FreshCD(bool fresh) {
    if (std::exchange(cdWait_, fresh) && !fresh) return;
    CD.SetValue(std::max({fresh ? SkillData.CD : 0, CD - 1, 0}));
}

bool SkillDataEx::IsUsedUp() const {
    // A limit of 0 means no limit.
    const int limit = CurEntity.MaxSkillUseCount()[Slot()];
    return limit != 0 && CurEntity.skillUseCount[Slot()] >= limit;
}

bool SkillDataEx::CheckCanUse() const {
    return CurEntity.SkillPlayState() == SkillPlayState::NONE && CD <= 0 && !IsUsedUp() &&
           SkillConditionCheckUtil::Check(*this);
}

int SkillDataEx::CostOf(int ap) const { return CurEntity.IsApSuper ? ap : CurAP; }

// The first Double buff that has a table row decides, and later ones are not rolled. With none,
// the flag keeps its old value.
bool SkillDataEx::SetSupportSkill() {
    for (const int id : SkillData.Buffs()) {
        const auto* buff = BuffCSVData::Instance().Lookup(id);
        if (!buff || *buff->Attribute != BuffType::Double) continue;
        const int roll = MiscUtil::RandBetween(1, MiscUtil::RANDOM_DENOMINATOR);
        const bool nobodyToJoin = buff->buffdescType == "RandomDouble" && Battle().CardData.size() == 1;
        return mIsSupportSkill = !nobodyToJoin && buff->TriggerRate >= roll;
    }
    return mIsSupportSkill;
}

bool SkillConditionCheckUtil::Check(const SkillDataEx& skillData) {
    return std::ranges::all_of(skillData.SkillData.Conditions(),
                               [&](const Ints& condition) { return CheckCondition(skillData, condition); });
}

bool SkillConditionCheckUtil::CheckCondition(const SkillDataEx& skillData, const Ints& condition) {
    // Empty conditions and other kinds pass. With {1, 7, 9} the caster must hold both buff 7 and
    // buff 9.
    if (condition.empty() || condition[0] != 1) return true;
    return std::all_of(condition.begin() + 1, condition.end(),
                       [&](int buff) { return skillData.CurEntity.CheckContainBuff(buff); });
}

} // namespace game
