#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/friends.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The player's friends and their gifts, friend requests, the black list, and the players that the server recommends.
///
/// Pointers and references that the queries return are valid until the next message. Events go to EventManagerEx and
/// have no payload unless it says otherwise.
class FriendDataManager final : public DataModel<FriendDataManager> {
public:
    using Players = std::vector<pb::MsgFriendInfo>;

    // --- Friends -----------------------------------------------------------------------------------------------------
    /// The newest first. Events: MgrToUI_PushAddFriend, MgrToUI_PushDeleteFriend, and MgrToUI_FreshFriendUI (on
    /// EventManager) when a friend's card has brought a new name, level or head.
    const Players& Friends() const { return friends_; }
    bool IsFriend(std::int64_t uid) const;
    /// Whether the list is full.
    bool FriendLimit() const;
    /// The gifts that were sent and collected today. Events: MgrToUI_SendGiftToFriend, MgrToUI_GotGiftToFriend,
    /// MgrToUI_PushFriendSendGift when a gift has come, and MgrToUI_PushFreshFriendList at the start of a day.
    int SendCount() const { return sendCount_; }
    int ReceiveCount() const { return receiveCount_; }
    /// Whether a gift can be sent to this friend today, and whether one of his can be collected.
    bool CanSendGift(const pb::MsgFriendInfo& info) const;
    bool CanCollectGift(const pb::MsgFriendInfo& info) const;

    // --- Requests ----------------------------------------------------------------------------------------------------
    /// The players who wait for an answer. Events: MgrToUI_CheckListChange (on EventManager),
    /// MgrToUI_AgreeApplyAddFriend, MgrToUI_RefuseApplyAddFriend.
    const Players& Requests() const { return requests_; }
    /// Whether the player's own request to somebody is pending. Events: MgrToUI_FreshApplyList,
    /// MgrToUI_DeleteApplyIdFromPushList.
    bool HasAppliedTo(std::int64_t uid) const { return appliedTo_.contains(uid); }

    // --- The black list ----------------------------------------------------------------------------------------------
    /// Events: MgrToUI_AddBlackList and MgrToUI_DeleteBlackList with the pb::MsgFriendInfo (the second without it for a
    /// player who was not listed).
    const Players& BlackList() const { return blackList_; }
    bool IsBlackListed(std::int64_t uid) const;

    // --- Finding players ---------------------------------------------------------------------------------------------
    /// The recommended players, or the result of a search. Events: MgrToUI_PushFriend, and MgrToUI_FreshSearchUI after
    /// each search.
    const Players& Recommended() const { return recommended_; }
    /// The player that the last successful search has found.
    const std::optional<pb::MsgFriendInfo>& SearchResult() const { return searchResult_; }
    /// Makes one player the whole list, to repeat a search without asking the server.
    void ResetPushPlayerInfo(const pb::MsgFriendInfo& info) { recommended_ = Players{info}; }
    void ClearRecommended() { recommended_.clear(); }
    /// Whether the tab may ask for recommendations when it opens, and whether its refresh button may. Each has its own
    /// cool-down, which FriendDispatcher::SendFriendSearchPlayers starts.
    bool CanFreshPushList() const;
    bool CanFreshBtn() const { return FreshTime() <= 0; }
    /// The seconds until the refresh button may ask again.
    float FreshTime() const;
    void OpenPushListTimer();
    void OpenFreshBtnTimer();
    /// The card of the player who was looked at last. Event: MgrToUI_CheckPlayerInfo; then its page opens.
    const std::optional<pb::MsgPlayerBriefInfo>& PlayerInfo() const { return playerInfo_; }

    // --- Red points --------------------------------------------------------------------------------------------------
    /// Whether there are requests that the player has not seen.
    bool AddFriendHasRP() const { return unseenRequests_ && !requests_.empty(); }
    /// Called by the tab that shows the requests.
    void MarkRequestsSeen() { unseenRequests_ = false; }
    /// Whether a gift can be sent or collected.
    bool FriendHasRP() const;
    bool HasRedPoint() const { return AddFriendHasRP() || FriendHasRP(); }

    // --- Messages ----------------------------------------------------------------------------------------------------
    void ReceiveFriendInit(const pb::S2CNotifyFriendInit& init);
    void ReceiveFlushFriendList(const pb::ResFlushFriendList& answer);
    void ReceiveAddFriend(const pb::S2CNotifyAddFriend& added);
    void ReceiveDeleteFriend(const pb::S2CNotifyDeleteFriend& removed);
    void ReceiveSendFriendGift(const pb::ResSendFriendGift& answer);
    void ReceiveFriendGift(const pb::ResReceiveFriendGift& answer);
    void ReceiveFriendSend(const pb::S2CNotifyFriendSend& gift);
    void ReceiveUpdateFriends(const pb::S2CNotifyUpdateFriends& newDay);
    void ReceiveAddApply(const pb::S2CNotifyFriendChecks& request);
    void ReceiveAgreeAddFriend(const pb::ResAgreeAddFriend& answer);
    void ReceiveRefuseAddFriend(const pb::ResRefuseAddFriend& answer);
    void ReceiveApplyAddFriend(const pb::ResApplyAddFriend& answer);
    void ReceiveDeleteApply(const pb::S2CNotifyDeleteApply& ended);
    void ReceiveAddBlackList(const pb::ResAddBlackList& answer);
    void ReceiveDeleteBlackList(const pb::ResDeleteBlackList& answer);
    void ReceiveFriendSearchPlayers(const pb::ResFriendSearchPlayers& answer);
    void ReceiveFriendSelectPlayer(const pb::ResFriendSelectPlayer& answer);
    void ReceiveFriendBriefInfo(const pb::ResFriendBriefInfo& answer);

private:
    pb::MsgFriendInfo* FindFriend(std::int64_t uid);

    Players friends_, requests_, blackList_, recommended_;
    std::set<std::int64_t> appliedTo_;
    std::optional<pb::MsgFriendInfo> searchResult_;
    std::optional<pb::MsgPlayerBriefInfo> playerInfo_;
    int sendCount_ = 0, receiveCount_ = 0;
    bool unseenRequests_ = true;
    /// The ends of the two cool-downs, in seconds of game time.
    double listReadyAt_ = 0, buttonReadyAt_ = 0;
};

} // namespace game
