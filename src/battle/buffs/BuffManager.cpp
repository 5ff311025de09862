/*
 * Decides whether a buff lands, files it, and then has BuffKinds act or take back at the right
 * moment. A buff in force stands in bufflist and in two lists of its bearer, and its place in
 * bufflist decides whether it may still act. Passives go by stages: PassiveSkillbuffList holds
 * what skills name, PassivebuffDatalist holds it per bearer, and AddBuff makes separate live buffs
 * from those entries. StartRound adds the round passives, fires what is due and only then counts
 * down.
 */
#include "battle/buffs/BuffManager.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/buffs/BuffHandler.h"
#include "battle/buffs/BuffKinds.h"
#include "battle/buffs/ConculationToolEx.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"

namespace game {
namespace {

using MiscUtil::RANDOM_DENOMINATOR;

/// The one in the list with this id and bearer, or null.
BuffPtr Find(const BuffList& list, int buffId, const EntityTemplateEx* bearer) {
    const auto found = std::ranges::find_if(
        list, [&](const BuffPtr& buff) { return buff->BuffId == buffId && buff->_EffectEntity == bearer; });
    return found == list.end() ? nullptr : *found;
}

/// A buff that acts or ends may end any other, so every walk is over a copy.
BuffList Those(const BuffList& list, std::predicate<const BuffDataEx&> auto fits) {
    BuffList chosen;
    std::ranges::copy_if(list, std::back_inserter(chosen), [&](const BuffPtr& buff) { return fits(*buff); });
    return chosen;
}

/// Like Fenced, but spells the name of the buff only when something is wrong.
void Guarded(const BuffDataEx& buff, std::invocable auto step) {
    // An exception is logged and ends here, so a walk goes on to the next buff. What the step
    // changed before it threw stays changed.
    try {
        step();
    } catch (...) {
        log::Exception(Format("buff {0}", buff.BuffId), std::current_exception());
    }
}

// --- Whether a buff lands --------------------------------------------------------------------------------------------

bool Roll(const BuffDataEx& buff, const SkillDataEx* skill) {
    const int roll = MiscUtil::RandBetween(1, RANDOM_DENOMINATOR);
    const int rate = buff.buffInfo.TriggerRate;
    const int bonus =
        skill && skill->effectUp.size() >= 2 ? ClampedProduct(Cut(skill->effectUp[1]), RANDOM_DENOMINATOR) : 0;
    // Without IsStandEv, or with no caster or bearer, only rate and bonus count. A sum of 0 does
    // not land, since the roll starts at 1.
    if (!buff.buffInfo.IsStandEv || !buff.TriggerEntity || !buff._EffectEntity) return ClampedSum(rate, bonus) >= roll;
    // The edge is a share of the denominator: a hit of 0.5 against a resistance of 0.25 adds a
    // quarter of it to the chance, and the reverse takes a quarter off.
    const float edge = buff.TriggerEntity->GetData(BattleProperty::IncreaseNerfHit) -
                       buff._EffectEntity->GetData(BattleProperty::IncreaseNerfResist);
    return edge * RANDOM_DENOMINATOR + static_cast<float>(rate) + static_cast<float>(bonus) >= static_cast<float>(roll);
}

/// The table has logged a name that is no kind, and reads it as the first one, which would dispel.
bool HasKind(const BuffDataEx& buff) {
    const auto& kind = buff.buffInfo.Attribute;
    return buff.mCurBuff != BuffType::None || kind.IsEmpty() || Trimmed(kind.Text()) == "None";
}

bool MeetsCondition(const BuffDataEx& buff, const SkillDataEx* skill) {
    // Stays false when the check throws, so a buff with a broken condition does not land.
    bool holds = false;
    Guarded(buff, [&] {
        holds =
            ConculationToolEx::CanTakeEffect(buff.buffInfo.Condition, buff, skill ? skill->SkillResult.get() : nullptr);
    });
    return holds;
}

// Both parts of an entry must match: "A_1" stops kind A with buffdescType 1, but not kind A with
// 2. Entries of fewer than two parts are passed over.
bool IsImmune(const EntityTemplateEx& unit, const BuffCSVDataInfo& row) {
    for (const BuffPtr& immunity : unit.curImmunityBuff)
        for (const auto& entry : BuffManager::getBuffImmunityAttribute(immunity->buffInfo.ImmunityAttribute))
            if (entry.size() >= 2 && entry[0] == row.Attribute.Text() && entry[1] == row.buffdescType) return true;
    return false;
}

bool Accepts(const EntityTemplateEx& unit, const BuffDataEx& buff) {
    // An enemy is judged by its own hit points, any other unit by the total on the board.
    if (unit.IsDead || (unit.IsEnemy() ? unit.curShowHp : Board().CurTotalHP) < 1) return false;
    if (unit.IsSuperArmor && buff.buffInfo.isDeviant) return false;
    if (buff.mCurBuff == BuffType::TailWind && unit.IsRush) return false;
    // Rush lands only on a unit already in rush or tail wind.
    if (buff.mCurBuff == BuffType::Rush && !unit.IsRush && !unit.IsTailWind) return false;
    return !IsImmune(unit, buff.buffInfo);
}

// --- The lists of its bearer -----------------------------------------------------------------------------------------

int FullDuration(const BuffDataEx& buff) {
    const EntityTemplateEx& bearer = *buff._EffectEntity;
    // With Duration 2 and BuffDurationAddCount 1, a buff with an icon gets 3 rounds, while a
    // debuff keeps 2.
    const bool lengthened = bearer.IsAddBuffDuration && buff.HasIcon() && buff.buffInfo.IsBuff;
    return ClampedSum(buff.buffInfo.Duration, lengthened ? bearer.BuffDurationAddCount : 0);
}

// AddBuff files and TakeOut removes by this same choice. It needs a bearer, which AddBuff checks
// before it files anything.
std::array<BuffList*, 2> ListsOf(const BuffDataEx& buff) {
    EntityTemplateEx& bearer = *buff._EffectEntity;
    return {buff.buffInfo.isDeviant ? &bearer.CurEffectiveBuff : &bearer.curEntityBuff,
            buff.buffInfo.IsBuff ? &bearer.IsBuffList : &bearer.DeBuffLis};
}

// A buff borne already moves to the back, so that ClearBuff meets the newest first. The pointer
// must be held outside the lists, because erasing would shift or destroy an element it referred
// to.
void FileAsNewest(const BuffPtr& buff) {
    for (BuffList* list : ListsOf(*buff)) {
        std::erase(*list, buff);
        list->push_back(buff);
    }
}

void PostIcon(std::string_view name, const BuffPtr& buff) {
    if (buff->HasIcon()) PostBattleEvent(name, buff);
}

// --- Rounds and passive skills ---------------------------------------------------------------------------------------

/// The role has no rounds of its own.
bool ActsAt(const BuffDataEx& buff, int effectiveType, eCamp side) {
    const EntityTemplateEx& bearer = *buff._EffectEntity;
    return buff.buffInfo.EffectiveType == effectiveType && bearer.CurCamp == side && !bearer.IsRole();
}

/// Counts one round off, and tells whether it was the last.
bool RunsOut(const BuffPtr& buff) {
    buff->BuffDuration = ClampedSum(buff->BuffDuration, -1);
    PostBattleEvent(msg::MgrToUI_ReduceBuffCount, buff);
    // A duration of 1 drops to 0 and ends, and one that was 0 already ends at its first count.
    return buff->BuffDuration < 1;
}

bool IntervalRunsOut(const BuffPtr& buff) {
    // An interval of 2 becomes 1 and waits on; 1 becomes 0 and the caller ends the buff.
    // RecoverBuff posts the removal only for a buff that has an icon, so the others are posted
    // here.
    if (--buff->BuffInterval >= 1) {
        PostBattleEvent(msg::MgrToUI_ReduceBuffCount, buff);
        return false;
    }
    // A delayed change of action points shows an icon whatever its duration.
    if (!buff->HasIcon()) PostBattleEvent(msg::MgrToUI_RemoveBuffIcon, buff);
    return true;
}

std::vector<EntityTemplateEx*> OnField(eCamp side) {
    const auto& battle = Battle();
    if (side == eCamp::Enemy) return {battle.EnemyData.begin(), battle.EnemyData.end()};
    return battle.UnitsOf(side);
}

// The caster is not compared: when two casters give the same buff to one unit, the first entry
// stays with its skillP.
void NoteOnce(BuffList& list, const BuffCSVDataInfo& row, EntityTemplateEx* caster, EntityTemplateEx* bearer,
              float skillP) {
    if (!Find(list, row.ID, bearer)) list.push_back(std::make_shared<BuffDataEx>(row, caster, bearer, skillP));
}

// Both "self" and "target" mean the unit that has the skill. An unknown target is logged and
// yields nobody.
std::vector<EntityTemplateEx*> BearersOfPassive(const BuffDataEx& buff) {
    const std::string& target = buff.buffInfo.Target;
    if (target == "targetall") return OnField(Opponent(buff.TriggerEntity->CurCamp));
    if (target == "selfall") return OnField(buff.TriggerEntity->CurCamp);
    if (target == "self" || target == "target") return {buff.TriggerEntity};
    log::Error("配置错误buff配置的生效目标有问题 Target 被动技能不支持: {}", target);
    return {};
}

/// So many of them at random, in the order drawn; with 0 all.
std::vector<EntityTemplateEx*> Draw(std::vector<EntityTemplateEx*> units, int count) {
    if (count == 0) return units;
    std::vector<EntityTemplateEx*> drawn;
    // Asking for 3 of 2 units gives both, and a negative count gives none. A drawn unit is erased
    // so that it cannot come twice.
    while (std::ssize(drawn) < count && !units.empty()) {
        drawn.push_back(MiscUtil::RandomOf(units));
        std::erase(units, drawn.back());
    }
    return drawn;
}

BuffList HaloBuffs() { return Battle().RoleData ? Battle().RoleData->_mhaloSkillBuffList : BuffList(); }

BuffDataEx AimedAt(const BuffDataEx& buff, EntityTemplateEx* bearer) {
    return {buff.buffInfo, buff.TriggerEntity, bearer, buff.InfluenceValue};
}

} // namespace

BuffPtr BuffManager::AddBuff(const BuffDataEx& buff, const SkillDataEx* skill) {
    // The roll comes first, so a random number is used up even when a later check refuses the
    // buff.
    if (!Roll(buff, skill) || !HasKind(buff) || !MeetsCondition(buff, skill)) return nullptr;
    if (!buff._EffectEntity || !Accepts(*buff._EffectEntity, buff)) return nullptr;

    const BuffCSVDataInfo& row = buff.buffInfo;
    // The same id on the same bearer is renewed, not added twice. Its new caster's camp then
    // decides in which rounds UpDataHandler counts it down.
    if (const BuffPtr borne = GetBuff(buff)) {
        borne->TriggerEntity = buff.TriggerEntity;
        FileAsNewest(borne);
        if (!row.Recover) return borne;
        // As on the server, stacks that still wait for their round count as done, too.
        borne->OldStackCnt = borne->CurStackCnt;
        // With 2 stacks borne, Stack 2 and StackNumber 3, this gives 3 while OldStackCnt holds 2,
        // so one stack is new.
        borne->CurStackCnt = std::min(ClampedSum(borne->CurStackCnt, row.Stack), row.StackNumber);
        borne->BuffDuration = FullDuration(*borne);
        PostIcon(msg::MgrToUI_FreshBuffIcon, borne);
        return borne;
    }
    // The buff passed in may be an entry of PassivebuffDatalist that is used again, so the live
    // one is a separate object whose countdown leaves the entry alone.
    const auto landed = std::make_shared<BuffDataEx>(AimedAt(buff, buff._EffectEntity));
    landed->BuffDuration = FullDuration(*landed);
    bufflist.push_back(landed);
    FileAsNewest(landed);
    PostIcon(msg::MgrToUI_AddBuffIcon, landed);
    return landed;
}

BuffPtr BuffManager::GetBuff(const BuffDataEx& buff) const { return Find(bufflist, buff.BuffId, buff._EffectEntity); }

// A null or ended buff is not in bufflist, so nothing happens. The parameter holds its own
// pointer, which keeps the buff alive even if acting ends it.
void BuffManager::Fire(BuffPtr buff) {
    if (IsActive(buff)) Guarded(*buff, [&] { BuffKinds::SetBuff(buff); });
}

void BuffManager::AddAndFire(const BuffDataEx& buff, const SkillDataEx* skill) { Fire(AddBuff(buff, skill)); }

// "A_1;B_2" gives the entries A, 1 and B, 2. The parts are views into the argument, so that text
// must outlive the result.
std::vector<std::vector<std::string_view>> BuffManager::getBuffImmunityAttribute(std::string_view immunity) {
    std::vector<std::vector<std::string_view>> entries;
    for (const std::string_view entry : Split(immunity, ";")) entries.push_back(Split(entry, "_"));
    return entries;
}

// Out of the lists first: what is taken back may kill its bearer, who then loses all that it still has.
void BuffManager::RecoverBuff(BuffPtr buff) {
    // Fails for a buff that has already ended, so its changes are not taken back twice when one
    // ending brings about another.
    if (!TakeOut(buff)) return;
    Guarded(*buff, [&] { BuffKinds::TakeBack(buff); });
    PostIcon(msg::MgrToUI_RemoveBuffIcon, buff);
    PostBattleEvent(msg::MgrToData_RemoveBuffEff, buff->_EffectEntity);
    PostBattleEvent(msg::MgrToData_RemoveDeBuffEff, buff->_EffectEntity);
}

// Ends one buff per call, the first in bufflist. Renewal does not move a buff there, so this is
// the one that landed first.
void BuffManager::RecoverAssignBuff(BuffType bufftype, const EntityTemplateEx& entity) {
    const auto oldest = std::ranges::find_if(
        bufflist, [&](const BuffPtr& buff) { return buff->mCurBuff == bufftype && buff->_EffectEntity == &entity; });
    if (oldest != bufflist.end()) RecoverBuff(*oldest);
}

void BuffManager::ClearBuff(EntityTemplateEx& entity) {
    // The braces copy both lists, so RecoverBuff can erase from the originals during the walk.
    for (const BuffList& borne : {entity.CurEffectiveBuff, entity.curEntityBuff})
        for (const BuffPtr& buff : borne | std::views::reverse) RecoverBuff(buff);
}

// Reads the front anew each time, because ending one buff may end others.
void BuffManager::RecoverAllBuff() {
    while (!bufflist.empty()) RecoverBuff(bufflist.front());
}

// Leaves out TakeBack, so what the buff has changed stays in force.
void BuffManager::Supersede(BuffPtr buff) {
    if (TakeOut(buff)) PostIcon(msg::MgrToUI_RemoveBuffIcon, buff);
}

// --- When they act ---------------------------------------------------------------------------------------------------

void BuffManager::StartRound() {
    const bool isFirst = Board().IsFirstCircle;
    const eCamp acting = Board().CurCamp, waiting = Opponent(acting);
    // This only adds; the new passives act in the walk below, together with the buffs borne
    // before. The first circle adds none for the waiting side and counts nothing down.
    if (!isFirst) AddRoundPassives(kAtOpposingRound, waiting);
    AddRoundPassives(kAtOwnRound, acting);
    const auto isDue = [&](const BuffDataEx& buff) {
        return ActsAt(buff, kAtOwnRound, acting) || ActsAt(buff, kAtOpposingRound, waiting);
    };
    for (const BuffPtr& buff : Those(bufflist, isDue)) Fire(buff);
    if (!isFirst) UpDataHandler();
}

void BuffManager::UpDataHandler() {
    const eCamp acting = Board().CurCamp;
    const auto countsNow = [acting](const BuffDataEx& buff) {
        const BuffCSVDataInfo& row = buff.buffInfo;
        // These are counted in CheckTriggerBeforeFirstActBuffHandler and would lose a second round
        // here.
        if (row.EffectiveType == kAtFirstAction) return false;
        // The caster's side matters, not the bearer's: an enemy's debuff on a card loses a round
        // when the enemy side acts. The caster may be null, as AddBuff insists only on a bearer.
        if (row.Recover) return buff.TriggerEntity && buff.TriggerEntity->CurCamp == acting;
        return row.IntervalBuff == 1 && acting == eCamp::Enemy && buff.BuffInterval >= 1;
    };
    // IsActive is asked for each buff, since the end of an earlier one may have ended it too.
    for (const BuffPtr& buff : Those(bufflist, countsNow))
        if (IsActive(buff) && (buff->buffInfo.Recover ? RunsOut(buff) : IntervalRunsOut(buff))) RecoverBuff(buff);
}

void BuffManager::CheckEntityBeforeFirstActBuff(std::int64_t entityId) {
    const auto isDue = [entityId](const BuffDataEx& buff) {
        return buff.buffInfo.EffectiveType == kAtFirstAction && buff._EffectEntity->EntityId == entityId;
    };
    for (const BuffPtr& buff : Those(bufflist, isDue)) CheckTriggerBeforeFirstActBuffHandler(buff);
}

// One walk in the order of bufflist, so the buffs of several units may act interleaved rather than
// unit by unit.
void BuffManager::CheckEntitySetBeforeFirstActBuff(const std::set<std::int64_t>& entityIdSet) {
    const auto isDue = [&entityIdSet](const BuffDataEx& buff) {
        return buff.buffInfo.EffectiveType == kAtFirstAction && entityIdSet.contains(buff._EffectEntity->EntityId);
    };
    for (const BuffPtr& buff : Those(bufflist, isDue)) CheckTriggerBeforeFirstActBuffHandler(buff);
}

// --- Passive skills --------------------------------------------------------------------------------------------------

void BuffManager::GetCurEntityPassiveSkillBuff(EntityTemplateEx& unit) {
    // The unit stands as caster and bearer for now; ExpandPassiveSkillBuffs finds the real bearers
    // from Target. An id without a row is passed over.
    for (const auto* skill : unit.PassiveSkills())
        for (const int id : skill->SkillData.Buffs())
            if (const auto* row = BuffCSVData::Instance().getInfoByID(id))
                NoteOnce(PassiveSkillbuffList, *row, &unit, &unit, skill->SkillData.SkillP);
}

void BuffManager::AddCardHaloBuffs() {
    const BuffList halos = HaloBuffs();
    for (auto* card : OnField(eCamp::Player))
        for (const BuffPtr& halo : halos)
            if (halo->buffInfo.Target == "selfall") AddAndFire(AimedAt(*halo, card));
}

// Must run before StartRound can find passives of skills or of the battle, because it fills
// PassivebuffDatalist. It fires only those tied to hits and leaves the round ones there.
void BuffManager::AddPassiveSkillBuff() {
    AddEnemyHaloBuffs();
    ExpandPassiveSkillBuffs();
    ExpandBattleBuffs();
    const BuffList due = Those(PassivebuffDatalist, [](const BuffDataEx& buff) {
        const int when = buff.buffInfo.EffectiveType;
        return when == kBeforeHits || when == kAfterHits || when == kWithEachHit;
    });
    // An entry with Duration 1 is dropped after this try whether or not it landed; longer ones
    // stay for the next call.
    for (const BuffPtr& buff : due | std::views::reverse) {
        AddAndFire(*buff);
        if (buff->buffInfo.Duration == 1) std::erase(PassivebuffDatalist, buff);
    }
}

bool BuffManager::IsActive(const BuffPtr& buff) const { return std::ranges::find(bufflist, buff) != bufflist.end(); }

// The pointer must not be an element of these lists, for the same reason as in FileAsNewest. When
// the buff is not in bufflist, the other lists are left alone.
bool BuffManager::TakeOut(const BuffPtr& buff) {
    if (std::erase(bufflist, buff) == 0) return false;
    for (BuffList* list : ListsOf(*buff)) std::erase(*list, buff);
    std::erase(buff->_EffectEntity->curImmunityBuff, buff);
    return true;
}

// Acting comes before counting, so a buff with one round left acts once and ends. Acting may
// itself have ended it, hence the second check.
void BuffManager::CheckTriggerBeforeFirstActBuffHandler(const BuffPtr& buff) {
    Fire(buff);
    if (IsActive(buff) && RunsOut(buff)) RecoverBuff(buff);
}

void BuffManager::AddRoundPassives(int effectiveType, eCamp side) {
    const BuffList due =
        Those(PassivebuffDatalist, [&](const BuffDataEx& buff) { return ActsAt(buff, effectiveType, side); });
    // A buff with StackNumber 1 that is still borne is left to run out instead of being renewed;
    // others go through AddBuff again and may gain stacks.
    for (const BuffPtr& buff : due | std::views::reverse)
        if (buff->buffInfo.StackNumber != 1 || !GetBuff(*buff)) AddBuff(*buff);
}

void BuffManager::AddEnemyHaloBuffs() {
    for (const BuffPtr& halo : HaloBuffs()) {
        if (halo->buffInfo.Target == "targetall")
            for (auto* enemy : OnField(eCamp::Enemy)) AddAndFire(AimedAt(*halo, enemy));
        else if (halo->buffInfo.Target != "selfall") // the cards have those already
            log::Error("关环技能目前生效目标类型只实现了targetall");
    }
}

void BuffManager::ExpandPassiveSkillBuffs() {
    for (const BuffPtr& buff : PassiveSkillbuffList)
        for (auto* bearer : BearersOfPassive(*buff))
            NoteOnce(PassivebuffDatalist, buff->buffInfo, buff->TriggerEntity, bearer, buff->InfluenceValue);
}

void BuffManager::ExpandBattleBuffs() {
    for (const pb::MsgBuff& sent : Board().Sent().buffIdList) {
        const auto* row = BuffCSVData::Instance().getInfoByID(sent.buff_id());
        if (!row) continue;
        // "self" anywhere in Target, as in "selfall", picks the player's side, and all else the
        // enemies. Each unit drawn is its own caster, and a num of 0 takes the whole side.
        const eCamp side = row->Target.find("self") != std::string::npos ? eCamp::Player : eCamp::Enemy;
        for (auto* unit : Draw(OnField(side), sent.num())) NoteOnce(PassivebuffDatalist, *row, unit, unit, 0);
    }
}

} // namespace game
