#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "dormitory/model/DormitoryRecords.h"
#include "tables/dormitory/Dialogue.h"
#include "tables/dormitory/Dormitory.h"

namespace game {

/// A value of the table of constants, as it stands and as a number. A missing one is logged and gives "" and 0.
std::string DormitoryConstant(std::string_view key);
int DormitoryNumber(std::string_view key);

/// The odds of one quality of tasks and their change from an earlier level, in parts of 10000.
struct DailyQuestRatioData {
    int Quality = 0, Ratio = 0, RatioUp = 0;

    bool operator==(const DailyQuestRatioData&) const = default;
};
/// The five qualities from the highest down. Without an earlier level each change is the ratio itself.
std::array<DailyQuestRatioData, 5> TaskOdds(const DormitoryLevelExpCSVDataInfo& level,
                                            const DormitoryLevelExpCSVDataInfo* before = nullptr);

/// The points that were gathered within a level, of prosperity or of liking.
struct LevelProgress {
    int gathered = 0, span = 0;
    /// There is no next level.
    bool top = false;

    /// Returns how full the bar is, from 0 to 1. At the highest level it is full.
    float Share() const;
};
/// How far the player has come within a level of prosperity. A level without a row has no progress.
LevelProgress ProsperityProgress(int level);

/// The count that finishes a task, or 0.
int TaskTarget(const DormitoryTask& task);
/// Adds to a text how far the task is, as rich text: "Tidy up(1/3)", in green when it is finished.
std::string WithTaskCount(std::string_view text, const DormitoryTask& task);
/// The task that a room shows: the one that is furthest on.
std::optional<DormitoryTask> FirstTaskOfRoom(int roomId);

/// A unit whose head is shown for a room.
struct RoomHead {
    int unitId = 0;
    bool stationed = false;
    std::optional<DormitoryTask> task{};
};
struct RoomHeads {
    /// The stationed unit, with the room's task if that is its own.
    std::optional<RoomHead> station;
    /// The unit of any other task, then the visitors.
    std::vector<RoomHead> guests;
};
RoomHeads HeadsOfRoom(int roomId);

/// The degrees by which the courtyard turns from one area to another.
float TurnAngle(DormitoryStatus from, DormitoryStatus to);

bool IsRoleUnit(int unitId);
/// What a unit says on an occasion. Null, with an error, when the table has no phrases at all.
const DialogueCSVDataInfo* PhraseOfUnit(DialogType type, int unitId);

} // namespace game
