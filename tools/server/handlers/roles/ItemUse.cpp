/*
 * Uses up items from the bag and answers with what they gave, which is either the contents of a
 * gift or stamina.
 */
#include "server/Handler.h"
#include "tables/items/Item.h"

namespace server {
namespace {

/// Opens a gift or uses a stamina stone. Tickets have requests of their own.
void UseItem(Player& player, const pb::ReqItemUse& request, pb::ResItemUse& response) {
    const int count = request.item().num();
    // Gives a missing item a code of its own, apart from that for too few of them.
    Need(FindItem(player, request.item().item_uid()), response.ITEM_NOT_EXSIT);
    // Taking the items also tells their kind, which the lookup of the row needs.
    const int id = TakeItems(player, request.item().item_uid(), count, response.ITEM_NOT_ENOUGH);
    const auto& row = Row<ItemCSVData>(id, response.ITEM_CONFIG_NOT_EXSIT);
    Require(row.CanUse, response.ITEM_CANNOt_USE);
    if (row.ItemType == pb::ITEM_GIFT) {
        *response.mutable_reward() = Grant(player, Times(row.UseEffect.As<std::optional<Resource>>(), count));
        return;
    }
    Require(row.ItemType == pb::ITEM_PHYSICAL_STONE, response.ITEM_CANNOt_USE);
    const int gain = row.UseEffects().at(0) * count;
    // The gain has to fit as a whole. Two stones of 60 need room for 120 and are not used in part.
    Require(Amount(player, pb::SPECIAL_PHYSICAL) + gain <= Setting("DEFAULT_PHYSICS_MAX_UP"), response.PHYSICAL_MAX);
    *response.mutable_reward() = Grant(player, Currency(pb::SPECIAL_PHYSICAL, gain));
}

const Feature kItemUse([](Rules& rules) { rules.Answer(UseItem); });

} // namespace
} // namespace server
