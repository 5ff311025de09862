#pragma once
#include "missions/dungeons/DungeonPages.h"
#include "tables/missions/Dungeon.h"
#include "ui/kit/RowList.h"
#include "ui/kit/StageBackdrop.h"

namespace game {

/// The row of a kind of daily dungeon, which is filled from the first mission of that kind.
class Com_DailyDungeon final : public UIBase {
public:
    void Refresh(const DailyMissionCSVDataInfo& kind, bool selected);

private:
    View<Image> Img_Type{this, "Img_Type"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_Selectkuang{this, "Img_Selectkuang"}, Img_Clear{this, "Img_Clear"};
};

/// The row of a daily mission.
class Com_DailyMission final : public UIBase {
public:
    void Refresh(const DailyMissionCSVDataInfo& mission, bool selected);

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_Lock{this, "Img_Lock"}, Tran_Point{this, "Tran_Point"};
};

/// The daily dungeons: their kinds, the missions of one kind, and one mission in front of its stage.
class Page_DailyMission final : public UIBase {
private:
    using Mission = const DailyMissionCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowMission();

    void OnKindTapped(Mission kind);
    /// Shows a mission among those of its kind, and brings it into view.
    void Enter(Mission mission);

    RowList<Com_DailyDungeon, Mission> kinds_{this, "Tran_DungeonList", {.cell = {400, 160}}};
    RowList<Com_DailyMission, Mission> missions_{this, "Tran_MissionList", {.cell = {280, 112}}};
    StageBackdrop backdrop_{this, "Raw_Content"};
    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<Text> Txt_DungeonName{this, "Txt_DungeonName"}, Txt_Desc{this, "Txt_Desc"};
    View<Image> Img_Place{this, "Img_Place"};

    Mission shown_ = nullptr;
};

} // namespace game
