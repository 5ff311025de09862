/*
 * Connects the friend messages of the server with FriendDataManager. Regist binds each push or
 * answer to a handler, often with a table that pairs result numbers with text keys for the player.
 * The Send methods build the requests, and some of them first check a limit locally and show a
 * toast instead of sending. They do not touch the lists themselves: these change only when an
 * answer or a push arrives, so a page has to wait for the event before it shows the change.
 */
#include "social/model/FriendDispatcher.h"

#include "common/model/Guards.h"
#include "framework/base/AtStart.h"
#include "social/model/ChatDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/RankManager.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

const AtStart kJoinFriend([] { FriendDispatcher::Join(DispatcherOrder::Friend); });

// Takes at most `most` uids from the front: of 5 uids with 3 allowed, 3 remain; of 2, both. `most`
// must not be negative, since the cast would turn it into a huge number and let all uids through;
// both callers return before that. The result is a view into the caller's vector, not a copy.
std::span<const std::int64_t> FirstUids(std::span<const std::int64_t> uids, std::int64_t most) {
    return uids.first(std::min(uids.size(), static_cast<size_t>(most)));
}

} // namespace

void FriendDispatcher::Regist() {
    using Friends = FriendDataManager;
    Push<pb::S2CNotifyFriendInit>([](const auto& m) {
        // This push comes with every new connection. The chat and the ranks have none of their own.
        ChatDataManager::Instance().ForgetSentLines();
        RankManager::Instance().Expire();
        Friends::Instance().ReceiveFriendInit(m);
    });
    // The handlers bound with AnyAnswer that depend on the result check it themselves. This one
    // has to see a failure too, as it then leaves the list empty.
    AnyAnswer<pb::ResFlushFriendList>(&Friends::ReceiveFlushFriendList);
    Push<pb::S2CNotifyAddFriend>(&Friends::ReceiveAddFriend);
    // Only tells the player. The friend leaves the list through the S2CNotifyDeleteFriend push
    // below.
    Answer<pb::ResDeleteFriend>([] { Toast("ui_delete_friend_success"); }, {{1, "ui_is_not_friend"}});
    Push<pb::S2CNotifyDeleteFriend>(&Friends::ReceiveDeleteFriend);

    Answer<pb::ResSendFriendGift>(&Friends::ReceiveSendFriendGift,
                                  {{1, "ui_is_not_friend"}, {2, "ui_friend_SendCout_isMax"}});
    Answer<pb::ResReceiveFriendGift>(
        &Friends::ReceiveFriendGift,
        {{1, "ui_can_not_Got_Award"}, {2, "ui_is_not_friend"}, {3, "ui_friend_GetCout_isMax"}});
    Push<pb::S2CNotifyFriendSend>(&Friends::ReceiveFriendSend);
    Push<pb::S2CNotifyUpdateFriends>(&Friends::ReceiveUpdateFriends);

    Push<pb::S2CNotifyFriendChecks>(&Friends::ReceiveAddApply);
    AnyAnswer<pb::ResAgreeAddFriend>(&Friends::ReceiveAgreeAddFriend, {{1, "ui_no_player"},
                                                                       {2, "ui_friend_count_isMax"},
                                                                       {3, "ui_player_friend_count_isMax"},
                                                                       {4, "ui_in_player_blacklist"},
                                                                       {5, "ui_player_in_your_blacklist"},
                                                                       {6, "ui_player_is_not_in_checklist"}});
    AnyAnswer<pb::ResRefuseAddFriend>(&Friends::ReceiveRefuseAddFriend);
    // ReceiveApplyAddFriend records the uid without looking at the result, so it must not be bound
    // with AnyAnswer: a refused request would then count as pending.
    Answer<pb::ResApplyAddFriend>(&Friends::ReceiveApplyAddFriend, {{2, "ui_player_in_your_blacklist"},
                                                                    {3, "ui_player_friend_count_isMax"},
                                                                    {4, "ui_player_in_applylist"},
                                                                    {5, "ui_can_not_add_self"},
                                                                    {6, "ui_in_player_blacklist"},
                                                                    {7, "ui_friend_count_isMax"},
                                                                    {8, "ui_player_was_your_friend"},
                                                                    {9, "ui_in_your_checklist"}});
    Push<pb::S2CNotifyDeleteApply>(&Friends::ReceiveDeleteApply);

    Answer<pb::ResAddBlackList>(&Friends::ReceiveAddBlackList);
    Answer<pb::ResDeleteBlackList>(&Friends::ReceiveDeleteBlackList, {{1, "ui_player_is_not_in_blacklist"}});

    // Bound for failures as well, because the handler clears the old recommendations before it
    // checks the result.
    AnyAnswer<pb::ResFriendSearchPlayers>(&Friends::ReceiveFriendSearchPlayers);
    AnyAnswer<pb::ResFriendSelectPlayer>(&Friends::ReceiveFriendSelectPlayer, {{1, "ui_no_player"}});
    Answer<pb::ResFriendBriefInfo>(&Friends::ReceiveFriendBriefInfo, {{1, "ui_no_player"}});
}

