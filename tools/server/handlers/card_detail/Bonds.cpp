// The fetter level and the liking of a card.
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardLiking.h"
#include "tables/items/Item.h"

namespace server {
namespace {

// The row of the next level both proves that there is one and names its cost. Materials are
// checked and removed one at a time, so a card named twice in the request is no longer found the
// second time.
void RaiseFetterLevel(Player& player, const pb::ReqCardFettersLevelUp& request, pb::ResCardFettersLevelUp& response) {
    auto& card = Need(FindCard(player, request.uid()), response.STRENTHEN_CARD_NOT_EXSIT);
    const auto& kind = Row<CardCSVData>(card.def_id(), response.STRENTHEN_CARD_CONFIG_NOT_EXSIT);
    Require(kind.CardType == pb::CARD_TYPE_NOMARL, response.MATERIAL_CARD_CANNOT_FETTERUP);
    const auto& next = Row<CardFettersLevelCSVData>(card.fetters_lv() + 1, response.STRENTHEN_CARD_FETTERS_LEVEL_MAX);
    Require(request.card_ids_size() == next.CardConsumeNum, response.STRENTHEN_CARD_RESOURCE_NOT_ENOUGH);
    for (const std::int64_t uid : request.card_ids()) {
        const auto& copy = Need(FindCard(player, uid), response.STRENTHEN_CARD_NOT_EXSIT);
        // Either a second card of the same kind or a card of the special fetter type will do, but
        // not the card being raised.
        const bool fits =
            copy.def_id() == kind.TmplID || Row<CardCSVData>(copy.def_id()).CardType == pb::CARD_TYPE_FETTERS;
        Require(fits && uid != card.uid(), response.STRENTHEN_CARD_RESOURCE_NOT_MATCH);
        Require(!copy.locked(), response.CARD_IS_LOCKED);
        RemoveCard(player, uid);
    }
    // Ranks count from 1 and the gold list from 0, so a card of rank 3 pays the third entry.
    Pay(player, Gold(GetValueByIndex(*next.GoldConsume, kind.Rank - 1)), response.STRENTHEN_CARD_GOLD_NOT_ENOUGH);

    card.set_fetters_lv(next.Level);
    auto& push = player.Push<pb::S2CNotifyFettersLvChange>();
    push.set_uid(card.uid());
    push.set_fetters_lv(next.Level);
    // WriteHistory takes the fetter level of the card's kind from this deed.
    Reach(player, pb::CARD_FETTER_HISTORY, {kind.TmplID}, next.Level);
}

void GiveGiftsToCard(Player& player, const pb::ReqLikingLevelUp& request, pb::ResLikingLevelUp& response) {
    const auto& kind = Row<CardCSVData>(request.card_id(), response.STRENTHEN_CARD_CONFIG_NOT_EXSIT);
    Require(kind.CardType == pb::CARD_TYPE_NOMARL, response.MATERIAL_CARD_CANNOT_LIKING_UP);
    // Liking belongs to the kind of card and not to a single copy, so the request names a table
    // id.
    auto& liking = Need(FindLiking(player, kind.TmplID), response.STRENTHEN_CARD_NOT_EXSIT);
    // Checked before a gift is taken, so none is spent at the highest level.
    Require(FindRow<CardLikingLevelExpCSVData>(liking.liking_lv() + 1), response.STRENTHEN_CARD_LIKING_MAX_LEVEL);
    Require(request.item_size() > 0, response.STRENTHEN_CARD_RESOURCE_NOT_ENOUGH);

    int points = 0;
    for (const auto& gift : request.item()) {
        // TakeItems returns the table id of what it took, by which the row is found.
        const auto& row = Row<ItemCSVData>(
            TakeItems(player, gift.item_uid(), gift.num(), response.STRENTHEN_CARD_RESOURCE_NOT_ENOUGH),
            response.STRENTHEN_CARD_RESOURCE_NOT_MATCH);
        Require(row.ItemType == pb::ITEM_CARD_LIKING, response.STRENTHEN_CARD_RESOURCE_NOT_MATCH);
        // The first effect is the points per gift and the second the gold per gift. Three gifts
        // with effects 10 and 200 give 30 points for 600 gold.
        Pay(player, Gold(row.Effects().at(1) * gift.num()), response.STRENTHEN_CARD_GOLD_NOT_ENOUGH);
        points += row.Effects().at(0) * gift.num();
        Report(player, pb::GIVE_GIFT_COUNT, {kind.TmplID}, gift.num());
    }
    AddCardLiking(player, liking, points);
    response.set_card_id(kind.TmplID);
}

const Feature kBonds([](Rules& rules) {
    rules.Answer(RaiseFetterLevel);
    rules.Answer(GiveGiftsToCard);
});

} // namespace
} // namespace server
