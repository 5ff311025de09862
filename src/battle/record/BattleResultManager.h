#pragma once
#include "battle/BattleTypes.h"
#include "framework/base/Singleton.h"
#include "proto/battle.pb.h"

namespace game {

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
class BattleResultManager final : public TSingleton<BattleResultManager> {
public:
    // They stay as they were sent until the next Init, so that they can be sent again.
    bool isWin = false;
    int time = 0;
    pb::MsgBattleRecord battleRecord;

    /// Begins a new record, once the blackboard has the health and the action points of the side.
    void Init();
    void UpdateSkillUseCount(const SkillDataEx& skill, int count);
    /// All that the enemies have taken so far.
    int EnemyHurt() const;
};

} // namespace game
