/*
 * Works out what each hit of a skill does to one target. GetDamage settles first whether the skill
 * misses, then gathers the factors that all hits share, and last goes through the hits, which
 * differ only in their share and their fixed damage. GetHeal takes a shorter way without a miss or
 * a defence. Values of a unit come from the unit, those of the whole side from the blackboard.
 * Asking for damage is not free of effects: the check for a miss may reset MustHit, and taking the
 * defence uses up a pending change to it.
 */
#include "battle/skills/DamageFormula.h"

#include "battle/BattleDataBorad.h"
#include "battle/BattlePorts.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/units/Units.h"
#include "engine/base/Numbers.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/Chance.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

using enum BattleProperty;
using Unit = EntityTemplateEx;

constexpr int kMostHits = 100;
constexpr float kLeastHit = 2000;

/// What fetters add to the share of a card's skill.
float EffectUp(const SkillDataEx& skill) {
    // Only a list of exactly two values counts, and its first is the bonus. A shorter one is an
    // error for a card, but not for an enemy.
    if (skill.effectUp.size() == 2) return skill.effectUp[0];
    if (skill.effectUp.size() < 2 && skill.CurEntity.IsCard()) log::Error("CardFetterUp is Error !");
    return 0;
}

// The cards share the health of the blackboard, while each enemy has its own.
float FullHealthOf(const Unit& unit) { return static_cast<float>(unit.IsEnemy() ? unit.MaxHp : Board().MaxHP); }

/// The value of the nearest threshold that the health of the unit has passed. Those above it win over those below.
float ThresholdBonus(const Unit& unit, const std::map<int, float>& whileBelow, const std::map<int, float>& whileAbove) {
    if (whileBelow.empty() && whileAbove.empty()) return 0;
    // Marks are in ten-thousandths of full health. At 60 per cent parts is 6000: of the marks
    // 3000, 5000 and 8000 in whileAbove, 5000 is chosen; of 7000 and 9000 in whileBelow, it would
    // be 7000. Health exactly on a mark doesn't pass it.
    const float ratio = unit.GetData(HP) / unit.GetData(MaxHP), parts = ratio * 10000;
    const auto mark = [](const auto& entry) { return static_cast<float>(entry.first); };

    const auto under = std::find_if(whileAbove.rbegin(), whileAbove.rend(), [&](auto& e) { return mark(e) < parts; });
    if (under != whileAbove.rend() && ratio > mark(*under) / 10000) return under->second;
    const auto over = std::ranges::find_if(whileBelow, [&](auto& e) { return mark(e) > parts; });
    return over != whileBelow.end() && ratio < mark(*over) / 10000 ? over->second : 0;
}

float Vulnerability(const Unit& defender, pb::AtkElement element) {
    // A negative value counts as 0, so these properties can raise the damage but not lower it.
    const auto of = [&](BattleProperty property) { return std::max(defender.GetData(property), 0.f); };
    switch (element) {
        case pb::Water:
            return of(IncreaseWaterDamage);
        case pb::Fire:
            return of(IncreaseFireDamage);
        case pb::Earth:
            return of(IncreaseEarthDamage);
        case pb::Wind:
            return of(IncreaseWindDamage);
        default:
            return 0;
    }
}

bool IsMarkedBy(const Unit& defender, const Unit& attacker) {
    return std::ranges::any_of(defender.curEntityBuff, [&](const BuffPtr& buff) {
        // Only a mark set by this very attacker counts, hence the comparison of addresses.
        return buff->TriggerEntity == &attacker && buff->buffInfo.buffdescType.find("Execute") != std::string::npos;
    });
}

// Call it once for each target: TriggerId and Dpp hold for one use and are cleared at the end.
float TakeDefence(const Unit& attacker, Unit& defender) {
    float defence = std::ceil(defender.GetData(DP));
    // With a defence of 101, a Dpp of -0.5 leaves 50.5. One below -1 leaves 0, not a negative
    // defence.
    if (defender.TriggerId != 0) defence = std::max(1 + defender.Dpp, 0.f) * defence;
    // It is the health of the attacker that decides here, though the defence of the enemy changes.
    if (defender.IsEnemy()) defence *= 1 + ThresholdBonus(attacker, attacker.PassiveDppPer, attacker.PassiveDppPer1);
    if (defender.isShield) defence *= 1 + defender.GetData(ShieldDPP);
    defender.TriggerId = 0;
    defender.Dpp = 0;
    return defence;
}

float Attack(const Unit& attacker) {
    // Thresholds of an enemy raise its attack; those of a card act on the enemy's defence in
    // TakeDefence.
    const float bonus =
        attacker.IsEnemy() ? ThresholdBonus(attacker, attacker.PassiveAppPer, attacker.PassiveAppPer1) : 0;
    return attacker.GetData(AP) * (1 + bonus);
}

