/*
 * Stores what the server tells of the sign-in calendar in MonthSignManager, and turns a successful
 * sign-in into a toast and an event.
 */
#include "player/model/MonthSignDispatcher.h"

#include "common/model/Guards.h"
#include "framework/base/AtStart.h"
#include "player/model/MonthSignManager.h"
#include "proto/month_sign.pb.h"

namespace game {
namespace {

const AtStart kJoinMonthSign([] { MonthSignDispatcher::Join(DispatcherOrder::MonthSign); });

void OnMonthSignInit(const pb::S2CNotifhMonthSignInit& data) {
    MonthSignManager::Instance().Day = data.day();
    MonthSignManager::Instance().Reward = data.rewarded();
}

void OnMonthSigned() {
    // Set here because the handler takes nothing from the answer, and before the event so that
    // listeners read the new state.
    MonthSignManager::Instance().Reward = true;
    Toast("MONTH_SIGH_SUCCESS");
    EventManager::Instance().PostNotification(SharedEventMsg::MONTH_SIGN_SUCCESS);
}

} // namespace

void MonthSignDispatcher::Regist() {
    Push<pb::S2CNotifhMonthSignInit>(OnMonthSignInit);
    Answer<pb::ResMonthSign>(OnMonthSigned,
                             {{1, "TODAY_SIGNED"}, {2, "MONTH_SIGN_CONF_NOT_EXSIT"}, {3, "BACKPACK_NOT_ENOUGH"}});
}

void MonthSignDispatcher::SendSign() { Send<pb::ReqMonthSign>(); }

} // namespace game
