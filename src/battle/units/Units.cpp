/*
 * Builds cards, enemies and the role from table rows and fighter messages, and keeps their
 * attributes, skills, turn state and boost. A constructor first adds the attributes and then the
 * skills; cards and enemies end with Complete, which reads both, so that order matters. MakeSkill
 * puts each skill into skills_, which owns it, and the other skill lists only point there. Raw
 * values are converted on their way in, and GetData applies the percentages on the way out.
 */
#include "battle/units/Units.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattlePorts.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/stage/BattleView.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/fights/Enemy.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

using enum BattleProperty;

// The number of an attribute is its index in properties_, so the unused numbers from 40 to 99 have
// places too.
size_t PlaceOf(BattleProperty tag) { return static_cast<size_t>(tag); }

// The percentages have none of their own, which ends the recursion in GetData after one step.
// MaxHP has none either.
std::optional<BattleProperty> PercentageOf(BattleProperty tag) {
    if (tag == HP) return HPP;
    if (tag == DP) return DPP;
    if (tag == AP) return APP;
    return {};
}

/// The lowest one, so that the same fight always leaves the same record.
std::int64_t UnusedUid() {
    // Enemies of all waves count, not just those of the current one, so that a later wave can't
    // bring the same uid.
    std::set<std::int64_t> taken;
    if (Battle().RoleData) taken.insert(Battle().RoleData->EntityId);
    for (const auto* card : Battle().CardData) taken.insert(card->EntityId);
    for (const auto& wave : Battle().allEnemyData)
        for (const auto* enemy : wave) taken.insert(enemy->EntityId);
    // With 1, 2 and 4 taken this gives 3. Nothing is reserved: until the new unit is in one of the
    // lists above, another call returns the same uid.
    std::int64_t uid = 1;
    while (taken.contains(uid)) ++uid;
    return uid;
}

} // namespace

// --- EntityTemplateEx ------------------------------------------------------------------------------------------------

EntityTemplateEx::EntityTemplateEx(std::int64_t uid, int id, int pos, eCamp camp)
    : EntityId(uid), ID(id), Pos(pos), CurCamp(camp) {}

// Defined here because the unique_ptr to UnitView needs the complete type to delete it, and the
// header only declares that class.
EntityTemplateEx::~EntityTemplateEx() = default;

std::string EntityTemplateEx::ToString() const {
    return Format("{0} => {1} {2}<{3} : {4}, {5}({6})>", EnumName(CurCamp), Pos, ModelId(), Name(), EnumName(state_),
                  RoundUp(GetData(HP)), curShowHp);
}

// An HP of 1000 with an HPP of 0.2 gives 1200. A number beyond the last attribute makes at()
// throw.
float EntityTemplateEx::GetData(BattleProperty tag) const {
    const double value = properties_.at(PlaceOf(tag));
    const auto percentage = PercentageOf(tag);
    return static_cast<float>(percentage ? value * (1 + GetData(*percentage)) : value);
}

// The cap compares the stored values, before HPP is applied: 900 plus 200 stops at a MaxHP of
// 1000. Lowering MaxHP does not touch HP until HP itself is changed next.
void EntityTemplateEx::SetData(BattleProperty tag, float value) {
    AddInitial(tag, value);
    if (tag == HP) properties_[PlaceOf(HP)] = std::min(properties_[PlaceOf(HP)], properties_[PlaceOf(MaxHP)]);
}

// Takes the unit used here, so a quarter is 0.25 and not 2500. HP is not capped by MaxHP on this
// way.
void EntityTemplateEx::ResetData(BattleProperty tag, float value) {
    properties_.at(PlaceOf(tag)) = std::max(value, 0.f);
}

// An AP of 2500 stays 2500, while an APP of 2500 becomes 0.25. PROPERTY_DEFAULT gives 0, so adding
// it changes nothing.
float EntityTemplateEx::SetDataPercent(BattleProperty property, double value) {
    if (property == PROPERTY_DEFAULT) return 0;
    return static_cast<float>(IsWholeNumber(property) ? value : value / 10000);
}

// Searches the playable skills only. Passive skills and support copies are not in skillList_, so
// they are not found.
SkillDataEx* EntityTemplateEx::FindSkill(int skillId) const {
    const auto found = std::ranges::find(skillList_, skillId, [](const auto* skill) { return skill->SkillData.ID; });
    return found == skillList_.end() ? nullptr : *found;
}