float InjuryFactor(const Unit& attacker, const Unit& defender) {
    // Bonuses of one group are added, and the groups are then multiplied or divided. Dealt 1 +
    // 0.5, resisted 1 + 0.25 and taken 1 + 0.2 give 1.5 / 1.25 * 1.2 = 1.44.
    const float dealt = (attacker.GetData(IncreaseInjury) + 1) + DamageFormula::BuffIncreaseInjury(attacker, defender);
    const float resisted = (defender.GetData(ReduceInjury) + 1) + DamageFormula::BuffReduceInjury(defender);
    const float execution = IsMarkedBy(defender, attacker) ? defender.GetData(IncreaseDamageExecute) : 0;
    const float taken =
        Vulnerability(defender, attacker.ATKElemix) + ((defender.GetData(IncreaseDamage) + 1) + execution);
    return dealt / resisted * taken / (attacker.GetData(ReduceDamage) + 1);
}

/// For a skill that takes all action points.
float Burst(const SkillDataEx& skill) {
    const float each = skill.CurEntity.GetData(APDamage);
    if (!skill.CurEntity.IsApSuper || each == 0) return 1;
    // With 0.5 for each point, 4 on the blackboard and 2 of the skill, the factor is 3.
    return each * static_cast<float>(ClampedSum(Board().CurAp, skill.CurAP));
}

float FixedPart(const SkillCSVDataInfo& row, size_t hit, size_t hits, float healthPart, float defence) {
    // The list must have one value for each hit, or none of it is used. A value of 300 against a
    // defence of 120 adds 180 to the health part; against 500 it adds nothing.
    if (row.FixDmgType != "Common" || row.FixDmgs().size() != hits || row.FixDmgs()[hit] <= 0) return 0;
    return healthPart + std::max(row.FixDmgs()[hit] - defence, 0.f);
}

} // namespace

// At least one hit, so that the lists of damage are never empty.
int HitsOf(const SkillDataEx& skill) { return std::clamp(skill.SkillData.InjuriesNum, 1, kMostHits); }

DamageFormula::DamageFormula()
    : enhancePerPercent_(BattleConstant<float>(SharedGlobalConstants::RPC)),
      restraint_(BattleConstant<float>(SharedGlobalConstants::RDAC).value_or(1)) {}

AnimEntityEx DamageFormula::GetDamage(const SkillDataEx& skill, Unit& defender, bool boost) const {
    const SkillCSVDataInfo& row = skill.SkillData;
    Unit& attacker = skill.CurEntity;
    const int hits = HitsOf(skill);
    const float share = row.MultiDmg + EffectUp(skill);
    AnimEntityEx target{&defender, std::vector<DamageData>(hits), CheckSkillMiss(attacker, defender, boost)};
    // Leaves before TakeDefence, so a pending change to the defence is kept for a later skill.
    if (target.IsMissing || row.DmgType != "Common") return target;

    const Floats shares = SkillCSVDataInfo::multiDamage(share, hits);
    const float healthPart = row.SkillP * FullHealthOf(row.SKillPCaster == "Self" ? attacker : defender);
    const float defence = TakeDefence(attacker, defender);
    // Negative when the defence is higher than the attack; the least damage of a hit is seen to in
    // the loop.
    const float through = std::ceil(Attack(attacker) - defence);
    // Kept apart because injury, skill factor and enhancement don't apply to it, while restraint,
    // combo and burst do.
    const float flat = healthPart + (attacker.GetData(IncreaseAddDamage) - defender.GetData(ReduceAddDamage));
    const float injury = InjuryFactor(attacker, defender), skillFactor = attacker.GetData(IncreaseSkillInjury) + 1;
    const float enhancement = Enhancement(attacker), restraint = Restraint(attacker, defender);
    const float burst = Burst(skill), combo = ComboFactor(Board().ComboCnt);

    for (size_t i = 0; i < target.Damage.size(); ++i) {
        const float ownShare = i < shares.size() ? shares[i] : 0;
        const float fixed = FixedPart(row, i, target.Damage.size(), healthPart, defence);
        const float plain = flat + skillFactor * (injury * (ownShare * through + fixed));
        // With flat 20, injury 1.5, share 0.5, through 200, no fixed part and a skill factor of 1,
        // plain is 170. An enhancement of 0.5 adds half of the 150 above flat, which makes 245,
        // and a restraint of 2 makes 490.
        const int damage = RoundUp(burst * (((plain + enhancement * (plain - flat)) * restraint) * combo));
        // A hit that comes to 0 or less does the rounded combo factor instead, which is 1 without
        // a combo. The exposed part is still taken from the damage before that.
        target.Damage[i] = {.damage = damage > 0 ? damage : std::max(RoundUp(combo), 0),
                            .exposeDamage = RoundUp((restraint - 1) * static_cast<float>(damage)),
                            .ElementType = attacker.ATKElemix};
    }
    return target;
}

