/*
 * Fills two panels that describe goods of the mall, and runs the pages that confirm their
 * purchase. The base page holds just a goods id. Each Fill looks the goods up again, shows the
 * price and leaves the rest to RefreshItem, which hands the goods to the embedded panel.
 */
#include "shop/stores/MallTips.h"

#include "shop/widgets/Offers.h"

namespace game {

ENGINE_COMPONENT(ShopingMallTipKAC);
ENGINE_COMPONENT(ShopingMallTipProp);
ENGINE_COMPONENT(Page_ShoppingMallTips_KAC);
ENGINE_COMPONENT(Page_ShoppingMallTips_Prop);

void ShopingMallTipKAC::Show(const ShopingMallGoods& goods, bool withNames) {
    Active(true);
    ShowSprite(Img_Icon, goods.Config->Bundle, goods.Config->Asset);
    goodsName->SetText(goods.Config->Name);
    goodsDesc->SetText(withNames ? "" : LocalizationManager::GetLocalString("UI_BUY_KAC_TIP"));
    goodsRewards.Look().name = withNames;
    goodsRewards.Show(goods.Config->ImmediateRewards());
}

void ShopingMallTipProp::Show(const ShopingMallGoods& goods) {
    Active(true);
    ShowSprite(Img_Icon, goods.Config->Bundle, goods.Config->Asset);
    goodsName->SetText(goods.Config->Name);
    goodsDesc->SetText(goods.Config->Desc);
    goodsInfo->SetText(PurchasesLeftText(goods));
}

void MallConfirmation::OnCreate() {
    Tap(Tran_Cancle, [this] { Close(); });
    // The goods are looked up at the tap, so an id that is no longer found closes the page and
    // sends nothing.
    Tap(Tran_Sure, [this] {
        Close();
        if (const auto goods = ShopingMallManager::Instance().Find(goodsId_))
            ShopingMallManager::SendBuyShopMall(*goods);
    });
}

void MallConfirmation::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::FLUSH_SHOPING_MALL});
}

void MallConfirmation::Fill() {
    const auto goods = ShopingMallManager::Instance().Find(goodsId_);
    if (!goods) return Close();
    ShowMallPrice(Img_Currency, *Txt_Price, goods->Config->MoneyType, goods->Money());
    RefreshItem(*goods);
}

void Page_ShoppingMallTips_KAC::RefreshItem(const ShopingMallGoods& goods) {
    static constexpr std::array kLimitKeys{"UI_DAY_LIMIT", "UI_WEEK_LIMIT", "UI_MONTH_LIMIT", "UI_YEAR_LIMIT",
                                           "UI_TOTAL_LIMIT"};
    tip_->Show(goods, true);
    const int period = goods.Config->LimitBuyType;
    std::string limit;
    // The periods count from 1 and the keys from 0: period 2 picks kLimitKeys[1], the weekly text.
    // A period outside 1 to 5 adds no limit text.
    if (period >= 1 && period <= std::ssize(kLimitKeys))
        limit = LocalizationManager::GetFormatLocalString(kLimitKeys[period - 1], PurchasesLeft(goods));
    // The end of the sale is added only for goods with a period other than 0.
    if (const auto end = SaleEndText(*goods.Config, "UI_YMD_FORMAT"); period != 0 && !end.empty()) limit += " " + end;
    Txt_Limit->SetText(std::move(limit));
}

} // namespace game
