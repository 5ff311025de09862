/*
 * Looks up and changes the leaders in the player's records. The finders return pointers into those
 * records, so edits through them change the player's state. Both changing functions work out the
 * power before they push.
 */
#include "server/services/Roles.h"

#include "server/Handler.h"
#include "server/services/Attributes.h"
#include "tables/roles/Role.h"

namespace server {

pb::MsgRoleInfo* FindRole(Player& player, std::int64_t uid) {
    return Find(Roles(player).mutable_role(), &pb::MsgRoleInfo::uid, uid);
}

pb::MsgRoleInfo* FindRoleOfKind(Player& player, int roleId) {
    return Find(Roles(player).mutable_role(), &pb::MsgRoleInfo::role_id, roleId);
}

pb::MsgGroupInfo* FindTeam(Player& player, int groupId) {
    return Find(Teams(player).mutable_group(), &pb::MsgGroupInfo::group_id, groupId);
}

void AddRole(Player& player, int roleId) {
    // Makes a repeated call harmless: no second record, push or report.
    if (FindRoleOfKind(player, roleId)) return;
    auto& role = *Roles(player).add_role();
    role.set_uid(player.NewUid());
    role.set_role_id(Row<RoleCSVData>(roleId).ID);
    role.set_mood(pb::ROLE_MOOD_GENERAL);
    role.set_create_time(Now());
    role.mutable_task_list()->set_status(pb::ROLE_LIKING_LIST_COMPLETE);
    role.set_power(PowerOf(role, AttributesOf(role)));
    *player.Push<pb::S2CNotifyAddRole>().mutable_role() = role;
    Report(player, pb::GET_UNIT, {pb::UNIT_TYPE_ROLE, roleId});
}

// Points may be negative, but the total stops at 0 and a level once reached stays. Points beyond
// the cap still add up, so a later call with a higher cap can raise several levels at once.
void AddRoleLiking(Player& player, pb::MsgRoleInfo& role, int points, int cap) {
    const auto levelRow = [&](int level) {
        // A null row ends the loop below, be it for the cap or the end of the table.
        return level > cap ? nullptr : FindRow<RoleLevelAttributeCSVData>(CompositeKey(role.role_id(), level));
    };
    role.set_liking(std::max(role.liking() + points, 0));
    while (const auto* next = levelRow(role.liking_lv() + 1)) {
        if (role.liking() < next->Exp) break;
        role.set_liking_lv(next->Level);
    }
    UpdateRolePower(player, role);

    auto& push = player.Push<pb::S2CNotifyRoleLikingChange>();
    push.set_uid(role.uid());
    push.set_liking_lv(role.liking_lv());
    push.set_liking(role.liking());
    Reach(player, pb::UNIT_LIKING_TO_LEVEL, {pb::UNIT_TYPE_ROLE, role.role_id()}, role.liking_lv());
}

} // namespace server
