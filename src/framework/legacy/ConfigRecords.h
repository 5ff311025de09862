/*
 * Plain records for configuration data that name their own fields to a visitor. Members calls the
 * visitor with the name and a reference for every field, so one template can fill or list any of
 * these records. Numbers and flags start at zero or false, strings and lists empty, and a field
 * that the visitor leaves alone keeps that value. Names are strings beside the fields, so renaming
 * a field doesn't rename its string. Links between records are bare numbers or texts that nothing
 * here checks.
 */
#pragma once
#include <string>
#include <vector>

#include "framework/Namespace.h"

/// The records of the configuration files that DataLoaderJson reads. The game itself takes its data from the tables.
namespace game::Tarnex {
namespace Config {

// The values count from zero, so RESOURCE_ITEM is 3, and a new one put in the middle shifts all
// those after it.
enum class ResourceType { RESOURCE_ALL, RESOURCE_SPECIAL, RESOURCE_CARD, RESOURCE_ITEM };
// SPECIAL_ID_ALL is 0 and SPECIAL_DIAMOND is 4. The field SelfType in SelfTypeConfigbase is a text
// and not this enum.
enum class SelfType { SPECIAL_ID_ALL, SPECIAL_EXP, SPECIAL_POWER, SPECIAL_GOLD, SPECIAL_DIAMOND };

/// One reward or cost.
struct Resource {
    // The braces make this RESOURCE_ALL, the value zero. The struct has no Members, so a visitor
    // made for the other records can't walk through it.
    ResourceType Type{};
    int Id{}, Num{};
};

// The list is returned by value, so the caller owns it and may change it without touching the
// source.
class IConsumer {
public:
    // Virtual, so that an implementation can be deleted through a pointer to the interface.
    virtual ~IConsumer() = default;
    virtual std::vector<Resource> consumes() const = 0;
};

// Kept apart from IConsumer, so a class can implement either one or both; the method names don't
// collide.
class IReward {
public:
    virtual ~IReward() = default;
    virtual std::vector<Resource> rewards() const = 0;
};

// EffectConfigbase has a text field AposType as well, so the two can be compared without
// conversion.
struct AposTypeConfigbase {
    std::string AposType, Desc;
    void Members(auto&& member) { member("AposType", AposType), member("Desc", Desc); }
};

struct AtkElementConfigbase {
    int ID{}, Img{}, BattleStreImg{}, BattleWeekImg{};
    // AtkElemix is spelled the same way in EnemyConfigbase and RoleTmplConfigbase. A change of the
    // string in one record doesn't reach the others.
    std::string AtkElemix, Desc;
    void Members(auto&& member) {
        // The calls don't follow the order of the fields, which are grouped by type. A visitor
        // that works by position, as for columns, has to go by the calls.
        member("ID", ID), member("AtkElemix", AtkElemix), member("Desc", Desc), member("Img", Img);
        member("BattleStreImg", BattleStreImg), member("BattleWeekImg", BattleWeekImg);
    }
};

// Names are no guide to types here: DisplayType is a flag while BuffType and EffectiveType are
// numbers, and Influence is a text although TalentConfigbase has a float of that name.
struct BuffConfigbase {
    int ID{}, BuffType{}, TriggerRate{}, Stack{}, Duration{}, Count{}, EffectiveType{}, StackNumber{};
    std::string Name, Desc, Attribute, Influence, Target;
    bool BuffTarget{}, Recover{}, IsBuff{}, DisplayType{};
    std::vector<std::string> Condition;
    // Plain numbers and not nested records, so whoever needs the records behind them has to look
    // them up.
    std::vector<int> Buff;
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("Desc", Desc), member("BuffType", BuffType);
        member("BuffTarget", BuffTarget), member("Attribute", Attribute), member("Influence", Influence);
        member("Condition", Condition), member("TriggerRate", TriggerRate), member("Stack", Stack);
        member("Duration", Duration), member("Recover", Recover), member("Count", Count), member("Target", Target);
        member("Buff", Buff), member("EffectiveType", EffectiveType), member("StackNumber", StackNumber);
        member("IsBuff", IsBuff), member("DisplayType", DisplayType);
    }
};

// The number has its long name here, while BuffConfigbase calls its own int EffectiveType.
struct BuffEffectiveTypeConfigbase {
    int BuffEffectiveType{};
    std::string Desc;
    void Members(auto&& member) { member("BuffEffectiveType", BuffEffectiveType), member("Desc", Desc); }
};

// Holds a text, whereas BuffTarget in BuffConfigbase is a flag; the text field there is Target.
struct BuffTargetTypeConfigbase {
    std::string BuffTargetType, Desc;
    void Members(auto&& member) { member("BuffTargetType", BuffTargetType), member("Desc", Desc); }
};

struct BuffTypeConfigbase {
    int BuffType{};
    std::string Desc;
    void Members(auto&& member) { member("BuffType", BuffType), member("Desc", Desc); }
};

// Value is a text whatever the Key. A caller who wants the number 12 gets its two characters and
// has to convert them.
struct DiscreteConfigbase {
    std::string Key, Value;
    void Members(auto&& member) { member("Key", Key), member("Value", Value); }
};

// Mind the order of the words: DmgFixType here, but FixDmgType in SkillConfigbase. Each string
// belongs to its own record.
struct DmgFixTypeConfigbase {
    std::string DmgFixType, Desc;
    void Members(auto&& member) { member("DmgFixType", DmgFixType), member("Desc", Desc); }
};

struct DmgTypeConfigbase {
    std::string DmgType, Desc;
    void Members(auto&& member) { member("DmgType", DmgType), member("Desc", Desc); }
};

// TaskType is an int, so it can be compared with DormitoryTaskTypeConfigbase, but not with the
// text in TaskTypeConfigbase.
struct DormitoryTaskConfigbase {
    int TaskId{}, TaskType{}, LimitTime{}, FailTime{};
    // Reward stays one text; the record doesn't split it into Resource values.
    std::string Name, Desc, Reward;
    // The two lists are filled independently, so compare both sizes before using one index for the
    // two.
    std::vector<std::string> ConditionType, ActiveCondition;
    std::vector<int> TargetIds;
    bool OverReward{};
    void Members(auto&& member) {
        member("TaskId", TaskId), member("TaskType", TaskType), member("Name", Name), member("Desc", Desc);
        member("ConditionType", ConditionType), member("ActiveCondition", ActiveCondition);
        member("TargetIds", TargetIds), member("Reward", Reward), member("OverReward", OverReward);
        member("LimitTime", LimitTime), member("FailTime", FailTime);
    }
};

// ConditionType is a single text here but a list in DormitoryTaskConfigbase. A visitor shared by
// both records has to accept either type under the same name.
struct DormitoryTaskTargetConfigbase {
    int TargetId{}, Progress{};
    std::string Name, Desc, Reward, ConditionType, CompleteCondition;
    void Members(auto&& member) {
        member("TargetId", TargetId), member("Name", Name), member("Desc", Desc), member("Progress", Progress);
        member("Reward", Reward), member("ConditionType", ConditionType);
        member("CompleteCondition", CompleteCondition);
    }
};

struct DormitoryTaskTypeConfigbase {
    int DormitoryTaskType{};
    std::string Name;
    void Members(auto&& member) { member("DormitoryTaskType", DormitoryTaskType), member("Name", Name); }
};

// The digits 1 and 2 mark two groups with the same four fields. The two Speaking flags are
// independent, so both, one or neither can be set.
struct DramaConfigbase {
    int ID{};
    std::string Background, Name1, ModelID1, Expression1, Name2, ModelID2, Expression2, Text, Voice;
    bool Speaking1{}, Speaking2{};
    void Members(auto&& member) {
        member("ID", ID), member("Background", Background), member("Name1", Name1), member("ModelID1", ModelID1);
        member("Expression1", Expression1), member("Speaking1", Speaking1), member("Name2", Name2);
        member("ModelID2", ModelID2), member("Expression2", Expression2), member("Speaking2", Speaking2);
        member("Text", Text), member("Voice", Voice);
    }
};

// DramaID is a list in spite of its singular name, and may be empty.
struct DramaStageConfigbase {
    int ID{};
    std::vector<int> DramaID;
    void Members(auto&& member) { member("ID", ID), member("DramaID", DramaID); }
};

// Inside this record the text Resource hides the struct of that name, which would have to be
// written as Config::Resource here.
struct EffectConfigbase {
    int ID{}, EffectType{}, Pos{}, Layer{};
    std::string Name, Desc, AposType, Apos, Target, Animation, Resource;
    // Missing data leaves Scale at 0, not at 1, and Duration at 0 as well.
    float Scale{}, Duration{};
    bool Loop{};
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("Desc", Desc), member("AposType", AposType);
        member("Apos", Apos), member("EffectType", EffectType), member("Target", Target), member("Pos", Pos);
        member("Scale", Scale), member("Duration", Duration), member("Layer", Layer), member("Animation", Animation);
        member("Loop", Loop), member("Resource", Resource);
    }
};

