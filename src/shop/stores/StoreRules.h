#pragma once
#include <span>

#include "shop/model/ShopManager.h"

namespace game {

using GoodsRows = std::vector<const ShopGoodsCSVDataInfo*>;

/// Returns what a store lists, in its order. `shop` is null for one that the server has not announced.
GoodsRows ListedGoods(const ShopCSVDataInfo& store, const Shop* shop);
/// Tells whether the server offers the goods, and the player has not bought all that he may.
bool IsOnSale(const ShopGoodsCSVDataInfo& row);
/// Returns the price of one of each, summed for each currency.
Resource PriceOfAll(std::span<const ShopGoodsCSVDataInfo* const> goods);
/// Returns how many the balance and the limit allow. Free goods are bounded by their limit alone.
int MostToBuy(const Goods& goods, int balance);

} // namespace game
