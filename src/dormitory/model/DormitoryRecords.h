#pragma once
#include <algorithm>
#include <cstdint>
#include <string>

#include "framework/util/MiscUtil.h"
#include "proto/dormitory.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The four areas of the courtyard. The value is the `AreaID` of their rooms.
enum class DormitoryStatus { idle1 = 1, idle2, idle3, idle4, max };

/// A daily task that a unit gives.
struct DormitoryTask {
    int TaskId{};
    pb::DormitoryTaskStatus Status{};
    int Progress{};
    int UnitId{}, RoomId{};
    int Quality{}; // the `Rank` of its DailyQuest row
};

/// An open room.
struct DormitoryRoom {
    int RoomId{};
    int UnitId{};                    // who is stationed in it; 0 is nobody
    std::int64_t NextReceivedTime{}; // when its reward can be collected; below 1 when none is pending

    bool CanPick(std::int64_t now) const { return NextReceivedTime >= 1 && NextReceivedTime <= now; }
};

/// A memory of a unit that the player has found.
struct Experience {
    int ExpId{};
    bool Complete{}; // it was given back
    bool New{};      // it came after the log-in
};

/// A visitor who waits in a room until the story of an accepted task is played.
struct Npc {
    int TaskId{};
    pb::UnitType UnitType{};
    int UnitId{}, RoomId{}, DramaId{};
};

/// A unit in the list of a room.
struct unitState {
    int unitId{};
    bool isDefend{}; // it is stationed there
    std::string txt; // what it is doing: "DORMITORY_DEFEND", one of the room's `Status` texts, or empty
};

/// Where a unit is, and the localised line that says so.
struct UnitWhereabouts {
    int roomId{};     // 0 for a card while no room is open
    std::string text; // empty for a role whose own room is locked
};

/// How far a unit's liking has come.
struct LikingProgress {
    int level{}, maxLevel{};

    /// Returns the part of all levels that is reached, from 0 to 1.
    float Share() const { return std::clamp(MiscUtil::Share(level, maxLevel), 0.f, 1.f); }
};

} // namespace game