struct EffectTypeConfigbase {
    int EffectType{};
    std::string Name;
    void Members(auto&& member) { member("EffectType", EffectType), member("Name", Name); }
};

// Type and Rank are numbers while Race, Job and EnterType are texts, just as in the small records
// that describe them, such as RankConfigbase and RaceConfigbase.
struct EnemyConfigbase {
    int TmplID{}, PortraitID{}, Type{}, Rank{}, Lv{}, MaxHP{}, HPBars{}, AP{}, DP{}, Hit{}, Ev{}, AvoidInjury{};
    std::string ModelID, Name, Desc, Race, Job, EnterType, AtkElemix, WeakElemix;
    // NerfResist is a float here but an int in RoleTmplConfigbase, so a value of 0.5 can be kept
    // only in this record.
    float CP{}, NerfResist{};
    std::vector<int> Skill;
    void Members(auto&& member) {
        member("TmplID", TmplID), member("ModelID", ModelID), member("PortraitID", PortraitID), member("Name", Name);
        member("Desc", Desc), member("Type", Type), member("Rank", Rank), member("Race", Race), member("Job", Job);
        member("EnterType", EnterType), member("Lv", Lv), member("MaxHP", MaxHP), member("HPBars", HPBars);
        member("AP", AP), member("DP", DP), member("CP", CP), member("Hit", Hit), member("Ev", Ev);
        member("AtkElemix", AtkElemix), member("WeakElemix", WeakElemix), member("NerfResist", NerfResist);
        member("AvoidInjury", AvoidInjury), member("Skill", Skill);
    }
};

