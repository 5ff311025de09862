/*
 * Runs a chat page over lines that a derived class supplies. The log is told only how many lines
 * there are, and asks back by index for the height and the content of a row. Sending goes through
 * the derived class, which may refuse.
 */
#include "social/friends/ChatPage.h"

#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/Toast.h"

namespace game {

void ChatPage::OnCreate() {
    Tap(Tran_Close, kPlain, [this] { Close(); });
    Tap(Tran_ChatSureBtn, [this] { OnSendChatContent(); });
    log_.Bind<Com_ChatItem>([this](Com_ChatItem& ruler, int index) { return HeightOf(ruler, index); },
                            [this](Com_ChatItem& row, int index) { row.Show(MessageAt(index)); });
    log_.moved = [this] { Txt_NoChat->SetActive(log_.Count() == 0); };
}

void ChatPage::OnOpenUI() {
    UIBase::OnOpenUI();
    Ipt_Chat->SetText("");
}

void ChatPage::Fill() { log_.Reload(static_cast<int>(Messages().size())); }

void ChatPage::OnCloseUI() {
    UIBase::OnCloseUI();
    log_.Clear();
}

float ChatPage::HeightOf(Com_ChatItem& ruler, int index) const {
    const auto& line = Messages().at(index);
    // A height of 0 means not yet measured. The result is stored in the line itself, so later
    // calls skip the measuring.
    if (line.RowHeight == 0) line.RowHeight = ruler.HeightFor(line.Content);
    return line.RowHeight;
}

ChatMessage ChatPage::MessageAt(int index) const {
    const auto& line = Messages().at(index);
    const auto& player = PlayerDataManager::Instance();
    // The player's own lines use the current profile, and SenderOf is asked only about others.
    const bool isOwn = line.PlayerId == player.PlayerId;
    return {.content = line.Content,
            .time = MiscUtil::TimeToDate(MiscUtil::CurrentTimestap(), line.Time),
            .sender = isOwn ? ChatPlayerDataInfo{player.PlayerName, player.Level, player.PortraitId, player.HeadFrame}
                            : SenderOf(line),
            .isOwn = isOwn};
}

void ChatPage::OnSendChatContent() {
    const std::string text = Ipt_Chat->GetText();
    if (text.empty()) return Toast("ui_base_checkStrIsNullOrEmpty");
    // A refused text stays in the field, so the player can send it again.
    if (Send(text)) Ipt_Chat->SetText("");
}

} // namespace game
