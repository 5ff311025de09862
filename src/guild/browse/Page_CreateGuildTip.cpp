/*
 * Shows the name and the price of the new guild, and runs the caller's action if the player
 * agrees.
 */
#include "guild/browse/Page_CreateGuildTip.h"

#include "tables/system/Discrete.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_CreateGuildTip);

void Page_CreateGuildTip::Open(std::string name, Action confirmed) {
    UIManagerEx::Instance().OpenUI<Page_CreateGuildTip>([=](auto& page) {
        page.Txt_GuildName->SetText(name);
        page.confirmed_ = confirmed;
    });
}

void Page_CreateGuildTip::OnCreate() {
    Txt_Cost->SetText(std::to_string(*DiscreteCSVData::Instance().CREATE_GUILD_DIAMOND));
    Tap(GO_Cancle, [this] { Close(); });
    Tap(GO_Sure, [this] {
        Close();
        // The member is emptied before the call, so the action runs at most once for each opening
        // and isn't kept afterwards.
        if (const auto confirmed = std::exchange(confirmed_, {})) confirmed();
    });
}

} // namespace game