// Nothing here keeps Positions and EnemyIds equally long. With three positions and two enemies,
// index 2 exists only in the first list.
struct EnemyTeamConfigbase {
    int ID{};
    std::vector<int> Positions, EnemyIds;
    std::string Desc;
    void Members(auto&& member) {
        member("ID", ID), member("Positions", Positions), member("EnemyIds", EnemyIds), member("Desc", Desc);
    }
};

struct EnemyTypeConfigbase {
    int EnemyType{};
    std::string Desc;
    void Members(auto&& member) { member("EnemyType", EnemyType), member("Desc", Desc); }
};

struct EnterTypeConfigbase {
    std::string EnterType, Desc;
    void Members(auto&& member) { member("EnterType", EnterType), member("Desc", Desc); }
};

struct FormationConfigbase {
    int FormationId{}, Number{};
    std::string Name;
    void Members(auto&& member) { member("FormationId", FormationId), member("Name", Name), member("Number", Number); }
};

// Fields such as Img in JobConfigbase are ints, so they can't hold the Url itself.
struct ImageConfigbase {
    int ID{};
    std::string Name, Url;
    void Members(auto&& member) { member("ID", ID), member("Name", Name), member("Url", Url); }
};

struct ItemConfigbase {
    int ID{}, Quality{};
    std::string Name, UseEffect;
    bool Sale{};
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("UseEffect", UseEffect), member("Sale", Sale);
        member("Quality", Quality);
    }
};

