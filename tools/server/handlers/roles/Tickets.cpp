/*
 * Exchanges tickets for something the player picks: a card from a list, or one entry of a bundle
 * of resources. Both handlers call TakeTickets for the table row of the ticket, check the pick and
 * the room for it against that row, and grant last.
 */
#include "server/Handler.h"
#include "tables/items/Item.h"

namespace server {
namespace {

/// The answers to both kinds of ticket have the same codes.
const ItemCSVDataInfo& TakeTickets(Player& player, std::int64_t uid, int count, pb::ItemType type, auto& response) {
    // Asked separately, so that a missing item and too small a stack get different codes.
    Need(FindItem(player, uid), response.ITEM_NOT_EXSIT);
    const int id = TakeItems(player, uid, count, response.ITEM_NOT_ENOUGH);
    const auto& row = Row<ItemCSVData>(id, response.ITEM_CONFIG_NOT_EXSIT);
    Require(row.ItemType == type, response.ITEM_TYPE_ERROR);
    return row;
}

void UseCardTicket(Player& player, const pb::ReqUseCardSelectTicket& request, pb::ResUseCardSelectTicket& response) {
    const auto& ticket = TakeTickets(player, request.item_id(), 1, pb::ITEM_CARD_SELECT_TICKET, response);
    Require(Holds(ticket.UseEffects(), request.card_id()), response.NOT_CONTAIN_THE_CARD);
    Require(CardBoxRoom(player) > 0, response.CARD_BOX_NOT_ENOUGH);
    GrantAndShow(player, Resource().AddCard(request.card_id(), 1));
}

void UseResourceTicket(Player& player, const pb::ReqUseResourceSelect& request, pb::ResUseResourceSelect& response) {
    const auto& ticket = TakeTickets(player, request.item_id(), request.num(), pb::ITEM_RESOURCE_SELECT, response);
    // A row whose effect holds no resource gives an empty offer, and then the check below refuses
    // any index.
    const auto offer = ticket.UseEffect.As<std::optional<Resource>>().value_or(Resource()).ToItem();
    Require(request.index() >= 0 && request.index() < std::ssize(offer), response.NOT_CONTAIN_THE_RESOURCE);
    const auto& chosen = offer[request.index()];
    // Only a pick that is an item takes up room in the bag.
    Require(chosen.Type != pb::RESOURCE_ITEM || BagHasRoom(player), response.BACKPACK_NOT_ENOUGH);
    // One pick holds for the whole request: 3 tickets on an entry of 50 bring 150.
    GrantAndShow(player, Times(Resource().Add(chosen.Type, chosen.Id, chosen.Num), request.num()));
}

const Feature kTickets([](Rules& rules) {
    rules.Answer(UseCardTicket);
    rules.Answer(UseResourceTicket);
});

} // namespace
} // namespace server
