#pragma once
#include "shop/stores/MallRows.h"
#include "shop/widgets/DoubleTapGuard.h"

namespace game {

/// The mall: a list for each of its tabs.
class ShoppingMallList final : public ShopListData {
public:
    /// Returns the tabs that have goods.
    std::vector<TabData> Tabs() const override;
    TopBarOptions TopBar() const override {
        return {.title = "UI_ShopingMall_Page", .specials = {pb::SPECIAL_PAY_MONEY}};
    }

private:
    void OnCreate() override;
    void OnEnter() override;
    void Refresh(Scroll scroll) override;
    /// Shows in the rows what the player can pay, and nothing else.
    void RefreshPrices();
    /// Ends the red points of the gift packs for today. The rows that were filled before keep theirs, so that the
    /// player sees which packs they meant.
    void RememberVisit();
    void OnClickBuy(const MallGoodsPtr& goods);
    ShopingMallTabType Tab() const { return static_cast<ShopingMallTabType>(SmallType()); }

    static constexpr RowShape kWideGoods{.cell = {480, 384}, .perLine = 3};
    RowList<Com_Mall_Pay, MallGoodsPtr> pay_{this, "List_Pay", kWideGoods};
    RowList<Com_Mall_Diamond, MallGoodsPtr> diamonds_{this, "List_Diamonds", kWideGoods};
    RowList<Com_Mall_KAC, MallGoodsPtr> packs_{this, "List_Packs", kWideGoods};
    RowList<Com_Mall_Prop, MallGoodsPtr> props_{this, "List_Props", {.cell = {288, 500}, .perLine = 5}};
    RowList<Com_Mall_CumulativeRecharge, CumulativeRechargeInfo> tiers_{this, "List_Tiers", {.cell = {1440, 176}}};
    /// Holds a child for each tab, in their order.
    View<Node> Tran_Lists{this, "Tran_Lists"};
    DoubleTapGuard guard_;
};

} // namespace game
