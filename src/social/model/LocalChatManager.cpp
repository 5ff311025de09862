/*
 * Stores each line of the local chat along with its sender's details, then tells the pages through
 * an event; ReceiveChatContent fills what FindChatPlayerInfo and MarkRead work on.
 */
#include "social/model/LocalChatManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "player/model/PlayerDataManager.h"

namespace game {

std::optional<ChatPlayerDataInfo> LocalChatManager::FindChatPlayerInfo(std::int64_t playerId) const {
    // The player's own details come from PlayerDataManager, so they are found even before he has
    // written a line.
    if (const auto& player = PlayerDataManager::Instance(); playerId == player.PlayerId)
        return ChatPlayerDataInfo{player.PlayerName, player.Level, player.PortraitId, player.HeadFrame};
    const auto found = senders_.find(playerId);
    if (found == senders_.end()) return {};
    return found->second;
}

void LocalChatManager::MarkRead() {
    // Cleared before the event, so that a listener asking HasNewMsg gets false.
    hasNewMsg_ = false;
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_LocalChatContentRead);
}

void LocalChatManager::ReceiveChatContent(const pb::S2CNotifyLocalChatContent& line) {
    // Such a line is dropped whole: nothing is stored and no event is posted.
    if (!line.has_sender()) return log::Error("A line of the local chat has no sender");
    const auto& sender = line.sender();
    lines_.push_back({.Content = line.content(), .Time = line.time(), .PlayerId = sender.player_id()});
    senders_[sender.player_id()] = {sender.name(), sender.level(), sender.portrait_id(), sender.head_frame_id()};
    hasNewMsg_ = true;
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_AddLocalChatContent);
}

} // namespace game
