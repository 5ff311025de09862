#pragma once
#include "battle/phases/BattleState.h"

/// The phases before the first turn of a wave.
namespace game {

class BattleStateInit final : public StateOf<BattleStatePhase::INIT> {
public:
    using StateOf::StateOf;

    void OnEnterInit() override;
    void OnEnter() override;
    void StartBattle();

private:
    void GoOnWhenReady();

    bool screensReady_ = false, stageLoaded_ = false;
};

/// Lasts three seconds, whether or not all cards have landed by then.
class BattleStateCardEnter final : public StateOf<BattleStatePhase::CARD_ENTER> {
public:
    using StateOf::StateOf;

    void OnEnter() override;
    /// A card that has loaded after the others were called in follows them at once.
    void OnCardLoaded(CardDataEx& card) const;

private:
    void OnExit() override;
    Routine AllCardEnter();
    /// Is called once.
    void OnAllLanded();

    size_t landed_ = 0;
    bool calledIn_ = false, allLanded_ = false;
};

class BattleStateCardRun final : public StateOf<BattleStatePhase::CARD_RUN> {
public:
    using StateOf::StateOf;

    void OnEnter() override;

private:
    Routine WellenRunStop(float seconds);
};

class BattleStateMonsterEnter final : public StateOf<BattleStatePhase::MONSTER_ENTER> {
public:
    using StateOf::StateOf;

    void OnEnter() override;

private:
    Routine EnterWave();

    size_t entered_ = 0;
};

class BattleStateStart final : public StateOf<BattleStatePhase::START> {
public:
    using StateOf::StateOf;

    void OnEnter() override;
};

} // namespace game
