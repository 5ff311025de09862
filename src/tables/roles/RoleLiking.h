#pragma once
#include "tables/Descriptions.h"
#include "tables/TaskParams.h"
#include "tables/core/Derived.h"

/// What the roles say, give and ask as they grow fond of the player.
namespace game {

struct RoleDialogueCSVDataInfo {
    int IDIndex{};
    int ID{};        // the role
    int BodyParts{}; // the occasion: 1 it was touched, 2 its page shows it
    LocalText Dialogue;
    std::string Voice;
    TABLE_COLUMNS(IDIndex, ID, BodyParts, Dialogue, Voice)
};
class RoleDialogueCSVData final : public CsvTable<RoleDialogueCSVData, RoleDialogueCSVDataInfo> {
public:
    /// Returns any of the role's lines for the occasion. A type of 0 takes any of its lines at all. Null when it has
    /// none.
    const RoleDialogueCSVDataInfo* GetRoleDialogue(int roleId, int type) const;

private:
    GroupBy<&RoleDialogueCSVDataInfo::ID> ofRole_{*this};
    GroupBy<&RoleDialogueCSVDataInfo::ID, &RoleDialogueCSVDataInfo::BodyParts> forOccasion_{*this};
};

/// The level of the last row is the highest of all roles.
struct RoleLikingLevelRewardCSVDataInfo {
    int ID{}, Level{};
    RewardCell Reward;
    int RoleId{};
    std::string Desc;
    TABLE_COLUMNS(ID, Level, Reward, RoleId, Desc)

    const std::optional<Resource>& Award() const { return *Reward; }
    operator ILikingConf() const { return {.LikingLv = Level, .LikingReward = Award(), .UnitId = RoleId}; }
};
class RoleLikingLevelRewardCSVData final
    : public CsvTable<RoleLikingLevelRewardCSVData, RoleLikingLevelRewardCSVDataInfo> {};

/// What must be done before gifts take a role past a level.
struct RoleLikingTaskCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    std::string ConditionType;
    Cell<TaskParams, ','> CompleteCondition;
    int RoleId{}, Level{};
    std::string BundleTaskPic, TaskPic;
    LocalText TaskCompleteDesc;
    int JumpTo{}; // a pb::ModelType
    TABLE_COLUMNS(ID, Name, Desc, ConditionType, CompleteCondition, RoleId, Level, BundleTaskPic, TaskPic,
                  TaskCompleteDesc, JumpTo)
};
class RoleLikingTaskCSVData final : public CsvTable<RoleLikingTaskCSVData, RoleLikingTaskCSVDataInfo> {};

/// The stages of liking, each of which begins at a multiple of ten levels.
struct RoleLikingUpgradeCSVDataInfo {
    int ID{}, RoleId{}, Level{};
    LocalText Name, Desc, Des;
    TABLE_COLUMNS(ID, RoleId, Level, Name, Desc, Des)

    operator IUnitUpgrade() const { return {Des}; }
};
class RoleLikingUpgradeCSVData final : public CsvTable<RoleLikingUpgradeCSVData, RoleLikingUpgradeCSVDataInfo> {};

} // namespace game
