#pragma once
#include "battle/phases/BattleState.h"

/// The two phases of a turn. The sides take turns until the wave or the cards are dead, or the turns are used up.
namespace game {

class BattleStateBegin final : public StateOf<BattleStatePhase::BEGIN> {
public:
    using StateOf::StateOf;

    void OnEnter() override;

private:
    bool prepared_ = false, bannerShown_ = false;
};

/// Drives the skill player, and looks how things stand each time that it has come to rest.
class BattleStateCircle final : public StateOf<BattleStatePhase::CIRCLE> {
public:
    explicit BattleStateCircle(BattleStateMachine& machine);

    void OnEnter() override;
    void Update() override;
    void Release() override;

private:
    void OnExit() override;

    void CheckBattleOver();
    void EndTurn();
    void OnAutoFight();
    /// Hands over to the other side, unless that is dead already.
    void PassTurn();
    void Leave(BattleStatePhase next);

    bool endTurn_ = false; // the player wants no more of this round
    bool run_ = false;     // skills may start: for the player's, once the new action points are shown
    bool wasBusy_ = false;
};

} // namespace game
