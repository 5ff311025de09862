#include "battle/server/BattleNetManager.h"

#include "battle/BattleManager.h"
#include "battle/BattlePorts.h"
#include "battle/server/FightRequestDispatcher.h"
#include "framework/base/Prompts.h"
#include "net/platform/QXBridge.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

constexpr float kExitTimeOut = 10;

} // namespace

void BattleNetManager::S2CNotifyPveBattleInit_init(const pb::S2CNotifyPveBattleInit& message) {
    if (Board().ReceivBattleInfo(message)) return enterBattleScene();
    prompts::toast(LocalizationManager::GetLocalString("BATTLE_CANNOT_START"));
    FightRequestDispatcher::NotifyExitBattle(message.fight_id());
}

void BattleNetManager::S2CNotifyBalance_result(const pb::S2CNotifyBalance& message) {
    Board().BattleEnd = true;
    StopWaiting();
    if (message.chest()) { // the server doesn't believe the record
        const auto confirmed = [win = message.win()] {
            if (!win) QXBridge::Instance().LogOut();
        };
        prompts::messageBox(LocalizationManager::GetLocalString("BATTLE_ERROR_TIME"), confirmed, {});
    }
    showBalance(message);
}

void BattleNetManager::S2CNotifyExitBattle_result() {
    StopWaiting();
    if (Battle().Running() || !Board().BattleEnd) Battle().BattleExit();
}

void BattleNetManager::SendNotifyExitBattle() {
    StopWaiting();
    prompts::waitMask(true);
    exitTimeOut_ = SchedulerManager::Instance().WaitTime(kExitTimeOut, 0, 1, true, [] { prompts::waitMask(false); });
    FightRequestDispatcher::NotifyExitBattle(Board().Sent().FightId);
}

void BattleNetManager::StopWaiting() {
    SchedulerManager::Instance().RemoveTimer(exitTimeOut_);
    prompts::waitMask(false);
}

} // namespace game
