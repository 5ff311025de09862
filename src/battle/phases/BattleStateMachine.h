#pragma once
#include <array>

#include "battle/BattleTypes.h"

namespace game {

/// The dramas of stages name these by their numbers.
///
///     INIT > CARD_ENTER > CARD_RUN > MONSTER_ENTER > START (first wave) > BEGIN <> CIRCLE > OVER < FINISH
///                            ^------------------------- CLEAR <-----------------------'
///
/// Each step goes through DRAMMA, and those out of CIRCLE through DELAY too.
enum class BattleStatePhase {
    NONE,
    INIT,          ///< units are built, the stage loads
    CARD_ENTER,    ///< the cards jump in
    MONSTER_ENTER, ///< a wave comes in
    CARD_RUN,      ///< the cards walk to the next wave
    START,         ///< the banner of the fight
    BEGIN,         ///< the other side takes over; its banner
    CIRCLE,        ///< a round: that side plays its skills
    OVER,          ///< the fight is decided
    DRAMMA,        ///< a story may be told
    CLEAR,         ///< a dead wave is taken away
    DELAY,         ///< a pause before another phase
    FINISH,        ///< the cards have fallen outside the checks of a round
    MAX
};

class BattleState;

/// Leads one fight from phase to phase. Changes nest: a phase may be left inside the call that enters it.
class BattleStateMachine final : public std::enable_shared_from_this<BattleStateMachine> {
public:
    BattleStateMachine();
    ~BattleStateMachine();

    /// Builds the units and enters INIT.
    void Start();
    /// Tells that the screens are ready. INIT is left when the stage has loaded too.
    void StartBattle();
    /// Goes to OVER from whatever phase.
    void Finish();
    void Update();
    /// Leaves the current phase, and takes no step after that.
    void Release();

    bool Enable() const { return enable_; }
    BattleStatePhase Phase() const { return phase_; }
    /// Enters a phase, after DRAMMA has played what belongs before it. Nothing comes after OVER.
    void SetPhase(BattleStatePhase phase);
    /// Enters a phase after so many seconds of the game.
    void DelayRun(BattleStatePhase targetPhase, float time);

    template <class State>
    State& GetState() const {
        return static_cast<State&>(GetStateByPhase(State::kPhase));
    }

private:
    BattleState& GetStateByPhase(BattleStatePhase phase) const;
    template <class... States>
    void InitStates();

    std::array<std::unique_ptr<BattleState>, static_cast<size_t>(BattleStatePhase::MAX)> states_;
    BattleStatePhase phase_ = BattleStatePhase::NONE;
    bool enable_ = true;
    bool finishing_ = false; // it is on its way to OVER, or there
};

} // namespace game
