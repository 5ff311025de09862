/*
 * Raises the liking level of roles through gifts, and holds a role at certain levels until its
 * tasks are concluded. RaiseRoleLiking adds points up to the cap that LikingCap finds, pays for
 * the levels gained and, at the cap, begins the tasks. CountForLikingTasks advances them, and
 * SettleLikingTasks marks the list as finished when all are done. ConcludeLiking then moves the
 * cap on and lets gifts in again.
 */
#include "server/handlers/roles/LeaderLiking.h"

#include "server/Handler.h"
#include "tables/items/Item.h"
#include "tables/roles/Role.h"
#include "tables/roles/RoleLiking.h"

namespace server {
namespace {

/// Tasks hold a role at their level. This is one above the last level whose tasks were concluded.
auto& FirstOpenLevel(Player& player, const pb::MsgRoleInfo& role) {
    // Returned by reference, so that ConcludeLiking can write to it. The counter is kept per kind
    // of role.
    return player.Counter(fmt::format("roles.concluded.{}", role.role_id()));
}

int LikingCap(Player& player, const pb::MsgRoleInfo& role) {
    // Finds the lowest task level that is still ahead. With tasks at levels 3 and 6, a role at
    // level 3 has the cap 3. Once those tasks are concluded the counter is 4, and the cap becomes
    // 6. With no such row left the largest int remains, which means no cap.
    int cap = std::numeric_limits<int>::max();
    for (const auto& row : Rows<RoleLikingTaskCSVData>())
        if (row.RoleId == role.role_id() && row.Level >= std::max<int>(FirstOpenLevel(player, role), role.liking_lv()))
            cap = std::min(cap, row.Level);
    return cap;
}

Condition ConditionOfLikingTask(int taskId) {
    const auto& row = Row<RoleLikingTaskCSVData>(taskId);
    return {row.ConditionType, *row.CompleteCondition};
}

void SetLikingListStatus(Player& player, pb::MsgRoleInfo& role, pb::RoleLikingTaskListStatus status) {
    role.mutable_task_list()->set_status(status);
    auto& push = player.Push<pb::S2CNotifyRoleLikingTaskListChange>();
    push.set_role_id(role.uid());
    push.set_status(status);
}

/// Marks the tasks that are done, and pushes the list.
void SettleLikingTasks(Player& player, pb::MsgRoleInfo& role) {
    // One unfinished task is enough to clear this. An empty list would count as finished.
    bool allDone = true;
    for (auto& task : *role.mutable_task_list()->mutable_tasks()) {
        const bool done = task.progress() >= ConditionOfLikingTask(task.task_id()).Target();
        task.set_status(done ? pb::ROLE_LIKING_FINISH : pb::ROLE_LIKING_DOING);
        allDone &= done;
    }
    auto& push = player.Push<pb::S2CNotifyRoleLikingTaskList>();
    push.set_role_id(role.uid());
    *push.mutable_task_list() = role.task_list();
    // Finished means that the tasks are done but not yet concluded, the state for which
    // ConcludeLiking waits.
    SetLikingListStatus(player, role, allDone ? pb::ROLE_LIKING_LIST_FINISH : pb::ROLE_LIKING_LIST_DOING);
}

void GiveRoleGifts(Player& player, const pb::ReqRoleLikingLvUp& request, pb::ResRoleLikingLvUp& response) {
    auto& role = Need(FindRole(player, request.uid()), response.ROLE_NOT_EXSIT);
    const auto& row = Row<RoleCSVData>(role.role_id(), response.ROLE_CONF_NOT_EXSIT);
    // Gifts are taken only while no tasks are pending, so a role that is held at its cap gets
    // none.
    Require(role.task_list().status() == pb::ROLE_LIKING_LIST_COMPLETE, response.ROLE_NOT_CONCLUDE_STATUS);
    // Looked up for the check alone: a role without a row for the next level is at its highest.
    Row<RoleLevelAttributeCSVData>(CompositeKey(row.ID, role.liking_lv() + 1), response.ROLE_MAX_LIKING_LEVEL);
    Require(!request.item().empty(), response.ITEM_NOT_EXSIT);

    int points = 0, gifts = 0;
    for (const auto& part : request.item()) {
        const int id = TakeItems(player, part.item_uid(), part.num(), response.ITEM_RESOURCE_NOT_ENOUGH);
        const auto& gift = Row<ItemCSVData>(id, response.ITEM_CONF_NOT_EXSIT);
        Require(gift.ItemType == pb::ITEM_ROLE_LIKING, response.ITEM_RESOURCE_NOT_MATCH);
        std::string picture;
        int bonus = 0;
        row.GetLikingGradeInfo(id, picture, bonus);
        // A gift with a bonus is one the role likes. It is noted once per role, and the response
        // names only those that are new.
        if (bonus > 0 && AddOnce(role.mutable_happys(), id)) response.add_happys(id);
        // The bonus counts for each piece: an effect of 20 with a bonus of 10, given 3 times,
        // makes 90 points.
        points += (gift.Effects().at(0) + bonus) * part.num();
        gifts += part.num();
    }
    response.set_uid(role.uid());
    // Has to be read before RaiseRoleLiking changes the level.
    response.set_old_lv(role.liking_lv());
    RaiseRoleLiking(player, role, points);
    Report(player, pb::GIVE_GIFT_COUNT, {row.ID}, gifts);
}

void ConcludeLiking(Player& player, const pb::ReqRoleLikingConclude& request, pb::ResRoleLikingConclude& response) {
    auto& role = Need(FindRole(player, request.role_id()), response.ROLE_NOT_EXSIT);
    Require(role.task_list().status() == pb::ROLE_LIKING_LIST_FINISH, response.ROLE_CANNOT_CONCLUDE);
    // Must come before the raise below. Otherwise LikingCap would find the same level again, and
    // the same tasks would begin anew.
    FirstOpenLevel(player, role) = role.liking_lv() + 1;
    // Also before the raise, which may reach the next cap at once and then sets the status for a
    // new list.
    SetLikingListStatus(player, role, pb::ROLE_LIKING_LIST_COMPLETE);
    RaiseRoleLiking(player, role, 0); // what was given beyond the cap counts now
}

void CountForLikingTasks(Player& player, const Deed& deed) {
    for (auto& role : *Roles(player).mutable_role()) {
        if (role.task_list().status() != pb::ROLE_LIKING_LIST_DOING) continue;
        bool advanced = false;
        // The assignment does not stop at the first success, so one deed can advance several
        // tasks.
        for (auto& task : *role.mutable_task_list()->mutable_tasks())
            advanced |= ConditionOfLikingTask(task.task_id()).AdvanceTask(player, deed, task);
        if (advanced) SettleLikingTasks(player, role);
    }
}

const Feature kLeaderLiking([](Rules& rules) {
    rules.Answer(GiveRoleGifts);
    rules.Answer(ConcludeLiking);
    rules.Observe(CountForLikingTasks);
});

} // namespace

void RaiseRoleLiking(Player& player, pb::MsgRoleInfo& role, int points) {
    // Both are taken before the points are added, because the level changes with them and the cap
    // is derived from the level.
    const int before = role.liking_lv(), cap = LikingCap(player, role);
    AddRoleLiking(player, role, points, cap);
    // Pays for each level passed and not just the last: from 2 to 4 come the rewards of 3 and 4.
    // When the level stays the same, nothing is given.
    for (const auto& row : Rows<RoleLikingLevelRewardCSVData>())
        if (row.RoleId == role.role_id() && row.Level > before && row.Level <= role.liking_lv())
            Grant(player, row.Award());
    // A role with no tasks ahead has the largest int as its cap and leaves here.
    if (role.liking_lv() < cap) return;

    role.mutable_task_list()->clear_tasks();
    for (const auto& row : Rows<RoleLikingTaskCSVData>()) {
        if (row.RoleId != role.role_id() || row.Level != cap) continue;
        auto& task = *role.mutable_task_list()->add_tasks();
        task.set_task_id(row.ID);
        task.set_progress(ConditionOfLikingTask(row.ID).Start(player));
    }
    // The starting progress may already meet the targets, in which case the new list is finished
    // at once.
    SettleLikingTasks(player, role);
}

} // namespace server
