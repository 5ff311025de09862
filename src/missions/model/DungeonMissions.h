#pragma once
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "tables/missions/Dungeon.h"

namespace game {

/// An unlocked mission of a dungeon. `Table` holds its row.
template <class Table>
struct DungeonMission {
    int MissionId = 0;
    /// OPEN until the first victory, then FINISH.
    pb::MissionStatus Status{};

    /// What one fight costs.
    std::optional<Resource> consumes() const {
        const auto* row = Table::Instance().getInfoByID(MissionId);
        return row ? *row->Consume : std::nullopt;
    }
    operator Imission() const { return {MissionId, Status, consumes()}; }
};

using DailyMission = DungeonMission<DailyMissionCSVData>;
using ExpMission = DungeonMission<ExpMissionCSVData>;
using LineMission = DungeonMission<LineDungeonCSVData>;

/// The base of the managers of the three dungeons: the unlocked missions in the order of their arrival.
template <class Mission>
class DungeonMissions {
public:
    /// Returns null while the mission is locked. A reconnect replaces the records, so keep the id.
    const Mission* GetMission(int missionId) const { return missions_.Find(missionId); }
    const OrderedMap<int, Mission>& Missions() const { return missions_; }

protected:
    void ReplaceMissions(const auto& records) {
        missions_.Clear();
        for (const auto& record : records) AddMission(record);
    }
    /// A mission that is held already keeps its place.
    void AddMission(const auto& record) { missions_[record.mission_id()] = {record.mission_id(), record.status()}; }
    void ChangeMission(const auto& record) {
        if (!missions_.Contains(record.mission_id()))
            return log::Error("The dungeon mission {} has changed, but is not unlocked", record.mission_id());
        AddMission(record);
    }

private:
    OrderedMap<int, Mission> missions_;
};

} // namespace game
