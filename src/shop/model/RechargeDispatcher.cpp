/*
 * Ties the cumulative recharge messages to their handlers in RechargeManager and sends the claim
 * of a tier. Two messages are registered as pushes and one as the answer to a claim.
 */
#include "shop/model/RechargeDispatcher.h"

#include "framework/base/AtStart.h"
#include "shop/model/RechargeManager.h"

namespace game {
namespace {

const AtStart kJoinRecharge([] { RechargeDispatcher::Join(DispatcherOrder::Recharge); });

} // namespace

void RechargeDispatcher::Regist() {
    Push<pb::S2CNotifyCumulativeRechargeInit>(&RechargeManager::S2CNotifyCumulativeRechargeInit_handler);
    Push<pb::S2CNotifyCumulativeRechargeChange>(&RechargeManager::S2CNotifyCumulativeRechargeChange_handler);
    Answer<pb::ResReceiveCumulativeRecharge>(&RechargeManager::ResReceiveCumulativeRecharge_handler,
                                             ResultTexts::ByName());
}

void RechargeDispatcher::SendReqReceiveCumulativeRecharge(int id) {
    // The id is captured by reference, so the message must be filled before this method returns.
    Send<pb::ReqReceiveCumulativeRecharge>([&](auto& m) { m.set_id(id); });
}

} // namespace game
