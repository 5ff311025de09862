#pragma once
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "tables/missions/EventMission.h"

/// The one-off missions that stand as markers on the chapter map or in the dormitory. They cost nothing and have no
/// stars. They never change, so they are passed as values; two values are equal when they name the same mission.
namespace game {

/// A mission that the server creates, places and withdraws.
struct EventMission {
    std::int64_t Uid = 0;
    int MissionId = 0;
    pb::MissionStatus Status{};
    /// A row of the EventMissionPosition table.
    int PositionId = 0;

    std::int64_t Key() const { return Uid; }
    /// Returns where exactly the mission stands, or null when the table lacks the row.
    const MissionPlaceColumns* Place() const { return EventMissionPositionCSVData::Instance().Lookup(PositionId); }
    operator Imission() const { return {MissionId, Status}; }
    bool operator==(const EventMission& other) const { return Key() == other.Key(); }
};

/// A mission whose own row says where it stands.
struct HideMission {
    int MissionId = 0;
    pb::MissionStatus Status{};

    std::int64_t Key() const { return MissionId; }
    /// Returns where exactly the mission stands, or null when the table lacks the row.
    const MissionPlaceColumns* Place() const { return HideMissionCSVData::Instance().Lookup(MissionId); }
    operator Imission() const { return {MissionId, Status}; }
    bool operator==(const HideMission& other) const { return Key() == other.Key(); }
};

/// Tells whether a mission stands on the chapter map or in the dormitory. Returns NONE when its row is missing.
template <class Mission>
EventMissionType PlaceTypeOf(const Mission& mission) {
    const MissionPlaceColumns* place = mission.Place();
    return place ? static_cast<EventMissionType>(place->Type) : EventMissionType::NONE;
}

/// The base of the managers of both kinds. A mission that the server reports as done stays listed until the page that
/// shows its marker removes it.
template <class Mission>
class PlacedMissions {
public:
    /// The mission that is done and waits for its removal.
    std::optional<Mission> FinishMission;
    /// The mission that the chapter map brings into view when it next opens. The map clears it.
    std::optional<Mission> SelectMission;

    /// Returns the missions that stand in one place, in the order of their arrival.
    std::vector<Mission> GetTypeMissions(EventMissionType type) const {
        std::vector<Mission> found;
        for (const auto& [key, mission] : missions_)
            if (PlaceTypeOf(mission) == type) found.push_back(mission);
        return found;
    }

protected:
    std::optional<Mission> Find(std::int64_t key) const {
        const Mission* mission = missions_.Find(key);
        return mission ? std::optional(*mission) : std::nullopt;
    }
    void RemoveAll() { missions_.Clear(); }
    /// A mission that is held already keeps its place in the order.
    void Add(const Mission& mission) {
        if (!mission.Place()) log::Error("The mission {} has no place in the tables", mission.MissionId);
        if (FinishMission == mission) FinishMission.reset();
        missions_[mission.Key()] = mission;
    }
    /// Notes a mission that is done, to be removed later. Only one can wait, so an earlier one is removed now; the
    /// result tells whether that has happened.
    bool MarkFinished(std::int64_t key) {
        const auto mission = Find(key);
        if (!mission) log::Error("The mission {} is reported as done, but is not held", key);
        if (!mission || mission == FinishMission) return false;
        const bool removed = RemoveFinished();
        FinishMission = mission;
        return removed;
    }
    /// Tells whether a mission was waiting.
    bool RemoveFinished() {
        const auto finished = std::exchange(FinishMission, {});
        if (finished) missions_.Remove(finished->Key());
        return finished.has_value();
    }

private:
    OrderedMap<std::int64_t, Mission> missions_;
};

} // namespace game
