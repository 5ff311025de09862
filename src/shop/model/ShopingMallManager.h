#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/DataModel.h"
#include "framework/base/DataWacher.h"
#include "proto/shop_mall.pb.h"
#include "tables/shop/Mall.h"

namespace game {

/// One offer of the mall. A row that shows it shares it with the manager, and may listen to its values.
struct ShopingMallGoods {
    int ID = 0;
    /// This is never null in the model.
    const ShopingMallCSVDataInfo* Config = nullptr;
    /// The purchases in the current period of its limit.
    DataWacher<int> BuyCount;
    /// How long a month card is still valid.
    DataWacher<int> EffectTime;
    /// The server time before which it can't be bought again, or 0.
    DataWacher<std::int64_t> NextBuyTime;
    DataWacher<std::int64_t> LimitBuyLeftTime;
    /// The server time at which its limit is next reset.
    std::int64_t LimitBuyTime = 0;
    /// False only for the placeholder of the next level pack, which can't be bought.
    bool Have = true;

    /// Returns the price of the next purchase, or nothing when the row names none; the goods can't be bought then.
    std::optional<float> Money() const;
    /// Tells whether it has a limit, and the limit is reached.
    bool SoldOut() const;
    /// Tells whether NextBuyTime is still to come.
    bool Waiting() const;
};

/// The goods of the mall, by their tabs. FLUSH_SHOPING_MALL is posted on the bus of the scene after each change.
class ShopingMallManager final : public DataModel<ShopingMallManager> {
public:
    using GoodsList = std::vector<std::shared_ptr<ShopingMallGoods>>;

    /// Returns what the tab lists: sold-out goods last, and otherwise the higher Sort first. With `playerLv`, gift
    /// packs without a level pack get the next one as a placeholder.
    GoodsList GetGoodsByType(ShopingMallTabType tab, bool playerLv) const;
    /// Returns null for goods that the server does not offer.
    std::shared_ptr<ShopingMallGoods> Find(int goodsId) const;
    /// Tells whether the server offers anything under the tab, be it listed or not.
    bool CheckContainGoodsByType(ShopingMallTabType tab) const;

    /// Tells whether it counts for a red point.
    static bool CanBuy(const ShopingMallGoods& goods);
    bool CanBuy(ShopingMallTabType tab) const;
    /// Returns the key of the preference that holds the day (MiscUtil::GetDay) of the player's last visit to the tab.
    static std::string GetRedDotKey(ShopingMallTabType tab);
    /// Tells whether a tab that was not visited today has something for a red point.
    bool CheckRedDot() const;

    /// Buys one, from the server or through the payment of the platform, or tells the player why not.
    static void SendBuyShopMall(const ShopingMallGoods& goods);

    void InitShopMall(const pb::S2CNotifyShopMallInit& data);
    /// Goods that count for red points also post SHOPPING_MALL_ADD_REDDOT_GOODS.
    void S2CNotifyShopMailGoodsAdd_Handler(const pb::S2CNotifyShopMailGoodsAdd& data) { AddGoods({data.goods()}); }
    /// Posts SHOPING_MALL_BUY_SUCCES too, because this push is all that tells of a purchase.
    void ChangeGoods(const pb::S2CNotifyShopMailGoodsChange& data);
    void RemoveGoods(const pb::S2CNotifyShopMallGoodsDelete& data);

private:
    void AddGoods(const std::vector<pb::MsgShopMallGoods>& infos);

    /// The goods of each tab, in the order of their arrival.
    std::map<ShopingMallTabType, GoodsList> goods_;
};

} // namespace game
