#pragma once
#include "maze/entrance/MazeTeams.h"

namespace game {

/// The monster on a box with a fight, with a banner for an elite or a boss.
class Com_MarzeFuncMission final : public UIBase {
public:
    void Refresh(const MarzeBoxFuncitionCSVDataInfo& fight);

private:
    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
    View<Node> Tran_img{this, "Tran_img"};
    View<Text> Txt_Name{this, "Txt_Name"};
    const MarzeBoxFuncitionCSVDataInfo* shown_ = nullptr;
};

/// Lets the player choose the team that fights on the current box.
class Page_MarzeMissionTeam final : public UIBase {
public:
    void InitData(const MarzeBoxFuncitionCSVDataInfo& fight);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowCondition();
    void onEnterFight();

    MazeLineUp lineUp_{this};
    View<Node> Tran_Close{this, "Tran_Close"}, GO_Fight{this, "GO_Fight"};
    View<Slider> Sli_Hp{this, "Sli_Hp"};
    View<Image> Img_Ap{this, "Img_Ap"};
    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_HpProgress{this, "Txt_HpProgress"}, Txt_Ap{this, "Txt_Ap"},
        Txt_MaxAp{this, "Txt_MaxAp"};
    const MarzeMissionCSVDataInfo* mission_ = nullptr;
};

} // namespace game
