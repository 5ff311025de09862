#pragma once
#include "activities/widgets/Com_OfferTab.h"
#include "activities/widgets/Com_SevenDay.h"
#include "tables/activities/ActivityGoods.h"
#include "ui/kit/Strip.h"

namespace game {

/// The weekly cards, one on each tab: the rewards of its days, and its price until it is owned.
class Page_WeeklyCard final : public UIBase {
    using Offer = ActivityWeeklyCardCSVDataInfo;

    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowDays();
    void Claim(int dayIndex);

    Strip<Com_OfferTab> tabs_{this, "TogGr_Opreate"};
    Strip<Com_SevenDay> days_{this, "Tran_Reward"};
    View<Text> Txt_LeftTime{this, "Txt_LeftTime"}, Txt_Sure{this, "Txt_Sure"};
    View<Image> Img_Money{this, "Img_Money"};
    View<Node> Tran_Buy{this, "Tran_Buy"}, GO_leftTime{this, "GO_leftTime"}, Tran_bg{this, "Tran_bg"},
        GO_Close{this, "GO_Close"}, UIAni_Bg{this, "UIAni_Bg"};
    /// The card of the selected tab.
    const Offer* offer_ = nullptr;
};

} // namespace game
