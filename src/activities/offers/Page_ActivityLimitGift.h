#pragma once
#include "activities/widgets/Com_OfferTab.h"
#include "common/widgets/RewardStrip.h"
#include "tables/activities/ActivityGoods.h"
#include "ui/kit/Strip.h"

namespace game {

/// A single pack of the limited gifts.
class Com_ALGOOds final : public UIBase {
public:
    void Refresh(const ActivityLimitGiftCSVDataInfo* pack);

private:
    void OnCreate() override;

    View<Text> Txt_Name{this, "Txt_Name"}, Txt_price{this, "Txt_price"};
    View<Image> Img_Money{this, "Img_Money"};
    View<Node> Tran_Btn{this, "Tran_Btn"};
    RewardStrip items_{this, "Tran_Items", {.size = 112, .name = true}};
    const ActivityLimitGiftCSVDataInfo* pack_ = nullptr;
};

/// The limited gifts of an activity. Each tab is a bundle, which is bought whole or pack by pack.
class Page_ActivityLimitGift final : public UIBase {
public:
    void InitData(int activityId) { activityId_ = activityId, select_ = 0; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    /// Moves the packs, but never beyond their ends.
    void Shift(float distance);

    Strip<Com_OfferTab> tabs_{this, "TogGr_Opreate"};
    Strip<Com_ALGOOds> goods_{this, "Tran_Goods"};
    View<Text> Txt_Time{this, "Txt_Time"}, Txt_OldPrice{this, "Txt_OldPrice"}, Txt_Sure{this, "Txt_Sure"},
        Txt_SureMask{this, "Txt_SureMask"}, Txt_price{this, "Txt_price"};
    View<Image> Img_Money{this, "Img_Money"};
    View<Node> Tran_Buy{this, "Tran_Buy"}, Img_SureMask{this, "Img_SureMask"}, Tran_bg{this, "Tran_bg"},
        GO_Close{this, "GO_Close"}, GO_Left{this, "GO_Left"}, GO_Right{this, "GO_Right"}, UIAni_Bg{this, "UIAni_Bg"};
    const ActivityLimitGiftCSVDataInfo* bundle_ = nullptr;
    int activityId_ = 0, select_ = 0;
};

} // namespace game
