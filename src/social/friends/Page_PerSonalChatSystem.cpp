/*
 * Shows and sends the messages of one personal conversation, keyed by the uid that SetPartner
 * stores. SetPartner has to run before OnOpenUI, which reads the stored values for the title and
 * copies them into ChatDataManager. OnCloseUI takes them out of the model again, while Messages
 * and Send go on using the page's own uid.
 */
#include "social/friends/Page_PerSonalChatSystem.h"

#include "framework/base/SharedEventMsg.h"
#include "social/model/ChatDataManager.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Page_PerSonalChatSystem);

void Page_PerSonalChatSystem::SetPartner(std::int64_t uid, ChatPlayerDataInfo partner) {
    playerUid_ = uid;
    partner_ = std::move(partner);
}

void Page_PerSonalChatSystem::OnOpenUI() {
    ChatPage::OnOpenUI();
    // The name is put in afterwards, since formatting would turn an "@" in it into a line break.
    const auto title = LocalizationManager::GetFormatLocalString("ui_personal_chat_to_player");
    Txt_ChatToPlayer->SetText(Replaced(title, "{0}", partner_.PlayerName));

    auto& chat = ChatDataManager::Instance();
    chat.curPersonalChatPlayerId = playerUid_;
    chat.CurSelectChatPlayer = partner_;
    chat.SetMsgReadByUId(playerUid_);
    WhileOpen(SharedEventMsg::MgrToUI_AddChatContent, [this] { ShowNewLine(); });
}

void Page_PerSonalChatSystem::OnCloseUI() {
    ChatPage::OnCloseUI();
    auto& chat = ChatDataManager::Instance();
    // 0 stands for no partner, the same value that playerUid_ has before SetPartner is called.
    chat.curPersonalChatPlayerId = 0;
    chat.CurSelectChatPlayer.reset();
}

const ChatLines& Page_PerSonalChatSystem::Messages() const {
    return ChatDataManager::Instance().Conversation(playerUid_);
}

bool Page_PerSonalChatSystem::Send(const std::string& text) {
    ChatDataManager::Instance().SendChat(pb::CHANNEL_TYPE_PERSONAL, text, playerUid_);
    return true;
}

} // namespace game
