/*
 * Lists the goods of one activity, starts their purchase and shows what was bought. Refresh picks
 * the rows that belong to the small type, and each cell takes its count and sold-out state from
 * ActivityShopManager. A tap leads to BuyActivityGoods, which checks stock and money and opens a
 * page for the count; the callback of that page sends the request. The result comes back as
 * ACTIVITY_SHOP_GOODS_CHANGE, which refreshes the list and opens the reward.
 */
#include "shop/stores/ActivityStoreList.h"

#include "activities/model/ListDispatchers.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "player/model/PlayerDataManager.h"
#include "shop/stores/Page_ActivityExchangeItems.h"
#include "tables/activities/Activities.h"

namespace game {

ENGINE_COMPONENT(Com_ActivityGoods);
ENGINE_COMPONENT(ActivityStoreList);

namespace {

void BuyActivityGoods(const ActivityShopGoodsCSVDataInfo* row) {
    const auto& player = PlayerDataManager::Instance();
    const auto reward = FirstItem(row->Resources());
    // Goods without a price are treated as costing 0 gold, so the page and the message below have
    // a currency to name.
    const auto price = FirstItem(row->Consumes()).value_or(ResourceItem(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 0));
    if (!reward || ActivityShopManager::Instance().SoldOut(*row)) return;
    // A function and not a number, so each call reads the present balance. It captures by value,
    // because the page may call it after this function has returned.
    const auto most = [row, currency = price.Id] {
        const auto balance = PlayerDataManager::Instance().GetActivityCurrency(currency);
        return ActivityShopManager::Instance().MaxPurchase(*row, balance);
    };
    // CheckEnough looks at the whole price, while the maximum looks at the balance of its first
    // currency only, so both have to pass.
    if (!Guards::Need(player.CheckEnough(row->Consumes()) && most() > 0, "MONEY_NOT_ENOUGH", GoodsName(price))) return;
    Page_ActivityExchangeItems::Show(*reward, price, most, [row](int count) {
        ActivityShopDispatcher::Instance().SendBuyActivityShopGoods(std::array{ActivityShopGoodsBuy{row->ID, count}});
    });
}

} // namespace

void Com_ActivityGoods::Refresh(const ActivityShopGoodsCSVDataInfo& row) {
    const auto& shops = ActivityShopManager::Instance();
    std::string limit;
    // A LimitBuy of 0 means no limit and leaves the text empty. With 2 of 5 bought, the text gets
    // 2 and 5.
    if (row.LimitBuy != 0)
        limit = LocalizationManager::GetFormatLocalString("UI_ACTIVITI_EXCHANGE_BUY_COUNT", shops.BuyCount(row.ID),
                                                          row.LimitBuy);
    Show(row.Resources(), row.Consumes(), PlayerDataManager::Instance().CheckEnough(row.Consumes()), std::move(limit),
         shops.SoldOut(row), {.marks = false, .wornSkin = true});
    // Has to follow Show, which puts the item into the icon. An item with Num 20 then reads x20.
    icon_->ShowCount(fmt::format("x{}", icon_->Shown().Num));
}

TopBarOptions ActivityStoreList::TopBar() const {
    TopBarOptions bar{.title = "UI_SHOP_ACTIVITY_SHOP"};
    const auto* part = ActivityModuleDataCSVData::Instance().Lookup(SmallType());
    // Currencies belong to the Pid of the activity's module row, not to the small type itself.
    // Without such a row the bar has none.
    for (const auto& currency : ActivityCurrencyCSVData::Instance().mDataInfoList())
        if (part && currency.ActivityId == part->Pid) bar.currencies.push_back(currency.ID);
    return bar;
}

void ActivityStoreList::OnCreate() {
    goods_.Bind([this](Com_ActivityGoods& view, Row row, int index) {
        view.Refresh(*row);
        PlayItemAnim(view, index);
    });
    for (const auto button : {&GoodsRow::Tran_bg, &GoodsRow::Tran_BuyBtn})
        goods_.OnTap(button, [](Row row) { BuyActivityGoods(row); });
    goods_.OnTap(&GoodsRow::Img_Item, [](Row row) {
        if (const auto item = FirstItem(row->Resources())) OpenItemTip(*item);
    });
}

void ActivityStoreList::OnEnter() {
    // A new balance changes which prices can be paid but not which rows are listed, so refilling
    // the cells is enough.
    Shown().Listen(SharedEventMsg::ACTIVITY_CURRENCY_CHANGE, [this] { goods_.Refill(); });
    Shown().Listen(SharedEventMsg::ACTIVITY_SHOP_GOODS_CHANGE,
                   [this](const Event& event) { OnBought(event.Data<std::vector<ActivityShopGoodsBuy>>()); });
}

void ActivityStoreList::Refresh(Scroll scroll) {
    std::vector<Row> rows;
    for (const auto& row : ActivityShopGoodsCSVData::Instance().mDataInfoList())
        if (row.ActivityId == SmallType()) rows.push_back(&row);
    goods_.Show(std::move(rows), scroll);
}

void ActivityStoreList::OnBought(const std::vector<ActivityShopGoodsBuy>& lines) {
    Refresh(Scroll::Stay);
    ResourceItems bought;
    // All lines are gathered into one list, so that a purchase of several goods opens one reward.
    // A line whose row is not found is skipped.
    for (const auto& line : lines)
        if (const auto* row = ActivityShopGoodsCSVData::Instance().getInfoByID(line.GoodsId))
            Resource::AddToItem(Resource().Merge(row->Resources(), line.Num), bought);
    OpenReward(std::move(bought));
}

} // namespace game
