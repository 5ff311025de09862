#pragma once
#include <array>
#include <list>
#include <map>

#include "battle/skills/SkillDataEx.h"
#include "battle/units/BattleProperty.h"
#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

class SkillPerformance;
class UnitView;
struct CardConstructionCSVDataInfo;
struct CardCSVDataInfo;
struct EnemyCSVDataInfo;
struct RoleCSVDataInfo;

/// Somebody who fights: a card, an enemy or the leader role. The health of the player's side is on the blackboard.
/// Everybody may read what is public. Above each group stands who writes it.
class EntityTemplateEx {
public:
    virtual ~EntityTemplateEx();
    EntityTemplateEx(const EntityTemplateEx&) = delete;
    EntityTemplateEx& operator=(const EntityTemplateEx&) = delete;

    // --- Who it is ---------------------------------------------------------------------------------------------------

    const std::int64_t EntityId;
    const int ID;  // of its row
    const int Pos; // -1 for the role
    const eCamp CurCamp;

    // Written by the unit itself when it is made. A buff may change the weakness.
    pb::AtkElement ATKElemix = pb::NONE, WeakElemix = pb::NONE;
    bool IsBoss = false;

    bool IsEnemy() const { return CurCamp == eCamp::Enemy; }
    bool IsRole() const { return Pos == kRolePos; }
    bool IsCard() const { return CurCamp == eCamp::Player && !IsRole(); }
    // These return null for a unit of another kind.
    CardDataEx* AsCard();
    const CardDataEx* AsCard() const;
    EnemyDataEx* AsEnemy();
    const EnemyDataEx* AsEnemy() const;
    /// Describes the unit for the log.
    std::string ToString() const;

    // --- Attributes --------------------------------------------------------------------------------------------------

    /// Returns an attribute. Rates are fractions here. HP, DP and AP come with their percentages applied.
    float GetData(BattleProperty tag) const;
    /// Adds a value as tables and messages give it. HP stops at MaxHP, and has no floor.
    void SetData(BattleProperty tag, float value);
    /// Replaces the value by this one as it is, but by 0 when that is negative.
    void ResetData(BattleProperty tag, float value);
    /// Converts a value of a table or message to the unit that is used here.
    static float SetDataPercent(BattleProperty property, double value);

    // Only enemies have these. Written by ShownHealth as hits land, and by the shield buff; CurShield also by
    // SkillManager when it works a skill out.
    int curShowHp = 0, MaxHp = 0;
    int CurShield = 0, UIShieldShow = 0;
    int hudun = 0; // the shield when it was whole
    bool isShield = false;

    // --- Skills ------------------------------------------------------------------------------------------------------

    using Skills = std::vector<SkillDataEx*>;

    /// Returns the skills that it may play, boosted variants included.
    const Skills& SkillList() const { return skillList_; }
    /// Returns its skills in the order of its row, with null for one that it lacks. The boosted variants of a card
    /// follow in the same order.
    const Skills& SkillOrderList() const { return skillOrderList_; }
    const Skills& PassiveSkills() const { return passiveSkills_; }
    /// Returns how often it may use the skill of each SkillDataEx::Slot. 0 means that there is no limit.
    const std::array<int, 2>& MaxSkillUseCount() const { return maxSkillUseCount_; }

    // Written by the skill player.
    std::array<int, 2> skillUseCount{}; // by SkillDataEx::Slot
    bool IscutinSkill = false;          // the skill that it began last plays alone
    // Written by SkillManager.
    bool skillMiss = false; // its last skill missed somebody

    SkillDataEx* FindSkill(int skillId) const;
    /// A copy of one of its skills that costs nothing, for a double hit.
    SkillDataEx& MakeSupportSkill(const SkillDataEx& source, BuffPtr doubleHit);
    void FreshCD();

    // --- Its turn ----------------------------------------------------------------------------------------------------

    game::SkillPlayState SkillPlayState() const { return state_; }
    /// END is only taken after PLAY. Becoming OVER posts MgrToData_SkillOver.
    void SetSkillState(game::SkillPlayState playState);

