#pragma once
#include <map>
#include <optional>

#include "framework/base/DataModel.h"
#include "proto/chat.pb.h"
#include "social/model/ChatLine.h"
#include "tables/Protocol.h"

namespace game {

/// The public chat of the server. Lines are sent with ChatDataManager. Events go to EventManager, without a payload.
class LocalChatManager final : public DataModel<LocalChatManager> {
public:
    /// Event: MgrToUI_AddLocalChatContent, after each new line.
    const ChatLines& ChatContentList() const { return lines_; }
    /// Returns the player as he is now, and others as they were at their latest line. Returns nothing for somebody who
    /// hasn't written.
    std::optional<ChatPlayerDataInfo> FindChatPlayerInfo(std::int64_t playerId) const;

    bool HasNewMsg() const { return hasNewMsg_; }
    /// Called by the page when it has shown the lines. Posts MgrToUI_LocalChatContentRead.
    void MarkRead();

    void ReceiveChatContent(const pb::S2CNotifyLocalChatContent& line);

private:
    ChatLines lines_;
    std::map<std::int64_t, ChatPlayerDataInfo> senders_;
    bool hasNewMsg_ = false;
};

} // namespace game
