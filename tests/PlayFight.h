#pragma once
#include <chrono>

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/ShownHealth.h"
#include "engine/Engine.h"

/// For walks that lead through a fight. Each function may be called as soon as the fight has been asked for, and
/// returns when the server has settled it:
///
///     player_.Tap("Page_Group/GO_Fight");
///     WinFight();
///     ExpectPage("Page_Balance");
namespace game {

/// Lets long frames pass until the condition holds, and ends the test when it doesn't in time. A story that begins
/// meanwhile would wait for a touch, so none does.
inline void FightUntil(const std::function<bool()>& condition, double frameSeconds = 0.25) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("the fight doesn't get there");
        Board().IsPlayDrama = false;
        Engine::Get().Step(frameSeconds);
    }
}

/// Returns whether the player may act, and no skill is under way.
inline bool FightWaitsForPlayer() {
    return Board().FightStart && Board().CurCamp == eCamp::Player && Battle().SkillPlayer().IsEnd();
}

/// Calls `act` in each frame in which the fight waits for the player.
inline void PlayFight(const Action& act) {
    FightUntil([] { return Board().IsFighting && !Board().BattleEnd; });
    const auto fight = Board().Sent().FightId;
    FightUntil([&] {
        if (FightWaitsForPlayer()) act();
        return Board().BattleEnd || Board().Sent().FightId != fight;
    });
}

/// Lets the automatic player take over, as the button of the page does.
inline void FightByItself() {
    if (std::exchange(Board().CurOperation, eBattleOperation::Auto) == eBattleOperation::Manual)
        PostBattleEvent(msg::MgrToState_AutoFight);
}

/// Lets the automatic player fight to the end, so that the stronger side wins.
inline void PlayFightOut() { PlayFight(FightByItself); }

/// Makes each wave fall in its first turn, however strong it is. This is the quickest way to a result.
inline void WinFight() {
    PlayFight([] {
        for (auto* enemy : std::vector(Battle().EnemyData))
            SettleHealth(*enemy, -(enemy->curShowHp + enemy->UIShieldShow));
        PostBattleEvent(msg::MgrToState_EndTurn);
    });
}

/// Makes the player's cards fall in their first turn.
inline void LoseFight() {
    PlayFight([] { SettleHealth(*Battle().CardData.front(), -(Board().CurShowHP + Board().CurShowShield)); });
}

} // namespace game
