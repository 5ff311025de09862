/*
 * Keeps the player's roles and quest lists in step with the messages of the server, and answers
 * look-ups and red points from them. The initial message empties both stores and fills them again;
 * later ones find their entry through the Named helpers and change it in place. When a helper
 * finds nothing it logs that, and the message is dropped. Roles are found by uid in those
 * messages, but quest lists by the role's id in the table. Several handlers post an event once the
 * new state is stored, so that listeners read the new values.
 */
#include "roles/model/RoleManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Bounded.h"
#include "proto/equipment.pb.h"
#include "roles/model/BackpackManager.h"
#include "tables/fights/Skill.h"
#include "tables/items/Equip.h"
#include "tables/roles/Role.h"

namespace game {
namespace {

// Replaces the whole list, so pointers into the old one are no longer valid. When an id comes
// twice, the later entry wins and goes to the end: 3, 5, 3 leaves 5, 3.
void buildRoleLikingTask(Role& role, const pb::MsgRoleLikingTaskList& taskList) {
    role.Status = taskList.status();
    role.TasksList.clear();
    for (const auto& task : taskList.tasks()) {
        std::erase_if(role.TasksList, [&task](const auto& held) { return held.TaskId == task.task_id(); });
        role.TasksList.push_back({task.task_id(), task.progress(), task.status()});
    }
}

// The pointer leads into the role's own TasksList and lasts only until that list is rebuilt.
RoleLikingTask* TaskOf(const RolePtr& role, int taskId) {
    if (!role) return nullptr;
    const auto found = std::ranges::find(role->TasksList, taskId, &RoleLikingTask::TaskId);
    return found == role->TasksList.end() ? nullptr : &*found;
}

// A quest whose id is already in the list is overwritten; the others stay.
void AddQuests(RoleQuestList& list, const google::protobuf::RepeatedPtrField<pb::MsgRoleQuest>& quests) {
    for (const auto& quest : quests) list.Quests[quest.task_id()] = {quest.task_id(), quest.progress(), quest.status()};
}

// Starts from a new Role, so a part that the message does not name is empty, whatever was worn
// there before.
Role RoleFrom(const pb::MsgRoleInfo& info) {
    Role role;
    role.Uid = info.uid();
    role.RoleId = info.role_id();
    role.mood = info.mood();
    role.LikingLv = Bounded(info.liking_lv());
    role.Liking = Bounded(info.liking());
    role.Power = info.power();
    role.Happys = {info.happys().begin(), info.happys().end()};
    role.CreateTime = info.create_time();
    for (const auto& worn : info.part()) {
        // A number that is no part is not read at all, and must not pass for part 0.
        if (worn.has_part())
            role.Parts[worn.part()] = worn.equip_id();
        else
            log::Error("Role {} wears {} in a part that does not exist", role.Uid, worn.equip_id());
    }
    buildRoleLikingTask(role, info.task_list());
    return role;
}

/// Where the role would wear the piece; null, with a line in the log, when its row names no part.
std::int64_t* SlotFor(Role& role, const Equip& equip) {
    const auto* row = equip.Config();
    // The part is checked before it is used as an index. Writing through the returned pointer
    // changes what the role wears.
    if (row && pb::EquipPart_IsValid(row->EquipPart)) return &role.Parts[row->EquipPart];
    log::Error("EquipCSVDataInfo not exsit, id={}", equip.DefId);
    return nullptr;
}

// A slot whose uid the bag can't resolve counts as empty here, because GetEquip returns null for
// it too.
bool CanImprove(const Role& role, pb::EquipPart part) {
    const auto& bag = BackpackManager::Instance();
    const auto worn = role.GetEquip(part);
    return worn ? !bag.CheckMaxMainAttributte(worn->DefId, role.LikingLv)
                : !bag.GetEquipBuyPart(part, role.LikingLv).empty();
}

} // namespace

// AddRole keeps the list sorted, so the front is the role with the highest RoleId.
RolePtr RoleManager::GetRole() const { return roles_.empty() ? nullptr : roles_.front(); }

RolePtr RoleManager::GetRole(std::int64_t uid) const {
    const auto found = std::ranges::find(roles_, uid, &Role::Uid);
    return found == roles_.end() ? nullptr : *found;
}

RolePtr RoleManager::GetRoleByDefId(int roleId) const {
    const auto found = std::ranges::find(roles_, roleId, &Role::RoleId);
    return found == roles_.end() ? nullptr : *found;
}

const RoleLikingTask* RoleManager::GetTask(std::int64_t roleUid, int taskId) const {
    return TaskOf(GetRole(roleUid), taskId);
}

const RoleQuestList* RoleManager::GetRoleQuestList(int roleId) const { return roleQuests_.Find(roleId); }

const RoleQuest* RoleManager::GetRoleQuest(int roleId, int taskId) const {
    const auto* list = GetRoleQuestList(roleId);
    return list ? list->Quests.Find(taskId) : nullptr;
}

// Exp of a level is compared with the total over all levels, not with what was gathered since the
// last one. With Liking 80, 50 more points and next levels at 100 and 200, the total of 130 gives
// one level. The result is never below the present level.
int RoleManager::CanLikingLevelUp(const Role& role, int liking) {
    const auto& levels = RoleLevelAttributeCSVData::Instance();
    int level = role.LikingLv;
    if (level >= levels.RowCount() - 1) return level;
    while (const auto* next = levels.Lookup(CompositeKey(role.RoleId, level + 1))) {
        // The sum is made in 64 bits, so two large ints can't overflow.
        if (std::int64_t{role.Liking} + liking < next->Exp) break;
        ++level;
    }
    return level;
}

// Builds the box as Role::ProBoxCalc does, but with neither equipment nor talents, as the player
// does not have this role. Returns 0 when the tables lack the role or its level 1.
int RoleManager::GetInitPower(int roleId) {
    const auto* level = RoleLevelAttributeCSVData::Instance().getInfoByID(CompositeKey(roleId, 1));
    const auto* row = RoleCSVData::Instance().getInfoByID(roleId);
    if (!level || !row) return 0;
    RoleProBox box;
    box.ValueOf(*level);
    box.Add(pb::NerfResist, row->NerfResist);
    box.Merge({});
    int skillPower = 0;
    // A skill without a row at that level adds nothing to the power.
    for (const auto& [skillId, skillLv] : level->Skills())
        if (const auto* skill = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, skillLv)))
            skillPower += skill->Power;
    return ProUtil::Power(box, skillPower, 1);
}

