#pragma once
#include <string>
#include <vector>

#include "dormitory/model/DormitoryRecords.h"
#include "engine/scene/Node.h"
#include "tables/dormitory/DailyQuest.h"

namespace game {

/// The payload of DormitoryTaskDramaAcceptAvaliableUI: a task whose offer has just been played, and its scenario.
struct OfferedTask {
    int taskId = 0;
    const DailyQuestScenarioCSVDataInfo* scenario = nullptr;
};

/// Whether a room is open. If not, a toast names the level that opens it.
bool CheckRoomOpen(int roomId);

/// What happens when the player picks a room, wherever he does that. A visitor's story comes first, then the story that
/// offers a task. Only without both `enter` is called.
void EnterRoomOrEnterTask(int roomId, const Action& enter);

/// Plays the offer of a task that is new, and opens the page of any other.
void TriggerTask(const DormitoryTask& task);

/// Draws a scenario in which a unit goes about a task. Null when none fits, which is logged.
const DailyQuestScenarioCSVDataInfo* DrawScenario(int taskId, int unitId);

/// Plays a story about a unit in front of the background of a room. `done` may be empty.
void PlayRoomStory(int storyId, int unitId, int roomId, std::vector<std::string> talkParams, Action done);

/// The localised texts of rows. They are empty when there is no such row.
std::string RoomName(int roomId);
std::string UnitName(int unitId);
std::string TaskDescription(int taskId);
std::string ProsperityName(int level);

} // namespace game
