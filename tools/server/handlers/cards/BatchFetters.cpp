/*
 * Answers a request that raises several of a player's cards by one fetters level each, paid for
 * with gold and with spare copies of the same card. The uids are handled one after another, and
 * each is checked, paid for and raised before the next is looked up. A copy used up for an earlier
 * card is therefore gone when its own uid comes later in the list.
 */
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardFetters.h"

namespace server {
namespace {

using BatchResult = pb::ResBatchFetterUp;

/// Uses up the least raised of the card's other copies that are not locked.
void UseUpSpareCopies(Player& player, const pb::MsgCardInfo& card, int count) {
    // Tuples compare from left to right, so the sort puts the lowest fetters level first, then the
    // lowest exp, and the uid settles ties.
    std::vector<std::tuple<int, int, std::int64_t>> spares;
    for (const auto& copy : CardBox(player).card())
        if (copy.def_id() == card.def_id() && copy.uid() != card.uid() && !copy.locked())
            spares.emplace_back(copy.fetters_lv(), copy.exp(), copy.uid());
    // This must come before the resize, which would otherwise fill a short list up with entries of
    // uid 0.
    Require(std::ssize(spares) >= count, BatchResult::STRENTHEN_CARD_RESOURCE_NOT_ENOUGH);
    std::ranges::sort(spares);
    spares.resize(count);
    for (const auto& [fetterLevel, exp, uid] : spares) RemoveCard(player, uid);
}

void RaiseSeveralFetters(Player& player, const pb::ReqBatchFetterUp& request, BatchResult& response) {
    Require(!request.uid().empty(), response.CARD_LIST_ERROR);
    for (const auto uid : request.uid()) {
        Require(std::ranges::count(request.uid(), uid) == 1, response.CARD_REPEAT);
        auto& card = Need(FindCard(player, uid), response.STRENTHEN_CARD_NOT_EXSIT);
        const auto& kind = Row<CardCSVData>(card.def_id());
        Require(kind.CardType == pb::CARD_TYPE_NOMARL, response.MATERIAL_CARD_CANNOT_FETTERUP);
        const auto& next =
            Row<CardFettersLevelCSVData>(card.fetters_lv() + 1, response.STRENTHEN_CARD_FETTERS_LEVEL_MAX);
        UseUpSpareCopies(player, card, next.CardConsumeNum);
        // Ranks count from 1 and the price list from 0, so a card of rank 3 pays the number at
        // index 2.
        Pay(player, Gold(GetValueByIndex(*next.GoldConsume, kind.Rank - 1)), response.STRENTHEN_CARD_GOLD_NOT_ENOUGH);

        card.set_fetters_lv(next.Level);
        auto& raised = *response.add_fetters();
        raised.set_card_id(uid);
        raised.set_fetter_lv(next.Level);
        Reach(player, pb::CARD_FETTER_HISTORY, {kind.TmplID}, next.Level);
    }
}

const Feature kBatchFetters([](Rules& rules) { rules.Answer(RaiseSeveralFetters); });

} // namespace
} // namespace server
