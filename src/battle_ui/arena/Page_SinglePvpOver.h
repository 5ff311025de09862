#pragma once
#include "engine/ui/Text.h"
#include "ui/effects/SpriteFrame.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The outcome of SinglePvpManager::BattleInfo: after the replay of an arena fight, or at once for a fight in a fort.
class Page_SinglePvpOver final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;

    void RevealVictory();
    void Continue();

    View<SpriteFrame> Frame_WinEnter{this, "Frame_WinEnter"};
    View<Node> Tran_WinLoop{this, "Tran_WinLoop"}, GO_Lose{this, "GO_Lose"}, GO_Center{this, "GO_Center"};
    View<Node> GO_Cards{this, "GO_Cards"}, GO_NextAtLose{this, "GO_NextAtLose"};
    View<Text> Txt_SelfScore{this, "Txt_SelfScore"}, Txt_EnemyScore{this, "Txt_EnemyScore"};
    View<Text> Txt_Score{this, "Txt_Score"}, Txt_Change{this, "Txt_Change"};
    bool inArena_ = false;
};

} // namespace game
