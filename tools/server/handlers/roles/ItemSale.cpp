/*
 * Sells a selection of items and grants the proceeds in one go. Each entry is checked, taken from
 * the bag and priced by the table in which its kind is found: equipment, grain print or plain
 * item. Equipment also gives back its experience in the form of materials.
 */
#include "server/Handler.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Item.h"
#include "tables/items/Strengthening.h"

namespace server {
namespace {

/// The client works out the proceeds by itself and shows them, so they are only granted.
void SellItems(Player& player, const pb::ReqSaleItem& request, pb::ResSaleItem& response) {
    Require(!request.items().empty(), response.ITEM_NEED_SELECT);
    Resource proceeds;
    std::int64_t exp = 0;
    for (const auto& part : request.items()) {
        // A copy and not a reference, because the fields are still read after TakeItems, which may
        // remove the entry.
        const pb::MsgItemInfo item = Need(FindItem(player, part.item_uid()), response.ITEM_NOT_EXSIT);
        // An item without one of these parts reads as its protobuf defaults, false and 0, so plain
        // items pass both tests.
        Require(!item.equip().bind() && !item.grainprint().bind(), response.EQUIP_IS_BIND);
        Require(item.equip().role_id() == 0 && item.grainprint().card_id() == 0, response.EQUIP_IS_WEAR);
        TakeItems(player, item.uid(), part.num(), response.ITEM_NOT_ENOUGH);
        if (const auto* piece = FindRow<EquipCSVData>(item.def_id())) {
            Require(piece->Sale, response.ITEM_CANNOt_SALE);
            // The price of a piece depends on its level, so the row is found by kind and level
            // together.
            const auto& level = Row<EquipLevelAttributeCSVData>(CompositeKey(piece->ID, item.equip().level()));
            proceeds.Merge(*level.SaleReward);
            // Summed over the whole sale and turned into materials once: pieces worth 120 and 80
            // are converted as 200.
            exp += item.equip().exp() + level.GetExp;
        } else if (const auto* print = FindRow<GrainPrintCSVData>(item.def_id())) {
            Require(print->Sale, response.ITEM_CANNOt_SALE); // the tables give it no price
        } else {
            const auto& row = Row<ItemCSVData>(item.def_id(), response.ITEM_CONFIG_NOT_EXSIT);
            Require(row.Sale, response.ITEM_CANNOt_SALE);
            proceeds.Merge(*row.SaleReward, part.num());
        }
    }
    Grant(player, proceeds.Merge(MaterialsWorth(exp)));
}

const Feature kItemSale([](Rules& rules) { rules.Answer(SellItems); });

} // namespace
} // namespace server
