#pragma once
#include "tables/core/Derived.h"
#include "tables/fights/BuffType.h"
#include "tables/rewards/Resource.h"

/// What units do in a fight, and what that leaves on others.
namespace game {

/// The variant of a skill that a boosted card plays has the id of the skill plus this.
inline constexpr int kBoostedOffset = 10'000'000;

/// A skill at one level.
struct SkillCSVDataInfo {
    int ID{}, Level{};
    LocalText Name, LevelDetail, HurtDesc, Desc, DetailDesc;
    std::string SkillType; // "Friend" acts on the side of the caster, all else on the other
    std::string SkillRange;
    int AP{}, APGrowth{}; // its cost in action points
    int SkillUseCount{};  // in one fight; 0 is any number
    int Priority{};       // enemies take the lowest first
    int PreCD{}, CD{};    // the turns to wait before the first use, and after each
    std::string BundleFightImg, FightImg;
    Cell<std::vector<Ints>> Condition; // all groups must hold; "1,7,8" asks for the buffs 7 and 8 on the caster
    int TargetCount{};                 // 0 is all
    std::string DmgType;
    int InjuriesNum{}; // hits
    float MultiDmg{};  // the share of the attack that all hits together deal
    std::string FixDmgType;
    Cell<Floats> FixDmg; // one for each hit
    Cell<Ints> Buff;
    bool IsAoe{};
    float SkillP{};                               // the share of the full health that it deals or heals
    std::string SKillPCaster;                     // "Self" for the health of the caster, else that of the target
    std::string Action;                           // the animation of the caster
    std::string BundleSkillBackPic, SkillBackPic; // the icon on pages
    /// Effect points: as the animation begins, behind the cut-in, at each hit, and on the ground.
    Cell<Ints> SkillEffect, CutinEffect, AtkEffect, BottomEffect;
    Cell<Ints> CameraAnim;
    int MovePos{};        // 1 comes back at once, else with a jump
    int Classification{}; // it plays alone with 2, and with 3 when it is active
    int CalcuProcess{};   // 1 deals damage, 2 heals, 3 only lays its buffs
    int Power{};
    int SkillUseType{}; // 1 active, 2 and 3 passive
    bool addCombo{};
    Cell<Ints> SummonMonsterID;
    TABLE_COLUMNS(ID, Level, Name, LevelDetail, HurtDesc, Desc, DetailDesc, SkillType, SkillRange, AP, APGrowth,
                  SkillUseCount, Priority, PreCD, CD, BundleFightImg, FightImg, Condition, TargetCount, DmgType,
                  InjuriesNum, MultiDmg, FixDmgType, FixDmg, Buff, IsAoe, SkillP, SKillPCaster, Action,
                  BundleSkillBackPic, SkillBackPic, SkillEffect, CutinEffect, AtkEffect, BottomEffect, CameraAnim,
                  MovePos, Classification, CalcuProcess, Power, SkillUseType, addCombo, SummonMonsterID)

    std::string RowKey() const { return CompositeKey(ID, Level); }
    const std::vector<Ints>& Conditions() const { return *Condition; }
    const Floats& FixDmgs() const { return *FixDmg; }
    const Ints& Buffs() const { return *Buff; }
    const Ints& SkillEffects() const { return *SkillEffect; }
    const Ints& CutinEffects() const { return *CutinEffect; }
    const Ints& AtkEffects() const { return *AtkEffect; }
    const Ints& BottomEffects() const { return *BottomEffect; }
    const Ints& CameraAnims() const { return *CameraAnim; }
    const Ints& SummonMonsters() const { return *SummonMonsterID; }
    std::string BattleFightImg() const { return FightImg + "_02"; }

    float TotalDmg() const { return MultiDmg; }
    Floats MultiDamage() const { return multiDamage(MultiDmg, InjuriesNum); }
    /// The share of each hit, of which there is at least one, to four decimals; the last one takes what is left over.
    /// A total of 0 gives a single 1, whatever the hits.
    static Floats multiDamage(float multi, int injuries);
};
class SkillCSVData final : public CsvTable<SkillCSVData, SkillCSVDataInfo> {};

/// What it costs to raise a skill from this level to the next.
struct SkillLvCSVDataInfo {
    int ID{}, Level{};
    RewardCell Consume;
    TABLE_COLUMNS(ID, Level, Consume)

    std::string RowKey() const { return CompositeKey(ID, Level); }
    const std::optional<Resource>& Consumes() const { return *Consume; }
};
class SkillLvCSVData final : public CsvTable<SkillLvCSVData, SkillLvCSVDataInfo> {
public:
    GroupBy<&SkillLvCSVDataInfo::ID> SkillLvs{*this};
};

struct BuffCSVDataInfo {
    int ID{};
    std::string Name, Desc, Desces; // the texts themselves, not keys
    int BuffType{};
    bool BuffTarget{};
    Cell<game::BuffType> Attribute; // its kind
    std::string ImmunityAttribute;  // the kinds and sub-kinds that it keeps off: "ChangeHP_Poison;Stun_0"
    std::string Influence;          // a formula, in which AP1 is of the caster and AP2 of the target
    std::string Condition;          // such formulas with ";" between them, of which one must hold
    int TriggerRate{};              // in 10000
    int Stack{};                    // that each laying adds
    int IntervalBuff{}, Interval{}; // with 1 it counts its interval in the place of its duration
    int Duration{};                 // in rounds; with 0 or 999 it has no icon
    bool Recover{};                 // it runs out; laid again, it stacks and begins anew
    bool Count{};
    std::string Target; // "self", "selfrandom", "selfall", "target", "targetrandom" or "targetall"
    std::string Buff;
    /// When it acts: 1 before the hits of its skill, 2 after them, 3 as the other side begins a round, 4 with each hit,
    /// 5 as the own side begins a round, 6 when its bearer first acts in a round.
    int EffectiveType{};
    int StackNumber{}; // at most
    bool IsBuff{};     // else it does harm
    std::string BundleBuffIcon, BuffIcon;
    bool isInfluenceCompute{}; // its change is taken back when it ends
    std::string buffdescType;  // the sub-kind, by a name that the kind knows
    bool isDeviant{};          // it can be dispelled, and super armour keeps it off
    bool IsStandEv{};          // resistance counts against its chance
    TABLE_COLUMNS(ID, Name, Desc, Desces, BuffType, BuffTarget, Attribute, ImmunityAttribute, Influence, Condition,
                  TriggerRate, Stack, IntervalBuff, Interval, Duration, Recover, Count, Target, Buff, EffectiveType,
                  StackNumber, IsBuff, BundleBuffIcon, BuffIcon, isInfluenceCompute, buffdescType, isDeviant, IsStandEv)
};
class BuffCSVData final : public CsvTable<BuffCSVData, BuffCSVDataInfo> {};

} // namespace game
