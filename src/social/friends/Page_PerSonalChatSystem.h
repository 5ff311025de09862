#pragma once
#include "social/friends/ChatPage.h"

namespace game {

/// The conversation with one friend. While it is open, the model knows that friend as the current partner.
class Page_PerSonalChatSystem final : public ChatPage {
public:
    /// Called by the opener.
    void SetPartner(std::int64_t uid, ChatPlayerDataInfo partner);

private:
    void OnOpenUI() override;
    void OnCloseUI() override;
    const ChatLines& Messages() const override;
    ChatPlayerDataInfo SenderOf(const ChatLine&) const override { return partner_; }
    bool Send(const std::string& text) override;

    View<Text> Txt_ChatToPlayer{this, "Txt_ChatToPlayer"};
    std::int64_t playerUid_ = 0;
    ChatPlayerDataInfo partner_;
};

} // namespace game
