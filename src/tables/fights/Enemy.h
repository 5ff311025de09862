#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

namespace game {

/// The kinds of enemies. One that the server sends brings its own attributes and skills; a summoned one takes these.
struct EnemyCSVDataInfo {
    static constexpr int kElite = 2, kBoss = 3;

    int TmplID{};
    std::string BundlePortraitRes, PortraitRes;
    std::string BundleModelID, ModelID;
    std::string BundleCutin, Cutin;
    LocalText Name, Desc;
    int Type{}; // 1 is a common one, else kElite or kBoss
    int Rank{};
    std::string Race, Job;
    std::string EnterType; // how it comes on the field
    int Lv{}, MaxHP{}, HPBars{}, AP{}, DP{}, CP{}, Hit{}, Ev{}, IncreaseInjury{}, ReduceInjury{}, AtkEnhance{};
    Cell<pb::AtkElement> AtkElemix, WeakElemix;
    float NerfResist{};
    int AvoidInjury{};
    Cell<Ints> Skill;
    Cell<Ints> BoostSkill; // those of them that play alone
    float RoleSize{};
    std::string IsChangeSkin; // the skin of its skeleton; "0" leaves that of the model
    float BattleRoleHight{};  // of the marks above the head
    bool IsFullScreen{};
    Cell<Ints> EnterEffect;
    std::string BehaviorTree; // "0" is the common one
    bool UseShadow{};
    TABLE_COLUMNS(TmplID, BundlePortraitRes, PortraitRes, BundleModelID, ModelID, BundleCutin, Cutin, Name, Desc, Type,
                  Rank, Race, Job, EnterType, Lv, MaxHP, HPBars, AP, DP, CP, Hit, Ev, IncreaseInjury, ReduceInjury,
                  AtkEnhance, AtkElemix, WeakElemix, NerfResist, AvoidInjury, Skill, BoostSkill, RoleSize, IsChangeSkin,
                  BattleRoleHight, IsFullScreen, EnterEffect, BehaviorTree, UseShadow)

    pb::AtkElement AtkElement() const { return *AtkElemix; }
    pb::AtkElement WeakElement() const { return *WeakElemix; }
    const Ints& SkillInts() const { return *Skill; }
    const Ints& BoostSkills() const { return *BoostSkill; }
    const Ints& EnterEffects() const { return *EnterEffect; }
    bool CheckBoost(int skill) const { return std::ranges::count(BoostSkills(), skill) > 0; }

    operator IAssetInfo() const;
};
class EnemyCSVData final : public CsvTable<EnemyCSVData, EnemyCSVDataInfo> {};

/// One wave.
struct EnemyTeamCSVDataInfo {
    int ID{};
    std::string Positions;
    Cell<Ints> EnemyIds;
    int DropId{};
    std::string Desc;
    TABLE_COLUMNS(ID, Positions, EnemyIds, DropId, Desc)

    const Ints& EnemyIdsInts() const { return *EnemyIds; }
};
class EnemyTeamCSVData final : public CsvTable<EnemyTeamCSVData, EnemyTeamCSVDataInfo> {};

} // namespace game
