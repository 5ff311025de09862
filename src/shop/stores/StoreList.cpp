/*
 * Lists the goods of a store and offers two ways to buy: the buy button opens a page for an amount
 * of one article, while taps on goods build a selection that goes to Page_GoodsSureBuy. Both the
 * rows and the total depend on selectGoods_, which decides the marks, the visible buttons and
 * whether one more article can be paid. A tap or a finished purchase changes it and then runs
 * Refresh, which drops what is no longer on sale before it fills the list and the buttons.
 */
#include "shop/stores/StoreList.h"

#include "card_detail/Open.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "shop/model/ShopRequestDispatcher.h"
#include "shop/stores/Page_ActivityExchangeItems.h"
#include "shop/stores/Page_GoodsSureBuy.h"
#include "shop/stores/Page_Shop.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

ENGINE_COMPONENT(Com_Goods);
ENGINE_COMPONENT(StoreList);

namespace {

bool AffordAll(const Resource& price) {
    return std::ranges::all_of(price.ToItem(), [](const ResourceItem& part) { return Guards::Afford(part); });
}

void BuyAlone(const ShopGoodsCSVDataInfo* row) {
    const auto reward = FirstItem(row->Resources());
    if (!reward || !IsOnSale(*row)) return;
    // Goods without a price are given one of 0 gold, so that the page has a currency to show and
    // the balance below has one to look up.
    const auto price = FirstItem(row->Consumes()).value_or(ResourceItem(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 0));
    // This is a function and not a number: each call reads the goods and the balance again, so its
    // answer follows changes made while the page is open. Goods that the manager no longer has
    // give 0.
    const auto most = [row, currency = static_cast<pb::SpecialID>(price.Id)] {
        const Goods* goods = ShopManager::Instance().GetGoods(*row);
        return goods ? MostToBuy(*goods, PlayerDataManager::Instance().GetSpecail(currency)) : 0;
    };
    if (most() < 1) return Toast("MONEY_NOT_ENOUGH", GoodsName(price));
    Page_ActivityExchangeItems::Show(*reward, price, most,
                                     [row](int count) { ShopRequestDispatcher::Instance().sendBuy(row->ID, count); });
}

void ExplainGoods(const ShopGoodsCSVDataInfo* row) {
    if (const auto reward = FirstItem(row->Resources()))
        reward->Type == pb::RESOURCE_CARD_SKIN ? OpenSkinDetail(*row, {}) : OpenItemTip(*reward);
}

} // namespace

void Com_Goods::Refresh(const ShopGoodsCSVDataInfo& row, bool selected, bool affordable) {
    // CheckEnough reads this pointer without a test, so Refresh has to run first.
    goodsConf_ = &row;
    const Goods* goods = ShopManager::Instance().GetGoods(row);
    std::string limit;
    // A LimitBuy of 0 means no limit and leaves the text empty. The rest is held at 0: with a
    // limit of 5 and 7 bought, the text gets 0 and 5.
    if (goods && row.LimitBuy != 0)
        limit = LocalizationManager::GetFormatLocalString("UI_TOTAL_BUY_COUNT",
                                                          std::max(row.LimitBuy - goods->BuyCount, 0), row.LimitBuy);
    Show(row.Resources(), row.Consumes(), affordable, std::move(limit), !IsOnSale(row),
         {.count = false, .marks = false});
    Img_Select->SetActive(selected);
}

void Com_Goods::CheckEnough(int extra) {
    auto price = FirstItem(goodsConf_->Consumes());
    // A price of 30 with an extra of 50 is tested as 80. Goods without a price count as
    // affordable, whatever the extra is.
    if (price) price->Num += extra;
    const bool affordable = !price || CanAfford(*price);
    ShowAffordable(affordable);
    Tran_Mask->SetActive(!affordable || !IsOnSale(*goodsConf_));
}

std::vector<TabData> StoreList::Tabs() const {
    std::vector<TabData> tabs;
    for (const auto& store : ShopCSVData::Instance().mDataInfoList())
        if (!DiscreteCSVData::Instance().IsCloseShop(store.ID)) tabs.push_back({store.ID, store.Name});
    return tabs;
}

TopBarOptions StoreList::TopBar() const {
    TopBarOptions bar{.title = "UI_SHOP_PAGE"};
    // The order of this array is the order in the bar. A currency enters if the store's own list
    // names it; without a store the bar has its title alone.
    for (const auto currency : {pb::SPECIAL_MAZE, pb::SPECIAL_EXECHANGE, pb::SPECIAL_EXECHANGE_LOW, pb::SPECIAL_GUILD,
                                pb::SPECIAL_WORLD_BOSS, pb::SPECIAL_FORT})
        if (Store() && std::ranges::count(Store()->MoneyTypeArray(), currency) > 0) bar.specials.push_back(currency);
    return bar;
}

void StoreList::OnCreate() {
    goods_.Bind([this](Com_Goods& view, Row row, int index) {
        const bool selected = std::ranges::count(selectGoods_, row) > 0;
        // A selected row skips the price test, because PriceWith would count it twice. For another
        // row the test includes the selection: with a balance of 100 and 70 selected, goods for 40
        // need 110 and show as too dear.
        view.Refresh(*row, selected, selected || PlayerDataManager::Instance().CheckEnough(PriceWith(row)));
        PlayItemAnim(view, index);
    });
    goods_.OnTap(&GoodsRow::Tran_bg, [this](Row row) { OnSelectGoods(row); });
    goods_.OnTap(&GoodsRow::Tran_BuyBtn, [](Row row) { BuyAlone(row); });
    goods_.OnTap(&GoodsRow::Img_Item, [](Row row) { ExplainGoods(row); });
    Tap(Tran_Cancle, [this] { DropSelection(); });
    Tap(Tran_Sure, [this] {
        // The page receives a copy, so later changes to the selection here do not reach it.
        UIManagerEx::Instance().OpenUI<Page_GoodsSureBuy>([goods = selectGoods_](auto& page) { page.InitData(goods); });
    });
    Tap(Img_Flush, [this] { OnFlushClick(); });
}

