/*
 * Keeps the mall goods, shop skins and recharge tiers in the player's init messages and sells from
 * them. BuyMallGoods tries an id as a skin, then as an activity offer or paid draw, and last as
 * mall goods. Goods priced in real money are refused there and arrive through DeliverPayment,
 * which also moves the recharge tiers on. Both ways end in DeliverMallGoods, where the limit is
 * checked, the reward granted and the purchase counted. That count also decides the price and the
 * bonus, and RenewMallLimits sets it back.
 */
#include "tables/shop/Mall.h"

#include "proto/recharge.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/skin_shop.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Offers.h"
#include "tables/shop/Recharge.h"
#include "tables/shop/SkinShop.h"
#include "tables/system/Player.h"

namespace server {
namespace {

using MallCodes = pb::ResBuyShopMallGoods;

// The list lives inside the init message, and callers change its entries in place through this
// pointer.
List<pb::MsgShopMallGoods>* MallGoods(Player& player) {
    return player.Get<pb::S2CNotifyShopMallInit>().mutable_goods();
}

pb::MsgShopMallGoods* FindMallGoods(Player& player, int id) {
    return Find(MallGoods(player), &pb::MsgShopMallGoods::goods_id, id);
}

/// Offers all that is not offered yet, except the gift packs of higher levels.
void OfferMallGoods(Player& player) {
    for (const auto& row : Rows<ShopingMallCSVData>()) {
        // Goods already listed are skipped, so this can run again after each new level without
        // touching their counts.
        if (FindMallGoods(player, row.ID) ||
            (row.UnlockConditionType == "PLAYER_TO_LEVEL" && Level(player) < row.Level()))
            continue;
        auto& goods = *MallGoods(player)->Add();
        goods.set_goods_id(row.ID);
        goods.set_buy_count(0);
        *player.Push<pb::S2CNotifyShopMailGoodsAdd>().mutable_goods() = goods;
    }
}

void StockMall(Player& player) {
    OfferMallGoods(player);
    for (const auto& row : Rows<CardSkinShopCSVData>()) {
        auto& goods = *player.Get<pb::S2CNotifyCardSkinShopInit>().add_goods();
        goods.set_goods_id(row.ID);
        // A skin the player has at this moment is listed as bought from the start.
        goods.set_buy(OwnsSkin(player, row.CardSkinId));
    }
    for (const auto& row : Rows<CumulativeRechargeCSVData>()) {
        auto& step = *player.Get<pb::S2CNotifyCumulativeRechargeInit>().add_info();
        step.set_id(row.ID);
        step.set_status(pb::CUMULATIVE_DOING);
    }
}

/// The period of a limit begins with the log-in that finds the last one over.
void RenewMallLimits(Player& player) {
    static const std::map<int, int> kDays{
        {pb::SHOP_MAIL_DAY, 1}, {pb::SHOP_MAIL_WEEK, 7}, {pb::SHOP_MAIL_MONTH, 30}, {pb::SHOP_MAIL_YEAR, 365}};
    for (auto& goods : *MallGoods(player)) {
        const auto days = kDays.find(Row<ShopingMallCSVData>(goods.goods_id()).LimitBuyType);
        // Types missing from the map are left alone, so their counts are not renewed here. A new
        // entry has the time 0 and passes at once, which starts its first period.
        if (days == kDays.end() || Now() < goods.limit_buy_time()) continue;
        goods.set_buy_count(0);
        goods.set_limit_buy_time(MidnightAfter(days->second));
    }
}

// The effect time counts the payouts still due. With 2 left, two calls pay the daily rewards and
// bring it to 0, and the third skips the goods.
void PayOutMonthCards(Player& player) {
    for (auto& goods : *MallGoods(player)) {
        if (goods.effect_time() <= 0) continue;
        goods.set_effect_time(goods.effect_time() - 1);
        Grant(player, Row<ShopingMallCSVData>(goods.goods_id()).DailyRewards());
    }
}

// Opens one group, the first in table order that the player lacks. StartTeams has already made the
// free ones, so this finds the paid ones. When none is left, the purchase is refused.
void OpenPaidTeam(Player& player) {
    for (const auto& row : Rows<GroupCSVData>()) {
        if (FindTeam(player, row.ID)) continue;
        auto& team = *Teams(player).add_group();
        team.set_group_id(row.ID);
        *player.Push<pb::S2CNotifyOpenGroup>().mutable_group() = team;
        return;
    }
    Refuse(MallCodes::BUY_UP_LEVEL);
}

// The amount means places for the bag and the card box, but a number of teams for groups. Any
// other function changes nothing, which lets DeliverMallGoods call this for every row.
void Enlarge(Player& player, int what, int by) {
    if (what == pb::SHOP_MAIL_FUNC_BAKCPACK) {
        Bag(player).set_box_num(Bag(player).box_num() + by);
        player.Push<pb::S2CNotifyBoxNumChange>().set_box_num(Bag(player).box_num());
    } else if (what == pb::SHOP_MAIL_FUNC_CARD) {
        CardBox(player).set_box_num(CardBox(player).box_num() + by);
        player.Push<pb::S2CNotifyCardBoxNumChange>().set_box_num(CardBox(player).box_num());
    } else if (what == pb::SHOP_MAIL_FUNC_GROUP) {
        for (int team = 0; team < by; ++team) OpenPaidTeam(player);
    }
}

/// The first purchase brings a bonus in the currency that it sells.
void DeliverMallGoods(Player& player, const ShopingMallCSVDataInfo& row, pb::MsgShopMallGoods& goods) {
    // A limit type of 0 means no limit. With a limit of 2, the counts 0 and 1 pass and 2 is
    // refused.
    Require(row.LimitBuyType == 0 || goods.buy_count() < row.LimitBuyCount, MallCodes::GOODS_IS_BUY);
    Resource reward = Times(row.ImmediateRewards(), 1);
    // This reads the count before it is raised below, so it has to stay ahead of that step. A row
    // that sells 60 with a DiamondFirst of 30 gets a further 30 at count 0.
    if (const auto sold = FirstItem(reward); sold && goods.buy_count() == 0 && row.DiamondFirst > 0)
        reward.Add(sold->Type, sold->Id, row.DiamondFirst);
    if (!reward.Empty()) GrantAndShow(player, reward);
    // A parameter that is no number, or is below 1, counts as 1.
    Enlarge(player, row.FuncType, std::max(ParseNumber<int>(row.Param).value_or(1), 1));
    goods.set_buy_count(goods.buy_count() + 1);
    // The time is added to what is left: 30 bought with 5 remaining makes 35.
    goods.set_effect_time(goods.effect_time() + row.EffectTime);
    *player.Push<pb::S2CNotifyShopMailGoodsChange>().mutable_goods() = goods;
}

void BuyShopSkin(Player& player, const CardSkinShopCSVDataInfo& row) {
    auto* offered = player.Get<pb::S2CNotifyCardSkinShopInit>().mutable_goods();
    auto& goods = Need(Find(offered, &pb::MsgCardSkinGoods::goods_id, row.ID), MallCodes::CANNOUT_BUY);
    // The skin may have come from somewhere else since the list was stocked, so ownership is
    // checked besides the mark.
    Require(!goods.buy() && !OwnsSkin(player, row.CardSkinId), MallCodes::GOODS_IS_BUY);
    Require(row.MoneyType != pb::SPECIAL_REAL_MONEY, MallCodes::MONEY_TYPE_NOT_MATCH);
    Pay(player, Resource().AddSpecail(row.MoneyType, static_cast<int>(row.MoneyNum)), MallCodes::MONEY_NOT_ENOUGH);
    Grant(player, Resource().AddCardSkin(row.CardSkinId, 1));
}

void BuyMallGoods(Player& player, const pb::ReqBuyShopMallGoods& request, pb::ResBuyShopMallGoods& response) {
    if (const auto* skin = FindRow<CardSkinShopCSVData>(request.goods_id())) return BuyShopSkin(player, *skin);
    if (BuyActivityOffer(player, request.goods_id()) || BuyPaidDraw(player, request.goods_id())) return;
    const auto& row = Row<ShopingMallCSVData>(request.goods_id(), response.SHOP_MALL_CONF_NOT_EXSIT);
    auto& goods = Need(FindMallGoods(player, row.ID), response.SHOP_MALL_GOODS_NOT_UNLOCK);
    Require(row.MoneyType != pb::SPECIAL_REAL_MONEY, response.MONEY_TYPE_NOT_MATCH);
    const Ints& prices = row.MoneyArrParser();
    // A row needs a fixed price or a list of prices. This check also keeps the size minus one
    // below from wrapping round on an empty list.
    Require(row.MoneyNum != 0 || !prices.empty(), response.CANNOUT_BUY);
    // A fixed price wins over the list. Otherwise the count picks the entry and the last one stays
    // in force: prices of 10, 20 and 50 give 10, 20, 50, 50 and so on.
    const int price = row.MoneyNum != 0 ? static_cast<int>(row.MoneyNum)
                                        : prices[std::min<size_t>(goods.buy_count(), prices.size() - 1)];
    // Goods listed at a price of 0 skip the payment and are simply delivered.
    if (price > 0) Pay(player, Resource().AddSpecail(row.MoneyType, price), response.MONEY_NOT_ENOUGH);
    DeliverMallGoods(player, row, goods);
}

/// Stands in for the platform's word that real money was paid.
void DeliverPayment(Player& player, const Rules::Numbers& numbers) {
    const auto& row = Row<ShopingMallCSVData>(numbers[0], MallCodes::SHOP_MALL_CONF_NOT_EXSIT);
    DeliverMallGoods(player, row, Need(FindMallGoods(player, row.ID), MallCodes::SHOP_MALL_GOODS_NOT_UNLOCK));
    Report(player, pb::CUMULATIVE_RECHARGE, {}, row.MoneyValue);
    for (auto& tier : *player.Get<pb::S2CNotifyCumulativeRechargeInit>().mutable_info()) {
        if (tier.status() != pb::CUMULATIVE_DOING) continue;
        // A target that cannot be read becomes 0, and the tier is then complete with the next
        // payment.
        const int target = ParseNumber<int>(Row<CumulativeRechargeCSVData>(tier.id()).Params).value_or(0);
        // The cap makes the comparison below exact: 80 of 100 plus a payment of 30 gives 100, not
        // 110. One payment counts towards every tier still open.
        tier.set_progress(std::min(tier.progress() + row.MoneyValue, target));
        if (tier.progress() == target) tier.set_status(pb::CUMULATIVE_COMPLETE);
        *player.Push<pb::S2CNotifyCumulativeRechargeChange>().mutable_info() = tier;
    }
}

void ClaimRechargeTier(Player& player, const pb::ReqReceiveCumulativeRecharge& request,
                       pb::ResReceiveCumulativeRecharge& response) {
    const auto& row = Row<CumulativeRechargeCSVData>(request.id(), response.CUMULATIVE_CONF_NOT_EXSIT);
    auto* tiers = player.Get<pb::S2CNotifyCumulativeRechargeInit>().mutable_info();
    auto& tier = Need(Find(tiers, &pb::MsgCumulativeRechargeInfo::id, row.ID), response.CUMULATIVE_NOT_EXSIT);
    // Only a complete tier pays. It becomes REWARDED below, so a second claim stops here.
    Require(tier.status() == pb::CUMULATIVE_COMPLETE, response.CUMULATIVE_NOT_COMPLETE);
    Grant(player, row.ImmediateRewards());
    tier.set_status(pb::CUMULATIVE_REWARDED);
    *response.mutable_info() = tier;
}

const Feature kMall([](Rules& rules) {
    rules.Newcomer(StockMall);
    rules.NewDay(PayOutMonthCards);
    rules.LogIn(RenewMallLimits);
    rules.Observe([](Player& player, const Deed& deed) {
        // A new level may unlock goods that were held back when the mall was stocked.
        if (deed.type == pb::PLAYER_TO_LEVEL) OfferMallGoods(player);
    });
    rules.Answer(BuyMallGoods);
    rules.Answer(ClaimRechargeTier);
    rules.Command("paid GOODS", DeliverPayment);
});

} // namespace
} // namespace server
