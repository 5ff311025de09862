#include "tables/shop/Shops.h"

#include "proto/activity_shop.pb.h"
#include "proto/shops.pb.h"
#include "server/Handler.h"
#include "tables/activities/ActivityGoods.h"

namespace server {
namespace {

void StockShops(Player& player) {
    auto* shops = player.Get<pb::S2CNotifyShopInit>().mutable_shops();
    for (const auto& row : Rows<ShopCSVData>()) shops->Add()->set_shop_id(row.ID);
    for (const auto& row : Rows<ShopGoodsCSVData>())
        if (auto* shop = Find(shops, &pb::MsgShopInfo::shop_id, row.ShopId)) shop->add_goods()->set_goods_id(row.ID);
}

void SetShopTimes(Player& player) {
    for (auto& shop : *player.Get<pb::S2CNotifyShopInit>().mutable_shops())
        shop.set_next_flush_time(NextMidnight() + 5 * kHour);
}

/// Bounds the count of a purchase, so that no sum overflows.
constexpr int kMostAtOnce = 100000;

pb::MsgShopInfo* FindShop(Player& player, int shopId) {
    return Find(player.Get<pb::S2CNotifyShopInit>().mutable_shops(), &pb::MsgShopInfo::shop_id, shopId);
}

std::int64_t& PaidRefreshes(Player& player, int shopId) {
    return player.Counter(fmt::format("shop.refreshes.{}", shopId));
}

void Restock(pb::MsgShopInfo& shop) {
    for (auto& goods : *shop.mutable_goods())
        if (!Row<ShopGoodsCSVData>(goods.goods_id()).LimitForever) goods.set_buy_count(0);
}

void RestockShops(Player& player) {
    for (auto& shop : *player.Get<pb::S2CNotifyShopInit>().mutable_shops()) {
        Restock(shop);
        PaidRefreshes(player, shop.shop_id()) = 0;
    }
}

/// Stores and activity stores have the same columns, records and codes.
void Sell(Player& player, const auto& row, auto& goods, int count, const auto& codes) {
    Require(count > 0 && count <= kMostAtOnce, codes.GOODS_NOT_EXSIT);
    Require(row.LimitBuy == 0 || goods.buy_count() + count <= row.LimitBuy, codes.GOODS_BUY_BEFORE);
    const Resource reward = Times(row.Resources(), count);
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
        *response.add_goods() = line;
    }
}

void BuyActivityShopGoods(Player& player, const pb::ReqBuyActivityShopGoods& request,
                          pb::ResBuyActivityShopGoods& response) {
    auto* shops = player.Get<pb::S2CNotifyActivityShopInfo>().mutable_shops();
    for (const auto& line : request.goods()) {
        const auto& row = Row<ActivityShopGoodsCSVData>(line.goods_id(), response.GOODS_CONF_NOT_EXSIT);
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
    Require(row.FlushConsumes() && ++PaidRefreshes(player, row.ID) <= row.FlushNum, response.SHOP_CANNOUT_FLUSH);
    Pay(player, row.FlushConsumes(), response.MONEY_NOT_ENOUGH);
    Restock(shop);
    *player.Push<pb::S2CNotifyFlushShop>().mutable_shop() = shop;
    response.set_shop_id(row.ID);
}

const Feature kShops([](Rules& rules) {
    rules.Newcomer(StockShops);
    rules.NewDay(RestockShops);
    rules.LogIn(SetShopTimes);
    rules.Answer(BuyShopGoods);
    rules.Answer(BuyActivityShopGoods);
    rules.Answer(RefreshShop);
});

} // namespace
} // namespace server
