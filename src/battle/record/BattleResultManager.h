#pragma once
#include "battle/BattleTypes.h"
#include "framework/base/Singleton.h"
#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

class Event;

/// The payload of MgrToData_PlayerPerTotalHurt.
struct CardHurt {
    int hurt = 0;
    std::int64_t uid = 0;
};

/// Keeps the record by which the server checks a fight. It listens to these on the bus of the scene:
///
///     MgrToData_TurnTime, MgrToUI_UpdateHp             whatever their payload
///     MgrToData_PlayerHurt, MgrToUI_RecoverAp          int, a change
///     MgrToData_PerRound                               float, the factor of the combo
///     MgrToData_ComboTime                              pb::MsgComboRecord
///     MgrToData_EnemyHurtTime, MgrToData_EnemyCurHp    pb::MsgEnemyRecord; the first has none for healing
///     MgrToData_LimitSkillUseCount, ...LimitSkillApUp  pb::MsgCardSkillRstCountAp
///     MgrToData_EnemyPerTotalHurt                      int
///     MgrToData_PlayerPerTotalHurt                     CardHurt
class BattleResultManager final : public Singleton<BattleResultManager> {
public:
    // They stay as they were sent until the next Init, so that they can be sent again.
    bool isWin = false;
    int time = 0; // nothing measures it
    pb::MsgBattleRecord battleRecord;

    /// Begins a new record, once the blackboard has the health and the action points of the side.
    void Init();
    void UpdateSkillUseCount(const SkillDataEx& skill, int count);
    /// All that the enemies have taken so far.
    int EnemyHurt() const;

private:
    void Listen(std::string_view name, void (BattleResultManager::*handler)(const Event&));

    void UpDataTurnTime(const Event& event);
    void UpdateComBoDouble(const Event& event);
    void UpDataLowHp(const Event& event);
    void UpDataComboTime(const Event& event);
    void UpDataEnemyHurtTime(const Event& event);
    void UpDataEnemyCurHp(const Event& event);
    void UpdatePlayerHurt(const Event& event);
    void UpdateAp(const Event& event);
    void UpdateLimitedUses(const Event& event);
    void UpdateSkillUseApUp(const Event& event);
    void EnemyPerTotalHurt(const Event& event);
    void PlayerPerTotalHurt(const Event& event);

    // The entry that a report speaks of; it is made when there is none.
    pb::MsgEnemyRecord& EnemyOf(const pb::MsgEnemyRecord& report);
    pb::MsgCardSkillRstCountAp& LimitedSkillOf(const pb::MsgCardSkillRstCountAp& report);
};

} // namespace game
