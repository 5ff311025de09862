#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "shop/model/RechargeManager.h"
#include "shop/model/ShopingMallManager.h"
#include "shop/stores/ShopListData.h"

namespace game {

using MallGoodsPtr = std::shared_ptr<ShopingMallGoods>;

/// "UI_TIME_END_TIP" with the date in the pattern of that key; empty for a sale without an end.
std::string SaleEndText(const ShopingMallCSVDataInfo& row, std::string_view patternKey);
/// Returns how many more purchases the limit allows.
int PurchasesLeft(const ShopingMallGoods& goods);
/// "UI_TOTAL_BUY_COUNT" with that number and the limit; empty without a limit.
std::string PurchasesLeftText(const ShopingMallGoods& goods);

/// The base of the goods of the mall. Each tab has its own kind, which adds two lines of notes and its marks.
class ShopMallItem : public ShopRow {
public:
    void Fresh(const ShopingMallGoods& goods);
    /// Shows the price alone, which is red while the player is short of it.
    void ShowPrice(const ShopingMallGoods& goods);

    View<Node> Tran_Bg{this, "Tran_Bg"};

protected:
    void OnCreate() override;
    /// Fresh calls this last, when the notes are empty.
    virtual void OnDataChange(const ShopingMallGoods& goods) = 0;
    /// Covers the goods, and makes their tags grey.
    void ShowSoldOut(bool soldOut);

    View<Text> Txt_Note{this, "Txt_Note"}, Txt_EndTime{this, "Txt_EndTime"};
    View<Node> Tran_Hot{this, "Tran_Hot"}, Tran_TimeLimit{this, "Tran_TimeLimit"}, Tran_Double{this, "Tran_Double"};

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Price{this, "Txt_Price"}, Txt_BuyLv{this, "Txt_BuyLv"};
    View<Image> Img_Content{this, "Img_Content"}, Img_Currency{this, "Img_Currency"}, Tran_Button{this, "Tran_Button"};
    View<Node> Tran_Mask{this, "Tran_Mask"}, Tran_MaskHaveNone{this, "Tran_MaskHaveNone"};
    View<Node> Img_RedDot{this, "Img_RedDot"}, Txt_DailyGain{this, "Txt_DailyGain"};
    RewardStrip rewards_{this, "Tran_ItemsContent", {.size = 96, .name = true}};
};

class Com_Mall_Pay final : public ShopMallItem {
    void OnDataChange(const ShopingMallGoods& goods) override;
};

/// Diamonds and month cards.
class Com_Mall_Diamond final : public ShopMallItem {
    void OnDataChange(const ShopingMallGoods& goods) override;

    View<Node> Tran_Diamond{this, "Tran_Diamond"};
    View<Text> Txt_Diamond{this, "Txt_Diamond"};
};

/// A gift pack.
class Com_Mall_KAC final : public ShopMallItem {
    void OnDataChange(const ShopingMallGoods& goods) override;
};

class Com_Mall_Prop final : public ShopMallItem {
    void OnDataChange(const ShopingMallGoods& goods) override;
};

/// A tier of the rewards for all that the player has paid.
class Com_Mall_CumulativeRecharge final : public ShopRow {
public:
    void Fresh(const CumulativeRechargeInfo& tier);

    View<Node> Tran_Bg{this, "Tran_Bg"};

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Progress{this, "Txt_Progress"};
    View<Slider> Slider_Progress{this, "Slider_Progress"};
    View<Node> Tran_Ready{this, "Tran_Ready"}, Tran_Mask{this, "Tran_Mask"};
    RewardStrip rewards_{this, "Tran_ItemsContent", {.size = 112}};
};

} // namespace game
