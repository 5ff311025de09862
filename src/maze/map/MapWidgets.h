#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "maze/MazeKit.h"
#include "maze/map/MazeMapView.h"

namespace game {

class Com_MarzeFuncMission;

/// The figure that walks over the big map: the player's assistant.
class Com_MarzeRole final : public UIBase {
public:
    void Refresh();
    void MoveStart();
    void MoveStop();

private:
    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
};

/// A box of the big map: the icon of its function, or the monster that waits there.
class Com_MarzeBoxFunc final : public UIBase {
public:
    /// `targeted` marks it as a box on which an item can be used.
    void Refresh(const MarzeMap& map, const MarzeBoxInfo& box, bool targeted);

private:
    void ShowMonster(const MarzeBoxFuncitionCSVDataInfo& fight);

    View<Image> Img_Info{this, "Img_Info"};
    View<Node> Tran_Prefab{this, "Tran_Prefab"}, GO_Select{this, "GO_Select"}, Img_Fog{this, "Img_Fog"};
    Ref<Com_MarzeFuncMission> comMission_;
};

/// The marker of the teams on a small map.
class Com_MarzeMiniRole final : public UIBase {};

/// A box of a small map.
class Com_MarzeBoxMiniFunc final : public UIBase {
public:
    void Refresh(const MarzeBoxInfo& box);

private:
    View<Image> Img_Func{this, "Img_Func"};
    View<Node> Img_Gray{this, "Img_Gray"};
};

/// A small map of the running exploration, with an icon on each box.
class SmallMazeMap : public MazeMapView {
public:
    using MazeMapView::MazeMapView;

    /// Loads the map unless it is there, and puts the marker on the current box. `made` gets each new icon.
    void Show(const MarzeCSVDataInfo& maze, Ref<Node> parent,
              const std::function<void(int boxId, Com_MarzeBoxMiniFunc& icon)>& made = {});
    void RefreshBoxes();

private:
    std::map<int, Ref<Com_MarzeBoxMiniFunc>> icons_;
};

} // namespace game
