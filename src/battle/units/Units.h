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
    pb::AtkElement ATKElemix = pb::NONE, WeakElemix = pb::NONE;
    bool IsBoss = false;

    bool IsEnemy() const { return CurCamp == eCamp::Enemy; }
    bool IsRole() const { return Pos == kRolePos; }
    bool IsCard() const { return CurCamp == eCamp::Player && !IsRole(); }
    // Null when it is none.
    CardDataEx* AsCard();
    EnemyDataEx* AsEnemy();
    const EnemyDataEx* AsEnemy() const;
    /// For the log.
    std::string ToString() const;

    // --- Attributes --------------------------------------------------------------------------------------------------

    /// Rates are fractions here. HP, DP and AP come with their percentages applied.
    float GetData(BattleProperty tag) const;
    /// Adds a value as tables and messages give it. HP stops at MaxHP, and has no floor.
    void SetData(BattleProperty tag, float value);
    /// Puts a value as it is in the place of the old one, but none below 0.
    void ResetData(BattleProperty tag, float value);
    /// What a value of a table or message is here.
    static float SetDataPercent(BattleProperty property, double value);

    // Of enemies. The attribute HP and CurShield change when a skill is worked out, what is shown as its hits land.
    int curShowHp = 0, MaxHp = 0;
    int CurShield = 0, UIShieldShow = 0;
    int hudun = 0; // the shield when it was whole
    bool isShield = false;

    // --- Skills ------------------------------------------------------------------------------------------------------

    /// Those that it may play, boosted variants included.
    std::vector<SkillDataEx*> SkillList;
    /// In the order of its row, null for one that it lacks. A card's boosted variants follow in the same order.
    std::vector<SkillDataEx*> SkillOrderList;
    std::vector<SkillDataEx*> PassiveSkills;
    /// By SkillDataEx::Slot. A limit of 0 is none.
    std::array<int, 2> skillUseCount{}, MaxSkillUseCount{};
    bool IscutinSkill = false; // the skill that it began last plays alone
    bool skillMiss = false;    // its last skill missed somebody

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

    // Each buff that it bears is in one of the first two lists, and in one of the second two.
    BuffList CurEffectiveBuff, curEntityBuff; // those that can be dispelled, and the others
    BuffList IsBuffList, DeBuffLis;           // the good and the bad
    BuffList curImmunityBuff;
    /// What its last skill lays before and with its hits, and after them; and what its passive skills have filed.
    BuffList _mBeforeUseSkillBuffList, _mAfterUsedSkillBuffList, _mhaloSkillBuffList;

    bool CheckContainBuff(int buff) const;
    bool CheckIsAbnormalState() const { return IsStun; }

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
    /// A share of defence that counts for the next attack on it only, and the uid of who laid it.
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

    EntityTemplateEx* Summon = nullptr; // who called it
    std::vector<EnemyDataEx*> Summons;  // those whom it called and who live
    /// For each of them, in 10000ths.
    int SummonIncreaseInjury = 0, SummonReduceInjury = 0;
    bool IsSummon() const { return Summon; }

    // --- On the stage ------------------------------------------------------------------------------------------------

    /// From when its model has arrived until its wave is cleared. The role has none.
    std::unique_ptr<UnitView> View;
    /// The same, but null once an enemy has died.
    UnitView* Controller() const { return IsDead && IsEnemy() ? nullptr : View.get(); }
    bool IsDead = false;
    /// The skill that it is playing.
    std::shared_ptr<SkillPerformance> Performing;
    /// Who last played a skill on it.
    EntityTemplateEx* LastAttacker = nullptr;

protected:
    static constexpr int kRolePos = -1;

    EntityTemplateEx(std::int64_t uid, int id, int pos, eCamp camp);

    /// The attributes that it begins with, whose HP is taken whatever its MaxHP.
    void AddInitial(BattleProperty tag, float value);
    void AddInitial(const google::protobuf::RepeatedPtrField<pb::MsgProperty>& properties);
    /// Null, with a line in the log, for a skill that the table lacks; also for one that it has already.
    SkillDataEx* MakeSkill(int skillId, int level, int cost = 0);
    void AddPassive(SkillDataEx& skill);
    void FreshSkillOrderList(const Ints& configSkills);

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
    /// One that the tutorial lends.
    CardDataEx(const CardCSVDataInfo& row, const CardConstructionCSVDataInfo& construction);

    const CardCSVDataInfo& CardInfo;
    BoostType CurBoost = BoostType::None;
    int CurBoostRato = 0; // the odds, of 10000, that it has gathered
    int turn = 0;         // since it last rolled a boost

    /// The skill of its upper or lower button, boosted when the card is and has such a variant. Null when it has none.
    SkillDataEx* GetSkill(bool up) const;

    bool IsBoost() const { return CurBoost != BoostType::None; }
    /// Rolls the boost of this turn, which comes in the third one at the latest.
    void OnBoost();
    /// One that a passive skill gives lasts into the next turn.
    void TriggerBoost(bool isPassiveSkillTrigger);
    /// Uses the boost up, and tells whether there was one.
    bool OnUseBoost();
    void OnSupportSkill();

private:
    /// With its boosted variant.
    void AddSkill(const pb::MsgFightSkill& skill);
    void Complete();
    std::string ModelId() const override;
    std::string Name() const override;
};

class EnemyDataEx final : public EntityTemplateEx {
public:
    EnemyDataEx(const EnemyCSVDataInfo& row, const pb::MsgMonsterFighter& fighterData, std::int64_t enemyUid);
    /// A summoned one, as its row describes it.
    EnemyDataEx(const EnemyCSVDataInfo& row, int index);

    const EnemyCSVDataInfo& EnemyInfo;

    /// By its attribute: its last hits may still be on their way.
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
    /// The last of its skills that is not passive, if any.
    SkillDataEx* ActiveSkill = nullptr;

private:
    std::string ModelId() const override;
    std::string Name() const override;
};

/// An empty unit that belongs to no side. No fight has one.
class PlayerDataEx final : public EntityTemplateEx {
public:
    PlayerDataEx() : EntityTemplateEx(0, 0, 0, eCamp::Unknow) {}

    /// Always null.
    static std::unique_ptr<PlayerDataEx> CreatPlayerData() { return {}; }

private:
    std::string ModelId() const override { return {}; }
    std::string Name() const override { return {}; }
};

inline CardDataEx* EntityTemplateEx::AsCard() { return IsCard() ? static_cast<CardDataEx*>(this) : nullptr; }
inline EnemyDataEx* EntityTemplateEx::AsEnemy() { return IsEnemy() ? static_cast<EnemyDataEx*>(this) : nullptr; }
inline const EnemyDataEx* EntityTemplateEx::AsEnemy() const { return const_cast<EntityTemplateEx*>(this)->AsEnemy(); }

} // namespace game
