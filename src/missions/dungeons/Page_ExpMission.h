#pragma once
#include "missions/dungeons/DungeonPages.h"
#include "tables/missions/Dungeon.h"
#include "ui/kit/RowList.h"

namespace game {

/// The row of a mission of the experience dungeon.
class Com_ExpMission final : public UIBase {
public:
    void Refresh(const ExpMissionCSVDataInfo& mission, bool selected);

private:
    View<Text> Txt_Val{this, "Txt_Val"};
    View<Node> Img_bg{this, "Img_bg"}, GO_Lock{this, "GO_Lock"};
};

/// The experience dungeon: the ladder of its missions, and one of them in front of its picture.
class Page_ExpMission final : public UIBase {
public:
    /// Chooses the mission that is shown, which stays until the page is opened anew: that of a run, the one that was
    /// fought last, or one that a fight has opened since.
    void Refresh();

private:
    using Mission = const ExpMissionCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    RowList<Com_ExpMission, Mission> missions_{this, "Tran_BtnList", {.cell = {440, 120}}};
    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<RawImage> Raw_Bg{this, "Raw_Bg"};
    View<Text> Txt_DungeonName{this, "Txt_DungeonName"}, Txt_Desc{this, "Txt_Desc"};
};

} // namespace game
