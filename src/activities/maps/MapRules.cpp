/*
 * Works out, from the player's progress and the tables, where an event map opens, where its figure
 * stands and how a road is laid. The functions keep no state and change none. An id of 0 stands
 * for no mission or no area throughout, and the lookups pass it on, so that callers can try the
 * next candidate.
 */
#include "activities/maps/MapRules.h"

#include <cmath>
#include <numbers>

#include "tables/activities/Activities.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

int AreaOfEventMission(int missionId) {
    const auto* row = ActivitySandTableMissionCSVData::Instance().Lookup(missionId);
    return row ? row->AreaId : 0;
}

int FirstAreaOfEvent(int activityId) {
    const auto* area =
        ActivitySandTableAreaCSVData::Instance().Find([=](const auto& row) { return row.ActivityId == activityId; });
    return area ? area->AreaId : 0;
}

// The order is the priority: a jump from elsewhere, the mission tapped last, a newly unlocked one
// while it is still flagged as new, and then the last fight.
int MarkedMission(const ActivitySandTable& table) {
    if (table.JumpMission >= 1) return table.JumpMission;
    if (table.CurSelectMissionId != 0) return table.CurSelectMissionId;
    if (table.HaveNewMission && table.UnLockMission != 0) return table.UnLockMission;
    return table.LastFightMissionId;
}

} // namespace

EventMapOpening OpeningOfEventMap(const ActivitySandTable& table) {
    const int selected = table.CurSelectMissionId, unlocked = table.UnLockMission;
    const int areaId = AreaOfEventMission(selected != 0 ? selected : table.LastFightMissionId);
    // An unlocked mission counts as newer only if it is not the one fought last.
    const int newArea = unlocked != table.LastFightMissionId ? AreaOfEventMission(unlocked) : 0;
    // With a last fight in area 1 and an unlocked mission 106 there too, this gives {1, 106} and
    // the figure walks. Had the unlocked mission been in area 2, it would give {2, 0}.
    if (newArea != 0) return {newArea, newArea == areaId && selected == 0 ? unlocked : 0};
    return {areaId != 0 ? areaId : FirstAreaOfEvent(table.ActivityId)};
}

const ActivitySandTableMissionCSVDataInfo* FigureMissionOfEventArea(int areaId) {
    auto& maps = ActivitySandTableManager::Instance();
    const auto& rows = ActivitySandTableMissionCSVData::Instance();
    const auto* table = maps.GetActivitySandTableFromAarea(areaId);
    // A candidate from another area is passed over, because the figure can only stand on a mission
    // of the area that is shown.
    for (const int id : {table ? MarkedMission(*table) : 0, maps.GetMaxMission(areaId)})
        if (AreaOfEventMission(id) == areaId) return rows.Lookup(id);
    return rows.Find([=](const auto& row) { return row.AreaId == areaId; });
}

std::optional<MapRoad> MapRoad::Between(Vec2 start, Vec2 end) {
    if (start == end) return {};
    const float dx = end.x - start.x, dy = end.y - start.y;
    const float angle = std::atan2(dy, dx) * 180 / std::numbers::pi_v<float>;
    // atan2 gives -180 to 180 degrees. A road straight down comes out as -90 and is turned into
    // 270.
    return MapRoad{start, std::hypot(dx, dy), angle < 0 ? angle + 360 : angle};
}

const EventMap* EventMapOfMission(const ActivitySandTableMissionCSVDataInfo& mission) {
    const auto* area = ActivitySandTableAreaCSVData::Instance().getInfoByID(mission.AreaId);
    return area ? EventMap::OfActivity(area->ActivityId) : nullptr;
}

std::vector<int> CurrenciesOfEvent(int activityId) {
    std::vector<int> ids;
    // Currencies hang on the parent of the activity's module row, and not on the activity itself.
    if (const auto* part = ActivityModuleDataCSVData::Instance().Lookup(activityId))
        for (const auto& currency : ActivityCurrencyCSVData::Instance().mDataInfoList())
            if (currency.ActivityId == part->Pid) ids.push_back(currency.ID);
    return ids;
}

std::vector<int> BossTicketCurrencies() {
    const auto* ticket = DiscreteCSVData::Instance().ActivityTicketCurrency();
    return ticket ? std::vector{ticket->ID} : std::vector<int>();
}

} // namespace game
