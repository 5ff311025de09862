#pragma once
#include "social/friends/ChatPage.h"

namespace game {

/// The local chat, which all players of the server can read.
class Page_ChatSystem final : public ChatPage {
private:
    void OnOpenUI() override;
    const ChatLines& Messages() const override;
    ChatPlayerDataInfo SenderOf(const ChatLine& line) const override;
    bool Send(const std::string& text) override;
};

} // namespace game
