/*
 * Works out which area the chapter map opens on, where the figure stands and which event or hidden
 * mission is worth showing. The functions change nothing and read the ids kept by
 * SandTableManager, where 0 means that there is none. Each choice is a list of candidates in order
 * of preference, from which FirstSet takes the first usable one.
 */
#include "missions/map/MapFocus.h"

#include "framework/util/Chance.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/model/SandTableManager.h"
#include "tables/missions/SandTable.h"

namespace game {
namespace {

/// The mission that was unlocked since the last fight, or 0.
int NewlyUnlocked() {
    const auto& map = SandTableManager::Instance();
    // With 105 unlocked and 104 fought last, this gives 105. Once 105 itself was fought last, it
    // gives 0.
    return map.UnLockMission != map.LastFightMissionId ? map.UnLockMission : 0;
}

int FirstNormalArea() {
    const auto* area = SandTableAreaCSVData::Instance().GetDifficultyFirstArea(pb::MISSION_DIFF_NORMAL);
    return area ? area->AreaId : 0;
}

/// The first of these ids that is not 0.
int FirstSet(std::initializer_list<int> ids) {
    const auto* found = std::ranges::find_if(ids, [](int id) { return id != 0; });
    return found != ids.end() ? *found : 0;
}

} // namespace

std::optional<MapSpot> SpotOnMap(const MissionPlaceColumns* place) {
    const bool onMap = place && place->Type == static_cast<int>(EventMissionType::SANDTABLE);
    if (!onMap || !SandTableAreaCSVData::Instance().Lookup(place->Index())) return {};
    return MapSpot{place->Index(), place->Position()};
}

MapOpening OrdinaryOpening(int designatedAreaId, bool repeating) {
    const auto& map = SandTableManager::Instance();
    const int unlocked = repeating ? 0 : NewlyUnlocked();
    const int unlockedArea = AreaOfMission(unlocked);
    const int area = FirstSet({designatedAreaId, AreaOfMission(map.CurSelectMissionId),
                               AreaOfMission(map.LastFightMissionId), FirstNormalArea()});
    // The walk is left out when a mission is selected, since the figure then belongs to that one.
    if (unlockedArea == area) return {area, map.CurSelectMissionId == 0 ? unlocked : 0};
    // Here the unlocked mission lies in another area. With the last fight in area 3 and the
    // unlocked mission in area 4, the map opens on 4, but a designated area 2 still wins. No walk
    // is given in this case.
    return {FirstSet({designatedAreaId, unlockedArea, area})};
}

int MissionOfFigure(int areaId, bool repeating) {
    const auto& map = SandTableManager::Instance();
    const int unlocked = map.HaveNewMission && !repeating ? map.UnLockMission : 0;
    const int id = FirstSet({map.JumpMission, map.CurSelectMissionId, unlocked, map.LastFightMissionId});
    // Just the first candidate is tested. If it lies in another area, the later ones aren't tried
    // and the manager names the current mission of this area.
    return AreaOfMission(id) == areaId ? id : map.FindCurrentMission(areaId);
}

std::optional<MapSpot> FindBestCommMission(int shownAreaId) {
    std::vector<MapSpot> spots;
    const auto add = [&](const auto& manager) {
        for (const auto& mission : manager.GetTypeMissions(EventMissionType::SANDTABLE))
            if (const auto spot = SpotOnMap(mission.Place())) spots.push_back(*spot);
    };
    add(EventMissionManager::Instance());
    add(HideMissionManager::Instance());
    // The search for the minimum below needs at least one spot.
    if (spots.empty()) return {};

    const int expected = FirstSet(
        {shownAreaId, AreaOfMission(NewlyUnlocked()), AreaOfMission(SandTableManager::Instance().LastFightMissionId)});
    const auto distance = [expected](const MapSpot& spot) { return std::abs(spot.areaId - expected); };
    // This is taken before the others are erased, because the erasure may leave nothing. With area
    // 5 expected and spots in 3 and 6, the distances are 2 and 1, so 6 is the fallback.
    const MapSpot nearest = std::ranges::min(spots, {}, distance);
    std::erase_if(spots, [&](const MapSpot& spot) { return spot.areaId != expected; });
    return spots.empty() ? nearest : MiscUtil::RandomOf(spots);
}

} // namespace game
