/*
 * Sells gold, stamina items and action points for gems, at prices that depend on how many
 * purchases came before. Each table has one row per purchase, so its length is also the limit.
 * BuyGold counts down the purchases left, while the other two count up those made. RenewPurchases
 * resets the counts of gold and stamina for a newcomer and on each new day.
 */
#include "proto/dormitory.pb.h"
#include "server/Handler.h"
#include "tables/shop/Recharge.h"
#include "tables/system/Discrete.h"

namespace server {
namespace {

void RenewPurchases(Player& player) {
    Profile(player).set_left_buy_gold_count(static_cast<int>(Rows<DiamondBuyGoldCSVData>().size()));
    Profile(player).set_use_physical_count(0);
}

/// The client shows the gold by itself.
void BuyGold(Player& player, const pb::ReqBuyGold& request, pb::ResBuyGold& response) {
    const int rows = static_cast<int>(Rows<DiamondBuyGoldCSVData>().size());
    int left = Profile(player).left_buy_gold_count();
    // The whole count is checked before the loop, which keeps the row number within the table.
    Require(request.count() > 0 && request.count() <= left, response.BUY_COUNT_NOT_ENOUGH);
    for (int bought = 0; bought < request.count(); ++bought, --left) {
        // Turns the purchases left into a row number that starts at 1. With 10 rows and 8 left,
        // two were made, and 10 - 8 + 1 gives row 3.
        const auto& row = Row<DiamondBuyGoldCSVData>(rows - left + 1, response.BUY_GOLD_CONFIG_NOT_EXSIT);
        Pay(player, Gems(row.Consume), response.DIAMOND_NOT_ENOUGH);
        Grant(player, Gold(row.Gold));
    }
    Profile(player).set_left_buy_gold_count(left);
    player.Push<pb::S2CNotifyBuyGoldCountChange>().set_left_buy_gold_count(left);
}

void BuyStaminaItem(Player& player, const pb::ReqBuyPhysical&, pb::ResBuyPhysical& response) {
    const int ordinal = Profile(player).use_physical_count() + 1;
    const Ints& sold = *DiscreteCSVData::Instance().BUY_PHSCIAL_ITEM;
    // Running out of rows is how the limit shows, hence the code about the count.
    const auto& row = Row<DiamondBuyPhyiscalCSVData>(ordinal, response.BUY_COUNT_NOT_ENOUGH);
    // A full bag is no obstacle when the player already holds an item of this kind.
    Require(FindItemOfKind(player, sold.at(0)) || BagHasRoom(player), response.BACKPACK_NOT_ENOUGH);
    Pay(player, Gems(row.Consume), response.DIAMOND_NOT_ENOUGH);
    Grant(player, Items(sold.at(0), sold.at(1)));
    Profile(player).set_use_physical_count(ordinal);
    response.set_use_count(ordinal);
}

void BuyActionPoints(Player& player, const pb::ReqBuyExecution& request, pb::ResBuyExecution& response) {
    auto& house = player.Get<pb::S2CNotifyDormitoryTaskInit>();
    Require(request.count() > 0, response.BUY_COUNT_NOT_ENOUGH);
    for (int bought = 0; bought < request.count(); ++bought) {
        // Raised before the lookup, because the rows are numbered from 1.
        house.set_use_execution_count(house.use_execution_count() + 1);
        const auto& row = Row<DiamondBuyExecutionCSVData>(house.use_execution_count(), response.BUY_COUNT_NOT_ENOUGH);
        // Tested in each round, since the rounds before have raised the amount. With a limit of
        // 100, 60 points held and 20 per row, two rounds pass and the third would reach 120.
        Require(Amount(player, pb::SPECIAL_EXECUTION) + row.Execution <= Setting("DEFAULT_ACTION_POINT_MAX_LIMIT"),
                response.EXECUTION_MAX);
        Pay(player, Gems(row.Consume), response.DIAMOND_NOT_ENOUGH);
        Grant(player, Currency(pb::SPECIAL_EXECUTION, row.Execution));
    }
    response.set_use_execution_count(house.use_execution_count());
}

const Feature kPurchases([](Rules& rules) {
    rules.Newcomer(RenewPurchases);
    rules.NewDay(RenewPurchases);
    rules.Answer(BuyGold);
    rules.Answer(BuyStaminaItem);
    rules.Answer(BuyActionPoints);
});

} // namespace
} // namespace server
