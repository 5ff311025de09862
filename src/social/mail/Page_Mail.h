#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/ui/ScrollView.h"
#include "social/mail/Com_Mail.h"
#include "ui/kit/RowList.h"

namespace game {

/// The mailbox: the list of mails, the newest first, and the selected one with its attachment.
class Page_Mail final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void RefreshContent();
    void Select(const Mail& mail);
    void ClaimSelected();
    /// Sends nothing unless all attachments fit together.
    void ClaimAll();

    RowList<Com_Mail, Mail> mails_{this, "Tran_MailList", {.cell = {596, 152}}};
    RewardStrip attachment_{this, "Tran_AttenmentList"};
    View<Text> Txt_MailNum{this, "Txt_MailNum"};
    View<Node> Tran_ContentBg{this, "Tran_ContentBg"}, Tran_nocontent{this, "Tran_nocontent"};
    View<Text> Txt_contentName{this, "Txt_contentName"}, Txt_Content{this, "Txt_Content"};
    View<ScrollView> Scro_Content{this, "Scro_Content"};
    View<Text> Txt_senderName{this, "Txt_senderName"}, Txt_senderTimeDetail{this, "Txt_senderTimeDetail"};
    View<Node> Img_Close{this, "Img_Close"};
    View<Node> Btn_ReceiveAll{this, "Btn_ReceiveAll"}, Btn_ReceiveAttenment{this, "Btn_ReceiveAttenment"};
};

} // namespace game
