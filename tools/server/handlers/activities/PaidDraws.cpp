/*
 * Lets a player roll several draws of cards for free, choose one and pay only for that one. An
 * offer goes from DOING, while draws are made, to WAIT_SELECT when all are made, to WAIT_PAY once
 * one is chosen, and to PAYED after BuyPaidDraw. RenewPaidDraws takes it back to DOING at a log-in
 * after its reset time. Each step checks the status left by the one before, so the order cannot be
 * skipped.
 */
#include "framework/util/StringUtil.h"
#include "proto/pay_extract.pb.h"
#include "proto/shop_mall.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Offers.h"
#include "tables/cards/Summon.h"

namespace server {
namespace {

constexpr int kCardsOfAPaidDraw = 10;

List<pb::MsgExtractPayInfo>* PaidDraws(Player& player) {
    return player.Get<pb::S2CNotifyExtractPayInit>().mutable_info();
}

pb::MsgExtractPayInfo& PaidDrawOf(Player& player, int id, int missing) {
    return Need(Find(PaidDraws(player), &pb::MsgExtractPayInfo::id, id), missing);
}

/// Each offer begins anew once a week.
void RenewPaidDraws(Player& player) {
    for (const auto& row : Rows<PayExtractCSVData>()) {
        auto* offer = Find(PaidDraws(player), &pb::MsgExtractPayInfo::id, row.ID);
        if (!offer) offer = PaidDraws(player)->Add();
        // A newly added offer has a reset time of 0, the protobuf default, so it passes this check
        // and is filled in below. An offer still within its time keeps its draws and its status,
        // paid or not.
        if (Now() < offer->next_reset_time()) continue;
        offer->set_id(row.ID);
        offer->clear_list();
        // Stands for no choice, since chosen draws are numbered from 1.
        offer->set_index(-1);
        offer->set_status(pb::EXTRACT_PAY_DOING);
        offer->set_next_reset_time(MidnightAfter(7));
    }
}

/// One of the offer's cards of at least that rank. The cell reads "rank:card,weight;card,weight|rank:...".
int RollPaidCard(Player& player, const PayExtractCSVDataInfo& row, int leastRank) {
    // Picks by weight in one pass, without knowing the sum beforehand. If no group has the rank,
    // the result stays 0.
    int chosen = 0, total = 0;
    for (const auto& group : StringUtil::ToStringArray(row.CardRatio, '|')) {
        const auto rankAndCards = StringUtil::ToStringArray(group, ':');
        if (ParseNumber<int>(rankAndCards.at(0)) < leastRank) continue;
        for (const auto& card : StringUtil::ToStringArray(rankAndCards.at(1), ';')) {
            const Ints idAndWeight = StringUtil::ToIntArray(card, ',');
            total += idAndWeight.at(1);
            // Each card replaces the choice so far with a chance of its weight out of the total up
            // to it. For "1,30;2,10" and an even roll from 0 to total - 1, card 1 is taken at 30
            // of 30, then card 2 replaces it at 10 of 40, which leaves card 1 its 30 in 40.
            if (player.Roll(total) < idAndWeight[1]) chosen = idAndWeight[0];
        }
    }
    return chosen;
}

void MakeFreeDraw(Player& player, const pb::ReqPayExtract& request, pb::ResPayExtract& response) {
    const auto& row = Row<PayExtractCSVData>(request.id(), response.CONF_NOT_EXSIT);
    auto& offer = PaidDrawOf(player, row.ID, response.CONF_NOT_EXSIT);
    Require(offer.status() == pb::EXTRACT_PAY_DOING, response.EXTRACT_STATUS_ERROR);
    auto& draw = *offer.add_list();
    // The new draw is already in the list, so the first one gets index 1.
    draw.set_index(offer.list_size());
    // The first FloorsNum cards are rolled from rank FloorsQuality up, the others from rank 0 up.
    // With a FloorsNum of 2, cards 0 and 1 have the floor and cards 2 to 9 do not.
    for (int card = 0; card < kCardsOfAPaidDraw; ++card)
        draw.add_card_id(RollPaidCard(player, row, card < row.FloorsNum ? row.FloorsQuality : 0));
    if (offer.list_size() >= row.ExtractCount) offer.set_status(pb::EXTRACT_PAY_WAIT_SELECT);
    *response.mutable_info() = offer;
}

void ChoosePaidDraw(Player& player, const pb::ReqSetExtractPayIndex& request, pb::ResSetExtractPayIndex& response) {
    auto& offer = PaidDrawOf(player, request.id(), response.EXTRACT_STATUS_ERROR);
    // WAIT_PAY is allowed too, so the player can change his choice until he has paid.
    const bool choosing = offer.status() == pb::EXTRACT_PAY_WAIT_SELECT || offer.status() == pb::EXTRACT_PAY_WAIT_PAY;
    Require(choosing && request.index() >= 1 && request.index() <= offer.list_size(), response.EXTRACT_STATUS_ERROR);
    offer.set_index(request.index());
    offer.set_status(pb::EXTRACT_PAY_WAIT_PAY);
    response.set_id(offer.id());
    response.set_index(offer.index());
    response.set_status(offer.status());
}

const Feature kPaidDraws([](Rules& rules) {
    rules.LogIn(RenewPaidDraws);
    rules.Answer(MakeFreeDraw);
    rules.Answer(ChoosePaidDraw);
});

} // namespace

bool BuyPaidDraw(Player& player, int goodsId) {
    using Codes = pb::ResBuyShopMallGoods;
    const auto* row = FindRow<PayExtractCSVData>(goodsId);
    if (!row) return false;
    auto& offer = PaidDrawOf(player, row->ID, Codes::CANNOUT_BUY);
    // This status is set only together with an index that was checked against the list, which the
    // lookup of the draw below relies on.
    Require(offer.status() == pb::EXTRACT_PAY_WAIT_PAY, Codes::CANNOUT_BUY);
    Pay(player, Resource().AddSpecail(row->MoneyType, static_cast<int>(row->MoneyNum)), Codes::MONEY_NOT_ENOUGH);
    Resource cards;
    // Choices count from 1 and the list from 0, so choice 3 reads entry 2. A card rolled twice is
    // added twice.
    for (const int cardId : offer.list(offer.index() - 1).card_id()) cards.AddCard(cardId, 1);
    GrantAndShow(player, cards);
    Report(player, pb::EXTRACT_CARD_COUNT, {}, kCardsOfAPaidDraw);
    Report(player, pb::EXTRACT_CARD_COUNT_HISTORY, {}, kCardsOfAPaidDraw);
    // A paid offer takes no further draw, choice or payment until it is renewed.
    offer.set_status(pb::EXTRACT_PAY_PAYED);
    *player.Push<pb::S2CNotifyExtractPayChange>().add_info() = offer;
    return true;
}

} // namespace server
