#pragma once
#include "missions/widgets/Com_MissionPanel.h"
#include "tables/missions/ActivityMission.h"

namespace game {

/// The page between a mission of an event map and its fight.
class Page_ActivitySandtableEnter final : public UIBase {
public:
    /// The team page will limit the cards to `element`. Also notes the mission as the one that repeated fights come
    /// back to.
    static void Open(const ActivitySandTableMissionCSVDataInfo& mission, pb::AtkElement element = pb::NONE);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<RawImage> Raw_Bg{this, "Raw_Bg"};
    View<Image> Img_Place{this, "Img_Place"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> Img_Close{this, "Img_Close"};
    const ActivitySandTableMissionCSVDataInfo* conf_ = nullptr;
    pb::AtkElement eleAtk_ = pb::NONE;
};

} // namespace game
