#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guild/donations/DonationView.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/kit/RowList.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Who has given how many items.
class Com_DonatePlayerRecord final : public UIBase {
public:
    void Refresh(const pb::MsgDonationRecord& gift);

private:
    View<Image> Img_Access{this, "Img_Access"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_DonateNum{this, "Txt_DonateNum"};
};

/// The player's own request with its donors. Opening it collects what they have given.
class Page_GuildDonateItemMine final : public UIBase {
public:
    static void Open(std::int64_t donationId);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    DonationView request_{this};
    RowList<Com_DonatePlayerRecord, pb::MsgDonationRecord> gifts_{this, "List_Records", {.cell = {900, 64}}};
    View<Node> GO_Close{this, "GO_Close"};
    std::int64_t donationId_ = 0;
};

} // namespace game
