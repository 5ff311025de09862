#pragma once
#include "missions/dungeons/DungeonPages.h"
#include "missions/model/DungeonMissions.h"
#include "ui/kit/RowList.h"
#include "ui/kit/StageBackdrop.h"

namespace game {

/// The row of a floor. The one that can be fought now shows its boss.
class Com_LineMission final : public UIBase {
public:
    void Refresh(const LineDungeonCSVDataInfo& floor);
    void Select(bool selected);

private:
    View<Node> Tran_Boss{this, "Tran_Boss"}, Img_Select{this, "Img_Select"};
    View<Image> Img_Boss{this, "Img_Boss"}, Img_AtkType{this, "Img_AtkType"};
    View<Image> Img_Status{this, "Img_Status"}, Img_StatusBg{this, "Img_StatusBg"};
    View<Text> Txt_Layer{this, "Txt_Layer"};

    bool passed_ = false;
};

/// The floors of one line, and one of them in front of its stage. Each floor can be won once.
class Page_LineDungoenMission final : public UIBase {
public:
    static void Open(int typeId);
    /// Asks for the sweep reward of a floor that is won. No control of the page offers this.
    static void SweepMission(const LineMission& mission);

private:
    using Floor = const LineDungeonCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void FillRow(Com_LineMission& row, Floor floor, int index);
    /// Scrolls to the current floor and selects it.
    void Locate();
    void Select(Floor floor);
    void ShowFloor();
    void ShowPower(int recommended);
    void OnGroup() const;

    RowList<Com_LineMission, Floor> floors_{this, "Tran_MissionList", {.cell = {400, 136}}};
    Strip<Com_Item> rewards_{this, "Tran_ItemDrop"};
    StageBackdrop backdrop_{this, "Raw_Content"};
    View<Node> Btn_Fight{this, "Btn_Fight"}, Btn_Task{this, "Btn_Task"}, Btn_Locate{this, "Btn_Locate"};
    View<Node> Img_TaskRed{this, "Img_TaskRed"};
    View<Image> Img_Place{this, "Img_Place"}, Img_PowerBoard{this, "Img_PowerBoard"};
    View<Text> Txt_DungeonName{this, "Txt_DungeonName"}, Txt_Floor{this, "Txt_Floor"}, Txt_Desc{this, "Txt_Desc"};
    View<Text> Txt_Power{this, "Txt_Power"}, Txt_Recommend{this, "Txt_Recommend"};

    const LineDungeonTypeCSVDataInfo* line_ = nullptr;
    /// The index of the highest floor that the player has reached.
    std::optional<int> current_;
    Floor selected_ = nullptr;
};

} // namespace game
