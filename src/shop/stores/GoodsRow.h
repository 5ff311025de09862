#pragma once
#include "common/widgets/Com_Item.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "shop/stores/ShopListData.h"

namespace game {

/// The base of the goods of stores and of activity stores: what they give, their price, their limit.
class GoodsRow : public ShopRow {
public:
    View<Node> Tran_bg{this, "Tran_bg"}, Img_Item{this, "Img_Item"}, Tran_BuyBtn{this, "Tran_BuyBtn"};

protected:
    void OnCreate() override;
    void Show(const std::optional<Resource>& reward, const std::optional<Resource>& price, bool affordable,
              std::string limit, bool soldOut, const ItemLook& look);
    /// Shows the price in red when the player can't pay it.
    void ShowAffordable(bool affordable);

    View<Node> Tran_Mask{this, "Tran_Mask"};
    View<Com_Item> icon_{this, "Img_Item"};

private:
    View<Text> Txt_GoodsName{this, "Txt_GoodsName"}, Txt_BuyCount{this, "Txt_BuyCount"},
        Txt_MoneyNum{this, "Txt_MoneyNum"};
    View<Image> Img_MoneyType{this, "Img_MoneyType"}, Img_Quality{this, "Img_Quality"};
};

/// An amount of a currency.
class Com_Currency final : public UIBase {
public:
    void Refresh(const ResourceItem& amount);

private:
    View<Image> Img_Currency{this, "Img_Currency"};
    View<Text> Txt_Count{this, "Txt_Count"};
};

/// Returns the name of a thing, or an empty text.
std::string GoodsName(const ResourceItem& item);

} // namespace game
