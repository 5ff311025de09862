/*
 * Registers the shop tables and converts goods that are a skin into the descriptions of a skin and
 * of its offer.
 */
#include "tables/shop/Shops.h"

namespace game {

static const bool kShopsTables = RegisterTables<ShopCSVData, ShopGoodsCSVData, MysteryTraderLevelExpCSVData>();

ShopGoodsCSVDataInfo::operator ISkinInfo() const {
    return {.CardSkinId = FirstItem(Resources()).value_or(ResourceItem()).Id};
}

ShopGoodsCSVDataInfo::operator ICardSkinGoods() const {
    // Without a price, a default ResourceItem fills the fields.
    const auto price = FirstItem(Consumes()).value_or(ResourceItem());
    return {
        .GoodsId = ID, .MoneyType = static_cast<pb::SpecialID>(price.Id), .MoneyNum = static_cast<float>(price.Num)};
}

} // namespace game
