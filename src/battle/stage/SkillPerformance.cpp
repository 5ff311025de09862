/*
 * Plays a skill whose result is already worked out, and books its hits as shown health when the
 * figure reports its marks. It moves from Striking to Acted to Finished: Atk lands one hit on the
 * targets, SkillOver follows the last hit with buffs, totals, summons and costs, and EventOver
 * closes the performance and lets a card pay for the enemies it killed. CutShort jumps straight to
 * Finished, as when the caster dies. The caster's Performing refers to this object and is cleared
 * at the end, so the methods hold a reference of their own while they run.
 */
#include "battle/stage/SkillPerformance.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/buffs/BuffManager.h"
#include "battle/record/BattleResultManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/BattleView.h"
#include "battle/stage/Deaths.h"
#include "battle/stage/ShownHealth.h"
#include "engine/base/Numbers.h"

namespace game {
namespace {

void BookShown(EntityTemplateEx& unit, int change, bool isHit) {
    if (auto* enemy = unit.AsEnemy())
        ShownHealthOf::Enemy(*enemy, change, isHit);
    else
        ShownHealthOf::Team(change);
}

/// Tells whether it has died.
bool DieWhenDown(EntityTemplateEx& unit) {
    // Cards have no shown health of their own here, so the whole side falls together.
    if ((unit.IsEnemy() ? unit.curShowHp : Board().CurShowHP) >= 1) return false;
    if (unit.IsEnemy())
        OnDeath(unit);
    else
        AllCardsDie();
    return true;
}

void BringIn(const std::vector<EnemyDataEx*>& summons) {
    for (auto* summon : summons) BuffManager::Instance().GetCurEntityPassiveSkillBuff(*summon);
    BuffManager::Instance().AddPassiveSkillBuff();
    PostBattleEvent(msg::MgrToUI_InitEnmeyHp1, summons);
    for (auto* summon : summons) BattleUtil::Enter(*summon);
}

} // namespace

SkillPerformance::SkillPerformance(SkillDataEx& skill)
    : skill_(skill), caster_(skill.CurEntity), result_(skill.SkillResult) {
    for (const AnimEntityEx& target : result_->TargetData) {
        // Targets without a figure are dropped here, which lets Heal and Hurt use the figure
        // unchecked. The last attacker decides under whom a death is filed.
        if (!target.Unit->Controller()) continue;
        targets_.push_back(&target);
        target.Unit->LastAttacker = &caster_;
    }
}

// A skill without targets has no hits but counts as one, so it still passes through Atk and shows
// its combo.
int SkillPerformance::Hits() const { return std::max(result_->GetHurtCount(), 1); }

void SkillPerformance::Atk() {
    if (progress_ != Progress::Striking || hit_ >= Hits()) return;
    const auto self = shared_from_this();
    Fenced("hit", [this] {
        if (hit_ == 0) ShowCombo();
        int total = 0;
        for (const AnimEntityEx* target : targets_) {
            if (result_->IsCure) {
                Heal(*target);
            } else if (!result_->IsNoHurt && !target->Unit->IsDead) {
                total = ClampedSum(total, target->TotalDamage().damage);
                Hurt(*target);
                Battle().View().Strike(caster_);
            }
            if (const auto* enemy = target->Unit->AsEnemy()) ReportHealth(*enemy);
        }
        if (result_->IsCure) return;
        if (caster_.IsEnemy())
            PostBattleEvent(msg::MgrToData_EnemyPerTotalHurt, total);
        else
            PostBattleEvent(msg::MgrToData_PlayerPerTotalHurt, CardHurt{total, caster_.EntityId});
    });
    // Stands outside the fenced part, which healing leaves early. The loop in SkillOver waits for
    // this count to grow, and would not end without it.
    ++hit_;
}

void SkillPerformance::SkillOver() {
    const auto self = shared_from_this();
    while (progress_ == Progress::Striking && hit_ < Hits()) Atk();
    // Missing marks have been made up for by now: of 3 hits with one mark, the loop above lands
    // two. One of them may have cut the performance short, hence the second check.
    if (progress_ != Progress::Striking) return;
    progress_ = Progress::Acted;
    Fenced("end of a skill", [this] {
        Battle().SkillPlayer().OnSkillOver(skill_);
        caster_.SetSkillState(SkillPlayState::END);
        if (skill_.IsEndSkill && !caster_.IsRole()) Battle().View().ResetCamera();
        LayAfterBuffs();
        ShowTotals();
        Summon();
        GrowCosts();
    });
}

void SkillPerformance::EventOver() {
    const auto self = shared_from_this();
    SkillOver();
    // A performance that was cut short stops here, so its card pays no toll for it.
    if (progress_ != Progress::Acted) return;
    CutShort();
    if (auto* card = caster_.AsCard()) ReduceCardHp(*card);
}

void SkillPerformance::CutShort() {
    if (std::exchange(progress_, Progress::Finished) == Progress::Finished) return;
    const auto self = std::exchange(caster_.Performing, nullptr);
    Battle().SkillPlayer().Finish(skill_);
}

void SkillPerformance::ShowCombo() const {
    auto& board = Board();
    if (result_->crystalAddCombo) {
        board.SetComBoOnShow(board.ComBoOnShow() + 1);
        Battle().View().CrystalStrikes();
    }
    if (result_->AddCombo) board.SetComBoOnShow(board.ComBoOnShow() + 1);
    // From -1, one lengthening gives 0 and both give 1. Without any, this line brings it to 0.
    if (board.ComBoOnShow() == -1) board.SetComBoOnShow(0);
}

void SkillPerformance::Heal(const AnimEntityEx& target) const {
    auto& unit = *target.Unit;
    const int amount = target.GetHurtByIndex(hit_).damage;
    if (amount == 0 || unit.IsDead) return;
    unit.Controller()->ShowCure(amount, &skill_);
    // Where 30 are missing, a heal of 50 shows 50 and books 30.
    BookShown(unit, std::min(amount, MissingHealth(unit)), false);
}

void SkillPerformance::Hurt(const AnimEntityEx& target) const {
    auto& unit = *target.Unit;
    if (unit.CurCamp == caster_.CurCamp) return;
    UnitView& figure = *unit.Controller();
    if (target.IsMissing) return figure.ShowMiss(skill_);

    const DamageData hit = target.GetHurtByIndex(hit_);
    // Brands of a single hit go off before its number. With several hits ShowTotals fires them at
    // the end.
    if (Hits() == 1) FireBrands(unit);
    figure.ShowHit(hit, &skill_);
    caster_.ResetData(BattleProperty::Damage, static_cast<float>(hit.damage));
    // A brand may have killed the target just now.
    if (!unit.IsDead) BookShown(unit, ClampedSum(0, -std::int64_t{hit.damage}), true);
    StealLife(hit.damage);

    // A target that reaches 0 at the first of 3 hits stands until the third, for only the last one
    // asks for its death.
    if (!unit.IsDead && !(target.CheckIsLastHurt(hit_) && DieWhenDown(unit))) {
        if (Board().CheckCancleEffect(caster_.EntityId)) return;
        if (!BattleUtil::CheckInPlay(unit)) figure.OnHurt();
    }
    FireHitBuffs();
}

void SkillPerformance::StealLife(int damage) const {
    // A share of 0.25 turns a hit of 200 into 50 health. What a summon steals goes to its
    // summoner.
    const auto heal = [damage](EntityTemplateEx& unit, float share) {
        if (share > 0) StealHealth(unit, Cut(share * static_cast<float>(damage)));
    };
    if (caster_.IsCard()) heal(caster_, Board().DamageHpPer);
    if (caster_.IsSummon()) heal(*caster_.Summon, Board().DamagePassiveHpPer);
}

// A buff that acts may take itself out of the list, so these walk a copy.

void SkillPerformance::FireBrands(const EntityTemplateEx& target) const {
    for (const BuffPtr& buff : BuffList(caster_._mBeforeUseSkillBuffList))
        if (buff->buffInfo.EffectiveType == kWithEachHit && buff->mCurBuff == BuffType::Brand &&
            buff->_EffectEntity == &target)
            BuffManager::Instance().AddAndFire(*buff, &skill_);
}

// Runs for each target that is hit, so with 3 targets and 2 hits a buff can act 6 times.
void SkillPerformance::FireHitBuffs() const {
    for (const BuffPtr& buff : BuffList(caster_._mBeforeUseSkillBuffList)) {
        if (buff->buffInfo.EffectiveType != kWithEachHit || buff->mCurBuff == BuffType::Brand) continue;
        if (buff->mCurBuff != BuffType::ChangeHP || buff->_EffectEntity == &caster_)
            BuffManager::Instance().AddAndFire(*buff, &skill_);
    }
}

void SkillPerformance::LayAfterBuffs() const {
    const SkillDataEx* source = caster_.IsRole() ? nullptr : &skill_;
    for (const BuffPtr& buff : BuffList(caster_._mAfterUsedSkillBuffList)) {
        // A buff without a bearer passes; one whose bearer has died is dropped.
        if (buff->_EffectEntity && buff->_EffectEntity->IsDead) continue;
        const int when = buff->buffInfo.EffectiveType;
        if (when == kAfterHits)
            BuffManager::Instance().AddAndFire(*buff, source);
        else if (when == kAtOpposingRound || when == kAtFirstAction)
            BuffManager::Instance().AddBuff(*buff, source);
    }
}

void SkillPerformance::ShowTotals() const {
    if (result_->IsCure || result_->IsNoHurt || Hits() == 1) return;
    for (const AnimEntityEx* target : targets_) {
        if (!target->IsMissing) target->Unit->View->ShowTotal(target->TotalDamage());
        FireBrands(*target->Unit);
    }
}

void SkillPerformance::Summon() const {
    if (!caster_.IsEnemy() || caster_.IsDead) return;
    auto& battle = Battle();
    std::vector<EnemyDataEx*> summons;
    for (const int id : skill_.SkillData.SummonMonsters()) {
        // With -1 no place is free. That summon is skipped and the next id is tried.
        const int pos = BattleUtil::GetEmptyPos(eCamp::Enemy);
        auto* summon = pos == -1 ? nullptr : BattleUtil::Summon(eCamp::Enemy, pos, id);
        if (!summon) continue;
        summon->Summon = &caster_;
        caster_.Summons.push_back(summon);
        // Waves count from 1, the list from 0.
        battle.allEnemyData.at(Board().CurWellenIndex - 1).push_back(summon);
        battle.SummonsCache.push_back(summon);
        battle.AddEnemy(*summon);
        summons.push_back(summon);
    }
    // The list is captured by value, since this method has returned by the time the figures come
    // in.
    if (!summons.empty()) battle.DelayTimeAction([summons] { BringIn(summons); }, BattleManager::kFigureSetUpSeconds);
}

void SkillPerformance::GrowCosts() const {
    if (!caster_.IsCard()) return;
    const int id = skill_.SkillData.ID;
    const std::array pair{caster_.FindSkill(id), caster_.FindSkill(PartnerSkillId(id))};
    // Using either variant makes both dearer, each by its own growth: costs of 3 and 5 with
    // growths of 1 and 2 become 4 and 7. A variant that the card lacks is null.
    if (std::ranges::any_of(pair, [](const auto* variant) { return variant && variant->useCurSkill; }))
        for (auto* variant : pair)
            if (variant) variant->CurAP = ClampedSum(variant->CurAP, variant->SkillData.APGrowth);
    PostBattleEvent(msg::MgrToUI_FreshCardAPCost);
    PostBattleEvent(msg::MgrToUI_ApCostChange);
}

} // namespace game
