#pragma once
#include <array>

#include "battle_ui/arena/SinglePvpBattleStateMachine.h"
#include "battle_ui/arena/SinglePvpStageManager.h"
#include "battle_ui/model/SinglePvpDataBord.h"
#include "battle_ui/units/AnimationController.h"

namespace game {

/// The replay of the fight in SinglePvpDataBord: which turn is shown, and which model stands on which place. The places
/// are those of SinglePvpStageManager.
class SinglePvpBattleManager final : public Singleton<SinglePvpBattleManager> {
public:
    using Model = Ref<AnimationController>;

    /// The timeline of the replay. Null outside one.
    std::unique_ptr<SinglePvpBattleStateMachine> StateMachine;
    /// The turn that is shown, from 0.
    int TurnCount = 0;

    /// Prepares a replay, which StartBattle begins.
    void Init(const Action& ready = {});
    void StartBattle();
    /// Goes to the result at once.
    void Skip();
    /// Goes on to the next turn, and tells whether the fight has one.
    bool NextTurn();
    bool IsLastTurn() const;
    /// Leaves for the city.
    static void BattleExit();
    /// Ends the replay, and asks for new opponents.
    void Release();

    // A lane or a place that doesn't exist holds no model and takes none.
    void SetCard2LinePos(eCamp camp, int lineIndex, int linePos, Model model);
    Model GetLineFightCardAnimationController(eCamp camp, int lineIndex, int linePos) const;
    /// The fighter of a lane, but only while it has an opponent.
    Model GetLineCurrFightCardAnimationController(eCamp camp, int lineIndex) const;
    /// Empties a place and returns its model, which is left as it is.
    Model RemoveCard(eCamp camp, int lineIndex, int linePos);
    /// Destroys the fighter of a lane if it fell in the turn before.
    void RemoveLineDeadCard(eCamp camp, int lineIndex);

    /// Lists all places, for the log.
    std::string ToString() const;

private:
    using Side = SinglePvpDataBord::ByLane<std::array<Model, SinglePvpStageManager::kPlaces>>;

    Side self_, enemy_;
};

} // namespace game
