#pragma once
#include "battle/BattleDataBorad.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

/// The banners and the combo counter. They move by tweens alone, so no missing clip can hold the fight that waits for
/// them.
namespace game {

/// Announces the start of the fight, and then posts UIToState_BattleStart.
class Com_BattleStart final : public UIBase {
private:
    void OnCreate() override;
    void Play(const BattleStage& stage);

    View<FadeGroup> frame{this, "frame"};
    View<Node> Tran_Emblem{this, "Tran_Emblem"};
};

/// Announces whose turn it is, and then posts UIToState_PlayTurn.
class Com_BattleTurn final : public UIBase {
private:
    void OnCreate() override;
    void Play(const BattleStage& stage);

    View<FadeGroup> PlayerTurn{this, "PlayerTurn"}, EnemyTurn{this, "EnemyTurn"};
};

/// Shows the length of the combo and its damage multiplier.
class ComboShow final : public UIBase {
private:
    void OnCreate() override;
    void UpdateCombo(int count);
    void PlayEffect();

    View<Node> Tran_Counter{this, "Tran_Counter"}, bg{this, "bg"}, effect{this, "effect"};
    View<Text> Count{this, "Count"}, time{this, "time"};
    Scope motion_;
};

} // namespace game
