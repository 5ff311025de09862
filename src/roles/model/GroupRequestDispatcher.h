#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The requests about teams. It checks nothing before it sends, and shows a refusal as a toast.
class GroupRequestDispatcher final : public Dispatcher<GroupRequestDispatcher> {
public:
    void Regist() override;

    /// Saves a team; `cardIds` holds the uid of the card at each position, from 1. Success is posted as
    /// ReceiveSetGroup.
    void SendSetGroup(int groupId, const std::map<int, std::int64_t>& cardIds, std::int64_t roleUid);
    /// Success shows in Group::GroupName.
    void EditGroupName(int groupId, const std::string& groupName);
};

} // namespace game
