#pragma once
#include <span>

#include "shop/model/ShopManager.h"

namespace game {

using GoodsRows = std::vector<const ShopGoodsCSVDataInfo*>;

/// What a store lists, in its order. `shop` is null for one that the server has not announced.
GoodsRows ListedGoods(const ShopCSVDataInfo& store, const Shop* shop);
/// The price of one of each, summed for each currency.
Resource PriceOfAll(std::span<const ShopGoodsCSVDataInfo* const> goods);
/// How many the balance and the limit allow. Free goods are bounded by their limit alone.
int MostToBuy(const Goods& goods, int balance);

} // namespace game
