#pragma once
#include "missions/model/PlacedMissions.h"
#include "missions/widgets/Com_MissionPanel.h"

namespace game {

/// The page between the marker of an event mission or a hidden one and its fight.
class Page_EventMissionEnter final : public UIBase {
public:
    /// Both do nothing for a mission without a row.
    static void Open(const EventMission& mission);
    static void Open(const HideMission& mission);

private:
    /// Sends the request for the fight.
    using EnterAction = std::function<void(int team, int assistIndex, int assistPosition)>;

    void OnCreate() override;

    static void Open(const auto* row, EnterAction enter);
    void Refresh(const auto& row, EnterAction enter);
    void OnEnter();

    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> Img_Close{this, "Img_Close"};
    int stageId_ = 0;
    EnterAction enterAction_;
};

} // namespace game
