/*
 * Connects assorted system messages with the code that uses them. Regist hands pushes and answers
 * to managers, to a page port or to the event bus, and the other methods send requests. These
 * return nothing, so a caller learns the outcome from the posted event or the changed setting.
 */
#include "common/model/SystemRequestDispatcher.h"

#include "common/model/CommonRewardManager.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "framework/base/Prompts.h"
#include "net/login/LoginDataManager.h"
#include "player/model/SettingManager.h"
#include "proto/login.pb.h"

namespace game {
namespace {

const AtStart kJoinSystem([] { SystemRequestDispatcher::Join(DispatcherOrder::System); });

/// The player waits to be let in, at his log-in or after a lost connection.
void NotifyLoginLine(const pb::S2CNotifyLoginLine& message) {
    LoginDataManager::Instance().StartHeatBeatThread();
    screens::openLoginLine(message.line());
    // The wait mask comes off only after the queue page has been asked to open.
    prompts::waitMask(false);
}

} // namespace

void SystemRequestDispatcher::Regist() {
    // One generic handler serves both the init push and the answer to ChangeBind, as both messages
    // carry bind().
    const auto keepBind = [](const auto& m) { SettingManager::Instance().SetAutoLock(m.bind()); };
    Push<pb::S2CNotifyCommonReward>(&CommonRewardManager::S2CNotifyCommonReward_handler);
    // Passed by reference, so that a page set on the port after this registration is still
    // reached.
    Push<pb::S2CNotifyCardRecruitList>(std::cref(screens::presentNewCards));
    AnyAnswer<pb::ResSetDefaultBindNewCard>(keepBind);
    Push<pb::S2CNotifySetingInit>(keepBind);
    Push<pb::S2CNotifyLoginLine>(NotifyLoginLine);
    Push<pb::S2CNotifyUserLineNum>(Posts(SharedEventMsg::RecevLineResult));
    // The numbers pair a result of the answer with the key of its text; 2 and 3 share one.
    Answer<pb::ResSweepMission>(Posts(SharedEventMsg::SWEEP_MISSION_RETURN), {{1, "UI_SWEEP_PHYSCIAL_NOT_ENOUGH"},
                                                                              {2, "UI_SWEEP_MISSION_NOT_OPEN"},
                                                                              {3, "UI_SWEEP_MISSION_NOT_OPEN"},
                                                                              {4, "UI_SWEEP_SOURCE_CONF_NOT_EXSIT"},
                                                                              {5, "CARD_BOX_NOT_EXSIT"},
                                                                              {6, "UI_Resource_Not_Enough"}});
    AnyAnswer<pb::ResActiveCodeSign>(Posts(SharedEventMsg::MgrToUI_CODE_SIGN));
}

void SystemRequestDispatcher::SendKey(const std::string& activeCode) {
    Send<pb::ReqActiveCodeSign>([&](auto& m) { m.set_active_code(activeCode); });
}

void SystemRequestDispatcher::SendSweep(int sourceId, int count) {
    Send<pb::ReqSweepMission>([&](auto& m) {
        m.set_source_id(sourceId);
        m.set_count(count);
    });
}

void SystemRequestDispatcher::ChangeBind(bool bind) {
    // The local setting is not touched here. It changes when the answer reaches keepBind.
    Send<pb::ReqSetDefaultBindNewCard>([&](auto& m) { m.set_bind(bind); });
}

#ifndef NDEBUG
// Exists only in builds without NDEBUG, so its callers need the same guard.
void SystemRequestDispatcher::SendGM(const std::string& command) {
    Send<pb::C2SNotifyGm>([&](auto& m) { m.set_gm(command); });
}
#endif

void SystemRequestDispatcher::onTime() { Send<pb::C2SNotifyUserLineNum>(); }

} // namespace game
