#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The messages of cumulative recharge.
class RechargeDispatcher final : public Dispatcher<RechargeDispatcher> {
public:
    void Regist() override;

    /// Pages claim through RechargeManager, which checks first.
    void SendReqReceiveCumulativeRecharge(int id);
};

} // namespace game
