/*
 * Shows the player's own request with its donors, and collects what has come in. The page keeps
 * only the id and looks the request up in the model each time, so it never holds a pointer across
 * updates.
 */
#include "guild/donations/Page_GuildDonateItemMine.h"

#include "framework/util/MiscUtil.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/widgets/GuildLooks.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_DonatePlayerRecord);
ENGINE_COMPONENT(Page_GuildDonateItemMine);

void Com_DonatePlayerRecord::Refresh(const pb::MsgDonationRecord& gift) {
    ShowAccessTag(Img_Access, gift.access());
    Txt_PlayerName->SetText(gift.player_name());
    Txt_DonateNum->SetText(std::to_string(gift.num()));
}

void Page_GuildDonateItemMine::Open(std::int64_t donationId) {
    UIManagerEx::Instance().OpenUI<Page_GuildDonateItemMine>([=](auto& page) { page.donationId_ = donationId; });
}

void Page_GuildDonateItemMine::OnCreate() {
    gifts_.Bind(&Com_DonatePlayerRecord::Refresh);
    Tap(GO_Close, kPlain, [this] { Close(); });
}

void Page_GuildDonateItemMine::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::GUILD_DISMISS});
    gifts_.ScrollTo(0);
}

void Page_GuildDonateItemMine::AskServer() {
    const auto* held = GuildManager::Instance().GetGuildDonation(donationId_);
    // Asks only when something is waiting: with 5 given and 3 collected a request goes out, with 5
    // and 5 none does.
    if (held && held->received() < held->progress())
        GuildRequestDispatcher::Instance().ReqReceiveDonationReward(donationId_);
}

void Page_GuildDonateItemMine::Fill() {
    const auto* held = GuildManager::Instance().GetGuildDonation(donationId_);
    // A request that the model no longer holds closes the page.
    if (!held) return Close();
    request_.Show(*held);
    gifts_.Show(MiscUtil::AsList(held->record()));
}

} // namespace game
