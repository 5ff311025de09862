#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guild/donations/DonationView.h"
#include "proto/guild.pb.h"
#include "social/widgets/Com_ChatItem.h"
#include "tables/Protocol.h"
#include "ui/kit/PlayerHead.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A request for items in the chat, with the button that gives to it or shows the player's own.
class Com_GuildChatDonate final : public UIBase {
public:
    /// A request that the client doesn't hold is shown as ended.
    void Show(const pb::MsgGuildChatRecord& record);

private:
    enum class DonateState { NONE, SELF, DONATE_MAX, TOTAL_MAX };

    void OnCreate() override;
    void ShowRequester(const pb::MsgGuildChatRecord& record);
    void ShowRequest(const pb::MsgDonationInfo& donation);
    static DonateState StateOf(const pb::MsgDonationInfo& donation);
    void OnClickButton();

    View<Node> Tran_Head{this, "Tran_Head"}, GO_DonateEnd{this, "GO_DonateEnd"},
        GO_DonateContent{this, "GO_DonateContent"};
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Image> Img_PlayerTag{this, "Img_PlayerTag"}, Img_Donate{this, "Img_Donate"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Time{this, "Txt_Time"}, Txt_Donate{this, "Txt_Donate"};
    DonationView request_{this};
    std::int64_t donationId_ = 0;
};

/// A row of the guild's chat: a message, a request for items, a notice, or the line above the new records.
class Com_GuildChatItem final : public UIBase {
public:
    float GetPreferredHeight(const pb::MsgGuildChatRecord& record);
    void Fresh(const pb::MsgGuildChatRecord& record);

private:
    View<Com_ChatItem> message_{this, "Tran_Message"};
    View<Com_GuildChatDonate> donation_{this, "Tran_Donation"};
    View<Text> Txt_System{this, "Txt_System"};
    View<Node> Tran_History{this, "Tran_History"};
};

} // namespace game