// Job is a text, so comparing it with the Job of a role or an enemy depends on the exact spelling,
// upper and lower case included.
struct JobConfigbase {
    std::string Job, Desc;
    int Img{};
    void Members(auto&& member) { member("Job", Job), member("Desc", Desc), member("Img", Img); }
};

// The string is Dec here, while EffectConfigbase has Desc. A reader that looks fields up by name
// finds only the spelling given in Members.
struct MissileConfigbase {
    // Apos is a number here but a text in EffectConfigbase.
    int ID{}, Apos{};
    std::string Name, Dec, Resource;
    bool ToState{};
    float Scale{}, Duration{};
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("Dec", Dec), member("Resource", Resource);
        member("ToState", ToState), member("Apos", Apos), member("Scale", Scale), member("Duration", Duration);
    }
};

// Buff is a single text here, while BuffConfigbase and SkillConfigbase keep a list of ints under
// that name, so a value can't go from one to the other without conversion.
struct PassiveConfigbase {
    int ID{}, ImgID{};
    std::string Name, Desc, TriggerType, Buff;
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("ImgID", ImgID), member("Desc", Desc);
        member("TriggerType", TriggerType), member("Buff", Buff);
    }
};

// The visitor hears only PercentType; the name of the record itself is never passed to it.
struct PercentCalTypeConfigbase {
    std::string PercentType, Desc;
    void Members(auto&& member) { member("PercentType", PercentType), member("Desc", Desc); }
};

struct PropertyConfigbase {
    std::string Property, Name;
    void Members(auto&& member) { member("Property", Property), member("Name", Name); }
};

struct QualityConfigbase {
    int ID{};
    std::string Name;
    void Members(auto&& member) { member("ID", ID), member("Name", Name); }
};

struct RaceConfigbase {
    std::string Race, Desc;
    int Img{};
    void Members(auto&& member) { member("Race", Race), member("Desc", Desc), member("Img", Img); }
};

// Rank is an int, as in EnemyConfigbase and RoleTmplConfigbase, so no text has to be matched.
struct RankConfigbase {
    int Rank{};
    std::string Desc;
    void Members(auto&& member) { member("Rank", Rank), member("Desc", Desc); }
};

// Within the record the field hides the enum ResourceType. As it is a text, getting the enum from
// it takes a comparison of names and not a cast.
struct ResourceTypeConfigbase {
    std::string ResourceType, Name;
    void Members(auto&& member) { member("ResourceType", ResourceType), member("Name", Name); }
};

// Nothing here sorts the records by Level or fills gaps, so search for the Level instead of using
// it as an index. If the first record has Level 1, index 1 is already the second record.
struct RoleLevelExpTmplConfigbase {
    int Level{}, Exp{}, AtkAdd{}, HpAdd{};
    void Members(auto&& member) {
        member("Level", Level), member("Exp", Exp), member("AtkAdd", AtkAdd), member("HpAdd", HpAdd);
    }
};

