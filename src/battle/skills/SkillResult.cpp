/*
 * Looks up what a skill did, per target and per hit. Targets are found by their position, and a
 * failed lookup logs an error and yields zero damage or null instead of throwing.
 */
#include "battle/skills/SkillResult.h"

#include "battle/BattleDataBorad.h"
#include "battle/units/Units.h"

namespace game {

DamageData AnimEntityEx::GetHurtByIndex(int index) const {
    if (index >= 0 && index < std::ssize(Damage)) return Damage[index];
    log::Error("{}", index);
    return {};
}

// A miss counts as zero whatever its hits hold. The element is that of the last hit.
DamageData AnimEntityEx::TotalDamage() const {
    DamageData total;
    if (IsMissing) return total;
    for (const DamageData& hit : Damage)
        total = {ClampedSum(total.damage, hit.damage), ClampedSum(total.exposeDamage, hit.exposeDamage),
                 hit.ElementType};
    return total;
}

// The pointer leads into TargetData, so it holds only until another target is added.
const AnimEntityEx* SkillResultDataEx::GetAnimEntityEx(int pos) const {
    const auto found = std::ranges::find(TargetData, pos, [](const AnimEntityEx& target) { return target.Unit->Pos; });
    if (found != TargetData.end()) return &*found;
    log::Error("GetAnimEntityEx Error Pos : {}", pos);
    return nullptr;
}

int SkillResultDataEx::GetTotalHurt(int pos) const {
    const auto* target = GetAnimEntityEx(pos);
    return target ? target->TotalDamage().damage : 0;
}

int SkillResultDataEx::GetHurtByIndex(int pos, int index) const {
    const auto* target = GetAnimEntityEx(pos);
    return target ? target->GetHurtByIndex(index).damage : 0;
}

// An unknown position counts as done with its hits.
bool SkillResultDataEx::CheckIsLastHurt(int pos, int index) const {
    const auto* target = GetAnimEntityEx(pos);
    return !target || target->CheckIsLastHurt(index);
}

} // namespace game
