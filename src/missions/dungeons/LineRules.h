#pragma once
#include "missions/model/LineDungeonManager.h"

/// What the pages of the line dungeons work out from the model. A `type` is the id of a line.
namespace game {

class IGroup;

/// Whether the player holds the floor and it is no longer waiting to be fought.
bool IsFloorPassed(int missionId);
/// The number of the last floor of those that are passed one after another, or 0.
int FloorsPassed(int type);
/// The index of the last floor of those that are held one after another. None while even the first is locked.
std::optional<int> CurrentFloorIndex(int type);
/// The floor of another line that has to be won before this line opens. Null for a line that waits for none.
const LineDungeonCSVDataInfo* FloorAwaitedBy(int type);

/// Whether all cards of the team have the element that the line asks for, if it asks for one.
bool FitsLine(const IGroup& team, const LineDungeonTypeCSVDataInfo& line);

/// Those that can be claimed, then those in progress, then the claimed; among equals by their Sort.
std::vector<LineTask> SortedLineTasks(std::vector<LineTask> tasks);

} // namespace game