// Shares many fields with EnemyConfigbase but has no common base with it, so a change to one
// doesn't reach the other.
struct RoleTmplConfigbase {
    int TmplID{}, PortraitID{}, Rank{}, GetExp{}, GetMoney{}, MaxHP{}, AP{}, DP{}, Hit{}, HitGrowth{}, Ev{}, EvGrowth{},
        Boost{}, ZXCNCombo{}, ZXCDoubleHit{}, NerfResist{}, AtkEnhance{}, BoostTime{}, ZXCNComboTime{},
        BackPortraitID{}, StrengthenImgId{};
    std::string ModelID, Name, Desc, Race, Job, EnterType, AtkElemix, WeakElemix, Lithography;
    bool EnterField{};
    // HPGrowth is a float while HitGrowth is an int, so a growth of 1.5 keeps its fraction only in
    // the first.
    float HPGrowth{}, APGrowth{}, DPGrowth{}, CP{}, CPGrowth{}, BoostAtkEnhance{}, CooldownTime{};
    std::vector<int> Skill, Passive;
    // The length isn't fixed and may be zero, so check the size before taking an element.
    std::vector<float> LithPosition;
    void Members(auto&& member) {
        // A field that is added above but not here still compiles, yet no visitor ever reaches it
        // and it keeps its default.
        member("TmplID", TmplID), member("ModelID", ModelID), member("PortraitID", PortraitID), member("Name", Name);
        member("Desc", Desc), member("Rank", Rank), member("Race", Race), member("Job", Job);
        member("EnterType", EnterType), member("EnterField", EnterField), member("GetExp", GetExp);
        member("GetMoney", GetMoney), member("MaxHP", MaxHP), member("HPGrowth", HPGrowth), member("AP", AP);
        member("APGrowth", APGrowth), member("DP", DP), member("DPGrowth", DPGrowth), member("CP", CP);
        member("CPGrowth", CPGrowth), member("Hit", Hit), member("HitGrowth", HitGrowth), member("Ev", Ev);
        member("EvGrowth", EvGrowth), member("BoostAtkEnhance", BoostAtkEnhance), member("Boost", Boost);
        member("ZXCNCombo", ZXCNCombo), member("ZXCDoubleHit", ZXCDoubleHit), member("AtkElemix", AtkElemix);
        member("WeakElemix", WeakElemix), member("NerfResist", NerfResist), member("AtkEnhance", AtkEnhance);
        member("CooldownTime", CooldownTime), member("Skill", Skill), member("BoostTime", BoostTime);
        member("ZXCNComboTime", ZXCNComboTime), member("Passive", Passive), member("BackPortraitID", BackPortraitID);
        member("StrengthenImgId", StrengthenImgId), member("Lithography", Lithography);
        member("LithPosition", LithPosition);
    }
};

// SelfType hides the enum of that name inside the record. Index is a number of its own that
// nothing here ties to the enum: SPECIAL_GOLD is 3 there, whatever Index says.
struct SelfTypeConfigbase {
    std::string SelfType, Name;
    int Index{}, Img{};
    void Members(auto&& member) {
        member("SelfType", SelfType), member("Name", Name), member("Index", Index), member("Img", Img);
    }
};

// SkillConfigbase has a text called Action, without the ending that the field has here.
struct SkillActionConfigbase {
    std::string ActionType, Desc;
    void Members(auto&& member) { member("ActionType", ActionType), member("Desc", Desc); }
};

// SkillConfigbase shortens the name to CalcuProcess; both are ints.
struct SkillCalcuProcessConfigbase {
    int SkillCalcuProcess{};
    std::string Desc;
    void Members(auto&& member) { member("SkillCalcuProcess", SkillCalcuProcess), member("Desc", Desc); }
};

struct SkillClassificationConfigbase {
    int SkillClassification{};
    std::string Desc;
    void Members(auto&& member) { member("SkillClassification", SkillClassification), member("Desc", Desc); }
};

