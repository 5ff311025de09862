/*
 * Handles drawing cards from pools, exchanging points for a chosen card, and moving waiting cards
 * into the box. A draw is paid for first, then rolled, then added to the box, and last counted in
 * the pool, the draw reward and the reports. The pool's struct carries the state between draws:
 * free draws, the count towards a certain rare card, the total and the exchange points. Waiting
 * cards lie in a list of their own and move as far as the box has room.
 */
#include "proto/guide.pb.h"
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/Summon.h"
#include "tables/system/Discrete.h"

namespace server {
namespace {

constexpr int kRareRank = 4, kBestRank = 5;

pb::MsgCardPoolStruct* FindPool(Player& player, int poolId) {
    return Find(CardBox(player).mutable_structs(), &pb::MsgCardPoolStruct::pool_id, poolId);
}

int RankOfCard(int cardId) { return Row<CardCSVData>(cardId).Rank; }

/// One of the pool's cards of at least that rank, by their weights.
int RollCard(Player& player, const SummonCSVDataInfo& row, int leastRank) {
    std::vector<CardRatio> offered;
    int total = 0;
    for (const auto& [rank, cards] : row.Dics()) {
        if (rank < leastRank) continue;
        offered.insert(offered.end(), cards.begin(), cards.end());
        for (const auto& card : cards) total += card.Ratio;
    }
    // A rank that the pool cannot offer ends here, because the search below needs at least one
    // card with a weight.
    if (total <= 0) throw std::runtime_error(fmt::format("the draw {} has no card of quality {}", row.ID, leastRank));
    int roll = player.Roll(total);
    // With weights 30 and 70, a roll of 45 becomes 15 after the first card and falls below 0 at
    // the second, which is taken. The result is used without a test, so the roll must stay below
    // the total.
    return std::ranges::find_if(offered, [&roll](const CardRatio& card) { return (roll -= card.Ratio) < 0; })->CardId;
}

/// A card of a pool that counts the draws until a rare one is certain. The first time, that is one of the best rank.
int RollWithGuarantee(Player& player, const SummonCSVDataInfo& row, pb::MsgCardPoolStruct& pool, int leastRank) {
    const int promised = pool.first_ssr() ? kBestRank : kRareRank;
    const int within = Setting(pool.first_ssr() ? "FIRST_SSR_ACCUMULATE_COUNT" : "EXTRACT_ACCUMULATE_COUNT");
    // The present draw is counted before the comparison, so with a setting of 10 the tenth draw
    // without success is the certain one.
    pool.set_extract_accumulate(pool.extract_accumulate() + 1);
    // A floor from a draw of ten stays in force where it is higher than the promised rank.
    const int cardId =
        RollCard(player, row, pool.extract_accumulate() >= within ? std::max(promised, leastRank) : leastRank);
    // A lucky card ends the count just as a forced one does. While the first promise is open, a
    // card of rank 4 does not end it, since rank 5 is promised.
    if (RankOfCard(cardId) >= promised) {
        pool.set_extract_accumulate(0);
        pool.set_first_ssr(false);
    }
    return cardId;
}

/// The tutorial puts the card of the first draw into the team, so that must be one which the player lacks.
constexpr int kCardOfTheTutorial = 1009, kFarewellGuide = 1802;
bool IsDrawOfTheTutorial(Player& player) {
    // DrawCards reports its draws after the cards are rolled, so the tally is still 0 while the
    // first draw is decided.
    return Tally(player, pb::EXTRACT_CARD_COUNT) == 0 &&
           !Holds(player.Get<pb::S2CNotifyPlayerGuideInit>().guides(), kFarewellGuide);
}

Ints RollCards(Player& player, const SummonCSVDataInfo& row, pb::MsgCardPoolStruct& pool, int count) {
    // The fixed card bypasses the roll, so it leaves the pool's count towards a rare card as it
    // was.
    if (count == 1 && IsDrawOfTheTutorial(player)) return {kCardOfTheTutorial};
    // OpenPools sets the mark for the first promise by this same condition, so the two must be
    // changed together.
    const bool guarantees = row.ID == Setting("NORMAL_EXTRACT_POOLID") || row.CardPoolType == pb::CARD_POOL_TYPE_CIRCLE;
    Ints cardIds;
    // The floor applies to a draw of several cards, and as late as possible. With 10 cards and a
    // FloorsNum of 1, nine are rolled freely, and the last gets the floor if none before it
    // reached that rank.
    for (int owed = count > 1 ? row.FloorsNum : 0, left = count; left > 0; --left) {
        const int leastRank = left <= owed ? row.FloorsQuality : 0;
        cardIds.push_back(guarantees ? RollWithGuarantee(player, row, pool, leastRank)
                                     : RollCard(player, row, leastRank));
        // Cards that reach the floor by luck count as well. The number owed may drop below 0,
        // which simply means that no floor applies any more.
        if (RankOfCard(cardIds.back()) >= row.FloorsQuality) --owed;
    }
    return cardIds;
}

// Takes a free draw if there is one, and otherwise the first price on the row's list that the
// player can pay. A draw of ten does not use free draws.
void PayForDraw(Player& player, const SummonCSVDataInfo& row, pb::MsgCardPoolStruct& pool, bool ten) {
    if (!ten && pool.free_count() > 0) {
        pool.set_free_count(pool.free_count() - 1);
        // RenewPools gives the free draws back once this time has passed, and a further free draw
        // moves it on again.
        pool.set_next_free_time(Now() + *Cell<int>(row.FreeHours) * kHour);
        return;
    }
    const auto& factors = DiscreteCSVData::NEW_PLAYER_POOL_DISCOUNT;
    // The discount goes by blocks of ten earlier draws: after 25 draws the factor at index 2
    // applies, and beyond the end of the list the last one stays in force. The pool's total must
    // not yet include the present draw.
    const double factor = row.CardPoolType == pb::CARD_POOL_NEW_PLAYER
                              ? factors[std::min<size_t>(pool.total_extract() / 10, factors.size() - 1)]
                              : 1;
    for (const auto& cost : ten ? row.TenConsumesRes() : row.OneConsumesRes()) {
        const auto item = FirstItem(cost);
        if (!item) continue;
        // The cast cuts off fractions, so a price of 5 at a factor of 0.5 becomes 2.
        const Resource price = Resource().Add(item->Type, item->Id, static_cast<int>(factor * item->Num));
        // Prices are alternatives, so one must be covered in full; two of them are not combined.
        if (CanPay(player, price)) return Pay(player, price, pb::ResExtractCard::ITEM_NOT_ENOUGH);
    }
    Refuse(pb::ResExtractCard::ITEM_NOT_ENOUGH);
}

void SetExchangePoints(Player& player, pb::MsgCardPoolStruct& pool, int points) {
    pool.set_exechage_point(points);
    // The push carries the new total, not the difference.
    auto& push = player.Push<pb::S2CNotifyCardPoolExechagePoint>();
    push.set_pool_id(pool.pool_id());
    push.set_exechage_point(points);
}

void CountTowardsDrawReward(Player& player, int count, pb::ResExtractCard& response) {
    // With a goal of 10 and 7 draws stored, ten more make 17: the reward is due and 7 are kept for
    // the next one.
    const int goal = Setting("EXTRACT_ACCUMULATE_REWARD_COUNT"), total = CardBox(player).extract_reward_count() + count;
    CardBox(player).set_extract_reward_count(total % goal);
    player.Push<pb::S2CNotifyExtractRewardCountChange>().set_extract_reward_count(total % goal);
    if (total < goal) return;
    // The setting holds three numbers in this order: resource type, id and count.
    const Ints& reward = *DiscreteCSVData::Instance().EXTRACT_ACCUMULATE_REWARD_REWARD;
    *response.mutable_reward() =
        Grant(player, Resource().Add(static_cast<pb::ResourceType>(reward.at(0)), reward.at(1), reward.at(2)));
}

void DrawCards(Player& player, const pb::ReqExtractCard& request, pb::ResExtractCard& response) {
    const auto& row = Row<SummonCSVData>(request.pool_id(), response.CARD_POOL_CONF_NOT_EXSIT);
    auto& pool = Need(FindPool(player, row.ID), response.CARD_POOL_NOT_OPEN);
    const int count = request.type() == pb::EXTRACT_TYPE_TEN ? 10 : 1;
    // Paying comes before the pool's counters change, because the price depends on the draws made
    // so far.
    PayForDraw(player, row, pool, count > 1);

    for (const int cardId : RollCards(player, row, pool, count)) {
        response.add_card_id(cardId);
        // This has to be asked before AddCards, because an owned card has a liking entry and would
        // no longer pass as new.
        if (!FindLiking(player, cardId)) AddOnce(response.mutable_new_cards(), cardId);
        for (const auto uid : AddCards(player, cardId)) response.add_uids(uid);
    }
    pool.set_extract_count(pool.extract_count() + count);
    pool.set_total_extract(pool.total_extract() + count);
    if (row.CardPoolType == pb::CARD_POOL_TYPE_LIMIT_ACTIVITY)
        SetExchangePoints(player, pool, pool.exechage_point() + count);
    if (row.ID != Setting("FRIEND_EXTRACT_POOLID")) CountTowardsDrawReward(player, count, response);
    Report(player, pb::EXTRACT_CARD_COUNT, {row.ID}, count);
    Report(player, pb::EXTRACT_CARD_COUNT_HISTORY, {row.ID}, count);
    // The pool is copied into the answer last, so that the client sees the changed counters,
    // points and free draws.
    response.set_type(request.type());
    *response.mutable_pool() = pool;
}

void ExchangeCard(Player& player, const pb::ReqExechangeCard& request, pb::ResExechangeCard& response) {
    const auto& row = Row<SummonCSVData>(request.pool_id(), response.CARD_POOL_CONF_NOT_EXSIT);
    auto& pool = Need(FindPool(player, row.ID), response.CARD_POOL_NOT_EXSIT);
    const int price = Setting("LIMIT_CARD_POOL_NEED_EXECHAGE_POINT");
    Require(row.CardPoolType == pb::CARD_POOL_TYPE_LIMIT_ACTIVITY, response.CARD_NOT_LIMIT_POOL);
    Require(Holds(row.UpCards(), request.card_id()), response.CARD_CANNOUT_EXECHANGE);
    Require(pool.exechage_point() >= price, response.EXECHAGE_POINT_NOT_ENOUGH);
    // The room is checked before the points are taken, and the front() below needs a card that was
    // really added.
    Require(CardBoxRoom(player) > 0, response.CARD_BOX_NOT_EXSIT);
    SetExchangePoints(player, pool, pool.exechage_point() - price);

    auto& shown = *player.PushAfter<pb::S2CNotifyCardRecruitList>().add_infos();
    shown.set_card_id(request.card_id());
    // As in DrawCards, whether the card is new must be settled before it is added.
    shown.set_new_data(!FindLiking(player, request.card_id()));
    shown.set_uid(AddCards(player, request.card_id()).front());
}

/// Moves up to `most` waiting copies of a card into the box, as far as there is room.
void MoveIntoBox(Player& player, pb::MsgTempCard& waiting, int most) {
    // With 5 asked for, 3 waiting and room for 2, two cards move.
    const int count = std::min({most, waiting.num(), CardBoxRoom(player)});
    if (count <= 0) return;
    AddCards(player, waiting.card_id(), count);
    waiting.set_num(waiting.num() - count);
    *player.Push<pb::S2CNotifyTempCardChange>().add_temp_card() = waiting;
}

void TakeOutCard(Player& player, const pb::ReqTakeOutTempCard& request, pb::ResTakeOutTempCard& response) {
    auto* all = CardBox(player).mutable_temp_backs();
    Require(CardBoxRoom(player) > 0, response.BACKPACK_NOT_ENOUGH);
    MoveIntoBox(player, Need(Find(all, &pb::MsgTempCard::card_id, request.card_id()), response.CARD_NOT_EXSIT), 1);
    // Stacks that are used up are removed here and not in MoveIntoBox, because TakeOutAllCards
    // calls that while it walks through the list.
    Erase(all, &pb::MsgTempCard::num, 0);
}

void TakeOutAllCards(Player& player, const pb::ReqBatchTakeOutTempCard&, pb::ResBatchTakeOutTempCard& response) {
    auto* all = CardBox(player).mutable_temp_backs();
    Require(CardBoxRoom(player) > 0, response.CARD_BACKPACK_NOT_ENOUGH);
    // When the box fills up on the way, the remaining stacks keep their numbers and wait on.
    for (auto& waiting : *all) MoveIntoBox(player, waiting, waiting.num());
    Erase(all, &pb::MsgTempCard::num, 0);
}

const Feature kDraws([](Rules& rules) {
    rules.Answer(DrawCards);
    rules.Answer(ExchangeCard);
    rules.Answer(TakeOutCard);
    rules.Answer(TakeOutAllCards);
});

} // namespace
} // namespace server
