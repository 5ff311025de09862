#pragma once
#include "missions/model/PlacedMissions.h"
#include "missions/widgets/Com_MissionPanel.h"

namespace game {

/// The page between the marker of an event mission or a hidden one and its fight.
class Page_EventMissionEnter final : public UIBase {
public:
    /// Opens the page of a mission. Does nothing for a mission without a row.
    static void Open(const EventMission& mission);
    static void Open(const HideMission& mission);

private:
    /// The mission that the page shows.
    struct Subject {
        std::string title{}, description{};
        /// The picture of the place, and the pin that marks it on the map.
        std::string picture{}, pin{};
        MissionFacts facts{};
        /// Tells whether the player still has the mission.
        std::function<bool()> isHeld{};
        /// Sends the request for the fight.
        std::function<void(int team, int assistIndex, int assistPosition)> enter{};
    };

    void OnCreate() override;
    void Fill() override;

    /// Fills the subject from the row of the mission, which may be null, and opens the page.
    static void Open(const auto* row, Subject subject);
    void OnEnter();

    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<RawImage> Raw_Bg{this, "Raw_Bg"};
    View<Image> Img_Pin{this, "Img_Pin"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> Img_Close{this, "Img_Close"};
    Subject subject_;
};

} // namespace game
