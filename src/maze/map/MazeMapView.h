#pragma once
#include "engine/ui/Image.h"
#include "maze/model/MarzeMap.h"
#include "tables/maze/Maze.h"
#include "ui/kit/Scope.h"

namespace game {

/// Marks a child of a map template as the place of a box.
class MazeMapItemData final : public Component {
public:
    /// The Position of its row in MarzeMapBox.
    int id = 0;
    /// The spot on which the widget of the box is put.
    Ref<Image> RoadIcon;
    /// The ids of the adjacent items, and in the same order the roads towards them. An id of 0 is an empty slot.
    std::vector<int> AdjoinId;
    std::vector<Ref<Image>> AdjoinRoad;

    static void Describe(Fields& fields);
};

/// One picture of a maze's map, with the marker of the teams on it.
class MazeMapView {
public:
    enum class Kind {
        Big,     ///< the map that the player walks on
        Corner,  ///< the small one beside it; both keep the teams in the middle
        Overview ///< the small one that stands still and shows all
    };
    using BoxLoaded = std::function<void(int boxId, Ref<Node> spot)>;

    explicit MazeMapView(Kind kind) : kind_(kind) {}

    /// Puts the template of a map below `parent`, in the place of any other, and calls `loaded` for each of its boxes.
    /// Returns false when there is no such template.
    bool LoadMap(const MarzeMapCSVDataInfo& map, Ref<Node> parent, const BoxLoaded& loaded);
    /// Destroys the map with all that was put on it.
    void Release();
    Ref<Node> Root() const { return root_; }
    /// The map that is loaded, or 0.
    int MapId() const { return mapId_; }
    /// `marker` is a child of the root.
    void SetMarker(Ref<Node> marker) { marker_ = marker; }
    Ref<Node> Marker() const { return marker_; }

    /// Puts the marker on a box at once.
    void JumpToTarget(int boxId);
    /// Returns how long the map takes to bring a box into the middle before a walk.
    float CentringTime(int boxId) const;
    /// Puts the marker on a box, and moves the map there in so many seconds.
    void Centre(Scope& scope, int boxId, float seconds);
    /// Moves the marker and the map to the next box of a walk.
    void Step(Scope& scope, int boxId, float seconds);

    /// Greys the boxes that are out of reach, and each road with an end on which the teams may not walk.
    void ShowFog(const MarzeMap& map);

private:
    /// Returns where a box lies in the root, or the origin of the root when the template lacks the box.
    Vec3 PlaceOf(int boxId) const;
    /// Returns the position of the root at which the box lies in the middle of the parent.
    Vec3 RootPlaceFor(int boxId) const;
    float Scale() const;

    Kind kind_;
    int mapId_ = 0;
    Ref<Node> root_, marker_;
    /// The boxes of the map by their ids.
    std::map<int, Ref<MazeMapItemData>> items_;
};

} // namespace game