// The copy lives in skills_ as long as the unit does, but enters no other list. As skills_ is a
// std::list, adding to it leaves the pointers to earlier skills valid.
SkillDataEx& EntityTemplateEx::MakeSupportSkill(const SkillDataEx& source, BuffPtr doubleHit) {
    SkillDataEx& copy = skills_.emplace_back(source.SkillData, *this);
    copy.SkillType = SkillType::SUPPORT;
    copy.CurAP = 0;
    copy.effectUp = source.effectUp;
    copy.mBuff = std::move(doubleHit);
    return copy;
}

void EntityTemplateEx::FreshCD() {
    for (auto* skill : skillList_) skill->FreshCD(false);
}

void EntityTemplateEx::SetSkillState(game::SkillPlayState playState) {
    // Setting the same state again does nothing, so OVER is posted once for each time it is
    // entered.
    if (playState == state_ || (playState == SkillPlayState::END && state_ != SkillPlayState::PLAY)) return;
    state_ = playState;
    if (state_ == SkillPlayState::OVER) PostBattleEvent(msg::MgrToData_SkillOver);
}

void EntityTemplateEx::SetRealSkillState(game::SkillPlayState playState) {
    // Tests whether a state was put aside, not which one it is. While support lasts no event is
    // posted here; EndSupport does that.
    if (stateBeforeSupport_)
        stateBeforeSupport_ = playState;
    else
        SetSkillState(playState);
}

void EntityTemplateEx::EndSupport() {
    // Must come before the reset: without the state put aside, RealSkillPlayState would return the
    // one of the support skill.
    state_ = RealSkillPlayState();
    stateBeforeSupport_.reset();
    PostBattleEvent(msg::MgrToData_SkillOver);
}

// These two lists together hold every buff that the unit bears, so the good and bad lists need no
// search.
bool EntityTemplateEx::CheckContainBuff(int buff) const {
    const auto isIt = [buff](const BuffPtr& borne) { return borne->BuffId == buff; };
    return std::ranges::any_of(CurEffectiveBuff, isIt) || std::ranges::any_of(curEntityBuff, isIt);
}

// Adds to what is there, so entries with the same tag sum up. HP must not be capped here: if it
// came before MaxHP, it would be cut to 0.
void EntityTemplateEx::AddInitial(BattleProperty tag, float value) {
    properties_.at(PlaceOf(tag)) += SetDataPercent(tag, value);
}

void EntityTemplateEx::AddInitial(const google::protobuf::RepeatedPtrField<pb::MsgProperty>& properties) {
    for (const auto& property : properties)
        AddInitial(static_cast<BattleProperty>(property.property()), property.value());
}

// The caller must file the new skill in a list, as it is only stored here. For an id that is in
// skillList_ already, the first one stays, whatever the level.
SkillDataEx* EntityTemplateEx::MakeSkill(int skillId, int level, int cost) {
    const auto* row = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, level));
    return row && !FindSkill(skillId) ? &skills_.emplace_back(*row, *this, cost) : nullptr;
}

void EntityTemplateEx::AddPassive(SkillDataEx& skill) {
    skill.SkillType = SkillType::PASSIVE;
    passiveSkills_.push_back(&skill);
}

// Must run once, after the skills were added, since it appends. Ids 10 and 20 of a card give four
// entries: 10, 20 and then their boosted variants. Missing skills stay as null so that the
// positions keep their meaning.
void EntityTemplateEx::FreshSkillOrderList(const Ints& configSkills) {
    for (const int id : configSkills) skillOrderList_.push_back(FindSkill(id));
    if (IsEnemy()) return;
    for (const int id : configSkills) skillOrderList_.push_back(FindSkill(ClampedSum(id, kBoostedOffset)));
}

// --- CardDataEx ------------------------------------------------------------------------------------------------------

CardDataEx::CardDataEx(const CardCSVDataInfo& row, const pb::MsgCardFighter& fighterData, std::int64_t cardUid)
    : EntityTemplateEx(cardUid, row.TmplID, fighterData.pos(), eCamp::Player), CardInfo(row) {
    AddInitial(fighterData.property());
    for (const auto& skill : fighterData.skill()) AddSkill(skill);
    Complete();
}

