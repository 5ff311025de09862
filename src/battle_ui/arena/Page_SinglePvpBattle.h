#pragma once
#include "battle/BattleTypes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct ArenaCardDeath;
struct BackupCardEnter;

/// The power, element and health that float over a card of the replay.
class Com_PvpBattleTitleBar final : public UIBase {
public:
    /// The model that it follows. Absent while the bar is idle.
    Ref<Node> card;

    /// Full health is 10000.
    void Refresh(int cardId, int power, int hp);
    void RefreshHp(int hp);

private:
    View<Text> Txt_Power{this, "Txt_Power"};
    View<Image> Img_Element{this, "Img_Element"};
    View<Node> Tran_HpBar{this, "Tran_HpBar"};
};

/// The head of a card that waits off the stage.
class Com_PvpBattleBackUpHead final : public UIBase {
public:
    /// 0 shows it empty.
    void Refresh(int cardId);
    int CardID() const { return cardId_; }

private:
    View<Node> GO_Empty{this, "Empty"}, GO_Bg{this, "Bg"};
    View<Image> Img_Head{this, "Head"};
    int cardId_ = 0;
};

/// Lies over the replay of an arena fight, and starts it: bars, waiting cards, the score and the skip button.
class Page_SinglePvpBattle final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void OnLateFrame() override;

    std::vector<Ref<Com_PvpBattleBackUpHead>> HeadsOf(eCamp camp, int lane) const;
    void ShowBackUps(eCamp camp, int lane);
    void ShowScores();
    /// Returns the bar that follows the card, or an idle bar when `card` is absent. Absent when there is none.
    Ref<Com_PvpBattleTitleBar> BarOf(Ref<Node> card) const;
    void OnCardCreate(const BackupCardEnter& entry);
    void OnBackupCardEnter(const BackupCardEnter& entry);
    void OnCardDead(const ArenaCardDeath& death);

    View<Node> Tran_Self{this, "Tran_Self"}, Tran_Enemy{this, "Tran_Enemy"}, Tran_Bars{this, "Tran_Bars"};
    View<Text> Txt_SelfScore{this, "Txt_SelfScore"}, Txt_EnemyScore{this, "Txt_EnemyScore"};
    View<Node> GO_Skip{this, "GO_Skip"};
    std::vector<Ref<Com_PvpBattleTitleBar>> bars_;
    /// How many cards of the other side each has felled.
    int selfScore_ = 0, enemyScore_ = 0;
};

} // namespace game
