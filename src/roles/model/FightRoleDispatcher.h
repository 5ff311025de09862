#pragma once
#include "net/Dispatcher.h"
#include "roles/model/Item.h"

namespace ProtoNetWorkMessage {
class ResEquipForge;
class ResLockEquip;
} // namespace ProtoNetWorkMessage

namespace game {

/// The requests about roles and their equipment. It checks nothing before it sends, and shows a refusal as a toast.
/// Each comment names the event that tells of success, whose payload is of no use unless one is named.
class FightRoleDispatcher final : public Dispatcher<FightRoleDispatcher> {
public:
    void Regist() override;

    /// Gives gifts. Posts RoleLikingLevelUpResult, with a RoleLikingUpgrade.
    void sendRoleLikingLvUp(std::int64_t roleUid, const std::vector<pb::MsgLessItemInfo>& materials);
    /// Concludes the liking tasks. Posts RETURN_ROLE_CONCLUDE.
    void sendRoleConclude(std::int64_t roleUid);

    // A roleId is the id in the table.
    /// Opens the quests by which the role is won. Posts RELO_QUEST_UNLOCK_SUCCESS.
    void SendReqUnlockRoleQuestList(int roleId);
    /// Confirms one quest. Posts ROLE_ENSURE_QUEST_SUCCESS.
    void SendReqEnsureRoleQuest(int taskId);
    /// Takes the role. Posts ROLE_CONCLUDE_SUCCESS.
    void SendReqConcludeRoleQuest(int roleId);

    /// Puts a piece on. Success posts nothing, and closes the page on which the piece was chosen.
    void sendWearEquip(std::int64_t roleUid, std::int64_t equipUid);
    /// Takes a piece off. Posts UNLOAD_ROLE_EQUIP_RETURN.
    void sendUnloadEquip(std::int64_t roleUid, pb::EquipPart part);
    /// Locks the piece, or unlocks it when it is locked. The callback runs, then UI_EQUIP_LOCK_STATE_UPDATE is posted
    /// with the EquipPtr. A page passes its callback through Scope::Guard.
    void sendLockEquip(const Equip& equip, Action callback = {});
    /// Strengthens a piece with these materials. Posts EQUIP_STRENGTHEN_RETURN.
    void SendEquipStrengthen(std::int64_t equipUid, const std::vector<pb::MsgLessItemInfo>& materials);
    /// `materialUid` is the piece that is given up, or 0. Success shows the new piece as a reward. RETURN_EQUIP_FORGE
    /// is posted for a refusal too, which has no toast.
    void sendEquipForge(int equipId, std::int64_t materialUid);

private:
    void RegistRoles();
    void RegistQuests();
    void RegistEquipment();

    void RecevLockEquipResult(const pb::ResLockEquip& answer);
    void RecevStrengthenEquipResult();
    void OnResEquipForge(const pb::ResEquipForge& answer);

    /// What the answers need to know of the last request of their kind.
    struct Kept {
        int forgedId = 0;
        std::int64_t strengthenedUid = 0;
        Action lockCallback;
    };
    Kept kept_;
};

} // namespace game
