#pragma once
#include <optional>
#include <vector>

#include "activities/model/ActivityModule.h"
#include "activities/model/ActivitySandTableManager.h"

/// What an event map shows when it opens, and how its roads run.
namespace game {

/// The area that a map opens on, and the mission to which the figure then walks, or 0.
struct EventMapOpening {
    int areaId = 0, walkTo = 0;
};

/// Follows the mission that the player has tapped or fought last, unless a newer one lies in another area. A map
/// without any of them opens on its first area.
EventMapOpening OpeningOfEventMap(const ActivitySandTable& table);

/// Returns the mission of the area on which the figure stands. It is the area's first one when the player holds none
/// there, and null for an area without missions.
const ActivitySandTableMissionCSVDataInfo* FigureMissionOfEventArea(int areaId);

/// A straight road. Its angle is in degrees from 0 to 360, counterclockwise from the right.
struct MapRoad {
    Vec2 start;
    float length = 0, angle = 0;

    /// Returns nothing when both ends are the same.
    static std::optional<MapRoad> Between(Vec2 start, Vec2 end);
};

/// Returns the map that a mission lies on, or null.
const EventMap* EventMapOfMission(const ActivitySandTableMissionCSVDataInfo& mission);
/// Returns the currencies of the event that an activity is a part of, by the ids of their rows.
std::vector<int> CurrenciesOfEvent(int activityId);
/// Returns the currency that pays for boss fights, if the settings name one.
std::vector<int> BossTicketCurrencies();

} // namespace game
