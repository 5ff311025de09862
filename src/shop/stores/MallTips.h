#pragma once
#include "shop/stores/MallRows.h"

namespace game {

/// Says what a gift pack holds. It can be embedded in any page.
class ShopingMallTipKAC final : public UIBase {
public:
    /// With names the rewards speak for themselves. Without them a line introduces the strip.
    void Show(const ShopingMallGoods& goods, bool withNames = false);
    void Hide() { Active(false); }

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> goodsName{this, "goodsName"}, goodsDesc{this, "goodsDesc"};
    RewardStrip goodsRewards{this, "goodsRewards", {.size = 112}};
};

/// Says what a prop does and how many are left. It can be embedded in any page.
class ShopingMallTipProp final : public UIBase {
public:
    void Show(const ShopingMallGoods& goods);
    void Hide() { Active(false); }

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> goodsName{this, "goodsName"}, goodsDesc{this, "goodsDesc"}, goodsInfo{this, "goodsInfo"};
};

/// The base of the two pages that confirm a purchase in the mall. They close before they buy.
class MallConfirmation : public UIBase {
public:
    void InitData(int goodsId) { goodsId_ = goodsId; }

private:
    virtual void RefreshItem(const ShopingMallGoods& goods) = 0;
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    View<Image> Img_Currency{this, "Img_Currency"};
    View<Text> Txt_Price{this, "Txt_Price"};
    View<Node> Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    int goodsId_ = 0;
};

class Page_ShoppingMallTips_KAC final : public MallConfirmation {
    void RefreshItem(const ShopingMallGoods& goods) override;

    View<ShopingMallTipKAC> tip_{this, "Tip"};
    View<Text> Txt_Limit{this, "Txt_Limit"};
};

class Page_ShoppingMallTips_Prop final : public MallConfirmation {
    void RefreshItem(const ShopingMallGoods& goods) override { tip_->Show(goods); }

    View<ShopingMallTipProp> tip_{this, "Tip"};
};

} // namespace game