    /// While it plays a support skill, the state of its own turn is put aside. These two always mean that one.
    game::SkillPlayState RealSkillPlayState() const { return stateBeforeSupport_.value_or(state_); }
    void SetRealSkillState(game::SkillPlayState playState);
    bool IsSupporSkill() const { return stateBeforeSupport_.has_value(); }
    void BeginSupport() { stateBeforeSupport_ = RealSkillPlayState(); }
    /// Posts MgrToData_SkillOver, whatever the state that it comes back to.
    void EndSupport();

    // --- Buffs -------------------------------------------------------------------------------------------------------

    // Written by BuffManager. Each buff that it bears is in one of the first two lists, and in one of the second two.
    BuffList CurEffectiveBuff, curEntityBuff; // those that can be dispelled, and the others
    BuffList IsBuffList, DeBuffLis;           // the good and the bad
    BuffList curImmunityBuff;
    /// Written by SkillTargets: what its last skill lays before and with its hits, what it lays after them, and what
    /// its passive skills have filed.
    BuffList _mBeforeUseSkillBuffList, _mAfterUsedSkillBuffList, _mhaloSkillBuffList;

    bool CheckContainBuff(int buff) const;
    bool CheckIsAbnormalState() const { return IsStun; }

    // Written by the kinds of buffs (buffs/BuffKinds.cpp).
    DataWacher<bool> IsStun{false};
    bool IsSuperArmor = false; // buffs that can be dispelled don't land
    bool IsApSuper = false;    // its skills take all action points
    bool IsForBidSure = false; // it can't be healed
    bool IsTailWind = false, IsRush = false;
    bool Expose = false; // its weak element is shown
    bool IsAddBuffDuration = false;
    int BuffDurationAddCount = 0;
    int SuitPoisonBuffId = 0; // laid with each of its attacks
    int CurDebuffLimiteValue = 0;
    float StrengthenShieldDamage = 0;
    /// A share of defence that counts for the next attack on it only, and the uid of who laid it. The attack clears it.
    float Dpp = 0;
    std::int64_t TriggerId = 0;
    /// Shares of attack and of the target's defence while its health is below, or with "1" above, so many 10000ths.
    std::map<int, float> PassiveAppPer, PassiveAppPer1, PassiveDppPer, PassiveDppPer1;
    /// The share of the full health of the player's side that its death takes.
    float EnemyDiePer = 0;
    /// A boss loses this share of its full health with each other enemy that dies.
    bool IsUnite = false;
    float UnitePer = 0;

    // --- Summons -----------------------------------------------------------------------------------------------------

    // Written by SkillPerformance when it summons, and by Deaths.
    EntityTemplateEx* Summon = nullptr; // who called it
    std::vector<EnemyDataEx*> Summons;  // those whom it called and who live
    /// What it gains for each of them, in 10000ths. Written by the kinds of buffs.
    int SummonIncreaseInjury = 0, SummonReduceInjury = 0;
    bool IsSummon() const { return Summon; }

    // --- On the stage ------------------------------------------------------------------------------------------------

    /// Its figure, from when the model has arrived until its wave is cleared. The role has none. Written by
    /// BattleManager and BattleUtil::LoadCard.
    std::unique_ptr<UnitView> View;
    /// Returns its figure, or null once an enemy has died.
    UnitView* Controller() const { return IsDead && IsEnemy() ? nullptr : View.get(); }
    // Written by Deaths.
    bool IsDead = false;
    // Written by the skill player and by SkillPerformance.
    std::shared_ptr<SkillPerformance> Performing; // the skill that it is playing
    EntityTemplateEx* LastAttacker = nullptr;     // who last played a skill on it

protected:
    static constexpr int kRolePos = -1;

    EntityTemplateEx(std::int64_t uid, int id, int pos, eCamp camp);

    // These add the attributes that it begins with. HP is taken whatever the MaxHP is.
    void AddInitial(BattleProperty tag, float value);
    void AddInitial(const google::protobuf::RepeatedPtrField<pb::MsgProperty>& properties);
    /// Returns null for a skill that it has already, and for one that the table lacks, which is logged.
    SkillDataEx* MakeSkill(int skillId, int level, int cost = 0);
    void AddPassive(SkillDataEx& skill);
    void FreshSkillOrderList(const Ints& configSkills);

