#pragma once
#include "dormitory/widgets/Com_TaskList.h"
#include "engine/ui/Canvas.h"
#include "missions/map/Com_ExploreEvent.h"
#include "missions/map/MapFocus.h"
#include "missions/widgets/Com_AreaMap.h"
#include "missions/widgets/Com_AreaStars.h"
#include "missions/widgets/Com_DifficultySwitch.h"
#include "missions/widgets/MissionMarkers.h"

namespace game {

/// The chapter map. It shows one area at a time; MapFocus.h decides which one that is when it opens.
class Page_SandTable final : public UIBase {
public:
    /// Shows an area that the player has chosen on the world map, with the figure at its best mission.
    void EnterArea(int areaId);
    /// Brings a position of event missions into view; null stands for the best event mission or hidden one.
    void JumpToEventMission(const MissionPlaceColumns* place);
    /// Where the figure stands, or is walking to.
    Vec2 GetInitRolePos() const { return map_->FigureGoal(); }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override { ShowFirstArea(); }
    void OnOpenUI() override;
    void Fill() override;

    /// Takes the wish to see a certain spot from whoever has left one.
    std::optional<MapSpot> TakeWantedSpot();
    void ShowFirstArea();
    /// Shows an area with the figure at `figure`, or else at the mission where the player is.
    void ShowArea(int areaId, std::optional<Vec2> figure = {});
    void RefreshMissions();
    /// Shows the markers of the event missions, the hidden missions and the explore events.
    void RefreshMarkers();
    void RefreshStars();

    /// Both return the id of a neighbouring area, or 0 where there is none or the player doesn't have it yet.
    int PreviousArea() const;
    int NextArea() const;
    void SwitchArea(int areaId);
    void SwitchDifficulty(pb::MissionDifficultyType difficulty);

    View<Com_AreaMap> map_{this, "Map"};
    View<Com_AreaStars> stars_{this, "AreaStars"};
    View<Com_DifficultySwitch> difficulty_{this, "Difficulty"};
    View<Com_TaskList> tasks_{this, "Tran_TaskListNode"};
    Strip<Com_EventMission> eventMissions_{this, "Map/Tran_Map/Tran_Markers"};
    Strip<Com_HideMission> hideMissions_{this, "Map/Tran_Map/Tran_Markers"};
    Strip<Com_ExploreEvent> exploreEvents_{this, "Map/Tran_Map/Tran_Markers"};
    View<FadeGroup> Tran_AreaLeft{this, "Tran_AreaLeft"}, Tran_AreaRight{this, "Tran_AreaRight"};
    View<Node> Img_CurrChapter{this, "Img_CurrChapter"}, Img_ChapterRedDot{this, "Img_ChapterRedDot"};
    View<Text> Txt_ChapterName{this, "Txt_ChapterName"};

    /// The area that the page shows. It is null until the first one is shown.
    const SandTableAreaCSVDataInfo* area_ = nullptr;
    /// The area that the player chose last. Every opening shows it, until he leaves by the back button.
    int designatedAreaId_ = 0;
    /// What the page shows when it opens again behind the wipe.
    std::optional<MapSpot> arrival_;
};

} // namespace game
