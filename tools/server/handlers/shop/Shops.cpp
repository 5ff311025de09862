#include "tables/shop/Shops.h"

#include "proto/shops.pb.h"
#include "server/Handler.h"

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

const Feature kShops([](Rules& rules) {
    rules.Newcomer(StockShops);
    rules.LogIn(SetShopTimes);
});

} // namespace
} // namespace server
