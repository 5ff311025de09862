#include "server/Handler.h"
#include "tables/items/Item.h"

namespace server {
namespace {

/// The client works out the proceeds by itself and shows them, so they are only granted.
void SellItems(Player& player, const pb::ReqSaleItem& request, pb::ResSaleItem& response) {
    Require(!request.items().empty(), response.ITEM_NEED_SELECT);
    for (const auto& part : request.items()) {
        Require(FindItem(player, part.item_uid()) != nullptr, response.ITEM_NOT_EXSIT);
        const int itemId = TakeItems(player, part.item_uid(), part.num(), response.ITEM_NOT_ENOUGH);
        const auto& row = Row<ItemCSVData>(itemId, response.ITEM_CONFIG_NOT_EXSIT);
        Require(row.Sale, response.ITEM_CANNOt_SALE);
        Grant(player, Times(*row.SaleReward, part.num()));
    }
}

const Feature kItemSale([](Rules& rules) { rules.Answer(SellItems); });

} // namespace
} // namespace server
