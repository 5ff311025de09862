/*
 * Turns one use of a skill into numbers before anything is shown. SkillHander hangs a fresh result
 * on the skill; Resolve picks the targets, lets buffs act and hands over to one of three paths:
 * buffs only, healing or attack. Enemies gain or lose health one by one, whereas cards share one
 * pool on the board, so their amounts are summed and booked in a single call. The combo moves
 * last, after the attack has read the old count.
 */
#include "battle/skills/SkillManager.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/buffs/BuffManager.h"
#include "battle/skills/SkillTargets.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

using enum BattleProperty;

/// Whatever the defence, a skill that hits deals a twentieth of the attack.
void RaiseToFloor(AnimEntityEx& target, const EntityTemplateEx& attacker) {
    // With an attack of 1000 the floor is 50. Three hits that total 30 are replaced, not topped
    // up: each gets 50 / 3, about 16.7, before it is made a whole number.
    constexpr float kShare = 0.05f;
    const float attack = attacker.GetData(AP);
    if (target.IsMissing || !(std::ceil(attack) * kShare > static_cast<float>(target.TotalDamage().damage))) return;
    const float each = std::ceil(attack * kShare) / static_cast<float>(target.Damage.size());
    for (DamageData& hit : target.Damage) hit.damage = target.Unit->IsEnemy() ? RoundUp(each) : Cut(each);
}

/// Each hit becomes the shield and the health that it takes. Against the shield it may count more.
void StrikeEnemy(AnimEntityEx& target, const EntityTemplateEx& attacker) {
    auto& enemy = *target.Unit;
    // Values of -1 and below count as no bonus, so the factor stays above zero and can be divided
    // by.
    const float factor = attacker.StrengthenShieldDamage > -1 ? 1 + attacker.StrengthenShieldDamage : 1;
    for (DamageData& hit : target.Damage) {
        const int onShield = Cut(factor * static_cast<float>(hit.damage));
        const int rest = ClampedSum(enemy.CurShield, -std::int64_t{onShield});
        if (rest >= 0) {
            hit.damage = onShield;
        } else {
            // With a factor of 1.5, a hit of 100 counts 150 against a shield of 60. The 90 left
            // over are divided by 1.5 again, since health takes no bonus: 60 health are lost, and
            // the hit becomes 60 + 60 = 120.
            const int lost = Cut(static_cast<float>(-rest) / factor);
            hit.damage = ClampedSum(enemy.CurShield, lost);
            enemy.SetData(HP, -static_cast<float>(lost));
        }
        enemy.CurShield = std::max(rest, 0);
    }
}

void Heal(SkillResultDataEx& result, std::span<EntityTemplateEx* const> targets) {
    result.IsCure = true;
    int forTheCards = 0;
    for (auto* target : targets) {
        const auto& healed = result.TargetData.emplace_back(target, DamageFormula::GetHeal(*result.Skill, *target));
        const int amount = healed.TotalDamage().damage;
        if (target->IsEnemy())
            target->SetData(HP, static_cast<float>(amount));
        else
            forTheCards = ClampedSum(forTheCards, amount);
    }
    if (forTheCards != 0) Board().SubHp(-forTheCards);
}

// Each target gets one default entry per hit, so that lookups by hit index find something.
void SkillIsNohurt(SkillResultDataEx& result, std::span<EntityTemplateEx* const> targets) {
    result.IsNoHurt = true;
    for (auto* target : targets) result.TargetData.emplace_back(target, std::vector<DamageData>(HitsOf(*result.Skill)));
}

void FireBeforeUseBuffs(const SkillDataEx& skill) {
    // A copy, since a buff that acts may take itself out of the list.
    for (const BuffPtr& buff : BuffList(skill.CurEntity._mBeforeUseSkillBuffList))
        if (buff->buffInfo.EffectiveType == kBeforeHits) BuffManager::Instance().AddAndFire(*buff, &skill);
}

