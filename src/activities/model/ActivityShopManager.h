#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/activity_shop.pb.h"
#include "tables/activities/ActivityGoods.h"

namespace game {

struct ActivityShopGoods {
    int GoodsId{};
    int BuyCount{}; // how many are bought so far
};

struct ActivityShopInfo {
    int ActivityId{};
    std::vector<ActivityShopGoods> Goods; // in the server's order
};

/// One line of a purchase.
struct ActivityShopGoodsBuy {
    int GoodsId{}, Num{};
    bool operator==(const ActivityShopGoodsBuy&) const = default;
};

/// What the player has bought in the activity shops.
class ActivityShopManager final : public DataModel<ActivityShopManager> {
public:
    /// The most that one purchase takes of goods that have neither a price nor a limit.
    static constexpr int kMostFreeGoods = 99;

    const ActivityShopInfo* GetActivityShop(int activityId) const;
    const ActivityShopGoods* GetActvitiyShopGoods(int goodsId) const;
    /// Returns 0 for goods that the server has not named.
    int BuyCount(int goodsId) const;
    bool SoldOut(const ActivityShopGoodsCSVDataInfo& goods) const;
    /// Returns how many the player can buy with so much of their currency, within the limit; 0 when none.
    int MaxPurchase(const ActivityShopGoodsCSVDataInfo& goods, std::int64_t currency) const;

    // Called by the dispatcher.
    /// Replaces the named shops. Posts no event.
    void SetShops(const pb::S2CNotifyActivityShopInfo& push);
    /// Posts ACTIVITY_SHOP_GOODS_CHANGE with what was bought, a std::vector<ActivityShopGoodsBuy>. The page shows it.
    void CountPurchase(const pb::ResBuyActivityShopGoods& answer);

private:
    std::map<int, ActivityShopInfo> shops_;
};

} // namespace game
