#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "net/Dispatcher.h"

namespace game {

/// The messages about friends. A refusal is shown as a toast; a success shows in FriendDataManager and its events.
class FriendDispatcher final : public Dispatcher<FriendDispatcher> {
public:
    void Regist() override;

    /// Asks for recommended players and starts a cool-down: that of the refresh button when `isFresh`, else the tab's.
    void SendFriendSearchPlayers(bool isFresh);
    /// Searches by name or id.
    void SendFriendSelectPlayer(const std::string& nickName);
    /// Asks for a player's card. The answer opens its page.
    void SendFriendBriefInfo(std::int64_t uid);

    // When the friend list is full, these two requests show a toast and send nothing.
    void SendApplyAddFriend(std::int64_t uid);
    void SendAgreeAddFriend(std::int64_t uid);
    void SendRefuseAddFriend(std::int64_t uid);
    void SendDeleteFriend(std::int64_t uid);
    void SendFlushFriendList();
    void SendAddBlackList(std::int64_t uid);
    void SendDeleteBlackList(std::int64_t uid);

    // These two take as many of the first friends as today's limit allows, and show a toast when that leaves none.
    void SendFriendGift(const std::vector<std::int64_t>& uids);
    void SendGetFriendGift(const std::vector<std::int64_t>& uids);
};

} // namespace game
