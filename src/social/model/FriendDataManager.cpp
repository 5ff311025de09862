/*
 * Holds the client's copy of the friends, requests, black list and recommended players, and
 * changes it as the server's messages arrive. ReceiveFriendInit lays the base; later handlers
 * mostly change single entries by uid and then post an event, so that a listener reading the lists
 * sees the new state. Gifts depend on two things together: the flags on each friend and the two
 * daily counts. The two cool-downs are measured in engine time.
 */
#include "social/model/FriendDataManager.h"

#include "common/model/Screens.h"
#include "engine/Engine.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/MiscUtil.h"
#include "social/model/ChatDataManager.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

// The key by which FindById and TakeById match an entry in any of the four player lists.
constexpr auto kFriendUid = &pb::MsgFriendInfo::uid;

double EndOfCoolDown() { return Engine::Get().Time() + *DiscreteCSVData::Instance().FriendPushCD; }

} // namespace

bool FriendDataManager::IsFriend(std::int64_t uid) const { return FindById(friends_, uid, kFriendUid); }

bool FriendDataManager::FriendLimit() const {
    // A list longer than the table's maximum also counts as full.
    return std::ssize(friends_) >= *DiscreteCSVData::Instance().DEFAULT_FRIEND_MAX_SIZE;
}

bool FriendDataManager::CanSendGift(const pb::MsgFriendInfo& info) const {
    // The flag is per friend and the count is for all of them: with a maximum of 30 and 30 gifts
    // sent, the answer is false even for a friend whose flag is still set.
    return info.send() && sendCount_ < *DiscreteCSVData::Instance().DEFAULT_FRIEND_SEND_MAX_COUNT;
}

bool FriendDataManager::CanCollectGift(const pb::MsgFriendInfo& info) const {
    return info.recieved() && receiveCount_ < *DiscreteCSVData::Instance().DEFAULT_FRIEND_RECEIVED_MAX_COUNT;
}

bool FriendDataManager::IsBlackListed(std::int64_t uid) const { return FindById(blackList_, uid, kFriendUid); }

bool FriendDataManager::CanFreshPushList() const { return Engine::Get().Time() >= listReadyAt_; }

float FriendDataManager::FreshTime() const {
    // Clamped at 0, so a cool-down that ended long ago does not show as negative time. Ready at
    // 130.0, it gives 4.5 at 125.5 and 0 at 140.
    return static_cast<float>(std::max(0.0, buttonReadyAt_ - Engine::Get().Time()));
}

void FriendDataManager::OpenPushListTimer() {
    // A running cool-down is left alone, so repeated calls cannot push its end further away.
    if (CanFreshPushList()) listReadyAt_ = EndOfCoolDown();
}

void FriendDataManager::OpenFreshBtnTimer() {
    if (CanFreshBtn()) buttonReadyAt_ = EndOfCoolDown();
}

bool FriendDataManager::FriendHasRP() const {
    return std::ranges::any_of(friends_,
                               [this](const auto& info) { return CanSendGift(info) || CanCollectGift(info); });
}

// Replaces what the server knows about the player's relations, but leaves recommended_,
// searchResult_ and playerInfo_ as they were. It posts no event.
void FriendDataManager::ReceiveFriendInit(const pb::S2CNotifyFriendInit& init) {
    // Reversed, because Friends() promises the newest first and ReceiveAddFriend inserts at the
    // front.
    friends_.assign(init.friends().rbegin(), init.friends().rend());
    requests_ = MiscUtil::AsList(init.checks());
    // Only ever raised here; an empty list needs no reset, as AddFriendHasRP also checks for
    // requests.
    if (!requests_.empty()) unseenRequests_ = true;
    blackList_ = MiscUtil::AsList(init.blacks());
    appliedTo_ = {init.applys().begin(), init.applys().end()};
    receiveCount_ = init.recevied_count();
    sendCount_ = init.send_count();
    // Recommendations may have been asked for whose answer was lost with the old connection.
    listReadyAt_ = buttonReadyAt_ = 0;
}

void FriendDataManager::ReceiveFlushFriendList(const pb::ResFlushFriendList& answer) {
    // Cleared before the result is checked, so any result but SUCCESS leaves the list empty.
    friends_.clear();
    if (answer.result() == pb::ResFlushFriendList::SUCCESS)
        friends_.assign(answer.brief().rbegin(), answer.brief().rend());
}

void FriendDataManager::ReceiveAddFriend(const pb::S2CNotifyAddFriend& added) {
    if (!added.has_info()) return;
    const auto uid = added.info().uid();
    friends_.insert(friends_.begin(), added.info());
    appliedTo_.erase(uid);
    auto& bus = EventManagerEx::Instance();
    // The new friend also leaves the recommendations; their event is posted only if he was among
    // them.
    if (TakeById(recommended_, uid, kFriendUid)) bus.PostNotification(SharedEventMsg::MgrToUI_PushFriend);
    bus.PostNotification(SharedEventMsg::MgrToUI_PushAddFriend);
}

void FriendDataManager::ReceiveDeleteFriend(const pb::S2CNotifyDeleteFriend& removed) {
    TakeById(friends_, removed.uid(), kFriendUid);
    // Comes after the removal, so listeners to the red point event no longer find the friend. If
    // the unread mark stayed, it would count again in HasNewMsg once the same player became a
    // friend again.
    ChatDataManager::Instance().SetMsgReadByUId(removed.uid());
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_PushDeleteFriend);
}

