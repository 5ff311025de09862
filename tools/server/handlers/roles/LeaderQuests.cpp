/*
 * Runs a chain of quests for each role that the player lacks, at the end of which the role joins.
 * A chain goes from locked to waiting once its opening quest is complete, is doing after
 * UnlockQuests, and is finished when its last quest has been confirmed. Deeds complete quests in
 * CountForRoleQuests, but the player has to confirm each before FinishQuest brings in those that
 * follow. ConcludeQuests adds the role, and the next deed counted closes the chain.
 */
#include "server/Handler.h"
#include "tables/roles/Role.h"

namespace server {
namespace {

Condition ConditionOfQuest(int questId) {
    const auto& row = Row<RoleQuestCSVData>(questId);
    return {row.ConditionType, *row.ConditionParams};
}

pb::MsgRoleQuestList* FindChain(Player& player, int roleId) {
    // Gives null for a role that had no chain when the quests were offered, for instance because
    // the player owned it.
    return Find(Roles(player).mutable_quests(), &pb::MsgRoleQuestList::role_id, roleId);
}

void SetChainStatus(Player& player, pb::MsgRoleQuestList& chain, pb::RoleQuestListStatus status) {
    chain.set_status(status);
    auto& push = player.Push<pb::S2CNotifyRoleQuestListStatus>();
    push.set_role_id(chain.role_id());
    push.set_status(status);
}

void SetQuestStatus(Player& player, int roleId, pb::MsgRoleQuest& quest, pb::RoleQuestStatus status) {
    quest.set_status(status);
    auto& push = player.Push<pb::S2CNotifyRoleQuestStatus>();
    push.set_role_id(roleId);
    push.set_task_id(quest.task_id());
    push.set_status(status);
}

/// Adds the quests that follow one, or with 0 the opening quest, and returns them.
pb::S2CNotifyAddRoleQuests BeginQuestsAfter(Player& player, pb::MsgRoleQuestList& chain, int questId) {
    // Collects copies of the new quests for a push. OfferRoleQuests has no use for them and drops
    // the result.
    pb::S2CNotifyAddRoleQuests begun;
    begun.set_role_id(chain.role_id());
    for (const auto& row : Rows<RoleQuestCSVData>()) {
        if (row.RoleId != chain.role_id() || row.PreId != questId) continue;
        const auto condition = ConditionOfQuest(row.ID);
        auto& quest = *chain.add_quests();
        quest.set_task_id(row.ID);
        quest.set_progress(condition.Start(player));
        // A quest may be complete from the start, when the progress it begins with already meets
        // the target.
        quest.set_status(quest.progress() >= condition.Target() ? pb::ROLE_QUEST_COMPLETE : pb::ROLE_QUEST_DOING);
        *begun.add_quests() = quest;
    }
    return begun;
}

bool AllQuestsAre(const pb::MsgRoleQuestList& chain, pb::RoleQuestStatus status) {
    // True for an empty list as well. A role without quest rows is therefore offered as waiting,
    // which is why UnlockQuests also asks for at least one quest.
    return std::ranges::all_of(chain.quests(), [status](const auto& quest) { return quest.status() == status; });
}

void FinishQuest(Player& player, pb::MsgRoleQuestList& chain, pb::MsgRoleQuest& quest) {
    SetQuestStatus(player, chain.role_id(), quest, pb::ROLE_QUEST_FINISH);
    // The next quests have to be in the chain before its status is chosen. After the first of two
    // quests the second is present and keeps the chain at doing. After the second nothing is
    // added, and the chain is finished.
    player.Push<pb::S2CNotifyAddRoleQuests>() = BeginQuestsAfter(player, chain, quest.task_id());
    SetChainStatus(player, chain,
                   AllQuestsAre(chain, pb::ROLE_QUEST_FINISH) ? pb::ROLE_QUEST_LIST_FINISH : pb::ROLE_QUEST_LIST_DOING);
}

/// Each role that the player lacks has a chain of quests.
void OfferRoleQuests(Player& player) {
    // Cleared first, so that a second run neither doubles the chains nor keeps those of roles that
    // are now owned.
    Roles(player).clear_quests();
    for (const auto& role : Rows<RoleCSVData>()) {
        if (FindRoleOfKind(player, role.ID)) continue;
        auto& chain = *Roles(player).add_quests();
        chain.set_role_id(role.ID);
        BeginQuestsAfter(player, chain, 0);
        // The chain has just its opening quests at this point, so this asks whether the player may
        // unlock it right away.
        const bool opened = AllQuestsAre(chain, pb::ROLE_QUEST_COMPLETE);
        chain.set_status(opened ? pb::ROLE_QUEST_LIST_WAIT_LOCKED : pb::ROLE_QUEST_LIST_LOCKED);
    }
}

void AdvanceQuest(Player& player, pb::MsgRoleQuestList& chain, pb::MsgRoleQuest& quest, const Deed& deed) {
    const auto condition = ConditionOfQuest(quest.task_id());
    if (!condition.AdvanceTask(player, deed, quest)) return;
    auto& push = player.Push<pb::S2CNotifyRoleQuestProgress>();
    push.set_role_id(chain.role_id());
    push.set_task_id(quest.task_id());
    push.set_progress(quest.progress());
    // Short of the target, the push of the progress is all there is to send.
    if (quest.progress() < condition.Target()) return;
    // The client redraws at the status of a quest, so that of the chain goes first.
    if (chain.status() == pb::ROLE_QUEST_LIST_LOCKED) SetChainStatus(player, chain, pb::ROLE_QUEST_LIST_WAIT_LOCKED);
    SetQuestStatus(player, chain.role_id(), quest, pb::ROLE_QUEST_COMPLETE);
}

void CountForRoleQuests(Player& player, const Deed& deed) {
    for (auto& chain : *Roles(player).mutable_quests()) {
        if (chain.status() == pb::ROLE_QUEST_LIST_COMPLETE) continue;
        // The chain ends however the role has come.
        const bool owned = FindRoleOfKind(player, chain.role_id()) != nullptr;
        // Happens once per chain, since later deeds skip a chain that is complete.
        if (owned) SetChainStatus(player, chain, pb::ROLE_QUEST_LIST_COMPLETE);
        for (auto& quest : *chain.mutable_quests()) {
            // Closes what is left of the chain. None of its quests is doing afterwards, so the
            // next test advances nothing for an owned role.
            if (owned && quest.status() != pb::ROLE_QUEST_FINISH)
                SetQuestStatus(player, chain.role_id(), quest, pb::ROLE_QUEST_FINISH);
            if (quest.status() == pb::ROLE_QUEST_DOING) AdvanceQuest(player, chain, quest, deed);
        }
    }
}

void UnlockQuests(Player& player, const pb::ReqUnlockRoleQuestList& request, pb::ResUnlockRoleQuestList& response) {
    Require(!FindRoleOfKind(player, request.role_id()), response.ROLE_IS_EXSIT);
    auto& chain = Need(FindChain(player, request.role_id()), response.ROLE_CONF_NOT_EXSIT);
    // The test for quests guards the access to the first one below.
    Require(chain.status() == pb::ROLE_QUEST_LIST_WAIT_LOCKED && !chain.quests().empty(),
            response.ROLE_QUEST_CANNOT_UNLOCK);
    // The first quest is an opening one, because OfferRoleQuests adds those to the new chain and
    // later quests are appended.
    FinishQuest(player, chain, *chain.mutable_quests(0));
}

void ConfirmQuest(Player& player, const pb::ReqEnusreRoleQuest& request, pb::ResEnusreRoleQuest& response) {
    // The request gives only the quest, and its row tells to which role's chain it belongs.
    const auto& row = Row<RoleQuestCSVData>(request.task_id(), response.ROLE_QUEST_NOT_EXSIT);
    Require(!FindRoleOfKind(player, row.RoleId), response.ROLE_IS_EXSIT);
    auto& chain = Need(FindChain(player, row.RoleId), response.ROLE_QUEST_NOT_EXSIT);
    auto& quest = Need(Find(chain.mutable_quests(), &pb::MsgRoleQuest::task_id, row.ID), response.ROLE_QUEST_NOT_EXSIT);
    // Finished quests fail this too, so a quest cannot bring in its followers twice.
    Require(quest.status() == pb::ROLE_QUEST_COMPLETE, response.ROLE_QUEST_NOT_COMPLETE);
    FinishQuest(player, chain, quest);
}

void ConcludeQuests(Player& player, const pb::ReqConcludeRoleQuest& request, pb::ResConcludeRoleQuest& response) {
    Require(!FindRoleOfKind(player, request.role_id()), response.ROLE_IS_EXSIT);
    const auto& chain = Need(FindChain(player, request.role_id()), response.ROLE_CONF_NOT_EXSIT);
    Require(chain.status() == pb::ROLE_QUEST_LIST_FINISH, response.ROLE_QUEST_CANNOT_CONCLUDE);
    // The chain is not touched here. CountForRoleQuests marks it complete when it finds the role
    // owned.
    AddRole(player, request.role_id());
}

const Feature kLeaderQuests([](Rules& rules) {
    rules.Newcomer(OfferRoleQuests);
    rules.Veteran(OfferRoleQuests);
    rules.Observe(CountForRoleQuests);
    rules.Answer(UnlockQuests);
    rules.Answer(ConfirmQuest);
    rules.Answer(ConcludeQuests);
});

} // namespace
} // namespace server
