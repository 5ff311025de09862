/*
 * Turns the server's messages about a fight into entering it, showing its result or leaving it.
 * The blackboard's BattleEnd links the last two: the result sets it, and the exit reads it.
 */
#include "battle/server/BattleNetManager.h"

#include "battle/BattleManager.h"
#include "battle/BattlePorts.h"
#include "battle/server/FightRequestDispatcher.h"
#include "framework/base/Prompts.h"
#include "net/platform/QXBridge.h"
#include "tables/system/Localization.h"

namespace game {

void BattleNetManager::S2CNotifyPveBattleInit_init(const pb::S2CNotifyPveBattleInit& message) {
    if (Board().ReceivBattleInfo(message)) return enterBattleScene();
    prompts::toast(LocalizationManager::GetLocalString("BATTLE_CANNOT_START"));
    // The id is taken from the message, since the blackboard has refused this fight.
    FightRequestDispatcher::NotifyExitBattle(message.fight_id());
}

void BattleNetManager::S2CNotifyBalance_result(const pb::S2CNotifyBalance& message) {
    Board().BattleEnd = true;
    prompts::waitMask(false);
    if (message.chest()) { // the server doesn't believe the record
        // The box may be answered after the message is gone, so the flag is copied.
        const auto confirmed = [win = message.win()] {
            if (!win) QXBridge::Instance().LogOut();
        };
        prompts::messageBox(LocalizationManager::GetLocalString("BATTLE_ERROR_TIME"), confirmed, {});
    }
    showBalance(message);
}

void BattleNetManager::S2CNotifyExitBattle_result() {
    prompts::waitMask(false);
    // Once the result is in, only a battle that still runs is left here.
    if (Battle().Running() || !Board().BattleEnd) Battle().BattleExit();
}

void BattleNetManager::SendNotifyExitBattle() { FightRequestDispatcher::NotifyExitBattle(Board().Sent().FightId); }

} // namespace game
