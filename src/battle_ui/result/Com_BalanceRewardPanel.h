#pragma once
#include "battle_ui/result/ResultRows.h"
#include "common/widgets/Com_Item.h"
#include "ui/kit/Strip.h"

namespace game {

/// A reward icon of the result page.
class Com_BalanceReward final : public UIBase {
public:
    /// The icon stays invisible until it pops.
    void Refresh(const ResourceItem& item, bool named);
    void Pop(Scope& scope);

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Node> Tran_Body{this, "Tran_Body"};
    View<Image> Img_Light{this, "Img_Light"};
};

/// What a won fight has paid: star conditions, talent bonuses and reward icons, or the figures of a guild fight or of
/// the world boss.
class Com_BalanceRewardPanel final : public UIBase {
public:
    void OnCreate() override;

    /// `source` is the feature that the fight came from.
    void Refresh(const pb::S2CNotifyBalance& balance, pb::ModelType source);
    /// Shows the panel, slides the conditions in and pops the icons one after another. Then it calls `onComplete`.
    void Reveal(Scope& scope, Action onComplete);
    /// Lets the player touch a row of icons that has scrolled by itself so far.
    void HideMask() { Tran_RewardPanelMask->SetActive(false); }

private:
    void RefreshSingleItem(const std::optional<ResourceItem>& wanted);
    void PopFrom(Scope& scope, int index, Action onComplete);
    /// How far the row has to move to the left for this icon to be whole in sight.
    float Overhang(int index) const;
    void SkipScrolling();

    Strip<Com_StarConditionItem> conditions_{this, "Tran_StarContent"};
    Strip<Com_BalanceExp> bonuses_{this, "Tran_Additions"};
    Strip<Com_BalanceFigure> figures_{this, "Tran_Figures"};
    Strip<Com_BalanceReward> rewards_{this, "Tran_Rewards"};
    View<ScrollView> Scr_Rewards{this, "Scr_Rewards"};
    View<Node> Tran_RewardBlock{this, "Tran_RewardBlock"}, Tran_RewardPanelMask{this, "Tran_RewardPanelMask"};
    View<Node> Txt_NoReward{this, "Txt_NoReward"}, Tran_SingleItem{this, "Tran_SingleItem"};
    View<Com_Item> material_{this, "Material"};
    View<Text> Txt_SingleCount{this, "Txt_SingleCount"};
    Tween contentMove_;
};

} // namespace game
