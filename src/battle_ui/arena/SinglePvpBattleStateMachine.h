#pragma once
#include "battle/BattleTypes.h"
#include "ui/kit/Scope.h"

namespace game {

class SinglePvpBattleManager;

/// CIRCLE is the exchange of blows of one turn, and CHANGE_CARD lies between two turns.
enum class SinglePvpBattleStatePhase { NONE, INIT, CIRCLE, CHANGE_CARD, OVER };

/// The payload of SINGLE_PVP_CARD_HP_UPDATE. Full health is 10000.
struct ArenaCardHealth {
    Ref<Node> card;
    int hp = 0;
};

/// The payload of SINGLE_PVP_CARD_DEAD.
struct ArenaCardDeath {
    eCamp camp = eCamp::Unknow;
    Ref<Node> card;
};

/// The timeline of a replay. It computes nothing: health, deaths and replacements come from SinglePvpDataBord.
/// A phase's steps and loads end with that phase, and OVER is final.
class SinglePvpBattleStateMachine {
public:
    using Phase = SinglePvpBattleStatePhase;

    explicit SinglePvpBattleStateMachine(SinglePvpBattleManager& manager) : manager_(manager) {}

    Phase BattleStatePhase() const { return phase_; }
    void StartBattle() { Enter(Phase::INIT); }
    void Finish() { Enter(Phase::OVER); }

private:
    /// A card that has to come onto the stage.
    struct Arrival {
        eCamp camp;
        int lane, place, cardId;
    };

    void Enter(Phase phase);
    void BringFirstCards();
    void PlayTurn();
    void ChangeCards();
    /// Loads the cards, and begins the turn a moment after the last one has come or failed to.
    void Bring(const std::vector<Arrival>& arrivals);

    void StepForward(eCamp camp, int lane, int from);
    void Strike(eCamp camp, int lane);
    void ShowHealth(eCamp camp, int lane);
    void ShowDeath(eCamp camp, int lane);

    SinglePvpBattleManager& manager_;
    Phase phase_ = Phase::NONE;
    size_t loading_ = 0;
    Scope steps_;
};

} // namespace game
