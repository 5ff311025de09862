/*
 * Sends the requests about roles, their liking, their quests and their equipment, and routes what
 * the server returns. Regist clears kept_ and then signs up the handlers: most pushes and answers
 * go straight to RoleManager or become an event, and the rest are handled here. Where a handler
 * needs more than the answer tells it, the send method puts that into kept_ before it sends. There
 * is one place for each kind of request, so a newer request replaces what an older one left.
 */
#include "roles/model/FightRoleDispatcher.h"

#include "common/model/CommonRewardManager.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "proto/equipment.pb.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/RoleManager.h"

namespace game {
namespace {

// Nothing else here refers to this constant; it exists for the lambda that it hands over, which
// joins the dispatcher at its place in DispatcherOrder.
const AtStart kJoinRoles([] { FightRoleDispatcher::Join(DispatcherOrder::FightRole); });

// The answer names both sides, the role by uid and the equipment by eid, so nothing has to be
// remembered from the request. If either is unknown nothing is bound, and the page for changing
// equipment is not closed.
void RecevWearEquipResult(const pb::ResEquipWear& answer) {
    const auto role = RoleManager::Instance().GetRole(answer.uid());
    const auto equip = BackpackManager::Instance().GetEquip(answer.eid());
    if (!role || !equip) return;
    RoleManager::BindEquip(*role, *equip);
    screens::closeEquipChange();
}

void RecevEquipUnloadResult(const pb::ResEquipUnload& answer) {
    const auto role = RoleManager::Instance().GetRole(answer.uid());
    // The answer names only the part, so the piece has to be found through the role while it is
    // still worn, before UnBindEquip. An unknown role ends up as a null piece, so one check covers
    // both cases.
    const auto equip = role ? role->GetEquip(answer.part()) : nullptr;
    if (!equip) return;
    RoleManager::UnBindEquip(*role, *equip);
    EventManager::Instance().PostNotification(SharedEventMsg::UNLOAD_ROLE_EQUIP_RETURN);
}

} // namespace

void FightRoleDispatcher::Regist() {
    // Drops the callback and the ids of earlier requests, so that an answer arriving after this
    // can't act on them.
    kept_ = {};
    RegistRoles();
    RegistQuests();
    RegistEquipment();
}

void FightRoleDispatcher::RegistRoles() {
    Push<pb::S2CNotifyRoleInit>(&RoleManager::S2CNotifyRoleInit_init);
    Push<pb::S2CNotifyAddRole>(&RoleManager::S2CNotifyAddRole_add);
    Push<pb::S2CNotifyRolePowerChange>(&RoleManager::S2CNotifyRolePowerChange_change);
    Push<pb::S2CNotifyRoleLikingChange>(&RoleManager::S2CNotifyRoleLikingChange_add);
    Push<pb::S2CNotifyRoleLikingTaskList>(&RoleManager::S2CNotifyRoleLikingTaskList_change);
    Push<pb::S2CNotifyRoleLikingTaskListChange>(&RoleManager::S2CNotifyRoleLikingTaskListChange_change);
    Push<pb::S2CNotifyRoleLikingTaskStatusChange>(&RoleManager::S2CNotifyRoleLikingTaskStatusChange_change);
    Push<pb::S2CNotifyRoleLikingTaskProgressChange>(&RoleManager::S2CNotifyRoleLikingTaskProgressChange_change);
    Answer<pb::ResRoleLikingLvUp>(&RoleManager::RecevRoleLevelUpResult, {{2, "UI_MATERIAL_CONFIG_NOT_EXSIT"},
                                                                         {3, "UI_MATERIAL_NOT_MATCH"},
                                                                         {4, "UI_Resource_Not_Enough"},
                                                                         {5, "UI_Role_Not_Exsit"},
                                                                         {6, "UI_Role_Max_Level"},
                                                                         {7, "UI_Role_Need_Conclude"},
                                                                         {8, "UI_Role_Not_Exsit"}});
    // Nothing is read from this answer; success is only passed on as an event.
    Answer<pb::ResRoleLikingConclude>(
        Posts(SharedEventMsg::RETURN_ROLE_CONCLUDE),
        {{1, "UI_Resource_Not_Enough"}, {2, "UI_Role_Not_Exsit"}, {3, "UI_Role_Cannout_Conclude"}});
}

void FightRoleDispatcher::RegistQuests() {
    Push<pb::S2CNotifyAddRoleQuests>(&RoleManager::S2CNotifyAddRoleQuests_handler);
    Push<pb::S2CNotifyRoleQuestStatus>(&RoleManager::S2CNotifyRoleQuestStatus_handler);
    Push<pb::S2CNotifyRoleQuestProgress>(&RoleManager::S2CNotifyRoleQuestProgress_handler);
    Push<pb::S2CNotifyRoleQuestListStatus>(&RoleManager::S2CNotifyRoleQuestListStatus_handler);
    // Unlocking and concluding share these texts because their codes mean the same. The request to
    // ensure a quest has a table of its own below.
    const ResultTexts listFailures{
        {1, "UI_ROLE_CONFIG_NOE_EXSIT"}, {2, "UI_ROLE_QUEST_NOT_FINISHED"}, {3, "UI_ROLE_IS_EXSIT"}};
    Answer<pb::ResUnlockRoleQuestList>(Posts(SharedEventMsg::RELO_QUEST_UNLOCK_SUCCESS), listFailures);
    Answer<pb::ResConcludeRoleQuest>(Posts(SharedEventMsg::ROLE_CONCLUDE_SUCCESS), listFailures);
    Answer<pb::ResEnusreRoleQuest>(Posts(SharedEventMsg::ROLE_ENSURE_QUEST_SUCCESS),
                                   {{2, "UI_ROLE_QUEST_NOT_FINISHED"}});
}

void FightRoleDispatcher::RegistEquipment() {
    Push<pb::S2CNotifyEquipStrengthenLvExpChange>(&RoleManager::S2CNotifyEquipStrengthenLvExpChange_change);
    Answer<pb::ResEquipWear>(RecevWearEquipResult, {{1, "UI_Role_Not_Exsit"},
                                                    {2, "UI_Equip_Not_Exsit"},
                                                    {3, "UI_Item_Conf_Not_Exsit"},
                                                    {5, "UI_Equip_Cannot_Wear"},
                                                    {6, "UI_Equip_Is_Wear"},
                                                    {7, "UI_Role_Is_Wear"},
                                                    {8, "UI_Role_Level_Not_Enough"}});
    Answer<pb::ResEquipUnload>(RecevEquipUnloadResult, {{1, "UI_Role_Not_Exsit"}, {2, "UI_Equip_Not_Exsit"}});
    // The handlers from here on are members because they use kept_. Wearing and unloading get by
    // with free functions, as their answers carry all that is needed.
    Answer<pb::ResLockEquip>(&FightRoleDispatcher::RecevLockEquipResult, {{2, "UI_Equip_Not_Exsit"}});
    Answer<pb::ResEquipStrengthen>(&FightRoleDispatcher::RecevStrengthenEquipResult,
                                   {{1, "UI_Strengthen_Material_Not_Enough"},
                                    {2, "UI_Equip_Not_Exsit"},
                                    {3, "UI_Equip_Not_Exsit"},
                                    {4, "UI_Strengthen_Material_Len_Limit"},
                                    {5, "UI_Strengthen_Material_Len_Limit"},
                                    {6, "UI_MATERIAL_CONFIG_NOT_EXSIT"},
                                    {7, "UI_MATERIAL_NOT_MATCH"},
                                    {8, "UI_MATERIAL_NOT_MATCH"},
                                    {9, "UI_Gold_Not_Enough"},
                                    {10, "UI_Equip_Max_Level"},
                                    {12, "UI_Equip_Cant_Strengthen"}});
    // Unlike the answers above, this one comes with no texts, and its handler looks at the result
    // itself.
    AnyAnswer<pb::ResEquipForge>(&FightRoleDispatcher::OnResEquipForge);
}

void FightRoleDispatcher::sendRoleLikingLvUp(std::int64_t roleUid, const std::vector<pb::MsgLessItemInfo>& materials) {
    // The lambda captures by reference, so it has to be run before Send returns. The same holds
    // for the other requests below.
    Send<pb::ReqRoleLikingLvUp>([&](auto& m) {
        m.set_uid(roleUid);
        m.mutable_item()->Add(materials.begin(), materials.end());
    });
}

void FightRoleDispatcher::sendRoleConclude(std::int64_t roleUid) {
    // The field is called role_id but gets the role's uid. The quest requests below fill a field
    // of the same name with an int roleId instead.
    Send<pb::ReqRoleLikingConclude>([&](auto& m) { m.set_role_id(roleUid); });
}

void FightRoleDispatcher::SendReqUnlockRoleQuestList(int roleId) {
    Send<pb::ReqUnlockRoleQuestList>([&](auto& m) { m.set_role_id(roleId); });
}

void FightRoleDispatcher::SendReqEnsureRoleQuest(int taskId) {
    // Goes by the task, while unlocking and concluding go by the role.
    Send<pb::ReqEnusreRoleQuest>([&](auto& m) { m.set_task_id(taskId); });
}

void FightRoleDispatcher::SendReqConcludeRoleQuest(int roleId) {
    Send<pb::ReqConcludeRoleQuest>([&](auto& m) { m.set_role_id(roleId); });
}

void FightRoleDispatcher::sendWearEquip(std::int64_t roleUid, std::int64_t equipUid) {
    Send<pb::ReqEquipWear>([&](auto& m) {
        m.set_uid(roleUid);
        m.set_eid(equipUid);
    });
}

void FightRoleDispatcher::sendUnloadEquip(std::int64_t roleUid, pb::EquipPart part) {
    Send<pb::ReqEquipUnload>([&](auto& m) {
        // The piece is named only by where it is worn. The answer brings the part back, and
        // RecevEquipUnloadResult finds the piece by it.
        m.set_uid(roleUid);
        m.set_part(part);
    });
}

void FightRoleDispatcher::sendLockEquip(const Equip& equip, Action callback) {
    // Stored before sending, so that it is in place when the answer comes. An empty callback is
    // fine; it also replaces one that is still waiting.
    kept_.lockCallback = std::move(callback);
    Send<pb::ReqLockEquip>([&](auto& m) {
        m.set_equip_id(equip.Uid);
        // Asks for the opposite of the present state: a locked piece sends false. The piece itself
        // changes only with the answer, so two calls before that ask for the same thing.
        m.set_be_lock(!equip.Bind.Value());
    });
}

void FightRoleDispatcher::SendEquipStrengthen(std::int64_t equipUid,
                                              const std::vector<pb::MsgLessItemInfo>& materials) {
    // RecevStrengthenEquipResult takes no answer, so this is how it learns which piece was meant.
    kept_.strengthenedUid = equipUid;
    Send<pb::ReqEquipStrengthen>([&](auto& m) {
        m.set_uid(equipUid);
        m.mutable_items()->Add(materials.begin(), materials.end());
    });
}

void FightRoleDispatcher::sendEquipForge(int equipId, std::int64_t materialUid) {
    kept_.forgedId = equipId;
    Send<pb::ReqEquipForge>([&](auto& m) {
        // This equip_id is the table id of what is to be made, and the material is named by uid.
        // In ReqLockEquip the field of the same name carries a uid.
        m.set_equip_id(equipId);
        m.set_material_equip_id(materialUid);
    });
}

void FightRoleDispatcher::RecevLockEquipResult(const pb::ResLockEquip& answer) {
    const EquipPtr equip = BackpackManager::Instance().GetEquip(answer.equip_id());
    if (!equip) return log::Error("The server has locked {}, which the bag does not hold", answer.equip_id());
    // Takes the state that the server reports rather than flipping the local one, so the piece
    // agrees with the server however many requests were sent.
    equip->Bind.SetValue(answer.be_lock());
    // The slot is emptied before the callback runs. A callback that locks another piece can thus
    // store its own without having it wiped afterwards. The event follows once the callback is
    // done.
    if (const auto callback = std::exchange(kept_.lockCallback, {})) callback();
    EventManager::Instance().PostNotification(SharedEventMsg::UI_EQUIP_LOCK_STATE_UPDATE, equip);
}

void FightRoleDispatcher::RecevStrengthenEquipResult() {
    // The event is posted only if the piece is still in the bag. Its new level and experience are
    // not set here; a push of their own takes them to RoleManager.
    if (BackpackManager::Instance().GetEquip(kept_.strengthenedUid))
        EventManager::Instance().PostNotification(SharedEventMsg::EQUIP_STRENGTHEN_RETURN);
}

void FightRoleDispatcher::OnResEquipForge(const pb::ResEquipForge& answer) {
    // The reward is built from the remembered id, as one piece. An id of 0 counts as no forging,
    // and then no reward is shown. Nothing is put into the bag here; that is left to
    // BackpackManager's notifications.
    if (answer.result() == pb::ResEquipForge::SUCCESS && kept_.forgedId != 0)
        CommonRewardManager::Instance().Reward(ResourceItems{{pb::RESOURCE_ITEM, kept_.forgedId, 1}});
    // Posted whatever the result was, so a listener can't take it as a sign of success.
    EventManager::Instance().PostNotification(SharedEventMsg::RETURN_EQUIP_FORGE);
}

} // namespace game