// --- Red points ------------------------------------------------------------------------------------------------------

bool RoleManager::HasRoleLikingTaskComplete() const {
    // Status is read through each pointer, so roles_ must not hold a null.
    return std::ranges::count(roles_, pb::ROLE_LIKING_LIST_FINISH, &Role::Status) > 0;
}

bool RoleManager::HasRoleLikingTaskComplete(int roleId) const {
    const auto role = GetRoleByDefId(roleId);
    return role && role->Status == pb::ROLE_LIKING_LIST_FINISH;
}

bool RoleManager::HasRoleQuestCompleteByTask(int roleId) const {
    const auto* list = GetRoleQuestList(roleId);
    return list && std::ranges::any_of(
                       list->Quests, [](const auto& entry) { return entry.second.Status == pb::ROLE_QUEST_COMPLETE; });
}

// Two states of the list wait for the player: WAIT_LOCKED, to unlock it, and FINISH, to take the
// role. A complete quest counts whatever the state of the list.
bool RoleManager::HasRoleQuestCompleteByRoleId(int roleId) const {
    const auto* list = GetRoleQuestList(roleId);
    return list && (list->Status == pb::ROLE_QUEST_LIST_WAIT_LOCKED || list->Status == pb::ROLE_QUEST_LIST_FINISH ||
                    HasRoleQuestCompleteByTask(roleId));
}

bool RoleManager::HasRoleQuestComplete() const {
    // Goes through the roles of the table, not through roleQuests_; a role without a list simply
    // answers false.
    return RoleCSVData::Instance().Find([this](const auto& row) { return HasRoleQuestCompleteByRoleId(row.ID); });
}

// EQUIP_PART_DEFAULT is no slot to fill, so the parts start one after it; EquipPart_MAX is itself
// a part and is included. The first slot that can be improved ends the search.
bool RoleManager::HasCanReplaceOrWearEquip() const {
    for (const auto& role : roles_)
        for (int part = pb::EQUIP_PART_DEFAULT + 1; part <= pb::EquipPart_MAX; ++part)
            if (CanImprove(*role, static_cast<pb::EquipPart>(part))) return true;
    return false;
}

// --- What the server tells -------------------------------------------------------------------------------------------

