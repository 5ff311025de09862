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

/// Returns none for a missing row and for a place in the dormitory.
std::optional<MapSpot> SpotOnMap(const MissionPlaceColumns* place);

struct MapOpening {
    int areaId = 0;
    /// The newly unlocked mission to which the figure walks, or 0.
    int walkTo = 0;
};
/// For an opening that nothing leads to a certain spot. `designatedAreaId` is the area that the player chose, or 0.
MapOpening OrdinaryOpening(int designatedAreaId, bool repeating);

/// The mission of an area at which the figure stands; 0 when the player holds none there.
int MissionOfFigure(int areaId, bool repeating);

/// An event mission or a hidden one: any in the area where the player is busy, else that of the nearest area.
std::optional<MapSpot> FindBestCommMission(int shownAreaId);

} // namespace game
