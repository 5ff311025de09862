#pragma once
#include "engine/ui/Slider.h"
#include "proto/battle.pb.h"
#include "ui/pages/UIBase.h"

/// The two scenes that the result page shows in place of rewards.
namespace game {

class EnemyDataEx;

/// An event boss that has survived the fight, with what is left of its health.
class Com_BalanceBoss final : public UIBase {
public:
    void Refresh(const pb::MsgBossActivityBalance& attempts, const EnemyDataEx& boss);

private:
    View<SkeletonGraphic> SkeG_Boss{this, "SkeG_Boss"};
    View<Image> Img_Mission{this, "Img_Mission"}, Img_Element{this, "Img_Element"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_Name{this, "Txt_Name"}, Txt_Count{this, "Txt_Count"};
    View<Text> Txt_TotalHurt{this, "Txt_TotalHurt"}, Txt_Hp{this, "Txt_Hp"};
    View<Slider> Sli_Hp{this, "Sli_Hp"};
};

/// A member of the beaten team, chosen by chance, who comes in from the left and says a word.
class Com_BalanceMourner final : public UIBase {
public:
    /// `arrived` is called even for an empty team, of which nobody is shown.
    void Enter(Scope& scope, Action arrived);
    void Speak(Scope& scope);

private:
    View<Node> Tran_Portrait{this, "Tran_Portrait"}, Tran_Bubble{this, "Tran_Bubble"};
    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
    View<Image> Img_Role{this, "Img_Role"};
    View<Text> Txt_Dialogue{this, "Txt_Dialogue"};
    std::optional<IAssetInfo> unit_;
};

} // namespace game
