#pragma once
#include <optional>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "proto/recharge.pb.h"
#include "tables/shop/Recharge.h"

namespace game {

struct CardCSVDataInfo;

/// One tier of the rewards for all that the player has paid. Its amounts are in the units that he sees.
struct CumulativeRechargeInfo {
    int id = 0;
    pb::CumulativeRechargeStatus status = pb::CUMULATIVE_DOING;
    int progress = 0, targetProgress = 0;
    /// This is never null in the model.
    const CumulativeRechargeCSVDataInfo* csvDataInfo = nullptr;

    /// Returns how full its bar is, from 0 to 1. Without a target that is 0.
    float Fraction() const;
};

/// The tiers of cumulative recharge, and the purchase of mall goods by their id. Its events are posted on the bus of
/// the scene, each with the CumulativeRechargeInfo.
class RechargeManager final : public DataModel<RechargeManager> {
public:
    /// Returns how many of the server's units of money are shown as one.
    static int Exchange();
    /// Returns the amount as it is shown. Only real money is converted.
    static int ConvertCurrencyByExchange(int specialType, int num);

    /// Returns the tiers that can be claimed, then those under way, then the claimed ones, each group by rising target.
    std::vector<CumulativeRechargeInfo> GetCumRechargeInfos() const;
    std::optional<CumulativeRechargeInfo> GetCumRechargeInfoById(int id) const;
    bool HasCanReceive() const;
    /// Returns the card that is shown beside the tiers, or null.
    static const CardCSVDataInfo* GetCumRechargeAwardCard();

    /// Claims a tier that is complete, or tells the player that its reward has no room.
    void SendReqReceiveCumulativeRecharge(int id) const;
    /// Buys goods of the mall by their id, as activities and the shop of skins do. Real money is refused, which is
    /// only logged: the mall itself takes it.
    static void SendBuyGood(int moneyType, int productId);

    void S2CNotifyCumulativeRechargeInit_handler(const pb::S2CNotifyCumulativeRechargeInit& data);
    /// Posts CUMRECHARGE_STATU_UPDATE.
    void S2CNotifyCumulativeRechargeChange_handler(const pb::S2CNotifyCumulativeRechargeChange& data);
    /// Takes the answer to a successful claim, shows the reward and posts CUMRECHARGE_RECEIVE_SUCCESS.
    void ResReceiveCumulativeRecharge_handler(const pb::ResReceiveCumulativeRecharge& data);

private:
    /// Gives none for a tier that it does not hold.
    std::optional<CumulativeRechargeInfo> Update(const pb::MsgCumulativeRechargeInfo& info);

    OrderedMap<int, CumulativeRechargeInfo> tiers_;
};

} // namespace game
