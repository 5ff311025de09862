/*
 * Counts what the player has bought in each activity shop and derives from it what is sold out and
 * how many more can be bought. The limits and prices come from the config rows, the counts from
 * the server: SetShops replaces whole shops, and CountPurchase updates single goods after a
 * purchase.
 */
#include "activities/model/ActivityShopManager.h"

#include <algorithm>
#include <limits>

#include "activities/model/Records.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"

namespace game {
namespace {

void PutGoods(ActivityShopInfo& shop, const pb::MsgActivityShopGoods& goods) {
    // A negative count would raise what MaxPurchase allows: with a limit of 5, a count of -2 would
    // leave 7.
    PutById(shop.Goods, {goods.goods_id(), std::max(goods.buy_count(), 0)}, &ActivityShopGoods::GoodsId);
}

} // namespace

const ActivityShopInfo* ActivityShopManager::GetActivityShop(int activityId) const {
    return records::Find(shops_, activityId);
}

const ActivityShopGoods* ActivityShopManager::GetActvitiyShopGoods(int goodsId) const {
    const auto* row = ActivityShopGoodsCSVData::Instance().getInfoByID(goodsId);
    if (!row) return nullptr;
    if (const auto* shop = GetActivityShop(row->ActivityId))
        return FindById(shop->Goods, goodsId, &ActivityShopGoods::GoodsId);
    log::Info("ActivityShopInfo not exsit,activityId={}", row->ActivityId);
    return nullptr;
}

int ActivityShopManager::BuyCount(int goodsId) const {
    const auto* goods = GetActvitiyShopGoods(goodsId);
    return goods ? goods->BuyCount : 0;
}

bool ActivityShopManager::SoldOut(const ActivityShopGoodsCSVDataInfo& goods) const {
    // A LimitBuy of 0 means no limit, so such goods never sell out.
    return goods.LimitBuy && BuyCount(goods.ID) >= goods.LimitBuy;
}

int ActivityShopManager::MaxPurchase(const ActivityShopGoodsCSVDataInfo& goods, std::int64_t currency) const {
    const auto price = FirstItem(goods.Consumes());
    // A price of zero or less is treated like no price, which also keeps the division below from
    // dividing by zero.
    const bool free = !price || price->Num <= 0;
    if (free && !goods.LimitBuy) return kMostFreeGoods;

    // Starts at the largest int so that a huge balance still fits the return type. With 250
    // currency, a price of 30, a limit of 10 and 4 bought, the currency allows 8 and the limit 6,
    // so the result is 6.
    std::int64_t most = std::numeric_limits<int>::max();
    if (!free) most = std::min<std::int64_t>(most, currency / price->Num);
    if (goods.LimitBuy) most = std::min(most, std::int64_t{goods.LimitBuy} - BuyCount(goods.ID));
    // The count can be above the limit: a limit of 5 with 7 bought gives -2, which becomes 0.
    return static_cast<int>(std::max<std::int64_t>(most, 0));
}

void ActivityShopManager::SetShops(const pb::S2CNotifyActivityShopInfo& push) {
    for (const auto& message : push.shops()) {
        auto& shop = shops_[message.activity_id()] = {message.activity_id(), {}};
        for (const auto& goods : message.goods()) PutGoods(shop, goods);
    }
}

void ActivityShopManager::CountPurchase(const pb::ResBuyActivityShopGoods& answer) {
    // Goods that the shop did not list are sold as "0 bought", so their count is taken as well.
    for (const auto& goods : answer.goods())
        if (const auto* row = ActivityShopGoodsCSVData::Instance().getInfoByID(goods.goods_id()))
            PutGoods(shops_.try_emplace(row->ActivityId, ActivityShopInfo{row->ActivityId, {}}).first->second, goods);

    // The counts stored above are totals; the event carries only the amounts of this purchase.
    std::vector<ActivityShopGoodsBuy> bought;
    for (const auto& line : answer.buys()) bought.push_back({line.goods_id(), line.num()});
    EventManager::Instance().PostNotification(SharedEventMsg::ACTIVITY_SHOP_GOODS_CHANGE, bought);
}

} // namespace game