void FriendDataManager::ReceiveSendFriendGift(const pb::ResSendFriendGift& answer) {
    for (const auto uid : answer.uid()) {
        if (auto* info = FindFriend(uid)) info->set_send(false);
        // The server's total, not an increment, so assigning it again for each uid does no harm.
        // An answer without uids changes nothing and posts nothing.
        sendCount_ = answer.send_count();
        EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_SendGiftToFriend);
    }
}

void FriendDataManager::ReceiveFriendGift(const pb::ResReceiveFriendGift& answer) {
    for (const auto uid : answer.uid()) {
        // Clearing the flag keeps CanCollectGift from offering the same gift again.
        if (auto* info = FindFriend(uid)) info->set_recieved(false);
        receiveCount_ = answer.recevied_count();
        EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_GotGiftToFriend);
    }
}

void FriendDataManager::ReceiveFriendSend(const pb::S2CNotifyFriendSend& gift) {
    if (auto* info = FindFriend(gift.uid())) info->set_recieved(true);
    // Posted even when the sender is not in the list and no flag was set.
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_PushFriendSendGift);
}

void FriendDataManager::ReceiveUpdateFriends(const pb::S2CNotifyUpdateFriends& newDay) {
    receiveCount_ = newDay.recieve_count();
    sendCount_ = newDay.send_count();
    // Each friend can be sent a gift again, and gifts not collected by now can no longer be
    // collected.
    for (auto& info : friends_) {
        info.set_send(true);
        info.set_recieved(false);
    }
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_PushFreshFriendList);
}

void FriendDataManager::ReceiveAddApply(const pb::S2CNotifyFriendChecks& request) {
    if (!request.has_info()) return;
    requests_.push_back(request.info());
    unseenRequests_ = true;
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_CheckListChange);
}

void FriendDataManager::ReceiveAgreeAddFriend(const pb::ResAgreeAddFriend& answer) {
    // After a failure the request stays in the list, but the event is still posted. The new friend
    // is not added here; that is left to ReceiveAddFriend.
    if (answer.result() == pb::ResAgreeAddFriend::SUCCESS) TakeById(requests_, answer.uid(), kFriendUid);
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_AgreeApplyAddFriend);
}

void FriendDataManager::ReceiveRefuseAddFriend(const pb::ResRefuseAddFriend& answer) {
    if (answer.result() == pb::ResRefuseAddFriend::SUCCESS) TakeById(requests_, answer.uid(), kFriendUid);
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_RefuseApplyAddFriend);
}

void FriendDataManager::ReceiveApplyAddFriend(const pb::ResApplyAddFriend& answer) {
    appliedTo_.insert(answer.uid());
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_FreshApplyList);
}

void FriendDataManager::ReceiveDeleteApply(const pb::S2CNotifyDeleteApply& ended) {
    appliedTo_.erase(ended.uid());
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_DeleteApplyIdFromPushList);
}

void FriendDataManager::ReceiveAddBlackList(const pb::ResAddBlackList& answer) {
    if (!answer.has_info()) return;
    // An older entry for the same player is taken out first, so he is listed once, at the end and
    // with the newer data.
    TakeById(blackList_, answer.info().uid(), kFriendUid);
    blackList_.push_back(answer.info());
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_AddBlackList, answer.info());
}

void FriendDataManager::ReceiveDeleteBlackList(const pb::ResDeleteBlackList& answer) {
    auto& bus = EventManagerEx::Instance();
    // The entry is gone from the list by now, so the payload comes from what TakeById hands back.
    if (const auto removed = TakeById(blackList_, answer.uid(), kFriendUid))
        bus.PostNotification(SharedEventMsg::MgrToUI_DeleteBlackList, *removed);
    else
        bus.PostNotification(SharedEventMsg::MgrToUI_DeleteBlackList);
}

void FriendDataManager::ReceiveFriendSearchPlayers(const pb::ResFriendSearchPlayers& answer) {
    recommended_.clear();
    // A failure leaves the recommendations empty and posts no event.
    if (answer.result() != pb::ResFriendSearchPlayers::SUCCESS) return;
    recommended_ = MiscUtil::AsList(answer.brief());
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_PushFriend);
}

void FriendDataManager::ReceiveFriendSelectPlayer(const pb::ResFriendSelectPlayer& answer) {
    recommended_.clear();
    if (answer.result() == pb::ResFriendSelectPlayer::SUCCESS && answer.has_brief()) {
        // Set only on success: after a failed search, SearchResult() still holds the earlier
        // player, while Recommended() is empty.
        searchResult_ = answer.brief();
        recommended_.push_back(answer.brief());
    }
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_FreshSearchUI);
}

void FriendDataManager::ReceiveFriendBriefInfo(const pb::ResFriendBriefInfo& answer) {
    if (!answer.has_brief()) return;
    const auto& card = answer.brief();
    // Stored before the events and before the page opens, so both find the new card in
    // PlayerInfo().
    playerInfo_ = card;
    if (auto* info = FindFriend(card.uid())) {
        // Only the fields that the card shares with the list entry are copied; the gift flags keep
        // their values.
        info->set_nick_name(card.nick_name());
        info->set_level(card.level());
        info->set_sex(card.sex());
        info->set_head_portriat(card.head_portriat());
        info->set_head_frame(card.head_frame());
        EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_FreshFriendUI);
    }
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MgrToUI_CheckPlayerInfo);
    screens::openPlayerInfo();
}

// The pointer leads into friends_, so it must not be kept across an insertion or removal. Callers
// test it for null, as the uid may belong to no friend.
pb::MsgFriendInfo* FriendDataManager::FindFriend(std::int64_t uid) { return FindById(friends_, uid, kFriendUid); }

} // namespace game