CardDataEx::CardDataEx(const CardCSVDataInfo& row, const CardConstructionCSVDataInfo& construction)
    : EntityTemplateEx(construction.ID, row.TmplID, construction.Pos, eCamp::Player), CardInfo(row) {
    for (const Ints& pair : construction.Attrs()) {
        // Each pair is a number and a value: {1, 500} adds 500 to AP. The range is checked because
        // at() would throw for a number such as 132.
        if (pair.size() == 2 && pair[0] >= 0 && pair[0] < kBattlePropertyCount)
            AddInitial(static_cast<BattleProperty>(pair[0]), static_cast<float>(pair[1]));
        else
            log::Error("CardConstruction {} has an attribute that is none", construction.ID);
    }
    // One message serves for all skills; only id and level change. Its two lists of upgrades are
    // filled with zeros.
    pb::MsgFightSkill skill;
    skill.mutable_up()->mutable_normal()->Resize(2, 0);
    skill.mutable_up()->mutable_boost()->Resize(2, 0);
    for (size_t i = 0; i < row.SkillIds().size(); ++i) {
        skill.set_skill_id(row.SkillIds()[i]);
        // A skill without a level in the list gets level 1.
        skill.set_level(i < construction.SkillLvs().size() ? construction.SkillLvs()[i] : 1);
        AddSkill(skill);
    }
    Complete();
}

SkillDataEx* CardDataEx::GetSkill(bool up) const {
    // The first half of the list holds the plain skills, the second the boosted ones. With two
    // skills the lower button has place 1, and its boosted variant stands at 3.
    const size_t place = up ? 0 : 1, plainOnes = skillOrderList_.size() / 2;
    if (place >= plainOnes) return nullptr;
    SkillDataEx* boosted = skillOrderList_[plainOnes + place];
    return IsBoost() && boosted ? boosted : skillOrderList_[place];
}

void CardDataEx::OnBoost() {
    // A wish other than 0 replaces the roll: 2 boosts each card, 1 none, and another number only
    // the card with that ID. Odds and turn stay as they are.
    if (const int wish = guideBoost()) {
        boost_ = wish == 2 || (wish != 1 && wish == ID) ? BoostType::GuideTriggerBoost : BoostType::None;
        return;
    }
    // A boost from a buff ends here without a roll. One from a passive skill becomes a common
    // boost instead, which lasts this turn, and the next call rolls again.
    if (boost_ == BoostType::BuffTriggerBoost || boost_ == BoostType::BuffTriggerPassiveBoost) {
        boost_ = boost_ == BoostType::BuffTriggerBoost ? BoostType::None : BoostType::CommonTriggerBoost;
        boostOdds_ = 0;
        return;
    }
    const int roll = MiscUtil::RandomUniversalInt();
    boostOdds_ = ClampedSum(boostOdds_, RoundUp(GetData(Boost)));
    // Odds of 3000 fail against a roll of 4000 and grow by BAP for the next time. Once turn is 3,
    // the card is boosted whatever the roll.
    if (boostOdds_ < roll && turn < 3) {
        boost_ = BoostType::None;
        boostOdds_ = ClampedSum(boostOdds_, *DiscreteCSVData::Instance().BAP);
    } else {
        boost_ = BoostType::CommonTriggerBoost;
        boostOdds_ = turn = 0;
    }
}

void CardDataEx::TriggerBoost(bool isPassiveSkillTrigger) {
    boost_ = isPassiveSkillTrigger ? BoostType::BuffTriggerPassiveBoost : BoostType::BuffTriggerBoost;
    PostBattleEvent<EntityTemplateEx*>(msg::TriggerBoost, this);
}

// Reads and clears in one step, so a second call returns false until the card is boosted again.
bool CardDataEx::OnUseBoost() { return std::exchange(boost_, BoostType::None) != BoostType::None; }

void CardDataEx::OnSupportSkill() {
    for (auto* skill : skillList_) skill->SetSupportSkill();
}

void CardDataEx::AddSkill(const pb::MsgFightSkill& skill) {
    const auto add = [&](int id, const google::protobuf::RepeatedField<float>& effectUp) {
        SkillDataEx* made = MakeSkill(id, skill.level(), skill.ap());
        // Null means the skill was there already or has no row; it must not get into skillList_.
        if (!made) return made;
        made->effectUp.assign(effectUp.begin(), effectUp.end());
        return skillList_.emplace_back(made);
    };
    const SkillDataEx* plain = add(skill.skill_id(), skill.up().normal());
    if (!plain) return;
    // Uses are counted by slot and set from the plain skill alone.
    maxSkillUseCount_[plain->Slot()] = plain->SkillData.SkillUseCount;
    skillUseCount[plain->Slot()] = skill.count();
    // The result is ignored, as a boosted variant is optional: without one, GetSkill falls back to
    // the plain skill.
    add(ClampedSum(skill.skill_id(), kBoostedOffset), skill.up().boost());
}

