/*
 * Runs the free gifts, limited gift packs, weekly cards and first-recharge offers of a player.
 * BeginOffers lays out the entries of one activity, and the claims and purchases later need those
 * entries to be there. Purchases come in through BuyActivityOffer, which picks the kind of offer
 * by goods ID, while free gifts, recharge rewards and card days have requests of their own. The
 * state sits in the player's messages and profile, and a claim marks it before it grants the
 * reward.
 */
#include "server/handlers/activities/Offers.h"

#include "proto/activity_gifts.pb.h"
#include "proto/activity_limit_gift.pb.h"
#include "proto/activity_shop.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/weekly_card.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"
#include "tables/activities/ActivityGoods.h"
#include "tables/shop/Recharge.h"

namespace server {
namespace {

void HoldWeeklyCard(Player& player) {
    auto& card = *player.Get<pb::S2CNotifyWeeklyCard>().add_infos();
    card.set_func_id(Rows<ActivityWeeklyCardCSVData>().front().FuncId);
    // A bought card starts at day 1. Starting at 2 with nothing claimed, this one lets
    // ClaimWeeklyDay pay the rewards of both day 1 and day 2.
    card.set_day(2);
}

void ClaimFreeGift(Player& player, const pb::ReqReceiveActivityResourceGive& request,
                   pb::ResReceiveActivityResourceGive& response) {
    // The activity's ID is itself the key of this table, and BeginOffers looks the row up in the
    // same way.
    const auto& row = Row<ActivityResourceGiveCSVData>(request.activity_id(), response.REWARD_CONF_NOT_EXSIT);
    Require(IsRunning(player, row.ActivityId), response.ACTIVITY_CLOSED);
    auto* gifts = player.Get<pb::S2CNotifyActivityResourceGives>().mutable_gives();
    auto& gift =
        Need(Find(gifts, &pb::MsgActivityResourceGiveInfo::activity_id, row.ActivityId), response.ACTIVITY_CLOSED);
    Require(!gift.give(), response.REWARD_IS_RECEIVED);
    gift.set_give(true);
    GrantAndShow(player, row.Rewards());
    *player.Push<pb::S2CNotifyUpdateActivityResourceGiveChange>().add_gives() = gift;
}

void NoticeFirstPayment(Player& player, const Deed& deed) {
    if (deed.type != pb::CUMULATIVE_RECHARGE) return;
    for (auto& offer : *Profile(player).mutable_first_recharges()) {
        // The tally decides, not the size of this one deed. A tally of 10 opens an offer with a
        // MoneyValue of 6 and leaves one of 30 waiting. Offers past the WAIT status are skipped,
        // so none is announced twice.
        if (offer.status() != pb::FIRST_RECHARGE_WAIT ||
            Tally(player, deed.type) < Row<FirstRechargeCSVData>(offer.id()).MoneyValue)
            continue;
        offer.set_status(pb::FIRST_RECHARGE_WAIT_RECIEVE);
        *player.Push<pb::S2CNotifyFirstRechargeChange>().add_first_recharge() = offer;
    }
}

void ClaimFirstRecharge(Player& player, const pb::ReqReceiveFirstRecharge& request,
                        pb::ResReceiveFirstRecharge& response) {
    const auto& row = Row<FirstRechargeCSVData>(request.id(), response.FIRST_RECHARGE_CONF_NOT_EXSIT);
    auto& offer = Need(Find(Profile(player).mutable_first_recharges(), &pb::MsgFirstRecharge::id, row.ID),
                       response.FIRST_RECHARGE_NOT_EXSIT);
    Require(offer.status() == pb::FIRST_RECHARGE_WAIT_RECIEVE, response.FIRST_RECHARGE_STATUS_ERROR);
    offer.set_status(pb::FIRST_RECHARGE_RECIVED);
    GrantAndShow(player, row.RewardRes());
    response.set_id(row.ID);
}

using OfferCodes = pb::ResBuyShopMallGoods;

void PayForOffer(Player& player, const auto& row) {
    Require(IsRunning(player, row.ActivityId), OfferCodes::CANNOUT_BUY);
    Pay(player, Resource().AddSpecail(row.MoneyType, static_cast<int>(row.MoneyNum)), OfferCodes::MONEY_NOT_ENOUGH);
}

/// A bundle and its single packs exclude each other.
void BuyGiftPack(Player& player, const ActivityLimitGiftCSVDataInfo& pack) {
    auto* infos = player.Get<pb::S2CNotifhLimitGiftInfo>().mutable_infos();
    auto& info = Need(Find(infos, &pb::MsgLimitGiftInfo::activity_id, pack.ActivityId), OfferCodes::CANNOUT_BUY);
    // Refuses the pack itself, the pack its PreId names, and any pack whose PreId names it. Say
    // packs 11 and 12 both have PreId 10. Once 11 is bought, 10 is refused because the row of 11
    // points to it, but 12 can still be bought. Once 10 is bought, both 11 and 12 are refused.
    for (const int bought : info.goods())
        Require(bought != pack.ID && bought != pack.PreId && Row<ActivityLimitGiftCSVData>(bought).PreId != pack.ID,
                OfferCodes::GOODS_IS_BUY);
    PayForOffer(player, pack);
    Grant(player, pack.Award());
    info.add_goods(pack.ID);
    player.Push<pb::S2CNotifhLimitGiftBuy>().set_goods_id(pack.ID);
}

List<pb::MsgWeeklyInfo>* WeeklyCards(Player& player) { return player.Get<pb::S2CNotifyWeeklyCard>().mutable_infos(); }

void BuyWeeklyCard(Player& player, const ActivityWeeklyCardCSVDataInfo& row) {
    // A player holds at most one bought card of a FuncId at a time. The check stands before the
    // payment, so a refused purchase costs nothing.
    Require(!Find(WeeklyCards(player), &pb::MsgWeeklyInfo::func_id, row.FuncId), OfferCodes::GOODS_IS_BUY);
    PayForOffer(player, row);
    auto& card = *WeeklyCards(player)->Add();
    card.set_func_id(row.FuncId);
    card.set_day(1);
    *player.Push<pb::S2CNotifyAddWeekInfo>().mutable_info() = card;
}

/// A card that has paid all its days goes, so that it can be bought again.
void AgeWeeklyCards(Player& player) {
    auto& cards = *WeeklyCards(player);
    for (auto& card : cards) card.set_day(card.day() + 1);
    // What counts is the number of claimed days, not the card's age. If a card has 7 rows and 6
    // are claimed, it stays even at day 8 or later, so the last reward is not lost. With all 7
    // claimed it goes at the next new day.
    const auto hasPaid = [](const pb::MsgWeeklyInfo& card) {
        return card.complete_size() ==
               std::ranges::count(Rows<WeeklyCardCSVData>(), card.func_id(), &WeeklyCardCSVDataInfo::FuncId);
    };
    // remove_if only moves the kept cards to the front, and erase then cuts off what is left
    // behind them.
    cards.erase(std::remove_if(cards.begin(), cards.end(), hasPaid), cards.end());
}

void ClaimWeeklyDay(Player& player, const pb::ReqReceiveWeekly& request, pb::ResReceiveWeekly& response) {
    const auto& day = Row<WeeklyCardCSVData>(request.id(), response.CONF_NOT_EXSIT);
    auto& card = Need(Find(WeeklyCards(player), &pb::MsgWeeklyInfo::func_id, day.FuncId), response.CANNOT_RECIEVED);
    // Days may be claimed late and in any order. A card at day 5 pays days 1 to 5, each of them
    // once, because `complete` records the IDs already paid.
    Require(card.day() >= day.Day, response.CANNOT_RECIEVED);
    Require(!Holds(card.complete(), day.ID), response.WEEKLY_REWARDED);
    card.add_complete(day.ID);
    GrantAndShow(player, day.Award());
    response.set_id(day.ID);
}

const Feature kOffers([](Rules& rules) {
    rules.Newcomer([](Player& player) { player.Get<pb::S2CNotifyWeeklyCard>(); });
    rules.Veteran(HoldWeeklyCard);
    rules.NewDay(AgeWeeklyCards);
    rules.Observe(NoticeFirstPayment);
    rules.Answer(ClaimFreeGift);
    rules.Answer(ClaimFirstRecharge);
    rules.Answer(ClaimWeeklyDay);
});

} // namespace

void BeginOffers(Player& player, int activityId) {
    auto* gifts = player.Get<pb::S2CNotifyActivityResourceGives>().mutable_gives();
    auto* packs = player.Get<pb::S2CNotifhLimitGiftInfo>().mutable_infos();
    auto* shops = player.Get<pb::S2CNotifyActivityShopInfo>().mutable_shops();
    // Clearing the old entries makes a repeated activity start fresh: the free gift can be taken
    // again and the packs bought before no longer block a purchase.
    Erase(gifts, &pb::MsgActivityResourceGiveInfo::activity_id, activityId);
    Erase(packs, &pb::MsgLimitGiftInfo::activity_id, activityId);
    Erase(shops, &pb::MsgActivityShopInfo::activity_id, activityId);
    if (FindRow<ActivityResourceGiveCSVData>(activityId)) InfoOfActivity(gifts, activityId);
    // Only the entry's presence matters here. It starts without bought goods, and BuyGiftPack
    // refuses a pack whose activity has no entry.
    for (const auto& row : Rows<ActivityLimitGiftCSVData>())
        if (row.ActivityId == activityId) InfoOfActivity(packs, activityId);
    for (const auto& row : Rows<ActivityShopGoodsCSVData>())
        if (row.ActivityId == activityId) InfoOfActivity(shops, activityId).add_goods()->set_goods_id(row.ID);
}

// The tables are asked in turn and the first that knows the ID wins, so a gift pack and a weekly
// card must not share an ID. True means the purchase went through, as a refusal leaves by way of
// Require, Need or Pay.
bool BuyActivityOffer(Player& player, int goodsId) {
    if (const auto* pack = FindRow<ActivityLimitGiftCSVData>(goodsId))
        BuyGiftPack(player, *pack);
    else if (const auto* card = FindRow<ActivityWeeklyCardCSVData>(goodsId))
        BuyWeeklyCard(player, *card);
    else
        return false;
    return true;
}

} // namespace server
