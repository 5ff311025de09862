/*
 * Owns one object for each phase and switches between them. A change leaves the old phase, enters
 * DRAMMA with the wanted phase as its target, and DRAMMA then asks for that phase itself. Since
 * these calls nest, `phase_` may have changed whenever a call to a phase returns.
 */
#include "battle/phases/BattleStateMachine.h"

#include "battle/phases/EndingStates.h"
#include "battle/phases/OpeningStates.h"
#include "battle/phases/TurnStates.h"

namespace game {

using enum BattleStatePhase;

BattleStateMachine::BattleStateMachine() {
    // The order here is free, as each state goes to the slot of its own kPhase, but each phase has
    // to be listed exactly once.
    InitStates<BattleStateNone, BattleStateInit, BattleStateCardEnter, BattleStateMonsterEnter, BattleStateCardRun,
               BattleStateStart, BattleStateBegin, BattleStateCircle, BattleStateOver, BattleStateDramma,
               BattleStateClear, BattleStateDelay, BattleStateFinish>();
}

// Defined here because the header only declares BattleState, and unique_ptr needs the whole type
// to delete it.
BattleStateMachine::~BattleStateMachine() = default;

void BattleStateMachine::Start() { SetPhase(INIT); }

void BattleStateMachine::StartBattle() { GetState<BattleStateInit>().StartBattle(); }

void BattleStateMachine::Finish() {
    // Several deaths may each ask for it.
    if (!std::exchange(finishing_, true)) SetPhase(FINISH);
}

void BattleStateMachine::Update() {
    if (enable_) GetStateByPhase(phase_).Update();
}

void BattleStateMachine::Release() {
    // Cleared before Exit, so that nothing done on the way out can enter another phase.
    if (!std::exchange(enable_, false)) return;
    GetStateByPhase(phase_).Exit();
    for (const auto& state : states_) state->Release();
}

void BattleStateMachine::SetPhase(BattleStatePhase phase) {
    if (!enable_ || phase == phase_ || phase_ == OVER) return;
    finishing_ |= phase == OVER;
    const BattleStatePhase left = phase_;
    GetStateByPhase(left).Exit();
    if (phase_ != left) return; // what it did on its way out has ended the fight

    // From BEGIN to CIRCLE this first gives DRAMMA; the request made by DRAMMA then gives CIRCLE
    // itself.
    phase_ = left == DRAMMA ? phase : DRAMMA;
    if (phase_ == DRAMMA) {
        GetState<BattleStateDramma>().SetInfo(phase, left);
        GetStateByPhase(phase).OnEnterInit();
    }
    GetStateByPhase(phase_).OnEnter();
}

void BattleStateMachine::DelayRun(BattleStatePhase targetPhase, float time) {
    // Has to come first, since SetPhase may get through DRAMMA and into DELAY before it returns.
    GetState<BattleStateDelay>().SetInfo(targetPhase, time);
    SetPhase(DELAY);
}

BattleState& BattleStateMachine::GetStateByPhase(BattleStatePhase phase) const {
    return *states_.at(static_cast<size_t>(phase));
}

template <class... States>
void BattleStateMachine::InitStates() {
    static_assert(sizeof...(States) == static_cast<size_t>(MAX));
    ((states_[static_cast<size_t>(States::kPhase)] = std::make_unique<States>(*this)), ...);
}

} // namespace game
