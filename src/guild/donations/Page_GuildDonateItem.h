#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guild/donations/DonationView.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The player gives items to the request of another member.
class Page_GuildDonateItem final : public UIBase {
public:
    static void Open(const pb::MsgDonationInfo& donation);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    /// Whether the player can give so many. If not, a toast has told why.
    bool Check(int amount) const;
    void SetCount(int count);
    int Owned() const;
    /// What the player has given to this request before.
    int Given() const;

    DonationView request_{this};
    View<Text> Txt_CurHaveItem{this, "Txt_CurHaveItem"}, Txt_CurLeftNum{this, "Txt_CurLeftNum"},
        Inp_Count{this, "Inp_Count"};
    View<Image> Img_add{this, "Img_add"}, Img_sub{this, "Img_sub"};
    View<Node> Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    pb::MsgDonationInfo donation_;
    int count_ = 1;
};

} // namespace game
