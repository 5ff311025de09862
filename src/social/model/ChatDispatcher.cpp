/*
 * Carries chat messages between the server and the managers that keep the lines: personal ones go
 * to ChatDataManager, local ones to LocalChatManager. Requests leave through ReqSendChat, and
 * their answers come back to OnChatAnswer.
 */
#include "social/model/ChatDispatcher.h"

#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "social/model/ChatDataManager.h"
#include "social/model/LocalChatManager.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

const AtStart kJoinChat([] { ChatDispatcher::Join(DispatcherOrder::Chat); });

void OnChatAnswer(const pb::ResSendChat& answer) {
    using Answer = pb::ResSendChat;
    // Runs before the result is examined, since a refusal must settle its entry in sent_ too. A
    // result without a case below shows nothing to the player.
    ChatDataManager::Instance().OnAnswered(answer.result() == Answer::SUCCESS);
    switch (answer.result()) {
        case Answer::SUCCESS:
            return EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_LocalChatSEND);
        case Answer::PLAYER_NOT_YOUR_FRIEND:
            return FixedToast("该玩家不是你的好友");
        case Answer::YOU_NOT_IN_GUILD:
            return FixedToast("你不在该公会");
        case Answer::YOUR_CONTENT_TOO_LONG:
            return FixedToast("聊天信息太长");
    }
}

} // namespace

void ChatDispatcher::Regist() {
    AnyAnswer<pb::ResSendChat>(&OnChatAnswer);
    Push<pb::S2CNotifyChatContent>(&ChatDataManager::ReceiveChatContent);
    Push<pb::S2CNotifyLocalChatContent>(&LocalChatManager::ReceiveChatContent);
}

void ChatDispatcher::ReqSendChat(pb::ChannelType type, const std::string& content, std::int64_t uid) {
    // Must precede Send, so that the answer finds its entry.
    ChatDataManager::Instance().OnSent(type, uid);
    Send<pb::ReqSendChat>([&](auto& m) {
        m.set_type(type);
        m.set_content(content);
        m.set_uid(uid);
    });
}

} // namespace game
