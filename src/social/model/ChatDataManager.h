#pragma once
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/chat.pb.h"
#include "social/model/ChatLine.h"
#include "tables/Protocol.h"

namespace game {

/// The player's conversations with friends, and the way to send a personal or a local line. A line that the player
/// sends appears when the server echoes it. Events go to EventManager, without a payload.
class ChatDataManager final : public DataModel<ChatDataManager> {
public:
    /// Event: MgrToUI_AddChatContent, after each new line of any conversation.
    const ChatLines& Conversation(std::int64_t partnerId) const;
    /// Set by the friend page while a conversation is on screen; else 0 and none.
    std::int64_t curPersonalChatPlayerId = 0;
    std::optional<ChatPlayerDataInfo> CurSelectChatPlayer;

    /// Whether a friend has unread lines. Who is no longer one has no row in which they could be read.
    bool HasNewMsg() const;
    /// Whether this partner has unread lines. Those of the conversation on screen are always read.
    bool HasNewMsgByUId(std::int64_t uid) const { return unread_.contains(uid); }
    /// Marks a conversation as read and posts UI_FriendRedPointRefresh.
    void SetMsgReadByUId(std::int64_t uid);

    /// `uid` is the partner of a personal line, else 0. A success posts MgrToUI_LocalChatSEND, whatever the channel.
    void SendChat(pb::ChannelType type, const std::string& content, std::int64_t uid);
    /// 0 or more when a local line may be sent; else the whole seconds left to wait, negated.
    int CanSend() const;

    // --- Messages ----------------------------------------------------------------------------------------------------
    void ReceiveChatContent(const pb::S2CNotifyChatContent& line);
    // An echo does not name the partner, so the manager follows every request until it is answered and echoed.
    void OnSent(pb::ChannelType type, std::int64_t uid);
    void OnAnswered(bool accepted);
    /// After a reconnect, nothing more will come for the earlier requests.
    void ForgetSentLines() { sent_.clear(); }

private:
    struct SentLine {
        std::int64_t partnerId = 0;
        bool awaitsAnswer = true, awaitsEcho = true;
    };

    std::int64_t TakePartnerOfEcho();
    void DropSettledLines();

    std::map<std::int64_t, ChatLines> conversations_;
    /// The partners with unread lines.
    std::set<std::int64_t> unread_;
    std::vector<SentLine> sent_;
    std::int64_t lastLocalSend_ = 0;
};

} // namespace game
