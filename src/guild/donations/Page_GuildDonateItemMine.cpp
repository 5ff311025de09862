#include "guild/donations/Page_GuildDonateItemMine.h"

#include "framework/util/KeyedList.h"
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

void Page_GuildDonateItemMine::Open(const pb::MsgDonationInfo& donation) {
    UIManagerEx::Instance().OpenUI<Page_GuildDonateItemMine>([donation](auto& page) { page.donation_ = donation; });
}

void Page_GuildDonateItemMine::OnCreate() {
    gifts_.Bind(&Com_DonatePlayerRecord::Refresh);
    Tap(GO_Close, kPlain, [this] { Close(); });
}

void Page_GuildDonateItemMine::OnOpenUI() {
    UIBase::OnOpenUI();
    request_.Show(donation_);
    gifts_.Show(CopyToVector(donation_.record()), Scroll::ToStart);
    if (donation_.received() < donation_.progress())
        GuildRequestDispatcher::Instance().ReqReceiveDonationReward(donation_.donation_id());
}

} // namespace game
