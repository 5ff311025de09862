#pragma once
#include "missions/widgets/Com_MissionPanel.h"

namespace game {

/// The page between a mission of the chapter map and its fight.
class Page_SandtableEnter final : public UIBase {
public:
    /// Opens the page of a mission, and notes it as the one that repeated fights come back to.
    static void Open(int missionId);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowPicture();

    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<RawImage> Raw_Bg{this, "Raw_Bg"};
    View<Image> Img_Place{this, "Img_Place"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> Img_Close{this, "Img_Close"};
    const SandTableMissionCSVDataInfo* conf_ = nullptr;
};

} // namespace game
