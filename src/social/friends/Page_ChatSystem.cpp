/*
 * Connects the shared chat page to the local channel: lines and senders come from
 * LocalChatManager, while sending goes through ChatDataManager.
 */
#include "social/friends/Page_ChatSystem.h"

#include "framework/base/SharedEventMsg.h"
#include "social/model/ChatDataManager.h"
#include "social/model/LocalChatManager.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_ChatSystem);

void Page_ChatSystem::OnOpenUI() {
    ChatPage::OnOpenUI();
    WhileOpen(SharedEventMsg::MgrToUI_AddLocalChatContent, [this] {
        ShowNewLine();
        // The new line is already on view, so it must not stay unread.
        LocalChatManager::Instance().MarkRead();
    });
    WhileOpen(SharedEventMsg::MgrToUI_LocalChatSEND, [this] { ScrollToEnd(); });
    // Covers the lines that arrived before the page was opened.
    LocalChatManager::Instance().MarkRead();
}

const ChatLines& Page_ChatSystem::Messages() const { return LocalChatManager::Instance().ChatContentList(); }

ChatPlayerDataInfo Page_ChatSystem::SenderOf(const ChatLine& line) const {
    // An unknown sender gets empty player data.
    return LocalChatManager::Instance().FindChatPlayerInfo(line.PlayerId).value_or(ChatPlayerDataInfo());
}

bool Page_ChatSystem::Send(const std::string& text) {
    auto& chat = ChatDataManager::Instance();
    // CanSend gives the wait as a negative number: -3 becomes a toast with 3, and false keeps the
    // text in the field.
    if (const int secondsToWait = -chat.CanSend(); secondsToWait > 0) {
        Toast("UI_CHAT_SEND_TIME_LIMIT", secondsToWait);
        return false;
    }
    chat.SendChat(pb::CHANNEL_TYPE_LOCAL, text, 0);
    return true;
}

} // namespace game
