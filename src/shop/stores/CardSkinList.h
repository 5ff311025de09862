/*
 * Declares the list of skins on sale and the cell that draws one of them. The list owns the
 * selection and tells each cell whether it is the selected one, so a cell keeps no state of its
 * own.
 */
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "shop/stores/ShopListData.h"
#include "tables/shop/SkinShop.h"

namespace game {

class Com_ShopCardSkin final : public ShopRow {
public:
    void Fresh(const CardSkinShopCSVDataInfo& row, bool selected);

    // Public because CardSkinList attaches its tap handlers through pointers to these members.
    View<Node> Tran_Card{this, "Tran_Card"}, Tran_BuyBtn{this, "Tran_BuyBtn"};

private:
    View<Image> Img_Item{this, "Img_Item"}, Img_MoneyType{this, "Img_MoneyType"};
    View<Text> Txt_MoneyNum{this, "Txt_MoneyNum"}, Txt_Time{this, "Txt_Time"};
    View<Node> Img_L2D{this, "Img_L2D"}, Img_ExScene{this, "Img_ExScene"}, Img_Hot{this, "Img_Hot"},
        Img_New{this, "Img_New"};
    View<Node> Tran_SellOut{this, "Tran_SellOut"}, Tran_Select{this, "Tran_Select"};
};

/// The skins that are on sale. The page shows the selected one at full length.
class CardSkinList final : public ShopListData {
public:
    std::vector<TabData> Tabs() const override;
    TopBarOptions TopBar() const override { return {.title = "UI_SHOP_CARDSKIN"}; }

private:
    using Row = const CardSkinShopCSVDataInfo*;

    void OnCreate() override;
    void OnEnter() override;
    void Refresh(Scroll scroll) override;

    RowList<Com_ShopCardSkin, Row> skins_{this, "List_Skins", {.cell = {360, 620}, .perLine = 4}};
    // Points at a row of the table and is compared by address. It is null when the list is empty.
    Row selected_ = nullptr;
};

} // namespace game