void StoreList::OnEnter() {
    // One StoreList serves all stores, so a selection left from another tab would be added to this
    // one's total.
    selectGoods_.clear();
    Shown().Listen(SharedEventMsg::RETURN_FLUSH_SHOP, [this] { Refresh(Scroll::ToStart); });
    // A new balance changes what can be paid but not what is listed, so the rows are filled again
    // in place.
    Shown().Listen(SharedEventMsg::RefreshPlayerProperty, [this] { goods_.Refill(); });
    Shown().Listen(SharedEventMsg::BUY_GOODS_SUCCES,
                   [this](const Event& event) { OnBuyGoodsSuccess(event.Data<std::vector<GoodsBuy>>()); });
    Shown().Every(1, [this] { RefreshTime(); });
}

void StoreList::Refresh(Scroll scroll) {
    // Has to come first: the rows look up their mark in the selection, and the total sums it.
    // Goods that sold out or left the store would otherwise stay in both.
    std::erase_if(selectGoods_, [](Row row) { return !IsOnSale(*row); });
    goods_.Show(Store() ? ListedGoods(*Store(), ShopManager::Instance().GetShop(SmallType())) : GoodsRows(), scroll);
    RefreshStoreButtom();
}

void StoreList::RefreshStoreButtom() {
    // The refresh time needs an empty selection and the buttons need a filled one, so the two are
    // never visible together.
    Tran_RefreshTime->SetActive(Store() && Store()->FlushConsumes() && selectGoods_.empty());
    Tran_ButtonView->SetActive(!selectGoods_.empty());
    Img_Flush->SetActive(SmallType() == kNormalStoreId);
    total_.Show(PriceOfAll(selectGoods_).ToItem(), &Com_Currency::Refresh);
    RefreshTime();
}

void StoreList::RefreshTime() {
    const Shop* shop = ShopManager::Instance().GetShop(SmallType());
    // Clears the time that another store may have left in the text.
    if (!shop) return Txt_Time->SetText("");
    const auto days = MiscUtil::GetDaysBetween(MiscUtil::CurrentTimestap(), shop->NextFlushTime);
    // Below one day the text is the time left, which the timer from OnEnter keeps current; from
    // one day on it is the number of days.
    Txt_Time->SetText(days < 1 ? MiscUtil::timeLeft2(shop->NextFlushTime)
                               : LocalizationManager::GetFormatLocalString("SHOP_NEXT_FLUSH_TIME_DAY", days));
}

// Adds the row even if it is selected already, so both callers deal with that case first.
// PriceOfAll builds a new total, which leaves the selection as it is.
Resource StoreList::PriceWith(Row row) const { return PriceOfAll(selectGoods_).Merge(row->Consumes()); }

void StoreList::OnSelectGoods(Row row) {
    if (!IsOnSale(*row)) return;
    // The erase is also the test: if it removed the row, the tap was a deselection and nothing is
    // added. Otherwise the row joins if the whole selection can still be paid.
    if (std::erase(selectGoods_, row) == 0 && AffordAll(PriceWith(row))) selectGoods_.push_back(row);
    Refresh(Scroll::Stay);
}

void StoreList::DropSelection() {
    selectGoods_.clear();
    Refresh(Scroll::Stay);
}

void StoreList::OnBuyGoodsSuccess(const std::vector<GoodsBuy>& lines) {
    selectGoods_.clear();
    Page().PlayerDialog(Page_Shop::SayInteractType::BUY);
    Refresh(Scroll::Stay);

    ResourceItems bought;
    for (const GoodsBuy& line : lines) {
        const auto* row = ShopGoodsCSVData::Instance().getInfoByID(line.GoodsId);
        // A line whose id has no table row, or whose goods give nothing, adds no item, so the
        // reward may list fewer entries than were bought.
        if (const auto item = row ? FirstItem(Resource().Merge(row->Resources(), line.Num)) : std::nullopt)
            bought.push_back(*item);
    }
    OpenReward(std::move(bought));
}

void StoreList::OnFlushClick() {
    if (!Store() || !Store()->FlushConsumes()) return;
    const Resource& price = *Store()->FlushConsumes();
    const auto parts = price.ToItem();
    const auto money = std::ranges::find(parts, pb::RESOURCE_SPECIAL, &ResourceItem::Type);
    // The dialog names a single currency and amount, so a price without such a part ends here. The
    // test of the balance still covers all parts.
    if (money == parts.end() || !AffordAll(price)) return;
    // The id is taken when the dialog opens, so the answer applies to that store even if the tab
    // changes meanwhile.
    Page_Dialog::Show(LocalizationManager::GetLocalString("SHOP_FLUSH_Page"),
                      LocalizationManager::GetFormatLocalString("SHOP_FLUSH_DESC", GoodsName(*money), money->Num),
                      OkAndCancel([id = SmallType()] { ShopRequestDispatcher::Instance().sendFlushShop(id); }));
}

// May be null for an id without a table row, so callers test it before use.
const ShopCSVDataInfo* StoreList::Store() const { return ShopCSVData::Instance().Lookup(SmallType()); }

} // namespace game