void CardDataEx::Complete() {
    // Adds to the DP that the card was given, so CurPlayerDP must be on the blackboard before
    // cards are made.
    SetData(DP, Board().CurPlayerDP);
    ATKElemix = CardInfo.AtkElement();
    WeakElemix = CardInfo.WeakElement();
    FreshSkillOrderList(CardInfo.SkillIds());
}

std::string CardDataEx::ModelId() const {
    const auto* skin = CardInfo.Info();
    return skin ? skin->ModelID : "";
}

std::string CardDataEx::Name() const { return CardInfo.Name; }

// --- EnemyDataEx -----------------------------------------------------------------------------------------------------

EnemyDataEx::EnemyDataEx(const EnemyCSVDataInfo& row, const pb::MsgMonsterFighter& fighterData, std::int64_t enemyUid)
    : EntityTemplateEx(enemyUid, row.TmplID, fighterData.pos(), eCamp::Enemy), EnemyInfo(row) {
    AddInitial(fighterData.property());
    for (const auto& skill : fighterData.skill()) AddSkill(skill.skill_id(), skill.level());
    Complete();
}

// HP is filled from the row's MaxHP, so a summoned enemy starts with full health. All its skills
// get level 1.
EnemyDataEx::EnemyDataEx(const EnemyCSVDataInfo& row, int index)
    : EntityTemplateEx(UnusedUid(), row.TmplID, index, eCamp::Enemy), EnemyInfo(row) {
    for (const auto& [tag, value] : {std::pair{MaxHP, row.MaxHP},
                                     {HP, row.MaxHP},
                                     {AP, row.AP},
                                     {DP, row.DP},
                                     {CP, row.CP},
                                     {Hit, row.Hit},
                                     {Ev, row.Ev}})
        AddInitial(tag, static_cast<float>(value));
    AddInitial(NerfResist, row.NerfResist);
    for (const int id : row.SkillInts()) AddSkill(id, 1);
    Complete();
}

// Rounds up, so a remainder of 0.4 still counts as alive.
bool EnemyDataEx::HasHealth() const { return RoundUp(GetData(HP)) >= 1; }

void EnemyDataEx::AddSkill(int skillId, int level) {
    SkillDataEx* skill = MakeSkill(skillId, level);
    if (!skill) return;
    // Passive skills stay out of skillList_, so FreshSkillOrderList leaves null in their places.
    if (skill->SkillData.SkillUseType == 3)
        AddPassive(*skill);
    else
        skillList_.push_back(skill);
}

// Needs the attributes and skills in place: the shown health is copied from them once, rounded up
// and never below 0.
void EnemyDataEx::Complete() {
    IsBoss = EnemyInfo.Type == EnemyInfo.kBoss;
    MaxHp = std::max(RoundUp(GetData(MaxHP)), 0);
    curShowHp = std::max(RoundUp(GetData(HP)), 0);
    ATKElemix = EnemyInfo.AtkElement();
    WeakElemix = EnemyInfo.WeakElement();
    FreshSkillOrderList(EnemyInfo.SkillInts());
}

std::string EnemyDataEx::ModelId() const { return EnemyInfo.ModelID; }
std::string EnemyDataEx::Name() const { return EnemyInfo.Name; }

// --- RoleDataEx ------------------------------------------------------------------------------------------------------

RoleDataEx::RoleDataEx(const RoleCSVDataInfo& row, const pb::MsgRoleFighter& data, std::int64_t roleuid)
    : EntityTemplateEx(roleuid, row.ID, kRolePos, eCamp::Player), RoleDataInfo(row) {
    AddInitial(data.property());
    for (const auto& sent : data.skill()) {
        SkillDataEx* skill = MakeSkill(sent.skill_id(), sent.level());
        if (!skill) continue;
        // For the role, type 2 is passive as well, unlike for enemies. Of several others, the last
        // one becomes ActiveSkill, though all are in skillList_.
        if (skill->SkillData.SkillUseType == 2 || skill->SkillData.SkillUseType == 3)
            AddPassive(*skill);
        else
            ActiveSkill = skillList_.emplace_back(skill);
    }
}

std::string RoleDataEx::ModelId() const { return std::to_string(RoleDataInfo.ModelID); }
std::string RoleDataEx::Name() const { return RoleDataInfo.Name; }

} // namespace game
