#pragma once
#include "missions/model/LineDungeonManager.h"

/// What the pages of the line dungeons work out from the model. A `type` is the id of a line.
namespace game {

class IGroup;

/// Tells whether the player has reached the floor and won it.
bool IsFloorPassed(int missionId);
/// Returns the number of the last floor before the first one that isn't passed, or 0.
int FloorsPassed(int type);
/// Returns the index of the highest floor that the player has reached, or none while even the first is locked.
std::optional<int> CurrentFloorIndex(int type);
/// Returns the floor of another line that has to be won before this line opens, or null when it waits for none.
const LineDungeonCSVDataInfo* FloorAwaitedBy(int type);

/// Tells whether all cards of the team have the element that the line asks for. Some lines ask for none.
bool FitsLine(const IGroup& team, const LineDungeonTypeCSVDataInfo& line);

/// Sorts tasks: those that can be claimed, then those in progress, then the claimed ones. Equal ones go by their Sort.
std::vector<LineTask> SortedLineTasks(std::vector<LineTask> tasks);

} // namespace game