std::vector<DamageData> DamageFormula::GetHeal(const SkillDataEx& skill, const Unit& target) {
    if (target.IsForBidSure) return std::vector<DamageData>(HitsOf(skill));
    const bool ofTarget = skill.CurEntity.IsEnemy() && skill.SkillData.SKillPCaster == "Self";
    const float base =
        (skill.SkillData.SkillP + EffectUp(skill)) * static_cast<float>(ofTarget ? target.MaxHp : Board().MaxHP);
    // Every hit carries the whole amount: 0.25 of 1000 with a CP of 0.5 is 375, so two hits heal
    // 750.
    return std::vector(HitsOf(skill), DamageData{.damage = Cut(base * (1 + skill.CurEntity.GetData(CP)))});
}

bool DamageFormula::CheckSkillMiss(Unit& attacker, const Unit& defender, bool boost) {
    // The guide can settle the outcome, and then neither the roll nor MustHit plays a part.
    if (const auto wish = guideSkillRate(); wish != GuideSkillRate::NONE) return wish != GuideSkillRate::HIT;
    // A Hit of 500 counts as 2000; an Ev of 300 leaves 1700, and a roll of up to 1700 hits.
    const float odds = std::trunc(std::max(attacker.GetData(Hit), kLeastHit)) - defender.GetData(Ev);
    const int roll = MiscUtil::RandBetween(1, MiscUtil::RANDOM_DENOMINATOR);
    // Must come before the test below, where only a MustHit of exactly 1 makes the hit certain.
    if (const float must = attacker.GetData(MustHit); must > 1 || must < 0) attacker.ResetData(MustHit, 0);
    return !(odds >= static_cast<float>(roll) || boost || attacker.GetData(MustHit) == 1);
}

float DamageFormula::ComboFactor(int combo) {
    const Floats& steps = DiscreteCSVData::Instance().Combo_Times();
    const auto step = std::min<std::ptrdiff_t>(combo, std::ssize(steps));
    // With steps 1.1, 1.2 and 1.5, a combo of 2 gives 1.2 and one of 9 stays at 1.5. No combo or
    // an empty table gives 1.
    return step < 1 ? 1 : steps[step - 1];
}

float DamageFormula::BuffIncreaseInjury(const Unit& attacker, const Unit& defender) {
    const auto& board = Board();
    float sum = 0;
    if (board.ComboCnt >= board.ComboNumToIncreaseInjury) sum += attacker.GetData(ComBoIncreaseInjury);
    if (board.APCost > board.ApCostNumToIncreaseInjury) sum += attacker.GetData(ApCostIncreaseInjury);
    if (attacker.IsCard()) sum += board.ApIncreasejury;
    // The enumerator needs its full name here, as the method of the same name hides it.
    if (const float each = attacker.GetData(BattleProperty::BuffIncreaseInjury); each > 0) {
        std::int64_t stacks = 0;
        for (const BuffPtr& buff : attacker.IsBuffList) stacks += buff->CurStackCnt;
        // Stacks count, not buffs: 2, 1 and 4 stacks at 0.05 make 0.35, which a limit of 0.3 cuts
        // to 0.3.
        sum += std::min(board.BuffLimitValue, each * static_cast<float>(stacks));
    }
    sum += attacker.GetData(SummonIncreaseInjury) + attacker.GetData(ShieldIncreaseInjury);
    // Here the debuffs themselves count, whatever their stacks: 7 of them with a limit of 5 and
    // 0.1 each add 0.5.
    if (const float each = attacker.GetData(Tearing); each > 0)
        sum += each * static_cast<float>(
                          std::min<std::ptrdiff_t>(std::ssize(defender.DeBuffLis), attacker.CurDebuffLimiteValue));
    return sum;
}

float DamageFormula::BuffReduceInjury(const Unit& defender) {
    float sum = 0;
    if (Board().ComboCnt < Board().ComboNumToReduce) sum += defender.GetData(ComBoReduceInjury);
    if (defender.IsCard() && Board().CurShield >= 1) sum += defender.GetData(ShildReduceInjury);
    return sum + defender.GetData(SummonReduceInjury);
}

float DamageFormula::Enhancement(const Unit& attacker) const {
    // A missing constant and one of 0 both mean no enhancement, which also keeps the division
    // valid. An AtkEnhance of 500 with a constant of 50 gives 0.1.
    return enhancePerPercent_.value_or(0) == 0 ? 0 : (attacker.GetData(AtkEnhance) / *enhancePerPercent_) / 100;
}

float DamageFormula::Restraint(const Unit& attacker, const Unit& defender) const {
    // A factor of 1 leaves the damage as it is and makes the exposed part 0.
    if (attacker.ATKElemix == pb::NONE || attacker.ATKElemix != defender.WeakElemix) return 1;
    return (restraint_ + attacker.GetData(IncreaseRestraintInjury)) / (defender.GetData(ReduceRestraintInjury) + 1) *
           (defender.GetData(ReduceRestraintDamage) + 1) / (attacker.GetData(IncreaseRestraintDamage) + 1);
}

} // namespace game