void FriendDispatcher::SendFriendSearchPlayers(bool isFresh) {
    auto& friends = FriendDataManager::Instance();
    // The cool-down starts with the request, not with its answer. Nothing here stops a request
    // during a cool-down, so the caller has to ask CanFreshBtn or CanFreshPushList first.
    isFresh ? friends.OpenFreshBtnTimer() : friends.OpenPushListTimer();
    Send<pb::ReqFriendSearchPlayers>([&](auto& m) { m.set_flush(isFresh); });
}

void FriendDispatcher::SendFriendSelectPlayer(const std::string& nickName) {
    // The answer replaces the recommended players with the one found, or with none.
    Send<pb::ReqFriendSelectPlayer>([&](auto& m) { m.set_info(nickName); });
}

void FriendDispatcher::SendFriendBriefInfo(std::int64_t uid) {
    Send<pb::ReqFriendBriefInfo>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendApplyAddFriend(std::int64_t uid) {
    // A full list is caught here without asking the server. Other reasons for a refusal come back
    // with the answer and are listed in Regist.
    if (FriendDataManager::Instance().FriendLimit()) return Toast("ui_friend_count_isMax");
    Send<pb::ReqApplyAddFriend>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendAgreeAddFriend(std::int64_t uid) {
    // Agreeing adds a friend, so the same limit applies; refusing needs no such check.
    if (FriendDataManager::Instance().FriendLimit()) return Toast("ui_friend_count_isMax");
    Send<pb::ReqAgreeAddFriend>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendRefuseAddFriend(std::int64_t uid) {
    Send<pb::ReqRefuseAddFriend>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendDeleteFriend(std::int64_t uid) {
    Send<pb::ReqDeleteFriend>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendFlushFriendList() { Send<pb::ReqFlushFriendList>(); }

void FriendDispatcher::SendAddBlackList(std::int64_t uid) {
    Send<pb::ReqAddBlackList>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendDeleteBlackList(std::int64_t uid) {
    Send<pb::ReqDeleteBlackList>([&](auto& m) { m.set_uid(uid); });
}

void FriendDispatcher::SendFriendGift(const std::vector<std::int64_t>& uids) {
    // With a maximum of 30 and 28 sent, 2 are left, so of five uids the first two go out. The
    // order of `uids` therefore decides who gets a gift.
    const auto left = std::int64_t{*DiscreteCSVData::Instance().DEFAULT_FRIEND_SEND_MAX_COUNT} -
                      FriendDataManager::Instance().SendCount();
    // Checked before the empty list, so a player who has used up the day's gifts is told that,
    // even with nobody to send to.
    if (left <= 0) return Toast("ui_friend_SendCout_isMax");
    if (uids.empty()) return Toast("ui_no_Send_player");
    const auto chosen = FirstUids(uids, left);
    Send<pb::ReqSendFriendGift>([&](auto& m) { m.mutable_uid()->Add(chosen.begin(), chosen.end()); });
}

void FriendDispatcher::SendGetFriendGift(const std::vector<std::int64_t>& uids) {
    // The same scheme as in SendFriendGift, but against the separate count and maximum for
    // collected gifts. ReceiveCount() moves only when the server reports a new total.
    const auto left = std::int64_t{*DiscreteCSVData::Instance().DEFAULT_FRIEND_RECEIVED_MAX_COUNT} -
                      FriendDataManager::Instance().ReceiveCount();
    if (left <= 0) return Toast("ui_friend_GetCout_isMax");
    if (uids.empty()) return Toast("ui_no_got_award_player");
    const auto chosen = FirstUids(uids, left);
    Send<pb::ReqReceiveFriendGift>([&](auto& m) { m.mutable_uid()->Add(chosen.begin(), chosen.end()); });
}

} // namespace game
