#pragma once
#include "battle_ui/result/Com_BalanceRewardPanel.h"
#include "battle_ui/result/ExpGain.h"
#include "battle_ui/result/ResultPanels.h"

namespace game {

/// The result of a fight. A victory plays in stages: the banner, the stars, the experience, and after a tap the
/// rewards. A defeat offers ways to grow stronger. Every way out leaves the scene of the fight; during a run of
/// repeated fights the page goes on and leaves by itself.
class Page_Balance final : public UIBase {
public:
    /// Opens the page, unless it shows this fight already: the server repeats a result after a reconnect.
    static void Show(const pb::S2CNotifyBalance& balance);

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Refresh(const pb::S2CNotifyBalance& balance);

    // The stages of a victory, each of which starts the next.
    void PlayEntrance();
    void RaiseBanner();
    void BringInCards();
    void ShowExperience();
    void GoContinue(Action onComplete = {});
    void ShowBossDescPanel(const EnemyDataEx& boss);
    void ShowRewardPanel(Action onComplete);
    /// A sweep may bring a new level, and take the stamina for another fight.
    void FollowSweeps();

    void ThrowConfetti();
    void RefreshDamageTips();
    void PlayDefeat();
    void AddAssistFriendCheck();

    /// During a run, counts the victory down and goes on without a tap.
    void ContinueFight();
    void LeaveForNextFight();
    void WhenConnected(Action action);

    void OnNext();
    void OnTryAgain();
    void OnContinuous();

    View<Node> GO_Win{this, "GO_Win"}, GO_Lose{this, "GO_Lose"};

    View<FadeGroup> Tran_Dawn{this, "Tran_Dawn"}, Tran_Gains{this, "Tran_Gains"}, Tran_CardList{this, "Tran_CardList"};
    View<Image> Img_WinMask{this, "Img_WinMask"};
    View<Node> Tran_WinLoop{this, "Tran_WinLoop"}, Img_Rays{this, "Img_Rays"}, Tran_Confetti{this, "Tran_Confetti"};
    View<Com_BattleStar> stars_{this, "GO_Star"};
    View<Com_BalancePlayer> player_{this, "GO_PlayerExpPanel"};
    Strip<Com_BalanceCard> cards_{this, "Tran_Cards"};
    View<Node> GO_Continue{this, "GO_Continue"}, Txt_Continue{this, "Txt_Continue"};
    View<Node> GO_Hurt{this, "GO_Hurt"}, GO_Tips{this, "GO_Tips"};
    View<Text> Txt_MaxHitName{this, "Txt_MaxHitName"}, Txt_MaxHit{this, "Txt_MaxHit"};
    View<Text> Txt_MaxTurnName{this, "Txt_MaxTurnName"}, Txt_MaxTurn{this, "Txt_MaxTurn"};
    View<Com_BalanceRewardPanel> rewardPanel_{this, "GO_RewardPanel"};
    View<Com_BalanceBoss> bossPanel_{this, "GO_BossPanel"};
    View<Node> Tran_Buttons{this, "Tran_Buttons"}, GO_Next{this, "GO_Next"}, GO_TryAgain{this, "GO_TryAgain"};
    View<Node> GO_ContinuousFighting{this, "GO_ContinuousFighting"}, GO_Sweep{this, "GO_Sweep"};

    View<Com_BalanceMourner> mourner_{this, "Mourner"};
    View<FadeGroup> Tran_LoseGroup{this, "Tran_LoseGroup"};
    View<Node> Img_Fail{this, "Img_Fail"};
    View<Node> GO_NextAtLose{this, "GO_NextAtLose"}, GO_TryAgainAtLose{this, "GO_TryAgainAtLose"};
    View<Node> GO_Strengthen{this, "GO_Strengthen"}, GO_Role{this, "GO_Role"};
    View<Node> GO_Liking{this, "GO_Liking"}, GO_extract{this, "GO_extract"};

    pb::S2CNotifyBalance balance_;
    /// The feature that the fight came from.
    pb::ModelType source_{};
    bool isChallengeSuccessBossMission_ = false;
};

} // namespace game
