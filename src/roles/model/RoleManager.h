#pragma once
#include "framework/base/DataModel.h"
#include "roles/model/Role.h"

namespace ProtoNetWorkMessage {
class S2CNotifyEquipStrengthenLvExpChange;
}

namespace game {

/// The payload of RoleLikingLevelUpResult.
struct RoleLikingUpgrade {
    RolePtr role;
    int oldLv = 0;
};

/// The roles that the player has, and the quests that lead to the others. Requests are sent by FightRoleDispatcher.
///
/// It posts RoleLikingChangeUI with a LikingChangeData and RoleLikingLevelUpResult; and without a payload RoleAddUI,
/// RolePowerChangeUI, ROLE_LIKING_TASK_LIST_CHANGE, ROLE_QUEST_INFO_CHANGE and RefreshEquipLevelExp.
class RoleManager final : public DataModel<RoleManager> {
public:
    /// The highest RoleId first.
    const std::vector<RolePtr>& AllRoles() const { return roles_; }
    // All look-ups return null for what the player does not have.
    /// The first of them.
    RolePtr GetRole() const;
    RolePtr GetRole(std::int64_t uid) const;
    /// An int is the id in the table: use GetRoleByDefId.
    RolePtr GetRole(int roleId) const = delete;
    RolePtr GetRoleByDefId(int roleId) const;
    // These three are valid until the next message of the server.
    const RoleLikingTask* GetTask(std::int64_t roleUid, int taskId) const;
    const RoleQuestList* GetRoleQuestList(int roleId) const;
    const RoleQuest* GetRoleQuest(int roleId, int taskId) const;

    /// The level that the role reaches with so many more points.
    static int CanLikingLevelUp(const Role& role, int liking);
    /// The power of a role at level 1 without equipment, for one that the player does not have.
    static int GetInitPower(int roleId);

    // --- Red points. A roleId is the id in the table ---
    /// The liking tasks of any role, or of that one, can be concluded.
    bool HasRoleLikingTaskComplete() const;
    bool HasRoleLikingTaskComplete(int roleId) const;
    /// One of its quests waits to be confirmed.
    bool HasRoleQuestCompleteByTask(int roleId) const;
    /// Whether a quest is complete or the list can be unlocked or concluded, for one role and for any role.
    bool HasRoleQuestCompleteByRoleId(int roleId) const;
    bool HasRoleQuestComplete() const;
    /// The bag holds a piece for an empty slot of some role, or a better one than it wears.
    bool HasCanReplaceOrWearEquip() const;

    // --- What the server tells. An entry that names something unknown is skipped ---
    void S2CNotifyRoleInit_init(const pb::S2CNotifyRoleInit& init);
    void S2CNotifyAddRole_add(const pb::S2CNotifyAddRole& added);
    void S2CNotifyRoleLikingChange_add(const pb::S2CNotifyRoleLikingChange& change);
    void RecevRoleLevelUpResult(const pb::ResRoleLikingLvUp& answer);
    void S2CNotifyRolePowerChange_change(const pb::S2CNotifyRolePowerChange& change);
    void S2CNotifyRoleLikingTaskList_change(const pb::S2CNotifyRoleLikingTaskList& change);
    void S2CNotifyRoleLikingTaskListChange_change(const pb::S2CNotifyRoleLikingTaskListChange& change);
    void S2CNotifyRoleLikingTaskStatusChange_change(const pb::S2CNotifyRoleLikingTaskStatusChange& change);
    void S2CNotifyRoleLikingTaskProgressChange_change(const pb::S2CNotifyRoleLikingTaskProgressChange& change);
    void S2CNotifyAddRoleQuests_handler(const pb::S2CNotifyAddRoleQuests& added);
    void S2CNotifyRoleQuestStatus_handler(const pb::S2CNotifyRoleQuestStatus& change);
    void S2CNotifyRoleQuestProgress_handler(const pb::S2CNotifyRoleQuestProgress& change);
    void S2CNotifyRoleQuestListStatus_handler(const pb::S2CNotifyRoleQuestListStatus& change);
    void S2CNotifyEquipStrengthenLvExpChange_change(const pb::S2CNotifyEquipStrengthenLvExpChange& change);
    /// The server has confirmed that the role puts the piece on, in the place of what it wore there, or takes it off.
    static void BindEquip(Role& role, Equip& equip);
    static void UnBindEquip(Role& role, Equip& equip);

private:
    void AddRole(const pb::MsgRoleInfo& info);
    void AddQuestList(const pb::MsgRoleQuestList& list);
    // These look up what the server has named, and log what is unknown.
    RolePtr Named(std::int64_t uid) const;
    RoleLikingTask* NamedTask(std::int64_t roleUid, int taskId);
    RoleQuestList* NamedQuestList(int roleId);
    RoleQuest* NamedQuest(int roleId, int taskId);

    std::vector<RolePtr> roles_;
    OrderedMap<int, RoleQuestList> roleQuests_;
};

} // namespace game
