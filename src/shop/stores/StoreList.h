#pragma once
#include "shop/stores/GoodsRow.h"
#include "shop/stores/StoreRules.h"
#include "ui/kit/Strip.h"

namespace game {

class Com_Goods final : public GoodsRow {
public:
    void Refresh(const ShopGoodsCSVDataInfo& row, bool selected, bool affordable);
    /// Shows whether the player can pay for these goods and for `extra` more of their currency. If not, or if they are
    /// sold out, it covers them.
    void CheckEnough(int extra);
    /// Takes the mark of the selection away.
    void CancleSelect() { Img_Select->SetActive(false); }

private:
    View<Node> Img_Select{this, "Img_Select"};
    const ShopGoodsCSVDataInfo* goodsConf_ = nullptr;
};

/// The stores. Goods are bought alone in any amount, or selected and bought together, one of each.
class StoreList final : public ShopListData {
public:
    std::vector<TabData> Tabs() const override;
    TopBarOptions TopBar() const override;

private:
    using Row = const ShopGoodsCSVDataInfo*;

    void OnCreate() override;
    void OnEnter() override;
    void Refresh(Scroll scroll) override;
    void RefreshStoreButtom();
    void RefreshTime();

    /// Returns the price of the selection with these goods in it.
    Resource PriceWith(Row row) const;
    void OnSelectGoods(Row row);
    void DropSelection();
    void OnBuyGoodsSuccess(const std::vector<GoodsBuy>& lines);
    void OnFlushClick();
    const ShopCSVDataInfo* Store() const;

    RowList<Com_Goods, Row> goods_{this, "List_Goods", {.cell = {288, 340}, .perLine = 5}};
    Strip<Com_Currency> total_{this, "Tran_CurrencyContent"};
    View<Node> Tran_ButtonView{this, "Tran_ButtonView"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    View<Node> Tran_RefreshTime{this, "Tran_RefreshTime"}, Img_Flush{this, "Img_Flush"};
    View<Text> Txt_Time{this, "Txt_Time"};
    GoodsRows selectGoods_;
};

} // namespace game
