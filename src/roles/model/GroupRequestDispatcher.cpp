/*
 * Sends the requests about teams and routes what the server says to GroupManager. Sending alone
 * changes no team here: the line-up or name that is stored is the one in the answer. The
 * dispatcher joins at start-up, and Regist lists the pushes and the answers with their handlers.
 */
#include "roles/model/GroupRequestDispatcher.h"

#include "framework/base/AtStart.h"
#include "proto/groups.pb.h"
#include "roles/model/GroupManager.h"

namespace game {
namespace {

const AtStart kJoinGroups([] { GroupRequestDispatcher::Join(DispatcherOrder::Group); });

} // namespace

void GroupRequestDispatcher::Regist() {
    Push<pb::S2CNotifyGroupInit>(&GroupManager::S2CNotifyGroupInit_init);
    Push<pb::S2CNotifyOpenGroup>(&GroupManager::S2CNotifyOpenGroup_init);
    Push<pb::S2CNotifyGroupChange>(&GroupManager::S2CNotifyGroupChange_change);
    // Each result code has its text; 5 and 7 share one.
    Answer<pb::ResSetGroup>(&GroupManager::RecevSetGroupResult, {{1, "UI_Card_Not_Exsit"},
                                                                 {2, "UI_Group_Not_Exsit"},
                                                                 {3, "UI_Role_Not_Exsit"},
                                                                 {4, "UI_Group_Card_Num_Max"},
                                                                 {5, "CARD_CONF_CANNOT_REPEAT"},
                                                                 {7, "CARD_CONF_CANNOT_REPEAT"}});
    // Refusals reach this handler too, which checks the result and shows the toast itself.
    AnyAnswer<pb::ResEditGroupName>(&GroupManager::OnResEditGroupName);
}

void GroupRequestDispatcher::SendSetGroup(int groupId, const std::map<int, std::int64_t>& cardIds,
                                          std::int64_t roleUid) {
    Send<pb::ReqSetGroup>([&](auto& m) {
        auto& group = *m.mutable_group();
        group.set_group_id(groupId);
        group.set_role_id(roleUid);
        // Entries go out as they are: a position that holds 0 is sent with 0, and a missing one
        // isn't sent.
        for (const auto& [position, uid] : cardIds) {
            auto* entry = group.add_card_id();
            entry->set_index(position);
            entry->set_card_id(uid);
        }
    });
}

void GroupRequestDispatcher::EditGroupName(int groupId, const std::string& groupName) {
    Send<pb::ReqEditGroupName>([&](auto& m) {
        m.set_group_id(groupId);
        m.set_name(groupName);
    });
}

} // namespace game