    Skills skillList_, skillOrderList_, passiveSkills_;
    std::array<int, 2> maxSkillUseCount_{};

private:
    virtual std::string ModelId() const = 0;
    virtual std::string Name() const = 0;

    std::array<double, kBattlePropertyCount> properties_{};
    std::list<SkillDataEx> skills_;
    game::SkillPlayState state_ = SkillPlayState::NONE;
    std::optional<game::SkillPlayState> stateBeforeSupport_;
};

class CardDataEx final : public EntityTemplateEx {
public:
    enum class BoostType { None, GuideTriggerBoost, CommonTriggerBoost, BuffTriggerBoost, BuffTriggerPassiveBoost };

    CardDataEx(const CardCSVDataInfo& row, const pb::MsgCardFighter& fighterData, std::int64_t cardUid);
    /// Makes a card that the tutorial lends.
    CardDataEx(const CardCSVDataInfo& row, const CardConstructionCSVDataInfo& construction);

    const CardCSVDataInfo& CardInfo;
    int turn = 0; // since it last rolled a boost; the phases count it

    /// Returns the skill of its upper or lower button, or null when it has none. A boosted card plays the boosted
    /// variant if there is one.
    SkillDataEx* GetSkill(bool up) const;

    /// Written only by the operations below.
    BoostType CurBoost() const { return boost_; }
    bool IsBoost() const { return boost_ != BoostType::None; }
    /// Rolls the boost of this turn, which comes in the third one at the latest.
    void OnBoost();
    /// Boosts the card. A boost that a passive skill gives lasts into the next turn.
    void TriggerBoost(bool isPassiveSkillTrigger);
    /// Uses the boost up, and returns whether there was one.
    bool OnUseBoost();
    void OnSupportSkill();

private:
    /// Adds a skill and its boosted variant.
    void AddSkill(const pb::MsgFightSkill& skill);
    void Complete();
    std::string ModelId() const override;
    std::string Name() const override;

    BoostType boost_ = BoostType::None;
    int boostOdds_ = 0; // of 10000, as gathered so far
};

class EnemyDataEx final : public EntityTemplateEx {
public:
    EnemyDataEx(const EnemyCSVDataInfo& row, const pb::MsgMonsterFighter& fighterData, std::int64_t enemyUid);
    /// Makes a summoned enemy, as its row describes it.
    EnemyDataEx(const EnemyCSVDataInfo& row, int index);

    const EnemyCSVDataInfo& EnemyInfo;

    /// Returns whether its attribute HP is above 0. What is shown may be higher, while hits are still on their way.
    bool HasHealth() const;

private:
    void AddSkill(int skillId, int level);
    void Complete();
    std::string ModelId() const override;
    std::string Name() const override;
};

class RoleDataEx final : public EntityTemplateEx {
public:
    RoleDataEx(const RoleCSVDataInfo& row, const pb::MsgRoleFighter& data, std::int64_t roleuid);

    const RoleCSVDataInfo& RoleDataInfo;
    /// The last of its skills that is not passive, or null. Written by the role itself when it is made.
    SkillDataEx* ActiveSkill = nullptr;

private:
    std::string ModelId() const override;
    std::string Name() const override;
};

/// An empty unit that belongs to no side. No fight has one.
class PlayerDataEx final : public EntityTemplateEx {
public:
    PlayerDataEx() : EntityTemplateEx(0, 0, 0, eCamp::Unknow) {}

    /// Returns null always.
    static std::unique_ptr<PlayerDataEx> CreatPlayerData() { return {}; }

private:
    std::string ModelId() const override { return {}; }
    std::string Name() const override { return {}; }
};

inline CardDataEx* EntityTemplateEx::AsCard() { return IsCard() ? static_cast<CardDataEx*>(this) : nullptr; }
inline const CardDataEx* EntityTemplateEx::AsCard() const { return const_cast<EntityTemplateEx*>(this)->AsCard(); }
inline EnemyDataEx* EntityTemplateEx::AsEnemy() { return IsEnemy() ? static_cast<EnemyDataEx*>(this) : nullptr; }
inline const EnemyDataEx* EntityTemplateEx::AsEnemy() const { return const_cast<EntityTemplateEx*>(this)->AsEnemy(); }

} // namespace game
