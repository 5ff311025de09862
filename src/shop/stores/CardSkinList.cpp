/*
 * Lists the skins of the chosen tag that ShopManager holds, and keeps one of them selected for the
 * page to show. A tap on a card moves the selection and refreshes, and the buy button hands the
 * row to ShopManager. Additions and removals reset the selection, while an update only refills the
 * cells.
 */
#include "shop/stores/CardSkinList.h"

#include "shop/model/ShopManager.h"
#include "shop/stores/Page_Shop.h"
#include "shop/widgets/Offers.h"
#include "tables/cards/CardSkin.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_ShopCardSkin);
ENGINE_COMPONENT(CardSkinList);

void Com_ShopCardSkin::Fresh(const CardSkinShopCSVDataInfo& row, bool selected) {
    const auto* goods = ShopManager::Instance().GetCardSkinById(row.ID);
    ShowSprite(Img_Item, row.Bundle, row.Asset);
    ShowMallPrice(Img_MoneyType, *Txt_MoneyNum, row.MoneyType, row.MoneyNum);
    Img_Hot->SetActive(row.IsHot());
    Img_New->SetActive(row.IsNew());
    // Mark is searched for single digits, so "12" shows both badges and "1" only this one.
    Img_L2D->SetActive(row.Mark.find('1') != std::string::npos);
    Img_ExScene->SetActive(row.Mark.find('2') != std::string::npos);
    Tran_SellOut->SetActive(goods && goods->Buy);
    Tran_Select->SetActive(selected);
    Txt_Time->SetText(SkinSaleText(row));
}

std::vector<TabData> CardSkinList::Tabs() const {
    std::vector<TabData> tabs;
    for (const auto& [tag, name] : CardSkinShopCSVData::Instance().TagTapId2NameDic()) tabs.push_back({tag, name});
    return tabs;
}

void CardSkinList::OnCreate() {
    skins_.Bind([this](Com_ShopCardSkin& view, Row row, int index) {
        view.Fresh(*row, row == selected_);
        PlayItemAnim(view, index);
    });
    skins_.OnTap(&Com_ShopCardSkin::Tran_Card, [this](Row row) {
        selected_ = row;
        Refresh(Scroll::Stay);
    });
    skins_.OnTap(&Com_ShopCardSkin::Tran_BuyBtn, [](Row row) {
        // The goods are looked up again at the tap, so a skin that has left the shop or is already
        // bought does nothing.
        if (const auto* goods = ShopManager::Instance().GetCardSkinById(row->ID); goods && !goods->Buy)
            ShopManager::BuyCardSkin(row, CardSkinCSVData::Instance().getInfoByID(row->CardSkinId));
    });
}

void CardSkinList::OnEnter() {
    // With no selection, the next Refresh falls back to the first row.
    selected_ = nullptr;
    for (const auto event : {SharedEventMsg::UI_SHOP_CARD_SKIN_ADD, SharedEventMsg::UI_SHOP_CARD_SKIN_DELETE})
        Shown().Listen(event, [this] {
            selected_ = nullptr;
            Refresh(Scroll::Stay);
        });
    Shown().Listen(SharedEventMsg::UI_SHOP_CARD_SKIN_UPDATE, [this](const Event& event) {
        const auto& goods = event.Data<ShopCardSkinGoods>();
        if (const auto* skin = CardSkinCSVData::Instance().Lookup(goods.CardSkinId); skin && goods.Buy)
            Toast("UI_SHOP_CARDSKIN_BUY_COMPLETE", std::string(skin->Name));
        skins_.Refill();
    });
    // The sale text is written only by Fresh, so the cells are refilled each second to keep it
    // current.
    Shown().Every(1, [this] { skins_.Refill(); });
}

void CardSkinList::Refresh(Scroll scroll) {
    std::vector<Row> rows;
    for (const auto* row : CardSkinShopCSVData::Instance().GetTagTapItems(SmallType()))
        if (ShopManager::Instance().GetCardSkinById(row->ID)) rows.push_back(row);
    // A selection that is not among the rows gives way to the first one, or to null when there are
    // none. This must precede Show, because the cells compare their row with selected_ and the
    // rows are moved away there.
    if (std::ranges::count(rows, selected_) == 0) selected_ = rows.empty() ? nullptr : rows.front();
    skins_.Show(std::move(rows), scroll);
    Page().ShowSkin(selected_);
}

} // namespace game
