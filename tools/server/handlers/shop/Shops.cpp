/*
 * Stocks the stores and sells from them. Restock fills a store from the tables, using a counter
 * that tells how many stocks it has had; this happens for a newcomer, on a new day and on a paid
 * refresh. Sell holds the rules of a purchase for both ordinary and activity stores. The count of
 * purchases sits on the goods and goes with the stock, except for goods with LimitForever:
 * BuyShopGoods saves theirs in a counter, and Restock reads it back.
 */
#include "tables/shop/Shops.h"

#include "proto/activity_shop.pb.h"
#include "proto/shops.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"
#include "tables/activities/ActivityGoods.h"

namespace server {
namespace {

/// What the store offers in its n-th stock: goods that share a position take turns on it.
Ints GoodsOfStock(const ShopCSVDataInfo& store, std::int64_t stock) {
    constexpr int kOffersAllGoods = 2;
    std::map<std::pair<bool, int>, Ints> places;
    for (const auto& row : Rows<ShopGoodsCSVData>()) {
        if (row.ShopId != store.ID) continue;
        const bool alone = store.FlushType == kOffersAllGoods || row.Position == 0;
        // Goods that stand alone get a place under their own id. The flag in the key keeps an id
        // of 3 apart from position 3, and puts the shared positions first in the map.
        places[{alone, alone ? row.ID : row.Position}].push_back(row.ID);
    }
    Ints offered;
    // Goods 11, 12 and 13 on one position give 11, 12, 13 and 11 again for the stocks 0 to 3. A
    // place only comes into being with its first goods, so the division is never by zero.
    for (const auto& [place, goods] : places) offered.push_back(goods[stock % std::ssize(goods)]);
    return offered;
}

/// Purchases that count against a limit for ever. They outlast the stock.
std::int64_t& SoldForEver(Player& player, int goodsId) { return player.Counter(fmt::format("shop.sold.{}", goodsId)); }

void Restock(Player& player, pb::MsgShopInfo& shop) {
    auto& stock = player.Counter(fmt::format("shop.stock.{}", shop.shop_id()));
    shop.clear_goods();
    // The old value is passed on and the counter then raised, so the first stock is number 0 and
    // each later one moves the shared positions on by one.
    for (const int id : GoodsOfStock(Row<ShopCSVData>(shop.shop_id()), stock++)) {
        auto& goods = *shop.add_goods();
        goods.set_goods_id(id);
        goods.set_buy_count(Row<ShopGoodsCSVData>(id).LimitForever ? static_cast<int>(SoldForEver(player, id)) : 0);
    }
}

void OpenShops(Player& player) {
    for (const auto& row : Rows<ShopCSVData>()) {
        auto& shop = *player.Get<pb::S2CNotifyShopInit>().add_shops();
        shop.set_shop_id(row.ID);
        Restock(player, shop);
    }
}

// This sets only the time of the next change. The goods themselves change in RestockShops, which
// hangs on the new day.
void SetShopTimes(Player& player) {
    for (auto& shop : *player.Get<pb::S2CNotifyShopInit>().mutable_shops()) shop.set_next_flush_time(NextMidnight());
}

/// Bounds the count of a purchase, so that no sum overflows.
constexpr int kMostAtOnce = 100000;

pb::MsgShopInfo* FindShop(Player& player, int shopId) {
    return Find(player.Get<pb::S2CNotifyShopInit>().mutable_shops(), &pb::MsgShopInfo::shop_id, shopId);
}

// Returned by reference, so that RefreshShop can raise the count and RestockShops can set it to 0.
std::int64_t& PaidRefreshes(Player& player, int shopId) {
    return player.Counter(fmt::format("shop.refreshes.{}", shopId));
}

// Uses the same stock counter as a paid refresh, so the turns continue from wherever the player's
// refreshes left them.
void RestockShops(Player& player) {
    for (auto& shop : *player.Get<pb::S2CNotifyShopInit>().mutable_shops()) {
        Restock(player, shop);
        PaidRefreshes(player, shop.shop_id()) = 0;
    }
}

/// Stores and activity stores have the same columns, records and codes.
void Sell(Player& player, const auto& row, auto& goods, int count, const auto& codes) {
    // Has to come first, because the sums and products below rely on a bounded count.
    Require(count > 0 && count <= kMostAtOnce, codes.GOODS_NOT_EXSIT);
    // A LimitBuy of 0 means no limit. With a limit of 5 and 3 bought, 2 more pass and 3 are
    // refused.
    Require(row.LimitBuy == 0 || goods.buy_count() + count <= row.LimitBuy, codes.GOODS_BUY_BEFORE);
    const Resource reward = Times(row.Resources(), count);
    // One skin the player already owns refuses the whole purchase, whatever else it contains.
    for (const auto& [skinId, number] : reward.cardSkins) Require(!OwnsSkin(player, skinId), codes.GOODS_BUY_BEFORE);
    Require(reward.items.empty() || BagHasRoom(player), codes.BACKPACK_NOT_ENOUGH);
    Pay(player, Times(row.Consumes(), count), codes.MONEY_NOT_ENOUGH);
    Grant(player, reward);
    goods.set_buy_count(goods.buy_count() + count);
}

void BuyShopGoods(Player& player, const pb::ReqBuyShopGoods& request, pb::ResBuyShopGoods& response) {
    for (const auto& line : request.goods()) {
        const auto& row = Row<ShopGoodsCSVData>(line.goods_id(), response.GOODS_CONF_NOT_EXSIT);
        auto& shop = Need(FindShop(player, row.ShopId), response.GOODS_NOT_EXSIT);
        auto& goods = Need(Find(shop.mutable_goods(), &pb::MsgShopGoods::goods_id, row.ID), response.GOODS_NOT_EXSIT);
        Sell(player, row, goods, line.num(), response);
        // Has to follow Sell, which has just raised the count. Restock started that count from
        // this same counter, so the assignment keeps the full total.
        if (row.LimitForever) SoldForEver(player, row.ID) = goods.buy_count();
        *response.add_goods() = line;
    }
}

void BuyActivityShopGoods(Player& player, const pb::ReqBuyActivityShopGoods& request,
                          pb::ResBuyActivityShopGoods& response) {
    auto* shops = player.Get<pb::S2CNotifyActivityShopInfo>().mutable_shops();
    for (const auto& line : request.goods()) {
        const auto& row = Row<ActivityShopGoodsCSVData>(line.goods_id(), response.GOODS_CONF_NOT_EXSIT);
        // A listed store is not enough: its activity must also be running at the moment of
        // purchase.
        Require(IsRunning(player, row.ActivityId), response.ACTIVITY_NOT_OPEN);
        auto& shop =
            Need(Find(shops, &pb::MsgActivityShopInfo::activity_id, row.ActivityId), response.ACTIVITY_NOT_OPEN);
        auto& goods =
            Need(Find(shop.mutable_goods(), &pb::MsgActivityShopGoods::goods_id, row.ID), response.GOODS_NOT_EXSIT);
        Sell(player, row, goods, line.num(), response);
        *response.add_goods() = goods;
        *response.add_buys() = line;
    }
}

void RefreshShop(Player& player, const pb::ReqFlushShop& request, pb::ResFlushShop& response) {
    const auto& row = Row<ShopCSVData>(request.shop_id(), response.SHOP_CONF_NOT_EXSIT);
    auto& shop = Need(FindShop(player, row.ID), response.SHOP_NOT_EXSIT);
    // The count is raised before it is compared, so a FlushNum of 3 allows three refreshes and
    // refuses the fourth. A store without a refresh price is refused before anything is counted.
    Require(row.FlushConsumes() && ++PaidRefreshes(player, row.ID) <= row.FlushNum, response.SHOP_CANNOUT_FLUSH);
    Pay(player, row.FlushConsumes(), response.MONEY_NOT_ENOUGH);
    Restock(player, shop);
    *player.Push<pb::S2CNotifyFlushShop>().mutable_shop() = shop;
    response.set_shop_id(row.ID);
}

const Feature kShops([](Rules& rules) {
    rules.Newcomer(OpenShops);
    rules.NewDay(RestockShops);
    rules.LogIn(SetShopTimes);
    rules.Answer(BuyShopGoods);
    rules.Answer(BuyActivityShopGoods);
    rules.Answer(RefreshShop);
});

} // namespace
} // namespace server
