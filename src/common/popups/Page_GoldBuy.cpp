/*
 * Feeds the shared purchase popup with the gold table and with the number of purchases left that
 * PlayerDataManager keeps. Buy sends the request, and the page starts over when BuyGoldCountChange
 * arrives while it is open. At start its opener is also placed in the openGoldBuy hook.
 */
#include "common/popups/Page_GoldBuy.h"

#include "common/Open.h"
#include "framework/base/AtStart.h"
#include "framework/input/EventTriggerListener.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "tables/shop/Recharge.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_GoldBuy);

namespace {

const AtStart kOfferGold([] { openGoldBuy.Set(OpenGoldBuy); });

} // namespace

void Page_GoldBuy::OnCreate() {
    BatchPurchase::OnCreate();
    // Holding the button repeats the same step as a tap, so the limits in Add and Subtract apply
    // to each repeat.
    EventTriggerListener::Get(Tran_add)->onLongPressFrequence.Set([this](auto...) { Add(); });
    EventTriggerListener::Get(Tran_sub)->onLongPressFrequence.Set([this](auto...) { Subtract(); });
}

void Page_GoldBuy::OnOpenUI() {
    BatchPurchase::OnOpenUI();
    WhileOpen(SharedEventMsg::BuyGoldCountChange, [this] { StartOver(); });
}

std::vector<BatchPurchase::Deal> Page_GoldBuy::Deals() const {
    std::vector<Deal> deals;
    const auto& table = DiamondBuyGoldCSVData::Instance();
    for (int count = 1; count <= table.RowCount(); ++count)
        if (const auto* row = table.getInfoByID(count)) deals.push_back({row->Consume, row->Gold});
    return deals;
}

int Page_GoldBuy::Left() const { return std::max(PlayerDataManager::Instance().LeftBuyGoldCount, 0); }

void Page_GoldBuy::ShowSoldOut(bool soldOut) {
    constexpr Color kUsedUp{0.8509f, 0.145f, 0.0509f, 1}, kWhite{1, 1, 1, 1};
    Txt_nowcount->SetColor(soldOut ? kUsedUp : kWhite);
    if (const auto deals = Deals(); soldOut && !deals.empty()) ShowDeal(deals.front());
}

void Page_GoldBuy::OnLimitReached() { Toast("LEFT_BUY_COUNT_NOT_ENOUGH"); }

void Page_GoldBuy::OnEndEdit(int typed) {
    // Finds the largest count that is within the typed number, the purchases left and the diamonds
    // held. Typing 8 with 5 left and diamonds for 3 gives 3. Typing 0 gives 1, and that first
    // purchase is not tested for its price.
    int count = 1;
    while (count < std::min(typed, Left()) && CanPay(Total(count + 1))) ++count;
    SetCount(count);
    if (Left() < 1) OnLimitReached();
}

void Page_GoldBuy::Buy() {
    if (Left() < 1) return OnLimitReached();
    PlayerDataDispatcher::Instance().SendBuyGold(Count(), Total(Count()).amount);
}

} // namespace game
