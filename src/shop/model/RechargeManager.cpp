/*
 * Keeps the tiers of cumulative recharge as the server reports them and claims their rewards. The
 * first notification fills tiers_, and later changes and claim answers go through Update, which
 * replaces only tiers already there. Each tier keeps a pointer to its table row, set whenever it
 * is stored, so the other methods use it without a check. Claiming only sends a request, and the
 * status changes when the server's message arrives.
 */
#include "shop/model/RechargeManager.h"

#include "common/model/Guards.h"
#include "common/model/Screens.h"
#include "shop/model/RechargeDispatcher.h"
#include "shop/model/ShoppingMallDataDispatcher.h"
#include "tables/cards/Card.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

// Whole division drops the rest, so at a rate of 100 an amount of 1999 becomes 19. A rate of 0 or
// less gives 0 and avoids a division by zero.
int InShownUnits(int money) {
    const int rate = RechargeManager::Exchange();
    return rate > 0 ? money / rate : 0;
}

// Progress and target are converted alike, so that they can be compared. Params that are not a
// number count as a target of 0.
CumulativeRechargeInfo TierOf(const pb::MsgCumulativeRechargeInfo& info, const CumulativeRechargeCSVDataInfo& row) {
    return {.id = info.id(),
            .status = info.status(),
            .progress = InShownUnits(info.progress()),
            .targetProgress = InShownUnits(ParseNumber<int>(row.Params).value_or(0)),
            .csvDataInfo = &row};
}

int PlaceInList(pb::CumulativeRechargeStatus status) {
    return status == pb::CUMULATIVE_COMPLETE ? 0 : status == pb::CUMULATIVE_DOING ? 1 : 2;
}

} // namespace

float CumulativeRechargeInfo::Fraction() const {
    // Progress may pass the target, and the clamp then keeps a bar at full: 150 of 100 gives 1.
    return std::clamp(MiscUtil::Share(progress, targetProgress), 0.f, 1.f);
}

int RechargeManager::Exchange() { return *DiscreteCSVData::Instance().Exchange; }

// Only real money is converted; amounts of other types come back unchanged.
int RechargeManager::ConvertCurrencyByExchange(int specialType, int num) {
    return specialType == pb::SPECIAL_REAL_MONEY ? InShownUnits(num) : num;
}

std::vector<CumulativeRechargeInfo> RechargeManager::GetCumRechargeInfos() const {
    std::vector<CumulativeRechargeInfo> tiers;
    for (const auto& [id, tier] : tiers_) tiers.push_back(tier);
    // Tiers ready to claim come first, then those in progress, then the rest, each group by rising
    // target. A ready tier of 300 thus stands before one in progress of 50.
    std::ranges::stable_sort(tiers, {},
                             [](const auto& tier) { return std::pair(PlaceInList(tier.status), tier.targetProgress); });
    return tiers;
}

std::optional<CumulativeRechargeInfo> RechargeManager::GetCumRechargeInfoById(int id) const {
    const auto* tier = tiers_.Find(id);
    // Returns a copy, which later messages do not update.
    return tier ? std::optional(*tier) : std::nullopt;
}

bool RechargeManager::HasCanReceive() const {
    return std::ranges::any_of(tiers_,
                               [](const auto& entry) { return entry.second.status == pb::CUMULATIVE_COMPLETE; });
}

const CardCSVDataInfo* RechargeManager::GetCumRechargeAwardCard() {
    return CardCSVData::Instance().getInfoByID(*DiscreteCSVData::Instance().CUMULATIVE_RECHARGE_AWARD_CARD);
}

void RechargeManager::SendReqReceiveCumulativeRecharge(int id) const {
    const auto* tier = tiers_.Find(id);
    // A tier that is unknown or not complete ends here without a message. The room is checked
    // last, since it needs the tier's table row.
    if (tier && tier->status == pb::CUMULATIVE_COMPLETE && Guards::RoomFor(tier->csvDataInfo->ImmediateRewards()))
        RechargeDispatcher::Instance().SendReqReceiveCumulativeRecharge(id);
}

void RechargeManager::SendBuyGood(int moneyType, int productId) {
    // Real money sends no purchase and only logs an error; other types go on to the mall.
    if (moneyType != pb::SPECIAL_REAL_MONEY)
        return ShoppingMallDataDispatcher::Instance().SendBuyShopMallGoods(productId);
    log::Error("配置错误：已不支持SpecialID.SPECIAL_REAL_MONEY购买productId={}", productId);
}

void RechargeManager::S2CNotifyCumulativeRechargeInit_handler(const pb::S2CNotifyCumulativeRechargeInit& data) {
    // Starts afresh, so tiers that the new list lacks disappear.
    tiers_.Clear();
    for (const auto& info : data.info())
        if (const auto* row = CumulativeRechargeCSVData::Instance().getInfoByID(info.id()))
            tiers_[info.id()] = TierOf(info, *row);
}

void RechargeManager::S2CNotifyCumulativeRechargeChange_handler(const pb::S2CNotifyCumulativeRechargeChange& data) {
    if (const auto tier = Update(data.info()))
        EventManager::Instance().PostNotification(SharedEventMsg::CUMRECHARGE_STATU_UPDATE, *tier);
}

void RechargeManager::ResReceiveCumulativeRecharge_handler(const pb::ResReceiveCumulativeRecharge& data) {
    const auto tier = data.has_info() ? Update(data.info()) : std::nullopt;
    // An answer without info, or for a tier that is not stored, shows no reward and posts nothing.
    if (!tier) return;
    if (const auto& reward = tier->csvDataInfo->ImmediateRewards()) screens::openReward(reward->ToItem());
    EventManager::Instance().PostNotification(SharedEventMsg::CUMRECHARGE_RECEIVE_SUCCESS, *tier);
}

std::optional<CumulativeRechargeInfo> RechargeManager::Update(const pb::MsgCumulativeRechargeInfo& info) {
    auto* tier = tiers_.Find(info.id());
    if (!tier) return {};
    // The row is read from the old entry before the new one replaces it, and the caller gets a
    // copy of the result.
    return *tier = TierOf(info, *tier->csvDataInfo);
}

} // namespace game
