#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "missions/widgets/Com_SandMission.h"
#include "tables/missions/MissionColumns.h"
#include "ui/kit/Strip.h"
#include "ui/widgets/ChapterDrag.h"

namespace game {

/// The map of one area, of the main story or of an activity: its picture, its missions and the player's figure. It
/// covers its page, and can be dragged and zoomed. Positions are from the middle of the picture.
class Com_AreaMap final : public UIBase {
public:
    /// Called for a tap on a mission that is unlocked. The figure then walks there.
    std::function<void(int missionId)> onMission;

    void ShowBackground(const AreaColumns& area);
    void ShowMissions(const std::vector<MapMission>& missions);
    /// Shows the player's assistant as he looks now, so call it whenever the map comes into view.
    void ShowFigure();

    /// Puts the figure on a spot and brings that into view.
    void PlaceFigure(Vec2 position);
    void WalkTo(Vec2 position);
    /// Brings a spot into view, with the names and stars of the islands around it.
    void CenterOn(Vec2 position);
    /// Where the figure stands, or is walking to.
    Vec2 FigureGoal() const { return goal_; }

private:
    void OnCreate() override;

    /// Where the figure stands when it has come to a mission or a marker: to the left, on the same island.
    Vec3 PlaceBeside(Vec2 position) const;
    void Stride();
    void StandStill();

    View<ChapterDrag> drag_{this, "Tran_Map"};
    View<Node> Tran_mapBg{this, "Tran_Map/Tran_mapBg"}, Tran_role{this, "Tran_Map/Tran_role"};
    View<SkeletonGraphic> SkeG_animation{this, "Tran_Map/SkeG_animation"};
    Strip<Com_SandMission> missions_{this, "Tran_Map/Tran_missons"};
    View<Node> Tran_Enlarge{this, "Tran_Enlarge"}, Tran_Narrow{this, "Tran_Narrow"};
    View<Slider> Sli_Map{this, "Sli_Map"};

    Vec2 goal_;
    Tween walk_;
};

} // namespace game
