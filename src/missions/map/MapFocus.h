#pragma once
#include <optional>
#include <vector>

#include "tables/missions/EventMission.h"

/// Decides what the chapter map shows when it opens, by the state of SandTableManager.
namespace game {

/// A position in an area.
struct MapSpot {
    int areaId = 0;
    Vec2 position;
};

/// Returns none for a missing row, for a place in the dormitory and for one in an area that has no row.
std::optional<MapSpot> SpotOnMap(const MissionPlaceColumns* place);

struct MapOpening {
    int areaId = 0;
    /// The newly unlocked mission to which the figure walks, or 0.
    int walkTo = 0;
};
/// Decides what the map shows when nobody has asked for a certain spot. `designatedAreaId` is the area that the player
/// chose, or 0.
MapOpening OrdinaryOpening(int designatedAreaId, bool repeating);

/// Returns the mission of an area at which the figure stands, or 0 when the player has none there.
int MissionOfFigure(int areaId, bool repeating);

/// Returns the place of an event mission or a hidden one. It prefers the area where the player is busy, and takes the
/// nearest other one when that has none.
std::optional<MapSpot> FindBestCommMission(int shownAreaId);

} // namespace game
