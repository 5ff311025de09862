/*
 * Lets a landed buff act, and takes it back. SetBuff finds the rule for the buff's kind and
 * sub-kind in kRules and runs its act; TakeBack first undoes the noted attribute change and then
 * runs the rule's end, if there is one. Rules write to units, to the board that the whole fight
 * shares, or to the health through SettleHealth. What a later act or the end must know is kept on
 * the buff: ChangedEntity, AppliedChange and OldStackCnt.
 */
#include "battle/buffs/BuffKinds.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/buffs/BuffHandler.h"
#include "battle/buffs/BuffManager.h"
#include "battle/record/BattleResultManager.h"
#include "battle/skills/SkillManager.h"
#include "battle/stage/BattleView.h"
#include "battle/stage/Deaths.h"
#include "battle/stage/ShownHealth.h"
#include "battle/stage/SkillPerformance.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"
#include "tables/fights/Enemy.h"

namespace game::BuffKinds {
namespace {

using enum BattleProperty;
using Handler = const BuffHandler&;
using Unit = EntityTemplateEx;

/// Tables give rates in parts of 10000.
float Share(float parts) { return parts / 10000; }
// The conversion comes before the division, so 2500 gives 0.25 and not 0.
float Share(int parts) { return Share(static_cast<float>(parts)); }

void PostOfBearer(std::string_view name, Handler h) { PostBattleEvent(name, &h.Bearer); }

/// The other buffs of the same kind that its bearer has.
BuffList OthersOfItsKind(Handler h) {
    // Compares the kind, not the sub-kind. The result is a list of its own, so callers may remove
    // buffs from the manager while they walk through it. The buff itself is left out, so the
    // answer doesn't depend on whether it has already left the manager's list.
    BuffList others;
    for (const BuffPtr& buff : BuffManager::Instance().bufflist)
        if (buff != h.Buff && buff->mCurBuff == h.Buff->mCurBuff && buff->_EffectEntity == &h.Bearer)
            others.push_back(buff);
    return others;
}

void DoNothing(Handler) {}

// --- Health ----------------------------------------------------------------------------------------------------------

/// For a card whose formula, such as "MaxHP1*0.1", has come to nothing: that share of the health of its side.
int OrShareOfTeam(Handler h, int amount) {
    constexpr size_t kShareBegins = std::string_view("MaxHP2*").size();
    const std::string_view formula = h.Row.Influence;
    // The check of the length keeps substr from throwing on a formula that ends too early.
    if (amount != 0 || !h.Bearer.IsCard() || !formula.starts_with("MaxHP") || formula.size() < kShareBegins)
        return amount;
    // Both prefixes have seven characters, so "MaxHP1*0.1" leaves "0.1". With a maximum of 5000
    // and two stacks that makes 500 * 2 = 1000. Text that is no number counts as 0.
    const float share = ParseNumber<float>(formula.substr(kShareBegins)).value_or(0);
    return h.Stacked(Cut(share * static_cast<float>(Board().MaxHP)));
}

void Heal(Handler h) {
    if (!h.Bearer.IsForBidSure) SettleHealth(h.Bearer, OrShareOfTeam(h, h.Total()));
}

// The mark is shown even when the bearer may not be healed and Heal does nothing.
void SupportCure(Handler h) {
    h.AddBuffEff();
    Heal(h);
}

/// An enemy loses at most the DamageLimit for each stack and each hundredth of the factor at the end of the formula.
int Limited(Handler h, int amount, float strength) {
    const std::string_view formula = h.Row.Influence;
    // Without a "*" rfind returns npos, and adding 1 wraps to 0, so the whole formula is read as
    // the factor.
    const auto factor = ParseNumber<float>(formula.substr(formula.rfind('*') + 1));
    const auto& limit = Battle().DamageLimit;
    if (!h.Bearer.IsEnemy() || !limit || !factor) return amount;
    const float hundredths = std::trunc(*factor * 100);
    // A limit of 1000, two stacks, a factor of 0.05 and a strength of 1 give 2000 * 5 = 10000, so
    // a loss of 15000 becomes 10000. The absolute value keeps the lower bound below the upper one,
    // as std::clamp requires.
    const int cap = Cut(std::abs(strength * static_cast<float>(h.Stacked(*limit)) * hundredths));
    return std::clamp(amount, -cap, cap);
}

int UnlessShielded(Handler h) { return Board().HasShield(&h.Bearer) ? 0 : h.Total(); }

void Poison(Handler h) {
    const float suit = h.Bearer.IsEnemy() ? Board().SuitPoisonStrengthen : 0;
    // Both bonuses add to a base of 1: 0.25 and 0.25 turn a loss of 100 into 150. The same
    // strength goes into Limited, so the cap grows along with the damage.
    const float strength = suit + h.Bearer.GetData(PosionDamagePer) + 1;
    SettleHealth(h.Bearer, Limited(h, Cut(strength * static_cast<float>(UnlessShielded(h))), strength),
                 {.recordHealing = true});
}

/// It is used up, so that the skill doesn't lay it again.
void BrandOnce(Handler h) {
    if (SettleHealth(h.Bearer, Limited(h, UnlessShielded(h), 1), {.recordHealing = true})) return;
    if (auto* caster = h.Buff->TriggerEntity) {
        BuffList& filed = caster->_mBeforeUseSkillBuffList;
        // Searched by id, because the filed buff and the landed one are different objects. One
        // entry goes, so a second one with the same id stays filed.
        const auto first = std::ranges::find(filed, h.Buff->BuffId, &BuffDataEx::BuffId);
        if (first != filed.end()) filed.erase(first);
    }
    BuffManager::Instance().RecoverBuff(h.Buff);
}

/// The last hit of a skill makes up for the fractions that the others have dropped.
void Drain(Handler h) {
    Unit* caster = h.Buff->TriggerEntity;
    // The hits are counted by the skill that the caster is performing, so without one there is
    // nothing to drain.
    if (!caster || caster->IsForBidSure || !caster->Performing) return;
    const int hits = std::max(caster->Performing->Skill().SkillData.InjuriesNum, 1);
    const bool isLast = caster->Performing->atkCounter() + 1 >= hits;
    const float value = h.Value();
    const int amount =
        isLast ? ClampedSum(Cut(value * static_cast<float>(hits)), -ClampedProduct(hits - 1, Cut(value))) : Cut(value);
    SettleHealth(*caster, h.Stacked(amount), {.recordHealing = true});
}

// DamageHpPer takes the formula's value as it is, while DamagePassiveHpPer takes it as parts of
// 10000. Both are set and not added to, so acting again doesn't pile them up.
void CardsStealLife(Handler h) {
    if (h.Buff->TriggerEntity) Board().DamageHpPer = h.Value() * static_cast<float>(h.Buff->CurStackCnt);
}

void SummonsStealLife(Handler h) {
    Board().DamagePassiveHpPer = Share(h.Value() * static_cast<float>(h.Buff->CurStackCnt));
}

void Unite(Handler h) {
    // Stacks don't count here, while StrikeBack multiplies by them.
    h.Bearer.UnitePer = Share(h.PerStack());
    h.Bearer.IsUnite = true;
}

void StrikeBack(Handler h) { h.Bearer.EnemyDiePer = Share(h.Total()); }

// --- Shields ---------------------------------------------------------------------------------------------------------

/// The cards share one shield, so another card may still hold it up.
bool CardsHoldShield() {
    return std::ranges::any_of(BuffManager::Instance().bufflist, [](const BuffPtr& buff) {
        return buff->mCurBuff == BuffType::Shield && buff->ChangedEntity && buff->ChangedEntity->IsCard();
    });
}

/// Of the shields of different buffs on one unit the stronger holds.
void RaiseShield(Handler h) {
    auto& board = Board();
    Unit& unit = h.Bearer;
    const BuffList others = OthersOfItsKind(h);
    const int strength = std::max(others.empty() ? h.Total() : OrShareOfTeam(h, h.Total()), 0);
    // Compares with what is left of the shield, not with its first strength: at 300 left, a new
    // shield of 250 gives way and one of 400 takes over. One that gives way returns before it is
    // noted as holding, so its end won't lower the other.
    if (!others.empty() && (unit.IsCard() ? board.CurShield : unit.CurShield) >= strength) return;
    for (const BuffPtr& weaker : others) BuffManager::Instance().Supersede(weaker);

    if (h.TakeNewStacks() != 0) h.AddBuffEff();
    // Marks this buff as one that holds the shield. LowerShield and CardsHoldShield go by this
    // mark.
    h.Buff->ChangedEntity = &unit;
    if (unit.IsCard()) {
        // The list of others covers just this bearer, but another card may have given the shared
        // shield more strength, which must not be lowered here.
        if (strength > board.CurShield) board.CurShield = board.CurShowShield = board.MaxShield = strength;
        board.isShield = true;
    } else {
        unit.CurShield = unit.UIShieldShow = unit.hudun = strength;
        unit.isShield = true;
    }
    if (unit.IsCard() || unit.IsBoss) PostOfBearer(msg::MgrToData_AddShieldEff, h);
}

/// One that gave way to a stronger shield must not take that with it.
void LowerShield(Handler h) {
    // When two cards hold the shared shield and one buff ends, the shield stays up until the
    // second ends too.
    if (h.Buff->ChangedEntity && !(h.Bearer.IsCard() && CardsHoldShield())) EndShield(h.Bearer);
}

// Set anew each time it acts: once the shield is gone, the next act replaces the bonus with 0.
void MoreWhileShielded(Handler h) { h.ReplaceProperty(ShieldIncreaseInjury, h.Bearer.isShield ? h.Total() : 0); }
void DefenceOfShield(Handler h) { h.ReplaceProperty(ShieldDPP, h.Total()); }

void EndShieldPiercing(Handler h) {
    // Goes by the unit that was changed, since the caster noted on the buff may be another one by
    // now.
    if (auto* unit = h.Buff->ChangedEntity) unit->StrengthenShieldDamage = 0;
}

void PierceShields(Handler h) {
    // Worked out before the former strength is cleared, so a formula that throws leaves that in
    // place.
    const int strength = h.Total();
    EndShieldPiercing(h); // another may have laid it before
    h.Buff->ChangedEntity = &h.Caster();
    h.Caster().StrengthenShieldDamage = static_cast<float>(strength);
}

// --- Action points ---------------------------------------------------------------------------------------------------

void ApNow(Handler h) { Board().AddAp(h.Total()); }

// Set and not added, so the points for each turn don't grow when the buff acts again.
void ApEachTurn(Handler h) { Board().ExtrApRecover = h.Total(); }
void EndApEachTurn(Handler) { Board().ExtrApRecover = 0; }

void ApLater(Handler h) {
    // Both parts of the row are read before the board is touched. A bad second part then throws
    // without leaving half a change.
    const int change = h.Total(), rounds = h.Number(1);
    auto& board = Board();
    board.RestAPReduce();
    board.IsAddAPReduceBuff = true;
    board.APReduce = change;
    board.RoundNum = rounds;
    PostBattleEvent(msg::MgrToUI_AddBuffIcon, h.Buff);
}

void ApEveryFewTurns(Handler h) {
    // An Influence of "5;3" sets ApValue to 5 and RoundApNum to 3.
    const int points = h.Number(0), turns = h.Number(1);
    Board().ApValue = points;
    Board().RoundApNum = turns;
}

void EndApBurst(Handler h) {
    if (auto* unit = h.Buff->ChangedEntity) unit->IsApSuper = false;
}

void ApBurst(Handler h) {
    // Between cards the bearer gets the burst. When the bearer or the caster is no card, it falls
    // to the caster, for example to a card that lays the buff on an enemy.
    Unit& unit = h.Bearer.IsCard() && h.Caster().IsCard() ? h.Bearer : h.Caster();
    EndApBurst(h); // another may have laid it before
    h.Buff->ChangedEntity = &unit;
    unit.IsApSuper = true;
    if (h.TakeNewStacks() != 0) h.AddBuffEff();
}

// --- Attributes ------------------------------------------------------------------------------------------------------

template <BattleProperty property>
void Raise(Handler h) {
    h.setProperty(property);
}

/// For an attribute that counts from or up to the number behind the formula.
template <BattleProperty property, int FightValues::* threshold>
void RaiseWithThreshold(Handler h) {
    // With "500;10" the board gets the threshold 10 and the attribute rises by 500 for each new
    // stack. A missing second part throws before the attribute changes.
    Board().*threshold = h.Number(1);
    h.setProperty(property);
}

/// For a share that counts below or above the health behind the formula.
template <std::map<int, float> Unit::* table>
void ShareByHealth(Handler h) {
    // The table is keyed by the health figure: "1500;3000" with one stack files 0.15 under 3000.
    // Buffs with different figures stand side by side, and one with the same figure overwrites the
    // entry.
    const float share = Share(h.Total());
    (h.Bearer.*table)[h.Number(1)] = share;
}

/// Raises the attack each time the buff acts. The gain is never taken back.
void AttackWhenWounded(Handler h) {
    const int gain = h.Number(0);
    // With "800;5000" a unit at 400 of 1000 health is at 0.4, which is within 0.5, and gains 800.
    // SetData is called directly and not through Change, so nothing is noted for TakeBackProperty.
    if (Share(h.Number(1)) >= h.Bearer.GetData(HP) / h.Bearer.GetData(MaxHP))
        h.Bearer.SetData(APP, static_cast<float>(gain));
}

/// With Count it is for the next attack only.
void ChangeDefence(Handler h) {
    // Without Count the change is an ordinary attribute, which TakeBackProperty can undo. With
    // Count it goes into fields of the unit, and EndDefenceChange clears those. IsTakenBack is
    // false with Count, so the two ways don't mix.
    if (!h.Row.Count) return h.setProperty(DPP);
    const float share = Share(h.Total());
    h.Bearer.TriggerId = h.Caster().EntityId;
    h.Bearer.Dpp = share;
}

void EndDefenceChange(Handler h) {
    if (!h.Row.Count) return;
    h.Bearer.TriggerId = 0;
    h.Bearer.Dpp = 0;
}

// --- Damage ----------------------------------------------------------------------------------------------------------

/// The caster gains, when it is laid on an enemy of this type.
template <int enemyType>
void MoreAgainst(Handler h) {
    const auto* enemy = h.Bearer.AsEnemy();
    // The attribute belongs to the caster, and Change notes that unit, so the gain is also taken
    // back from the caster and not from the enemy.
    if (enemy && enemy->EnemyInfo.Type == enemyType) h.setProperty(IncreaseInjury, h.Caster());
}

void MoreForEachAp(Handler h) {
    // "300;1500" becomes a share of 0.03 for each point and a limit of 0.15. Stacks make no
    // difference.
    const int each = h.Number(0), limit = h.Number(1);
    Board().ApPerValue = Share(each);
    Board().ApLimiteValue = Share(limit);
}

void MoreForEachBuff(Handler h) {
    // The limit is read first, so a row without one throws before the attribute is raised.
    Board().BuffLimitValue = Share(h.Number(1));
    h.setProperty(BuffIncreaseInjury);
}

void MoreForEachDeath(Handler h) { Board().EnemyDieAppPer = h.Total(); }

/// The bearer takes more for each harm on it that could be dispelled. They are counted when the stacks have changed.
void TakesMoreForEachDebuff(Handler h) {
    // The old count is read before TakeNewStacks overwrites it. With 500 for each, three harms and
    // a count of 0, the bearer takes 1500 more.
    const int each = h.PerStack(), counted = h.Buff->OldStackCnt;
    if (h.TakeNewStacks() == 0) return;
    const auto debuffs =
        std::ranges::count_if(h.Bearer.CurEffectiveBuff, [](const BuffPtr& buff) { return !buff->buffInfo.IsBuff; });
    h.Change(IncreaseDamage, h.Bearer, static_cast<float>(ClampedProduct(each, ClampedSum(debuffs - counted, 0))));
}

void Tear(Handler h) {
    h.Bearer.CurDebuffLimiteValue = h.Number(1);
    // Read before the stacks are counted as done, so a formula that throws leaves them open.
    // Without new stacks the change is 0.
    const int perStack = h.PerStack();
    h.Change(Tearing, h.Bearer, static_cast<float>(ClampedProduct(perStack, h.TakeNewStacks())));
}
void EndTearing(Handler h) { h.Bearer.CurDebuffLimiteValue = 0; }

/// The attribute also changes as summons die, so the buff keeps account of what it gives for each, not of the sum.
void GiveForEachSummon(Handler h, int Unit::* forEach, int amount) {
    // If the unit has 300 for each summon, 200 of it from this buff, and the buff now gives 500,
    // the unit ends at 300 + 500 - 200 = 600. CountSummons must follow, since the attribute
    // depends on this figure.
    const int before = Cut(std::exchange(h.Buff->AppliedChange, static_cast<float>(amount)));
    h.Bearer.*forEach = ClampedSum(h.Bearer.*forEach, std::int64_t{amount} - before);
    CountSummons(h.Bearer);
}

template <int Unit::* forEach>
void ForEachSummon(Handler h) {
    GiveForEachSummon(h, forEach, h.Total());
}

template <int Unit::* forEach>
void EndForEachSummon(Handler h) {
    // An amount of 0 takes back just this buff's part. TakeBackProperty skips these buffs, because
    // they never set CurInfluenceProperty.
    if (h.IsTakenBack()) GiveForEachSummon(h, forEach, 0);
}

void PoisonWithEachAttack(Handler h) { h.Bearer.SuitPoisonBuffId = h.Number(0); }

void StrengthenAllPoison(Handler h) {
    // "2000" with two stacks makes 0.4, which Poison adds to its strength when the bearer is an
    // enemy.
    Board().SuitPoisonStrengthen = Share(h.Number(0)) * static_cast<float>(h.Buff->CurStackCnt);
}

void SetCrystal(bool shown, int odds) {
    Board().ComboAddHitPer = odds;
    // The odds are set in any case, but the view is touched only while the fight is running, since
    // a buff may also be taken back outside of it.
    if (Battle().Running()) Battle().View().ShowCrystal(shown);
}
void CallCrystal(Handler h) { SetCrystal(true, h.Total()); }
void DismissCrystal(Handler) { SetCrystal(false, 0); }

// --- States ----------------------------------------------------------------------------------------------------------

/// A state lasts until the last buff of its kind has left the unit.
bool WasTheLast(Handler h) { return OthersOfItsKind(h).empty(); }

template <bool Unit::* state>
void EndState(Handler h) {
    // With two such buffs on a unit, the first to end changes nothing and the second clears the
    // state.
    if (WasTheLast(h)) h.Bearer.*state = false;
}

void SetDizzy(Unit& unit, bool isDizzy) {
    unit.IsStun.SetValue(isDizzy);
    // A unit may have no figure, and a dead one keeps its pose. IsStun changes in both cases.
    if (auto* figure = unit.Controller(); figure && !unit.IsDead) figure->SetDizzy(isDizzy);
}
void Stun(Handler h) { SetDizzy(h.Bearer, true); }
void EndStun(Handler h) {
    if (WasTheLast(h)) SetDizzy(h.Bearer, false);
}

void ExposeWeakness(Handler h) {
    // The exchange returns the former state, so a second buff of this kind doesn't post the
    // message again.
    if (!std::exchange(h.Bearer.Expose, true)) PostOfBearer(msg::MgrToUI_ExposeWeakElemix, h);
}

void HideWeakness(Handler h) {
    if (!WasTheLast(h)) return;
    h.Bearer.Expose = false;
    PostOfBearer(msg::MgrToUI_HideWeakElemix, h);
}

void ChangeWeakness(Handler h) {
    const int element = h.PerStack();
    // Checked before the cast, so a bad row throws and the unit keeps its weakness. The value
    // names an element and is no amount, so stacks don't multiply it.
    if (!pb::AtkElement_IsValid(element)) throw std::invalid_argument(Format("{0} is no element", element));
    h.Bearer.WeakElemix = static_cast<pb::AtkElement>(element);
    PostOfBearer(msg::MgrToUI_ChangeWeakElemix, h);
}

void SuperArmor(Handler h) { h.Bearer.IsSuperArmor = true; }

void ForbidCure(Handler h) {
    h.Bearer.IsForBidSure = true;
    h.AddBuffEff();
}

void TailWind(Handler h) {
    h.Bearer.IsTailWind = true;
    h.setProperty(Ev);
}

void Rush(Handler h) {
    // A rush uses up the tail wind: without one the buff does nothing, and with one the tail wind
    // is removed before IsRush is set. MonsterAgent lets trees ask for that flag.
    if (!h.Bearer.IsTailWind) return;
    BuffManager::Instance().RecoverAssignBuff(BuffType::TailWind, h.Bearer);
    h.Bearer.IsRush = true;
}

void BoostCard(Handler h) {
    auto* card = h.Bearer.AsCard();
    if (!card) return;
    card->TriggerBoost(h.Row.EffectiveType == kWithEachHit);
    h.AddBuffEff();
}

void LengthenBuffs(Handler h) {
    if (!h.Bearer.IsCard()) return;
    h.Bearer.BuffDurationAddCount = h.Number(0);
    h.Bearer.IsAddBuffDuration = true;
}

void Immunise(Handler h) {
    // Taken out before it is added, so a buff that acts repeatedly stands in the list once, at the
    // end.
    std::erase(h.Bearer.curImmunityBuff, h.Buff);
    h.Bearer.curImmunityBuff.push_back(h.Buff);
}

// --- Dispels, double hits and summons that leave ---------------------------------------------------------------------

/// From an opponent it takes what is good; on the own side, from all of it, what is bad.
BuffList Dispellable(Handler h) {
    BuffList found;
    // Copies the pointers, so that Dispel can remove buffs while the units' own lists change.
    const auto collect = [&found](const Unit& unit, bool good) {
        for (const BuffPtr& buff : unit.CurEffectiveBuff)
            if (buff->buffInfo.IsBuff == good) found.push_back(buff);
    };
    // A buff without a caster counts as one of the player's side.
    const bool byEnemy = h.Buff->TriggerEntity && h.Buff->TriggerEntity->IsEnemy();
    // True for an enemy's buff on a card, and for a buff of the player's side on an enemy. In both
    // cases bearer and caster are opponents, and only the bearer is searched.
    if (byEnemy == h.Bearer.IsCard())
        collect(h.Bearer, true);
    else if (byEnemy)
        for (const auto* enemy : Battle().EnemyData) collect(*enemy, false);
    else
        for (const auto* card : Battle().CardData) collect(*card, false);
    return found;
}

void Dispel(Handler h) {
    constexpr int kAll = 999;
    const int count = h.PerStack();
    BuffList left = Dispellable(h);
    // Ends early when nothing is left, so a count of 5 with three buffs removes three. A count of
    // 0 or less removes none.
    for (int done = 0; !left.empty() && (count == kAll || done < count); ++done) {
        // To remove all of them the order doesn't matter, so it takes the first each time.
        // Otherwise it draws at random, and the erase below keeps a buff from being drawn twice.
        const auto pick = left.begin() + (count == kAll ? 0 : MiscUtil::RandInt(static_cast<int>(left.size())));
        BuffManager::Instance().RecoverBuff(*pick);
        left.erase(pick);
    }
}

/// Returns null when it has no skill.
const SkillDataEx* FirstSkill(const Unit& unit) {
    // Goes by the lowest row id and not by the place in the list. An empty list gives the end,
    // which becomes null.
    const auto first =
        std::ranges::min_element(unit.SkillList(), {}, [](const auto* skill) { return skill->SkillData.ID; });
    return first == unit.SkillList().end() ? nullptr : *first;
}

void AddSupportSkill(Handler h, const SkillDataEx* source, SkillResultDataEx& result) {
    if (!source) return;
    Unit& striker = source->CurEntity;
    // The strike belongs to the owner of the source skill: the caster for StrikeAgain, the bearer
    // for JoinIn.
    SkillDataEx& strike = striker.MakeSupportSkill(*source, h.Buff);
    // Only the row of the skill counts: what an enemy plays as its boost, it repeats as a plain skill.
    const int classification = strike.SkillData.Classification;
    strike.IsEndSkill = classification == 2 || (classification == 3 && strike.IsActiveSkill);
    // An extra strike of the player's side counts as one more use in the result of the battle;
    // those of enemies aren't counted here.
    if (!striker.IsEnemy()) BattleResultManager::Instance().UpdateSkillUseCount(strike, 1);
    result.SupportSkill.push_back(&strike);
}

/// With the skill that is being worked out, but never boosted.
void StrikeAgain(Handler h) {
    auto* result = SkillManager::Instance().SkillResult;
    // Outside the working out of a skill there is no result that the strike could join.
    if (!result) return;
    int id = result->Skill->SkillData.ID;
    // Ids above twice the offset belong to boosted skills, and taking the offset off leads to the
    // plain one. Enemies keep the id as it is.
    if (!h.Caster().IsEnemy() && id > 2 * kBoostedOffset) id -= kBoostedOffset;
    const SkillDataEx* source = h.Caster().FindSkill(id);
    if (!source) log::Error("当前使用技能不存在 {}", id);
    // When the skill isn't found, the caster's first skill takes its place. If there is none
    // either, AddSupportSkill returns without a strike.
    AddSupportSkill(h, source ? source : FirstSkill(h.Caster()), *result);
}

void JoinIn(Handler h) {
    if (auto* result = SkillManager::Instance().SkillResult) AddSupportSkill(h, FirstSkill(h.Bearer), *result);
}

void DismissSummon(Handler h) {
    auto* enemy = h.Bearer.AsEnemy();
    // A summon may have died before its buff ends, and must not be slain a second time.
    if (!enemy || enemy->IsDead) return;
    // Shown before Slay, while curShowHp still holds the health on display, so the figure is seen
    // to lose all of it.
    if (auto* figure = enemy->Controller()) figure->ShowHit({.damage = enemy->curShowHp}, nullptr);
    EndShield(*enemy);
    Slay(*enemy);
}

// --- All kinds -------------------------------------------------------------------------------------------------------

struct Rule {
    // Rules of one kind must stand together and keep their order: RuleOf searches one unbroken
    // run, and rows may name a sub-kind by its place in it.
    BuffType kind;
    /// Empty when the kind has none. A row may also give it by its place among those of its kind, from 0.
    std::string_view subKind;
    // Runs with each SetBuff, so it must cope with a buff that has acted before.
    void (*act)(Handler);
    /// Besides the attribute that it has changed.
    void (*end)(Handler) = nullptr;
};

using Kind = BuffType;

/// A kind that is not here raises the attribute that has its number.
// clang-format off
constexpr Rule kRules[] = {
    {Kind::ChangeHP,               "HpRecovery",           Heal},
    {Kind::ChangeHP,               "Poison",               Poison},
    {Kind::ChangeHP,               "SuckHP",               Drain},
    {Kind::ChangeHP,               "SupportCure",          SupportCure},
    {Kind::ChangeHP,               "SuckHP1",              CardsStealLife},
    {Kind::ChangeHP,               "Unite",                Unite},
    {Kind::ChangeHP,               "SuckHP2",              SummonsStealLife},
    {Kind::ChangeHP,               "Strike",               StrikeBack},
    {Kind::Brand,                  "",                     BrandOnce},

    {Kind::Shield,                 "",                     RaiseShield, LowerShield},
    {Kind::ShieldEffect,           "ShieldIncreaseInjury", MoreWhileShielded},
    {Kind::ShieldEffect,           "ShieldDPP",            DefenceOfShield},
    {Kind::ShieldEffect,           "EquipReduce",          Raise<ShildReduceInjury>},
    {Kind::StrengthenShieldDamage, "",                     PierceShields, EndShieldPiercing},

    {Kind::APRecovery,             "AddImmediately",       ApNow},
    {Kind::APRecovery,             "AddContinuity",        ApEachTurn, EndApEachTurn},
    {Kind::APRecovery,             "AddApReduce",          ApLater},
    {Kind::APRecovery,             "ADDAp",                ApEveryFewTurns},
    {Kind::APDamage,               "",                     ApBurst, EndApBurst},

    {Kind::APP,                    "App",                  Raise<APP>},
    {Kind::APP,                    "passiveApp1",          ShareByHealth<&Unit::PassiveAppPer>},
    {Kind::APP,                    "passiveApp2",          ShareByHealth<&Unit::PassiveAppPer1>},
    {Kind::APP,                    "RoundAddApp",          AttackWhenWounded},
    {Kind::DPP,                    "DPP",                  ChangeDefence, EndDefenceChange},
    {Kind::DPP,                    "passiveDpp1",          ShareByHealth<&Unit::PassiveDppPer>},
    {Kind::DPP,                    "passiveDpp2",          ShareByHealth<&Unit::PassiveDppPer1>},
    {Kind::ChangeHit,              "SkillHit",             Raise<Hit>},
    {Kind::ChangeHit,              "EffectHit",            Raise<Hit>},
    {Kind::MustHit,                "",                     Raise<MustHit>},
    {Kind::Ev,                     "",                     Raise<Ev>},
    {Kind::IncreaseFireDamage,     "",                     Raise<IncreaseFireDamage>},
    {Kind::IncreaseWindDamage,     "",                     Raise<IncreaseWindDamage>},
    {Kind::IncreaseWaterDamage,    "",                     Raise<IncreaseWaterDamage>},
    {Kind::IncreaseEarthDamage,    "",                     Raise<IncreaseEarthDamage>},

    {Kind::IncreaseInjury,         "Common",               MoreAgainst<1>},
    {Kind::IncreaseInjury,         "Elite",                MoreAgainst<2>},
    {Kind::IncreaseInjury,         "Boss",                 MoreAgainst<3>},
    {Kind::IncreaseInjury,         "TargetIncreaseInjury", Raise<IncreaseInjury>},
    {Kind::IncreaseInjury,         "ComBoIncreaseInjury",
        RaiseWithThreshold<ComBoIncreaseInjury, &FightValues::ComboNumToIncreaseInjury>},
    {Kind::IncreaseInjury,         "ApCostIncreaseInjury",
        RaiseWithThreshold<ApCostIncreaseInjury, &FightValues::ApCostNumToIncreaseInjury>},
    {Kind::IncreaseInjury,         "ApIncreaseInjury",     MoreForEachAp},
    {Kind::IncreaseInjury,         "BuffIncreaseInjury",   MoreForEachBuff},
    {Kind::IncreaseInjury,         "DeathIncreaseInjury",  MoreForEachDeath},
    {Kind::IncreaseDamage,         "DeBuffDamage",         TakesMoreForEachDebuff},
    {Kind::IncreaseDamage,         "ExecuteDamage",        Raise<IncreaseDamageExecute>},
    {Kind::IncreaseDamage,         "Execute",              Raise<IncreaseDamageExecute>},
    {Kind::IncreaseDamageExecute,  "DeBuffDamage",         TakesMoreForEachDebuff},
    {Kind::IncreaseDamageExecute,  "ExecuteDamage",        Raise<IncreaseDamageExecute>},
    {Kind::IncreaseDamageExecute,  "Execute",              Raise<IncreaseDamageExecute>},
    {Kind::BuffReduceInjury,       "ComReduce",            Raise<ReduceInjury>},
    {Kind::BuffReduceInjury,       "ComboReduce",
        RaiseWithThreshold<ComBoReduceInjury, &FightValues::ComboNumToReduce>},
    {Kind::Tearing,                "",                     Tear, EndTearing},
    {Kind::SummonIncreaseInjury,   "",
        ForEachSummon<&Unit::SummonIncreaseInjury>, EndForEachSummon<&Unit::SummonIncreaseInjury>},
    {Kind::SummonReduceInjury,     "",
        ForEachSummon<&Unit::SummonReduceInjury>, EndForEachSummon<&Unit::SummonReduceInjury>},
    {Kind::StrengthenPosion,       "",                     Raise<PosionDamagePer>},
    {Kind::SuitSpoison,            "SuitPoison",           PoisonWithEachAttack},
    {Kind::SuitSpoison,            "PoisonStrengthen",     StrengthenAllPoison},
    {Kind::Crystal,                "",                     CallCrystal, DismissCrystal},

    {Kind::Stun,                   "",                     Stun, EndStun},
    {Kind::Expose,                 "",                     ExposeWeakness, HideWeakness},
    {Kind::WeakElemix,             "",                     ChangeWeakness},
    {Kind::SuperArmor,             "",                     SuperArmor, EndState<&Unit::IsSuperArmor>},
    {Kind::ForbidCure,             "",                     ForbidCure, EndState<&Unit::IsForBidSure>},
    {Kind::TailWind,               "",                     TailWind, EndState<&Unit::IsTailWind>},
    {Kind::Rush,                   "",                     Rush, EndState<&Unit::IsRush>},
    {Kind::Boost,                  "",                     BoostCard},
    {Kind::BuffAddDuration,        "",                     LengthenBuffs},
    {Kind::ImmunityBuff,           "",                     Immunise},

    {Kind::None,                   "",                     Dispel},
    {Kind::Double,                 "SelfDouble",           StrikeAgain},
    {Kind::Double,                 "RandomDouble",         JoinIn},
    {Kind::SummonExit,             "",                     DoNothing, DismissSummon},
    {Kind::AP,                     "",                     DoNothing},
    {Kind::IncreaseCooldownTime,   "",                     DoNothing},
    {Kind::Break,                  "",                     DoNothing},
};
// clang-format on

void RaiseOwnAttribute(Handler h) { h.setProperty(static_cast<BattleProperty>(h.Buff->mCurBuff)); }

/// Returns null for a sub-kind that its kind doesn't know.
const Rule* RuleOf(const BuffDataEx& buff) {
    // Static, because pointers to them are returned.
    static constexpr Rule kAttribute{{}, "", RaiseOwnAttribute}, kIdle{{}, "", DoNothing};
    const auto ofItsKind = [&buff](const Rule& rule) { return rule.kind == buff.mCurBuff; };
    const Rule* first = std::ranges::find_if(kRules, ofItsKind);
    if (first == std::end(kRules)) return &kAttribute;
    // A kind without sub-kinds ignores whatever the row says about one.
    if (first->subKind.empty()) return first;

    const std::span rules(first, std::find_if_not(first, std::end(kRules), ofItsKind));
    const std::string_view subKind = buff.buffInfo.buffdescType;
    // Names go before places. For DPP, "passiveDpp1" and "1" lead to the same rule.
    if (const auto named = std::ranges::find(rules, subKind, &Rule::subKind); named != rules.end()) return &*named;
    const auto place = ParseNumber<size_t>(subKind);
    if (!place) return nullptr;
    // A place beyond the run, such as "7" for DPP with its three rules, does nothing. Text that is
    // neither a name nor a number gives null instead, and SetBuff throws for it.
    return *place < rules.size() ? &rules[*place] : &kIdle;
}

/// These two have no sub-kind that could stand in for one that was left out.
bool LacksSubKind(const BuffDataEx& buff) {
    // For these two a "0" would otherwise be read as a place and choose the first rule, which is
    // Heal or StrikeAgain.
    return (buff.mCurBuff == Kind::ChangeHP || buff.mCurBuff == Kind::Double) && buff.buffInfo.buffdescType == "0";
}

} // namespace

void SetBuff(const BuffPtr& buff) {
    // Must come before RuleOf, which would find a rule for the "0". This case is logged and ends
    // quietly, while an unknown sub-kind throws.
    if (LacksSubKind(*buff)) return log::Error("buff data error");
    const Rule* rule = RuleOf(*buff);
    if (!rule) throw std::invalid_argument(Format("its kind has no sub-kind \"{0}\"", buff->buffInfo.buffdescType));
    rule->act(BuffHandler(buff));
}

void TakeBack(const BuffPtr& buff) {
    const BuffHandler handler(buff);
    // The attribute is undone before the rule's end runs, so an end only has to deal with what
    // Change didn't note.
    handler.TakeBackProperty();
    // An unknown sub-kind is passed over here, since SetBuff throws for it before any rule has
    // acted.
    if (const Rule* rule = RuleOf(*buff); rule && rule->end) rule->end(handler);
}

} // namespace game::BuffKinds