// The count fields, TargetCount and InjuriesNum, aren't tied to the length of any list here, so
// don't use them as bounds without checking the size.
struct SkillConfigbase {
    int ID{}, AP{}, APGrowth{}, SkillUseCount{}, CD{}, FightImg{}, TargetCount{}, InjuriesNum{}, SkillBackPic{},
        Classification{}, CalcuProcess{}, MissileID{};
    // SKillPCaster has a capital K in the field and in the string alike, so a lookup that minds
    // case fails with any other spelling.
    std::string Name, Desc, SkillType, SkillRange, Condition, DmgType, FixDmgType, SKillPCaster, Action;
    // With floats here and ints in the next lists, a visitor has to handle both element types.
    std::vector<float> MultiDmg, FixDmg;
    std::vector<int> Buff, Effect;
    bool IsAoe{};
    float SkillP{};
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("Desc", Desc), member("SkillType", SkillType);
        member("SkillRange", SkillRange), member("AP", AP), member("APGrowth", APGrowth);
        member("SkillUseCount", SkillUseCount), member("CD", CD), member("FightImg", FightImg);
        member("Condition", Condition), member("TargetCount", TargetCount), member("DmgType", DmgType);
        member("InjuriesNum", InjuriesNum), member("MultiDmg", MultiDmg), member("FixDmgType", FixDmgType);
        member("FixDmg", FixDmg), member("Buff", Buff), member("IsAoe", IsAoe), member("SkillP", SkillP);
        member("SKillPCaster", SKillPCaster), member("Action", Action), member("SkillBackPic", SkillBackPic);
        member("Effect", Effect), member("Classification", Classification), member("CalcuProcess", CalcuProcess);
        member("MissileID", MissileID);
    }
};

// Effect is one text here but a list of ints in SkillConfigbase. Consume is a text too, not a list
// of Resource.
struct SkillLvConfigbase {
    int ID{}, Level{};
    std::string Consume, Desc, Effect;
    void Members(auto&& member) {
        member("ID", ID), member("Level", Level), member("Consume", Consume), member("Desc", Desc);
        member("Effect", Effect);
    }
};

struct SkillRangeConfigbase {
    std::string SkillRangeType, Desc;
    void Members(auto&& member) { member("SkillRangeType", SkillRangeType), member("Desc", Desc); }
};

struct SkillTypeConfigbase {
    std::string SkillType, Desc;
    void Members(auto&& member) { member("SkillType", SkillType), member("Desc", Desc); }
};

// RoleFormation is a single number but EnemyFormation a list, so a stage can name several on the
// enemy side, or none.
struct StageConfigbase {
    int ID{}, RoleFormation{}, InitialAP{};
    std::string Name;
    std::vector<int> EnemyFormation, Skill;
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("RoleFormation", RoleFormation);
        member("EnemyFormation", EnemyFormation), member("InitialAP", InitialAP), member("Skill", Skill);
    }
};

// PreTalent holds one number, so a talent can name no more than one there. Missing data and a
// written 0 look the same.
struct TalentConfigbase {
    int ID{}, Icon{}, TalentType{}, PreTalent{}, Pos{}, TalentGroup{};
    std::string Attribute, Desc;
    float Influence{};
    void Members(auto&& member) {
        member("ID", ID), member("Icon", Icon), member("TalentType", TalentType), member("Attribute", Attribute);
        member("Influence", Influence), member("PreTalent", PreTalent), member("Pos", Pos), member("Desc", Desc);
        member("TalentGroup", TalentGroup);
    }
};

// A text, unlike the int in DormitoryTaskTypeConfigbase, so the two kinds of task type can't be
// mixed up unnoticed.
struct TaskTypeConfigbase {
    std::string TaskType, Desc;
    void Members(auto&& member) { member("TaskType", TaskType), member("Desc", Desc); }
};

} // namespace Config

namespace Stage {

// Unlock starts as false, so data without that field gives a stage that isn't unlocked. StageID
// and FormationID are bare numbers, and what they point to has to be looked up separately.
struct StageData {
    int ID{}, StageID{}, FormationID{};
    std::string Name, Desc;
    bool Unlock{};
    void Members(auto&& member) {
        member("ID", ID), member("Name", Name), member("Desc", Desc), member("Unlock", Unlock);
        member("StageID", StageID), member("FormationID", FormationID);
    }
};

} // namespace Stage
} // namespace game::Tarnex
