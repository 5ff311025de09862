#pragma once
#include <span>

#include "net/Dispatcher.h"

/// The messages of the activities that have no map. No request checks anything, and the managers name the events that
/// follow.
namespace game {

struct ActivityShopGoodsBuy;

class ActivityShopDispatcher final : public Dispatcher<ActivityShopDispatcher> {
public:
    void Regist() override;
    void SendBuyActivityShopGoods(std::span<const ActivityShopGoodsBuy> lines);
};

class ActivityTaskDispatcher final : public Dispatcher<ActivityTaskDispatcher> {
public:
    void Regist() override;
    void SendReceiveActivityTaskReward(int taskId);
    /// Takes the id of the count reward's row.
    void SendCompleteCountTaskReward(int id);
};

/// The sign-in of a new player.
class SevenDayDataDispatcher final : public Dispatcher<SevenDayDataDispatcher> {
public:
    void Regist() override;
    void SendReceiveSevenDay(int day);
};

class ActivitySevenDayDispatcher final : public Dispatcher<ActivitySevenDayDispatcher> {
public:
    void Regist() override;
    void SendRecvReward(int activityId, int day);
};

class ActivityResourceGiveDispatcher final : public Dispatcher<ActivityResourceGiveDispatcher> {
public:
    void Regist() override;
    /// The gift counts as collected only when a push says so.
    void SendReceiveReward(int activityId);
};

class PayExtractDispatcher final : public Dispatcher<PayExtractDispatcher> {
public:
    void Regist() override;
    /// Makes the next free draw.
    void SendPayExtract(int offerId);
    /// Chooses a draw, counted from 1.
    void SendSetExtractPayIndex(int offerId, int index);
};

class ActivityGrowDispatcher final : public Dispatcher<ActivityGrowDispatcher> {
public:
    void Regist() override;
    /// The fund counts as bought only when a push says so.
    void SendBuyAGsystem(int activityId);
    void sendReceiveReward(int taskId);
};

/// Sends nothing: packs are bought through RechargeManager::SendBuyGood.
class ActivityLimitGiftDispatcher final : public Dispatcher<ActivityLimitGiftDispatcher> {
public:
    void Regist() override;
};

class WeeklyCardDispatcher final : public Dispatcher<WeeklyCardDispatcher> {
public:
    void Regist() override;
    /// `dayId` is the id of the day's row.
    void SendReceiveWeekly(int funcId, int dayId);
};

} // namespace game
