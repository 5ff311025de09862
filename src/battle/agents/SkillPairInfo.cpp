/*
 * Decides which of a card's two skills the automatic fight plays with the points that are left.
 * CheckCanUse needs at least one skill in the pair. Healing goes by value and then by cost; other
 * kinds go by a preference, and the other skill steps in when the preferred one can't be paid.
 */
#include "battle/agents/SkillPairInfo.h"

#include "battle/units/Units.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

const SkillCSVDataInfo& RowOf(const RatedSkill& rated) { return rated.skill->SkillData; }

bool CanPay(const RatedSkill& rated, int ap) { return rated.skill && rated.skill->CurAP <= ap; }

bool TossForUp() { return MiscUtil::RandFloat() < 0.5f; }

/// A boosted card plays its stronger skill, and any other saves it.
bool PrefersUp(const SkillPairInfo& pair, bool severalEnemies) {
    const auto &up = RowOf(pair.up), &down = RowOf(pair.down);
    if (up.CalcuProcess != down.CalcuProcess) return up.CalcuProcess == kDealsDamage;
    const bool boosted = pair.Card().AsCard()->IsBoost();
    // With costs of 3 and 2, a boosted card prefers the one for 3 and any other card the one for
    // 2.
    if (up.CalcuProcess != kDealsDamage) return up.AP == down.AP ? TossForUp() : (up.AP > down.AP) == boosted;
    if ((up.TargetCount == 1) != (down.TargetCount == 1)) return (up.TargetCount != 1) == severalEnemies;
    return (pair.up.value > pair.down.value) == boosted;
}

/// The one that is preferred, or else the other.
std::optional<RatedSkill> FilterSkill(const SkillPairInfo& pair, bool prefersUp, int ap) {
    for (const RatedSkill& rated : {prefersUp ? pair.up : pair.down, prefersUp ? pair.down : pair.up})
        if (CanPay(rated, ap)) return rated;
    return {};
}

std::optional<RatedSkill> CheckHealCanUse(SkillPairInfo pair, int ap) {
    for (RatedSkill* rated : {&pair.up, &pair.down})
        if (!(rated->value > 0) || !CanPay(*rated, ap)) *rated = {};
    // A skill that dropped out has the value -1, so the comparison points to the remaining one.
    if (!pair.up.skill || pair.up.value != pair.down.value)
        return FilterSkill(pair, pair.up.value > pair.down.value, ap);
    const int upCost = RowOf(pair.up).AP, downCost = RowOf(pair.down).AP;
    return (upCost == downCost ? TossForUp() : upCost < downCost) ? pair.up : pair.down;
}

} // namespace

EntityTemplateEx& SkillPairInfo::Card() const { return (up.skill ? up : down).skill->CurEntity; }

std::optional<RatedSkill> SkillPairInfo::CheckCanUse(int ap, bool severalEnemies) const {
    if (RowOf(up.skill ? up : down).CalcuProcess == kHeals) return CheckHealCanUse(*this, ap);
    // PrefersUp reads both rows, so it must not run when one skill is missing.
    return FilterSkill(*this, !up.skill || !down.skill || PrefersUp(*this, severalEnemies), ap);
}

} // namespace game
