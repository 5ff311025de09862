/*
 * Lists the selected goods with their total and sends them as one purchase. After sending, the
 * page stays open until a success or a lost answer closes it, or the player does.
 */
#include "shop/stores/Page_GoodsSureBuy.h"

#include "net/RequestFailed.h"
#include "shop/model/ShopRequestDispatcher.h"

namespace game {

ENGINE_COMPONENT(Page_GoodsSureBuy);

void Page_GoodsSureBuy::OnCreate() {
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] { Buy(); });
}

void Page_GoodsSureBuy::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::BUY_GOODS_SUCCES, [this] { Close(); });
    WhileOpen(kAnswerLost, [this] { Close(); });
}

void Page_GoodsSureBuy::Fill() {
    // Rows no longer on sale leave goods_ itself, so Buy sends what the last Fill priced.
    std::erase_if(goods_, [](const auto* row) { return !IsOnSale(*row); });
    if (goods_.empty()) return Close();
    ResourceItems items;
    // Only the first item of a row is pictured, and a row without one still counts in the total.
    for (const auto* row : goods_)
        if (const auto item = FirstItem(row->Resources())) items.push_back(*item);
    rewards_.Show(std::move(items));
    total_.Show(PriceOfAll(goods_).ToItem(), &Com_Currency::Refresh);
}

void Page_GoodsSureBuy::Buy() {
    if (!guard_.Pass()) return;
    std::vector<GoodsBuy> lines;
    for (const auto* row : goods_) lines.push_back({row->ID, 1});
    ShopRequestDispatcher::Instance().sendBuy(lines);
}

} // namespace game
