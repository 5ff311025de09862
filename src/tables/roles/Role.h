#pragma once
#include "tables/Descriptions.h"
#include "tables/TaskParams.h"
#include "tables/core/Derived.h"

/// The roles that lead a team. They grow by liking alone, so its level is theirs.
namespace game {

/// Their ids and those of the cards never meet.
struct RoleCSVDataInfo {
    int ID{}, ModelID{};
    std::string BundleModel, Model;
    std::string BundlePortraitRes, PortraitRes, PortraitResNoBg;
    LocalText Name, Desc;
    std::string Job;
    int NerfResist{};
    Cell<Ints> LikingItems;  // the gift that it loves, likes, does not mind, dislikes and hates
    Cell<Ints> LikingAddVal; // what each of them adds
    std::string BundleLithography, Lithography;
    std::string BundleExtractLith, ExtractLith;
    std::string BundleNamePic, NamePic;
    std::string BundleBackPic, BackPic;
    int RoomID{};
    std::string BundleRoleInfoHead, RoleInfoHead; // its head in the list of roles
    bool DirectionLeft{};
    std::string CardBundle, CardImg; // as a card: in team slots, the handbook and cut-ins
    std::string CardBgBundle, CardbgImg;
    int DefaultPortaitID{};
    std::string LockHeadBundle, LockHieadImg; // its head while the player does not have it
    Cell<Strings> ConditionType;              // what unlocks it
    Cell<std::vector<Ints>> Params;           // a group for each condition
    TABLE_COLUMNS(ID, ModelID, BundleModel, Model, BundlePortraitRes, PortraitRes, PortraitResNoBg, Name, Desc, Job,
                  NerfResist, LikingItems, LikingAddVal, BundleLithography, Lithography, BundleExtractLith, ExtractLith,
                  BundleNamePic, NamePic, BundleBackPic, BackPic, RoomID, BundleRoleInfoHead, RoleInfoHead,
                  DirectionLeft, CardBundle, CardImg, CardBgBundle, CardbgImg, DefaultPortaitID, LockHeadBundle,
                  LockHieadImg, ConditionType, Params)

    const Ints& LikingItemsInts() const { return *LikingItems; }
    const Ints& LikingAddValInts() const { return *LikingAddVal; }
    const Strings& Conditions() const { return *ConditionType; }
    Strings Param() const { return Params.As<Strings>(); }
    const std::vector<Ints>& ParamInt() const { return *Params; }

    /// Tells what a gift adds beyond its own effect, and the picture that says so. Returns whether there is such a
    /// picture.
    bool GetLikingGradeInfo(int itemID, std::string& pic, int& add) const;
    /// The skills that it has at any level, by rising id.
    Ints FindSkillList() const;

    operator IAssetInfo() const;
    operator IHandBookUnitInfo() const;
    operator ResourceInfo() const;
    operator IPortrait() const { return {PortraitRes, BundlePortraitRes}; }
};
class RoleCSVData final : public CsvTable<RoleCSVData, RoleCSVDataInfo> {};

/// A skill at one of its levels: "2001,3".
struct SkillInfo {
    int SkillId{}, Level{};
    bool operator==(const SkillInfo&) const = default;
};
/// A skill without a level is logged and has its first.
void ReadCell(const CellText& cell, std::vector<SkillInfo>& skills);

/// A role at one level.
struct RoleLevelAttributeCSVDataInfo {
    int ID{}, Level{};
    int Exp{}; // all the liking that it takes to get there
    int MaxHP{}, AP{}, DP{}, Hit{}, Ev{}, Boost{}, BoostAtkEnhance{}, AtkEnhance{};
    Cell<std::vector<SkillInfo>> Skill;
    TABLE_COLUMNS(ID, Level, Exp, MaxHP, AP, DP, Hit, Ev, Boost, BoostAtkEnhance, AtkEnhance, Skill)

    std::string RowKey() const { return CompositeKey(ID, Level); }
    const std::vector<SkillInfo>& Skills() const { return *Skill; }
    /// The skills by their ids.
    std::map<int, SkillInfo> SkillMap() const;

    operator ILikingInfo() const { return {Exp}; }
    operator ProInfo() const;
};
class RoleLevelAttributeCSVData final : public CsvTable<RoleLevelAttributeCSVData, RoleLevelAttributeCSVDataInfo> {
public:
    GroupBy<&RoleLevelAttributeCSVDataInfo::ID> OfRole{*this};

    /// The level at which a role gets the skill, or that level of it; 0 when none does. No two roles share a skill.
    int GetSkillUnlockLevel(int skillId) const;
    int GetSkillLevelUnlock(int skillId, int skillLv) const;
};

struct RoleQuestCSVDataInfo {
    int ID{}, RoleId{};
    std::string ConditionType;
    Cell<TaskParams, ','> ConditionParams;
    LocalText Name, Desc;
    int PreId{}; // 0 for the opening quest of the role
    int Sort{};
    int JumpTo{}; // a row of Source
    TABLE_COLUMNS(ID, RoleId, ConditionType, ConditionParams, Name, Desc, PreId, Sort, JumpTo)
};
class RoleQuestCSVData final : public CsvTable<RoleQuestCSVData, RoleQuestCSVDataInfo> {};

} // namespace game