void RoleManager::S2CNotifyRoleInit_init(const pb::S2CNotifyRoleInit& init) {
    // Both stores are emptied first, so that nothing the message leaves out survives. A RolePtr
    // kept elsewhere stays alive but is no longer updated.
    roles_.clear();
    roleQuests_.Clear();
    for (const auto& info : init.role()) AddRole(info);
    for (const auto& list : init.quests()) AddQuestList(list);
    // Posted once, after roles and quests are both in place.
    EventManager::Instance().PostNotification(SharedEventMsg::RoleAddUI);
}

void RoleManager::S2CNotifyAddRole_add(const pb::S2CNotifyAddRole& added) {
    AddRole(added.role());
    // Posted even when AddRole has skipped a role that the table lacks.
    EventManager::Instance().PostNotification(SharedEventMsg::RoleAddUI);
}

void RoleManager::S2CNotifyRoleLikingChange_add(const pb::S2CNotifyRoleLikingChange& change) {
    const auto role = Named(change.uid());
    if (!role) return;
    const int level = Bounded(change.liking_lv()), liking = Bounded(change.liking());
    // Must be worked out before the two assignments below, while the role still holds its old
    // level and liking.
    const auto data = LikingChangeData::Between(*role, level, liking);
    role->LikingLv = level;
    role->Liking = liking;
    EventManager::Instance().PostNotification(SharedEventMsg::RoleLikingChangeUI, data);
}

void RoleManager::RecevRoleLevelUpResult(const pb::ResRoleLikingLvUp& answer) {
    const auto role = Named(answer.uid());
    if (!role) return;
    // Adds to the gifts already known; an id that is there already changes nothing. The new level
    // is not set here, only the old one is passed on to the listeners.
    role->Happys.insert(answer.happys().begin(), answer.happys().end());
    EventManager::Instance().PostNotification(SharedEventMsg::RoleLikingLevelUpResult,
                                              RoleLikingUpgrade{role, answer.old_lv()});
}

void RoleManager::S2CNotifyRolePowerChange_change(const pb::S2CNotifyRolePowerChange& change) {
    // Here role_id is used as the uid, not as the id in the table. Named takes an int64, so a
    // table id would compile as well and find the wrong role or none.
    const auto role = Named(change.role_id());
    if (!role) return;
    role->Power = change.power();
    EventManager::Instance().PostNotification(SharedEventMsg::RolePowerChangeUI);
}

void RoleManager::S2CNotifyRoleLikingTaskList_change(const pb::S2CNotifyRoleLikingTaskList& change) {
    // Replaces the status along with the tasks, and posts no event.
    if (const auto role = Named(change.role_id())) buildRoleLikingTask(*role, change.task_list());
}

void RoleManager::S2CNotifyRoleLikingTaskListChange_change(const pb::S2CNotifyRoleLikingTaskListChange& change) {
    const auto role = Named(change.role_id());
    if (!role) return;
    // Changes the state of the list as a whole; the single tasks keep theirs.
    role->Status = change.status();
    EventManager::Instance().PostNotification(SharedEventMsg::ROLE_LIKING_TASK_LIST_CHANGE);
}

void RoleManager::S2CNotifyRoleLikingTaskStatusChange_change(const pb::S2CNotifyRoleLikingTaskStatusChange& change) {
    // The task is changed where it lies in the role, so every holder of that RolePtr sees it.
    if (auto* task = NamedTask(change.role_id(), change.task_id())) task->Status = change.status();
}

void RoleManager::S2CNotifyRoleLikingTaskProgressChange_change(
    const pb::S2CNotifyRoleLikingTaskProgressChange& change) {
    if (auto* task = NamedTask(change.role_id(), change.task_id())) task->Progress = change.progress();
}

void RoleManager::S2CNotifyAddRoleQuests_handler(const pb::S2CNotifyAddRoleQuests& added) {
    // The role must already have a list: this only adds to one and never creates it.
    if (auto* list = NamedQuestList(added.role_id())) AddQuests(*list, added.quests());
}

void RoleManager::S2CNotifyRoleQuestStatus_handler(const pb::S2CNotifyRoleQuestStatus& change) {
    // For quests, role_id is the id in the table, since the player does not have such a role and
    // it has no uid yet.
    auto* quest = NamedQuest(change.role_id(), change.task_id());
    if (!quest) return;
    quest->Status = change.status();
    EventManager::Instance().PostNotification(SharedEventMsg::ROLE_QUEST_INFO_CHANGE);
}

