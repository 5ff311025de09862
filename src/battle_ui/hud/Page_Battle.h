#pragma once
#include "battle_ui/hud/Com_BattleControls.h"
#include "battle_ui/hud/Com_CardBar.h"
#include "battle_ui/hud/Com_UnitHeads.h"
#include "battle_ui/stage/BattleCutinPlayer.h"
#include "common/widgets/SkillBuffTip.h"

namespace game {

/// The head-up display of a fight. It is made anew for each fight, draws what the blackboard holds, and sends the
/// result when the fight is over.
///
/// The page and its parts listen for as long as they exist, because the fight waits for their answers also while a
/// story covers them.
class Page_Battle final : public UIBase {
public:
    Com_CardBar& Cards() const { return *cards; }
    Com_UnitHeads& Heads() const { return *heads; }
    Ref<BattleCutinPlayer> CutinPlayer() const { return cutinPlayer; }

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;

    void InitEndTurn();
    void InitCounters();
    void InitSidePanel();
    void InitDamagePanel();

    void ShowHealth();
    void ShowAp();
    void ShowApText(int ap);
    void ShowEndTurn(bool shown);
    void ShowBuffTip(const std::vector<int>& buffIds, Vec2 screenPoint, Vec2 offset);
    void OnBattleOver(bool won);

    View<Node> Tran_WillHide{this, "Tran_WillHide"}, Rect_turn{this, "Rect_turn"}, Tran_Property{this, "Tran_Property"};
    View<Text> Txt_wllenTime{this, "Txt_wllenTime"}, Txt_TimeVal{this, "Txt_TimeVal"};
    View<Text> Txt_HPValue{this, "Txt_HPValue"}, Txt_APValue{this, "Txt_APValue"};
    View<Text> Txt_HistoryHurt{this, "Txt_HistoryHurt"}, Txt_CurrHurt{this, "Txt_CurrHurt"};
    View<Node> Tran_BuffTips{this, "Tran_BuffTips"}, BattleBuffTips{this, "BattleBuffTips"};
    Strip<SkillBuffTip> buffs_{this, "Tran_BuffContent"};
    View<Com_EffectProgressBar> playerHP{this, "GO_PlayerHP"}, playerAP{this, "GO_PlayerAP"};
    View<Com_Shield> playerShield{this, "GO_Shield"};
    View<Com_BattleControls> controls{this, "Tran_Controls"};
    View<Com_CardBar> cards{this, "Tran_Cards"};
    View<Com_UnitHeads> heads{this, "Tran_Heads"};
    View<BattleCutinPlayer> cutinPlayer{this, "GO_BattleCutinPlayer"};
    bool showCircleSwitch_ = true;
    Tween endTurnSlide_;
};

} // namespace game
