/*
 * Connects the messages of a fight with the client: Regist ties each push to its handler, and the
 * static methods fill and send the answers.
 */
#include "battle/server/FightRequestDispatcher.h"

#include "battle/server/BattleNetManager.h"

namespace game {

void FightRequestDispatcher::Regist() {
    Push<pb::S2CNotifyPveBattleInit>(&BattleNetManager::S2CNotifyPveBattleInit_init);
    Push<pb::S2CNotifyBalance>(&BattleNetManager::S2CNotifyBalance_result);
    Push<pb::S2CNotifyExitBattle>(&BattleNetManager::S2CNotifyExitBattle_result);
    // The port is looked up when the push arrives, so it may be set after Regist.
    Push<pb::S2CNotifyRoleInFight>([](const pb::S2CNotifyRoleInFight& push) { serverTellsFighting(push); });
}

// The record is copied into the message; the caller's own stays unchanged and can be sent again.
void FightRequestDispatcher::NotifyBattleResult(std::int64_t fightId, bool timeSpeed, const pb::MsgBattleRecord& record,
                                                int time, bool win) {
    Send<pb::C2SNotifyBattleResult>([&](auto& m) {
        m.set_fight_id(fightId);
        m.set_time_speed(timeSpeed);
        *m.mutable_record() = record;
        m.set_time(time);
        m.set_win(win);
    });
}

void FightRequestDispatcher::NotifyExitBattle(std::int64_t fightID) {
    Send<pb::C2SNotifyExitBattle>([&](auto& m) { m.set_fight_id(fightID); });
}

void FightRequestDispatcher::NotifyRoleNotInFight() { Send<pb::C2SNotifyRoleNotInFight>(); }

} // namespace game