void RoleManager::S2CNotifyRoleQuestProgress_handler(const pb::S2CNotifyRoleQuestProgress& change) {
    auto* quest = NamedQuest(change.role_id(), change.task_id());
    if (!quest) return;
    quest->Progress = change.progress();
    EventManager::Instance().PostNotification(SharedEventMsg::ROLE_QUEST_INFO_CHANGE);
}

void RoleManager::S2CNotifyRoleQuestListStatus_handler(const pb::S2CNotifyRoleQuestListStatus& change) {
    // Only the state of the list changes; its quests are left alone and no event is posted.
    if (auto* list = NamedQuestList(change.role_id())) list->Status = change.status();
}

void RoleManager::S2CNotifyEquipStrengthenLvExpChange_change(const pb::S2CNotifyEquipStrengthenLvExpChange& change) {
    // The bag owns the piece, so the change goes there. Role::Pro reads the level from the bag and
    // takes it into account at its next call.
    const auto equip = BackpackManager::Instance().GetEquip(change.uid());
    if (!equip) return log::Error("The server names the equipment {}, which the bag does not hold", change.uid());
    equip->Level = Bounded(change.level());
    equip->Exp = Bounded(change.exp());
    EventManager::Instance().PostNotification(SharedEventMsg::RefreshEquipLevelExp);
}

void RoleManager::BindEquip(Role& role, Equip& equip) {
    auto* slot = SlotFor(role, equip);
    if (!slot) return;
    // The old piece must be released while the slot still holds its uid. If the same piece is put
    // on again, its RoleId is cleared here and set again below.
    if (const auto before = BackpackManager::Instance().GetEquip(*slot)) before->RoleId = 0;
    *slot = equip.Uid;
    equip.RoleId = role.Uid;
}

// The slot and the piece's RoleId name each other, so both are cleared together. When the slot is
// already empty, nothing is touched.
void RoleManager::UnBindEquip(Role& role, Equip& equip) {
    auto* slot = SlotFor(role, equip);
    if (!slot || *slot == 0) return;
    *slot = 0;
    equip.RoleId = 0;
}

void RoleManager::AddRole(const pb::MsgRoleInfo& info) {
    // A role without a row is left out, since its attributes could not be worked out.
    if (!RoleCSVData::Instance().getInfoByID(info.role_id())) return;
    // A role that is already held is overwritten in its own object, so a RolePtr kept elsewhere
    // sees the new values and no uid stands twice in the list.
    RolePtr held = GetRole(info.uid());
    if (!held) held = roles_.emplace_back(std::make_shared<Role>());
    *held = RoleFrom(info);
    // GetRole without an argument relies on this order, so it is restored after each addition.
    std::ranges::stable_sort(roles_, std::greater(), &Role::RoleId);
}

void RoleManager::AddQuestList(const pb::MsgRoleQuestList& list) {
    // A list already held for this role is replaced with all its quests. `held` refers to the
    // entry in the map, so the quests below are added to that entry and not to a copy.
    RoleQuestList& held = roleQuests_[list.role_id()] = {list.role_id(), {}, list.status()};
    AddQuests(held, list.quests());
}

// Callers return at once on null, which is how a message about an unknown role is skipped.
RolePtr RoleManager::Named(std::int64_t uid) const {
    auto role = GetRole(uid);
    if (!role) log::Error("The server names the role {}, which the player does not have", uid);
    return role;
}

RoleLikingTask* RoleManager::NamedTask(std::int64_t roleUid, int taskId) {
    // An unknown role and an unknown task both end in the same line of the log.
    auto* task = TaskOf(GetRole(roleUid), taskId);
    if (!task) log::Error("Role {} has no liking task {}", roleUid, taskId);
    return task;
}

RoleQuestList* RoleManager::NamedQuestList(int roleId) {
    auto* list = roleQuests_.Find(roleId);
    if (!list) log::Error("Role {} has no quests", roleId);
    return list;
}

RoleQuest* RoleManager::NamedQuest(int roleId, int taskId) {
    // Searches the map directly and not through NamedQuestList, so that a missing list is logged
    // once and not twice.
    auto* list = roleQuests_.Find(roleId);
    auto* quest = list ? list->Quests.Find(taskId) : nullptr;
    if (!quest) log::Error("Role {} has no quest {}", roleId, taskId);
    return quest;
}

} // namespace game
