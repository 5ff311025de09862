#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/ui/RawImage.h"
#include "maze/MazeKit.h"
#include "ui/kit/RowList.h"

namespace game {

/// The row of a layer of mazes.
class Com_MarzeLayer final : public LoopListItem {
public:
    /// `first` is the first maze of the layer.
    void Fresh(const MarzeCSVDataInfo& first, bool selected);

private:
    View<Node> Img_Select{this, "Img_Select"}, Img_Lock{this, "Img_Lock"}, GO_Boss{this, "GO_Boss"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Second{this, "Txt_Second"};
};

/// The card of one maze of a layer.
class Com_MarzeInfo final : public UIBase {
public:
    void Refresh(const MarzeCSVDataInfo& maze, bool selected);

private:
    View<Image> Img_MarzeBg{this, "Img_MarzeBg"};
    View<Text> Txt_MarzeType{this, "Txt_MarzeType"}, Txt_MaxComplete{this, "Txt_MaxComplete"},
        Txt_CurComplete{this, "Txt_CurComplete"};
    View<Node> Txt_Explored{this, "Txt_Explored"}, Img_Lock{this, "Img_Lock"}, Img_Clear{this, "Img_Clear"};
};

/// The entrance: the player chooses a layer and a maze, and goes on to the teams or back to his exploration.
class Page_MarzeInfo final : public UIBase {
private:
    using Maze = const MarzeCSVDataInfo*;

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;

    void OnLayerTapped(int layerId);
    void OnMazeTapped(const MarzeCSVDataInfo& maze);
    /// Shows a layer with one of its mazes selected, or with none.
    void Show(int layerId, Maze maze);
    void ShowDetails(const MarzeCSVDataInfo& maze);
    void onTeam();

    RowList<Com_MarzeLayer, Maze> layers_{this, "List_Layers", {.cell = {390, 143}}};
    Strip<Com_MarzeInfo> marzes_{this, "Tran_MarzeList"};
    RewardStrip rewards_{this, "Tran_RewardList", {.size = 115, .count = false}};
    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Text> Txt_MarzeName{this, "Txt_MarzeName"}, Txt_MarzeType{this, "Txt_MarzeType"},
        Txt_MarzeDesc{this, "Txt_MarzeDesc"}, Txt_Progress{this, "Txt_Progress"}, Txt_Count{this, "Txt_Count"},
        Txt_FlushTime{this, "Txt_FlushTime"}, Txt_SelectTeam{this, "Txt_SelectTeam"};
    View<Node> Tran_Details{this, "Tran_Details"}, Tran_marzeshop{this, "Tran_marzeshop"},
        Tran_marzebag{this, "Tran_marzebag"}, Tran_SelectTeam{this, "Tran_SelectTeam"};
    Maze curSelect_ = nullptr;
};

} // namespace game
