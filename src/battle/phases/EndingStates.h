#pragma once
#include "battle/phases/BattleState.h"

/// The phases after a wave, and after the fight.
namespace game {

class BattleStateClear final : public StateOf<BattleStatePhase::CLEAR> {
public:
    using StateOf::StateOf;

    void OnEnter() override { Run(Clear()); }

private:
    Routine Clear();
};

class BattleStateFinish final : public StateOf<BattleStatePhase::FINISH> {
public:
    using StateOf::StateOf;

    void OnEnter() override { RunNext(BattleStatePhase::OVER); }
};

/// Completes the record, and two seconds later tells the screens whether all waves were beaten.
class BattleStateOver final : public StateOf<BattleStatePhase::OVER> {
public:
    using StateOf::StateOf;

    void OnEnter() override;
};

} // namespace game
