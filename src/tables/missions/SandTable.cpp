/*
 * Registers the main story's tables during static initialisation and finds areas and missions by
 * difficulty.
 */
#include "tables/missions/SandTable.h"

namespace game {

static const bool kSandTableTables =
    RegisterTables<SandTableAreaCSVData, SandTableMissionCSVData, SandTableStarConditionCSVData, ExploreEventCSVData,
                   ExploreEventMissionCSVData>();

SandTableAreaCSVData::Rows SandTableAreaCSVData::GetAreaIdFromMissionType(int difficulty) const {
    return FindAll([&](const auto& area) { return area.Difficulty == difficulty; });
}

SandTableMissionCSVData::Rows SandTableMissionCSVData::GetMissionDataInfo(int difficulty) const {
    Rows missions;
    // A mission row has no difficulty of its own, so it is found through its area; without a
    // matching area the list stays empty.
    for (const auto* area : SandTableAreaCSVData::Instance().GetAreaIdFromMissionType(difficulty))
        std::ranges::copy(OfArea(area->AreaId), std::back_inserter(missions));
    return missions;
}

} // namespace game
