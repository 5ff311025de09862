/*
 * Decides which goods a store lists, whether they are on sale, what a group costs and how many can
 * be bought. The functions keep no state of their own and work from their arguments, the tables
 * and ShopManager, so an answer can change from one call to the next.
 */
#include "shop/stores/StoreRules.h"

#include <algorithm>

namespace game {

GoodsRows ListedGoods(const ShopCSVDataInfo& store, const Shop* shop) {
    constexpr int kListsAllGoods = 2;
    GoodsRows rows;
    if (store.FlushType == kListsAllGoods) {
        for (const auto& row : ShopGoodsCSVData::Instance().mDataInfoList())
            if (row.ShopId == store.ID) rows.push_back(&row);
        return rows;
    }
    if (!shop) return rows;
    for (const auto& [id, goods] : shop->goods) rows.push_back(goods.goodsConf);
    // Position 0 goes last, because true sorts after false. Within one position the higher ID
    // comes first. Positions 2, 0, 1 become 1, 2, 0.
    std::ranges::stable_sort(rows, {}, [](const auto* row) {
        return row->Position == 0 ? std::tuple(true, 0, 0) : std::tuple(false, row->Position, -row->ID);
    });
    return rows;
}

bool IsOnSale(const ShopGoodsCSVDataInfo& row) {
    const Goods* goods = ShopManager::Instance().GetGoods(row);
    return goods && !ShopManager::SaleOut(*goods);
}

Resource PriceOfAll(std::span<const ShopGoodsCSVDataInfo* const> goods) {
    Resource total;
    for (const auto* row : goods) total.Merge(row->Consumes());
    return total;
}

int MostToBuy(const Goods& goods, int balance) {
    constexpr int kMostFreeGoods = 99;
    const int limit = goods.goodsConf->LimitBuy, left = std::max(limit - goods.BuyCount, 0);
    const auto price = FirstItem(goods.goodsConf->Consumes());
    // Also keeps a price of 0 out of the division below. With a balance of 100, a price of 30, a
    // limit of 5 and 4 bought, the result is min(3, 1) = 1.
    if (!price || price->Num <= 0) return limit == 0 ? kMostFreeGoods : left;
    const int affordable = balance / price->Num;
    return limit == 0 ? affordable : std::min(affordable, left);
}

} // namespace game
