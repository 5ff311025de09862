/*
 * Registers the event and hidden mission tables during static initialisation and reads a place's
 * index from its float parameter.
 */
#include "tables/missions/EventMission.h"

#include <cmath>
#include <limits>

namespace game {

static const bool kEventMissionTables =
    RegisterTables<EventMissionCSVData, EventMissionPositionCSVData, HideMissionCSVData, HideTaskCSVData>();

int MissionPlaceColumns::Index() const {
    // Converting a float beyond the range of int is undefined; NaN fails this test too and gives
    // 0.
    const bool fits = std::abs(Params->x) < static_cast<float>(std::numeric_limits<int>::max());
    return fits ? static_cast<int>(Params->x) : 0;
}

} // namespace game
