/*
 * Picks the units that a skill acts on, then files its buffs with the caster. ChooseTargets turns
 * side and count into a list, and GetCurSkillBuff needs that list to translate the target word of
 * each buff row into bearers. The buffs wait in two lists of the caster, one for before and during
 * the hits and one for afterwards. These hold one skill at a time, so a second call for the same
 * caster discards what the first has filed.
 */
#include "battle/skills/SkillTargets.h"

#include "battle/BattleManager.h"
#include "battle/buffs/BuffDataEx.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

using Units = std::vector<EntityTemplateEx*>;

/// The first `kept` stay in any case.
void ThinOut(Units& units, int count, int kept) {
    // With 4 units, a count of 2 and 1 kept, two passes draw from index 1 onwards, so the first
    // unit stays.
    while (count >= 1 && std::ssize(units) > count)
        units.erase(units.begin() + MiscUtil::RandBetween(kept, static_cast<int>(units.size())));
}

Units OneOf(const Units& units) { return units.empty() ? Units() : Units{MiscUtil::RandomOf(units)}; }

/// Those who could stand in for the caster: able to act, and not of its kind.
Units Companions(const EntityTemplateEx& caster, eCamp side) {
    Units units = Battle().UnitsOf(side);
    std::erase_if(units, [&](const EntityTemplateEx* unit) {
        // An enemy whose health is gone may still stand in the field until its last hit lands, so
        // it has to be sorted out here.
        return unit->CheckIsAbnormalState() || unit->ID == caster.ID ||
               (unit->IsEnemy() && !unit->AsEnemy()->HasHealth());
    });
    return units;
}

// The role counts with the cards where all of a side are meant, and with the enemies where single ones are: so its
// "target" is a card that it helps.
Units BearersOf(std::string_view target, EntityTemplateEx& caster, std::span<EntityTemplateEx* const> skillTargets) {
    const eCamp ownForSingles = caster.IsCard() ? eCamp::Player : eCamp::Enemy;
    if (target == "self") return {&caster};
    if (target == "selfall") return Battle().UnitsOf(caster.CurCamp);
    if (target == "targetall") return Battle().UnitsOf(Opponent(caster.CurCamp));
    if (target == "selfrandom") return OneOf(Companions(caster, ownForSingles));
    if (target == "targetrandom") return OneOf(Battle().UnitsOf(Opponent(ownForSingles)));
    // The camp of the first target speaks for all, since ChooseTargets returns units of one side.
    // A card that helps cards gets no bearers here.
    if (target != "target" || skillTargets.empty() || skillTargets.front()->CurCamp == ownForSingles) return {};
    return {skillTargets.begin(), skillTargets.end()};
}

void AddBuffList(const SkillDataEx& skill, const BuffCSVDataInfo& row, std::string_view target,
                 std::span<EntityTemplateEx* const> skillTargets) {
    auto& caster = skill.CurEntity;
    const bool early = row.EffectiveType == kBeforeHits || row.EffectiveType == kWithEachHit;
    BuffList& list = early ? caster._mBeforeUseSkillBuffList : caster._mAfterUsedSkillBuffList;
    for (auto* bearer : BearersOf(target, caster, skillTargets)) {
        const auto isSame = [&](const BuffPtr& filed) {
            return filed->BuffId == row.ID && filed->_EffectEntity == bearer;
        };
        // A row that acts before the hits is filed once for a bearer, even when the skill lists it
        // twice. Other rows pile up.
        if (row.EffectiveType == kBeforeHits && std::ranges::any_of(list, isSame)) continue;
        list.push_back(std::make_shared<BuffDataEx>(row, &caster, bearer, skill.SkillData.SkillP));
    }
}

} // namespace

bool IsFriendly(const SkillDataEx& skill) { return skill.SkillData.SkillType == "Friend"; }

Units ChooseTargets(const SkillDataEx& skill) {
    const int count = skill.SkillData.TargetCount;
    // The cards are meant when a card helps or an enemy attacks, so the two answers must differ.
    // An enemy that helps gives true twice, and goes on to the enemies.
    if (IsFriendly(skill) != skill.CurEntity.IsEnemy()) return GetSkillRoleTarget(count);
    return GetSkillEnemyTarget(IsFriendly(skill) ? GetHealTarget() : Battle().CurEnemy(), count);
}

Units GetSkillRoleTarget(int targetCnt) {
    Units cards = Battle().UnitsOf(eCamp::Player);
    ThinOut(cards, targetCnt, 0);
    return cards;
}

Units GetSkillEnemyTarget(EnemyDataEx* curTarget, int targetCnt) {
    if (!curTarget) return {};
    Units enemies{curTarget};
    if (targetCnt == 1) return enemies;
    for (auto* enemy : Battle().EnemyData)
        if (enemy != curTarget && enemy->HasHealth()) enemies.push_back(enemy);
    // Index 0 is the chosen enemy, which chance must not remove.
    ThinOut(enemies, targetCnt, 1);
    return enemies;
}

EnemyDataEx* GetHealTarget() {
    EnemyDataEx* weakest = nullptr;
    float lowest = std::numeric_limits<float>::infinity();
    for (auto* enemy : Battle().EnemyData) {
        const float share = enemy->GetData(BattleProperty::HP) / static_cast<float>(enemy->MaxHp);
        // Equal shares pass, so 0.5, 0.3 and 0.3 end with the third enemy. The infinite start lets
        // the first living one in.
        if (!enemy->HasHealth() || share > lowest) continue;
        weakest = enemy;
        lowest = share;
    }
    return weakest;
}

void GetCurSkillBuff(const SkillDataEx& skill, std::span<EntityTemplateEx* const> targets) {
    auto& caster = skill.CurEntity;
    caster._mBeforeUseSkillBuffList.clear();
    caster._mAfterUsedSkillBuffList.clear();
    const auto& buffs = BuffCSVData::Instance();
    for (const int id : skill.SkillData.Buffs()) {
        const auto* row = buffs.getInfoByID(id);
        // A double hit sets off no further one.
        if (!row || (skill.SkillType == SkillType::SUPPORT && *row->Attribute == BuffType::Double)) continue;
        // Buffs of a passive skill get no bearer yet. Their list isn't cleared here, so calling
        // again adds them again.
        if (skill.IsActiveSkill)
            AddBuffList(skill, *row, row->Target, targets);
        else
            caster._mhaloSkillBuffList.push_back(
                std::make_shared<BuffDataEx>(*row, &caster, nullptr, skill.SkillData.SkillP));
    }
    if (!caster.IsCard() || caster.SuitPoisonBuffId == 0) return;
    if (const auto* poison = buffs.getInfoByID(caster.SuitPoisonBuffId)) AddBuffList(skill, *poison, "target", targets);
}

} // namespace game
