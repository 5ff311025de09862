#pragma once
#include "engine/ui/InputField.h"
#include "social/widgets/ChatLog.h"
#include "social/widgets/Com_ChatItem.h"

namespace game {

/// The base of the personal and the local chat. It has the log, the input field and the send button.
class ChatPage : public UIBase {
protected:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;

    /// Shows the line that the model has just added, if it belongs to this chat.
    void ShowNewLine() { log_.Append(static_cast<int>(Messages().size())); }
    void ScrollToEnd() { log_.ScrollToEnd(); }

private:
    virtual const ChatLines& Messages() const = 0;
    /// Returns the name, level and head of another player.
    virtual ChatPlayerDataInfo SenderOf(const ChatLine& line) const = 0;
    /// Sends a text that is not empty, and returns whether it went out.
    virtual bool Send(const std::string& text) = 0;

    float HeightOf(Com_ChatItem& ruler, int index) const;
    ChatMessage MessageAt(int index) const;
    void OnSendChatContent();

    ChatLog log_{this, "Tran_Log"};
    View<InputField> Ipt_Chat{this, "Ipt_Chat"};
    View<Node> Tran_Close{this, "Tran_Close"}, Tran_ChatSureBtn{this, "Tran_ChatSureBtn"};
    View<Node> Txt_NoChat{this, "Txt_NoChat"};
};

} // namespace game
