#include "tables/shop/Mall.h"

#include "proto/recharge.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/skin_shop.pb.h"
#include "server/Handler.h"
#include "tables/shop/Recharge.h"
#include "tables/shop/SkinShop.h"

namespace server {
namespace {

void StockMall(Player& player) {
    for (const auto& row : Rows<ShopingMallCSVData>())
        player.Get<pb::S2CNotifyShopMallInit>().add_goods()->set_goods_id(row.ID);
    for (const auto& row : Rows<CardSkinShopCSVData>())
        player.Get<pb::S2CNotifyCardSkinShopInit>().add_goods()->set_goods_id(row.ID);
    for (const auto& row : Rows<CumulativeRechargeCSVData>()) {
        auto& step = *player.Get<pb::S2CNotifyCumulativeRechargeInit>().add_info();
        step.set_id(row.ID);
        step.set_status(pb::CUMULATIVE_DOING);
    }
}

const Feature kMall([](Rules& rules) { rules.Newcomer(StockMall); });

} // namespace
} // namespace server
