#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "social/widgets/ChatLog.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The guild's notice and its chat, in which members also ask for items. It lies over the hall while it is shown.
class GuildChatPannel final : public UIBase {
public:
    /// Called for a tap beside the panel.
    Action dismissed;

    void Show();
    void Hide();
    /// Does nothing while it is hidden.
    void Fill() override;

private:
    void OnCreate() override;
    /// Shows the whole log anew. A reader who was at its end stays there.
    void FreshChat();
    void OnAddChat();
    /// The button that jumps to the end, and the count of the requests above the window.
    void FreshJumps();
    void FreshAnnounce();
    void FreshDonateButton();
    void OnClickSend();
    void OnClickDonate();

    ChatLog log_{this, "Tran_Log"};
    View<Node> GO_Mask{this, "GO_Mask"}, GO_AnnounceTag{this, "GO_AnnounceTag"};
    View<Node> GO_Donate{this, "GO_Donate"}, GO_Send{this, "GO_Send"};
    View<Node> GO_DonateTip{this, "GO_DonateTip"}, GO_JumpLast{this, "GO_JumpLast"};
    View<Text> Txt_Announce{this, "Txt_Announce"}, Txt_DonateText{this, "Txt_DonateText"},
        Txt_DonateNum{this, "Txt_DonateNum"};
    View<InputField> Ipt_Chat{this, "Ipt_Chat"};
    /// The first row that was in sight when the panel was hidden. It is nothing when the log was at its end.
    std::optional<int> leftAt_;
    Scope shown_;
};

} // namespace game
