#pragma once
#include <cstdint>
#include <string>

#include "net/Dispatcher.h"
#include "proto/chat.pb.h"

namespace game {

/// The messages of all three chats.
class ChatDispatcher final : public Dispatcher<ChatDispatcher> {
public:
    void Regist() override;

    /// `uid` is the partner of a personal line, else 0. A success posts MgrToUI_LocalChatSEND, whatever the channel.
    /// Local lines go through ChatDataManager::SendChat, which keeps the interval between them.
    void ReqSendChat(pb::ChannelType type, const std::string& content, std::int64_t uid);
};

} // namespace game