/// An attack of a card lengthens the combo, or breaks it when it misses everybody.
void AddComno(SkillResultDataEx& result) {
    const SkillDataEx& skill = *result.Skill;
    if (!skill.CurEntity.IsCard() || skill.SkillData.CalcuProcess != kDealsDamage || result.IsNoHurt) return;
    auto& board = Board();
    if (std::ranges::all_of(result.TargetData, &AnimEntityEx::IsMissing)) {
        board.ComboCnt = 0;
        return board.SetComBoOnShow(-1);
    }
    result.AddCombo = true;
    result.crystalAddCombo = skill.SkillType == SkillType::COMMON && board.ComboAddHitPer > 0 &&
                             board.ComboAddHitPer >= MiscUtil::RandBetween(1, MiscUtil::RANDOM_DENOMINATOR);
    board.ComboCnt += result.crystalAddCombo ? 2 : 1;
}

} // namespace

void SkillManager::SkillHander(SkillDataEx& skill) {
    const auto result = std::make_shared<SkillResultDataEx>();
    result->Skill = &skill;
    skill.SkillResult = result;
    // The pointer is meant for the time of Resolve only, hence the reset on both ways out. After
    // an exception the skill itself still holds its result.
    SkillResult = result.get();
    try {
        Resolve(*result);
    } catch (...) {
        SkillResult = nullptr;
        throw;
    }
    SkillResult = nullptr;
    AddComno(*result);
}

void SkillManager::Resolve(SkillResultDataEx& result) const {
    const SkillDataEx& skill = *result.Skill;
    auto& caster = skill.CurEntity;
    caster.skillMiss = false;
    // OnUseBoost is asked last, so that it is not called for support skills or for casters that
    // are no cards.
    result.IsBoost = caster.IsCard() && skill.SkillType != SkillType::SUPPORT && caster.AsCard()->OnUseBoost();

    const std::vector<EntityTemplateEx*> targets = ChooseTargets(skill);
    GetCurSkillBuff(skill, targets);
    FireBeforeUseBuffs(skill);

    const int process = skill.SkillData.CalcuProcess;
    if (process == kOnlyBuffs) return SkillIsNohurt(result, targets);
    if (process == kHeals && IsFriendly(skill)) return Heal(result, targets);
    if (process == kDealsDamage && !IsFriendly(skill)) return Atk(result, targets);
    // The row's process does not fit the side it aims at. IsNoHurt keeps AddComno from touching
    // the combo.
    log::Error("技能类型配置错误");
    result.IsNoHurt = true;
}

void SkillManager::Atk(SkillResultDataEx& result, std::span<EntityTemplateEx* const> targets) const {
    auto& attacker = result.Skill->CurEntity;
    int onTheCards = 0;
    for (auto* unit : targets) {
        AnimEntityEx& target = result.TargetData.emplace_back(formula_.GetDamage(*result.Skill, *unit, result.IsBoost));
        // The floor has to come first, since StrikeEnemy rewrites the hits into the shield and
        // health they take.
        RaiseToFloor(target, attacker);
        if (unit->IsEnemy())
            StrikeEnemy(target, attacker);
        else
            onTheCards = ClampedSum(onTheCards, target.TotalDamage().damage);
    }
    const bool allMissed = std::ranges::all_of(result.TargetData, &AnimEntityEx::IsMissing);
    if (attacker.IsCard()) {
        const float factor = allMissed ? 1 : DamageFormula::ComboFactor(Board().ComboCnt);
        log::Warning("ComBo倍率 ： {}", factor);
        PostBattleEvent(msg::MgrToData_PerRound, factor);
    }
    // One miss among several targets is enough here, while the combo factor falls back to 1 only
    // when all of them are missed.
    attacker.skillMiss = std::ranges::any_of(result.TargetData, &AnimEntityEx::IsMissing);
    if (attacker.IsEnemy()) Board().SubHp(onTheCards);
}

} // namespace game
