#pragma once
#include "framework/base/Port.h"
#include "net/Dispatcher.h"
#include "proto/battle.pb.h"

namespace game {

/// Compares whether a fight is running for the server with whether one is running here. Set by the model of the player.
inline Port<void(const pb::S2CNotifyRoleInFight&)> serverTellsFighting;

/// The messages of the fights that the client computes.
class FightRequestDispatcher final : public Dispatcher<FightRequestDispatcher> {
public:
    void Regist() override;

    static void NotifyBattleResult(std::int64_t fightId, bool timeSpeed, const pb::MsgBattleRecord& record, int time,
                                   bool win);
    static void NotifyExitBattle(std::int64_t fightID);
    static void NotifyRoleNotInFight();
};

} // namespace game
