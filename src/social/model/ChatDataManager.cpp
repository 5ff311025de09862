/*
 * Keeps each personal conversation under its partner's id, and the set of partners with unread
 * lines. SendChat goes through ChatDispatcher, which calls back into OnSent before the request
 * leaves. The entry then stays in sent_ until OnAnswered and, for a personal line,
 * TakePartnerOfEcho have settled it. Both take the oldest entry that still waits, so answers and
 * echoes must each come in the order of the requests.
 */
#include "social/model/ChatDataManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/ChatDispatcher.h"
#include "social/model/FriendDataManager.h"
#include "tables/system/Discrete.h"

namespace game {

const ChatLines& ChatDataManager::Conversation(std::int64_t partnerId) const {
    static const ChatLines kNone;
    const auto found = conversations_.find(partnerId);
    return found == conversations_.end() ? kNone : found->second;
}

bool ChatDataManager::HasNewMsg() const {
    return std::ranges::any_of(unread_, [](auto uid) { return FriendDataManager::Instance().IsFriend(uid); });
}

void ChatDataManager::SetMsgReadByUId(std::int64_t uid) {
    unread_.erase(uid);
    EventManager::Instance().PostNotification(SharedEventMsg::UI_FriendRedPointRefresh);
}

void ChatDataManager::SendChat(pb::ChannelType type, const std::string& content, std::int64_t uid) {
    ChatDispatcher::Instance().ReqSendChat(type, content, uid);
    // Stamped when the request is made, so a local line that is refused starts the interval too.
    if (type == pb::CHANNEL_TYPE_LOCAL) lastLocalSend_ = MiscUtil::CurrentTimestap();
}

int ChatDataManager::CanSend() const {
    if (lastLocalSend_ == 0) return 0;
    const auto interval = *DiscreteCSVData::Instance().SEND_CHAT_DURATION_TIME * MiscUtil::MILLIS_PER_SECOND;
    // With an interval of 10 s and 3.5 s gone, -6500 ms gives -6, as the result is truncated
    // toward zero.
    return static_cast<int>((MiscUtil::CurrentTimestap() - lastLocalSend_ - interval) / MiscUtil::MILLIS_PER_SECOND);
}

void ChatDataManager::ReceiveChatContent(const pb::S2CNotifyChatContent& line) {
    if (line.type() != pb::CHANNEL_TYPE_PERSONAL) return log::Error("目前只有私聊");
    const auto senderId = line.sender_id();
    // The player's own line comes back with the sender as its receiver, so the partner has to be
    // looked up in sent_.
    const auto partnerId = senderId == line.receiver_id() ? TakePartnerOfEcho() : senderId;
    conversations_[partnerId].push_back({.Content = line.content(), .Time = line.time(), .PlayerId = senderId});
    if (senderId != PlayerDataManager::Instance().PlayerId && senderId != curPersonalChatPlayerId)
        unread_.insert(senderId);
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_AddChatContent);
}

void ChatDataManager::OnSent(pb::ChannelType type, std::int64_t uid) {
    sent_.push_back({.partnerId = uid, .awaitsEcho = type == pb::CHANNEL_TYPE_PERSONAL});
}

void ChatDataManager::OnAnswered(bool accepted) {
    const auto line = std::ranges::find_if(sent_, &SentLine::awaitsAnswer);
    if (line == sent_.end()) return;
    line->awaitsAnswer = false;
    // A refused line gets no echo. Left waiting, it would claim the echo of the next personal
    // line.
    if (!accepted) line->awaitsEcho = false;
    DropSettledLines();
}

std::int64_t ChatDataManager::TakePartnerOfEcho() {
    const auto line = std::ranges::find_if(sent_, &SentLine::awaitsEcho);
    if (line == sent_.end()) return curPersonalChatPlayerId;
    // Copied first, since DropSettledLines may erase this entry.
    const auto partnerId = line->partnerId;
    line->awaitsEcho = false;
    DropSettledLines();
    return partnerId;
}

void ChatDataManager::DropSettledLines() {
    std::erase_if(sent_, [](const SentLine& line) { return !line.awaitsAnswer && !line.awaitsEcho; });
}

} // namespace game
