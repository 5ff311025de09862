#pragma once
#include "battle/phases/BattleStateMachine.h"
#include "engine/motion/Routine.h"

namespace game {

/// A phase of a fight. When it is left, its handlers and its routine end.
class BattleState {
public:
    BattleState(BattleStateMachine& machine, BattleStatePhase phase) : machine_(machine), phase_(phase) {}
    virtual ~BattleState() = default;

    /// Is called when the phase is entered, before the drama plays.
    virtual void OnEnterInit() {}
    virtual void OnEnter() {}
    virtual void Update() {}
    void Exit();
    /// Is called when the fight is torn down.
    virtual void Release() {}

protected:
    virtual void OnExit() {}

    /// Returns false as soon as something that the phase has started has led to another phase.
    bool IsCurrent() const { return machine_.Enable() && machine_.Phase() == phase_; }
    /// Goes to the next phase. Does nothing unless this one is current.
    void RunNext(BattleStatePhase next, float delayTime = 0);
    void Listen(std::string_view event, Action handler);
    /// Runs a routine that waits before it does anything else.
    void Run(Routine routine);

    BattleStateMachine& machine_;

private:
    BattleStatePhase phase_;
    std::vector<std::string_view> events_;
    RoutineHandle routine_;
};

template <BattleStatePhase Phase>
class StateOf : public BattleState {
public:
    static constexpr BattleStatePhase kPhase = Phase;
    explicit StateOf(BattleStateMachine& machine) : BattleState(machine, Phase) {}
};

using BattleStateNone = StateOf<BattleStatePhase::NONE>;

class BattleStateDramma final : public StateOf<BattleStatePhase::DRAMMA> {
public:
    using StateOf::StateOf;

    void SetInfo(BattleStatePhase runState, BattleStatePhase lastState);
    void OnEnter() override;

private:
    /// Whether a drama of the stage belongs here.
    bool ChechCondition(const std::vector<int>& entry) const;

    BattleStatePhase runState_{}, lastState_{};
    /// Tells the end of this drama from that of one that was broken off.
    int visits_ = 0;
};

class BattleStateDelay final : public StateOf<BattleStatePhase::DELAY> {
public:
    using StateOf::StateOf;

    void SetInfo(BattleStatePhase target, float time);
    void Update() override;

private:
    BattleStatePhase targetPhase_{};
    float delayTime_ = 0;
};

} // namespace game
