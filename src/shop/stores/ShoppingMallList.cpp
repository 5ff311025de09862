/*
 * Shows one of five lists for the current mall tab and turns taps on goods into a page or a direct
 * purchase request. OnCreate binds the lists once, OnEnter makes one of them visible and listens
 * until the tab is left, and Refresh fills that list from the managers. A day number saved under
 * the red-dot key of a tab links Tabs, which reads it through MallTabCalls, with RememberVisit,
 * which writes it.
 */
#include "shop/stores/ShoppingMallList.h"

#include "framework/util/PlayerPreferences.h"
#include "framework/util/TimeTexts.h"
#include "shop/stores/MallTips.h"
#include "shop/stores/Page_Shop.h"

namespace game {

ENGINE_COMPONENT(ShoppingMallList);

namespace {

int MallDay() { return static_cast<int>(MiscUtil::GetDay(MiscUtil::CurrentTimestap())); }

bool MallTabCalls(ShopingMallTabType tab) {
    // A saved day equal to today silences the tab until the day number changes, whatever can be
    // bought or received.
    if (MiscUtil::GetInt(ShopingMallManager::GetRedDotKey(tab)) == MallDay()) return false;
    return tab == ShopingMallTabType::CumulativeRecharge ? RechargeManager::Instance().HasCanReceive()
                                                         : ShopingMallManager::Instance().CanBuy(tab);
}

} // namespace

std::vector<TabData> ShoppingMallList::Tabs() const {
    using enum ShopingMallTabType;
    std::vector<TabData> tabs;
    for (const auto tab : {PAY, DIAMOND, KAC, PROP, CumulativeRecharge}) {
        // The recharge tiers come from RechargeManager and not from the mall's goods, so their tab
        // skips this test and is listed even when the mall is empty.
        if (tab != CumulativeRecharge && !ShopingMallManager::Instance().CheckContainGoodsByType(tab)) continue;
        const std::string key = fmt::format("UI_SHOPINGMALL_{}", ShopingMallManager::GetRedDotKey(tab));
        tabs.push_back({static_cast<int>(tab), LocalizationManager::GetLocalString(key), MallTabCalls(tab)});
    }
    return tabs;
}

void ShoppingMallList::OnCreate() {
    const auto bind = [this](auto& list) {
        list.Bind([this](ShopMallItem& view, const MallGoodsPtr& goods, int index) {
            view.Fresh(*goods);
            PlayItemAnim(view, index);
        });
        list.OnTap(&ShopMallItem::Tran_Bg, [this](const MallGoodsPtr& goods) { OnClickBuy(goods); });
    };
    bind(pay_);
    bind(diamonds_);
    bind(packs_);
    bind(props_);
    tiers_.Bind([this](Com_Mall_CumulativeRecharge& view, const CumulativeRechargeInfo& tier, int index) {
        view.Fresh(tier);
        PlayItemAnim(view, index);
    });
    tiers_.OnTap(&Com_Mall_CumulativeRecharge::Tran_Bg, [](const CumulativeRechargeInfo& tier) {
        RechargeManager::Instance().SendReqReceiveCumulativeRecharge(tier.id);
    });
}

void ShoppingMallList::OnEnter() {
    // Children are matched by position, counted from 1: a small type of 3 shows the third child.
    // Their order must therefore follow the values of ShopingMallTabType.
    for (int tab = 1; const auto& list : Tran_Lists->Children()) list->SetActive(tab++ == SmallType());
    for (const auto event : {SharedEventMsg::FLUSH_SHOPING_MALL, SharedEventMsg::CUMRECHARGE_STATU_UPDATE})
        Shown().Listen(event, [this] { Refresh(Scroll::Stay); });
    Shown().Listen(SharedEventMsg::RefreshPlayerProperty, [this] { RefreshPrices(); });
    Shown().Listen(SharedEventMsg::CUMRECHARGE_RECEIVE_SUCCESS, [this] { Refresh(Scroll::ToStart); });
    Shown().Listen(SharedEventMsg::SHOPING_MALL_BUY_SUCCES,
                   [this] { Page().PlayerDialog(Page_Shop::SayInteractType::BUY); });

    // Refills from the records already held, without asking the manager again, and stops with
    // Shown when the tab is left.
    if (Tab() == ShopingMallTabType::DIAMOND) Shown().Every(1, [this] { diamonds_.Refill(); });
    if (Tab() == ShopingMallTabType::CumulativeRecharge) Page().ShowAwardCard();
}

void ShoppingMallList::Refresh(Scroll scroll) {
    auto goods = ShopingMallManager::Instance().GetGoodsByType(Tab(), true);
    switch (Tab()) {
        case ShopingMallTabType::PAY:
            return pay_.Show(std::move(goods), scroll);
        case ShopingMallTabType::DIAMOND:
            return diamonds_.Show(std::move(goods), scroll);
        case ShopingMallTabType::KAC:
            // The rows are filled before the visit is stored, because storing it makes
            // MallTabCalls false for the rest of the day.
            packs_.Show(std::move(goods), scroll);
            return RememberVisit();
        case ShopingMallTabType::PROP:
            return props_.Show(std::move(goods), scroll);
        default:
            return tiers_.Show(RechargeManager::Instance().GetCumRechargeInfos(), scroll);
    }
}

void ShoppingMallList::RefreshPrices() {
    const auto refresh = [](auto& list) {
        // Runs over all four lists, whichever is visible. Rows and records share an index, and an
        // index that has no row at the moment is passed over.
        for (int index = 0; index < list.Count(); ++index)
            if (const auto row = list.RowAt(index)) row->ShowPrice(*list.Records()[index]);
    };
    refresh(pay_);
    refresh(diamonds_);
    refresh(packs_);
    refresh(props_);
}

void ShoppingMallList::RememberVisit() {
    // After the first write the tab no longer calls, so further refreshes on the same day write
    // nothing. If nothing can be bought yet, no day is stored, and goods that become available
    // later today can still raise the red point.
    if (MallTabCalls(Tab())) MiscUtil::SetInt(ShopingMallManager::GetRedDotKey(Tab()), MallDay());
}

void ShoppingMallList::OnClickBuy(const MallGoodsPtr& goods) {
    if (goods->Waiting() || !goods->Have) return;
    Page().PlayerDialog(Page_Shop::SayInteractType::BUY);
    const auto init = [id = goods->ID](auto& page) { page.InitData(id); };
    // Packs and props open a page that gets the id of the goods. The two other lists of goods send
    // the request right here, so the guard is asked on that path alone.
    if (Tab() == ShopingMallTabType::KAC)
        UIManagerEx::Instance().OpenUI<Page_ShoppingMallTips_KAC>(init);
    else if (Tab() == ShopingMallTabType::PROP)
        UIManagerEx::Instance().OpenUI<Page_ShoppingMallTips_Prop>(init);
    else if (guard_.Pass())
        ShopingMallManager::SendBuyShopMall(*goods);
}

} // namespace game
