#pragma once
#include "maze/model/MarzeMap.h"
#include "tables/maze/MazeFormulas.h"

/// Where the teams can walk.
namespace game {

/// The boxes from `start` to `end`, both included; empty when there is no way. The search is breadth-first and ignores
/// what the boxes hold. The way is not always the shortest: of the neighbours that lead to a box, it takes the last
/// and the first in turn. Every step costs morale, so the rule is part of the game.
std::vector<int> FindMazePath(const MarzeMapBoxCSVData::Graph& graph, int start, int end);
/// The beginning of a path, up to the first box at which the teams have to stop.
std::vector<int> CutAtFirstStop(const MarzeMap& map, std::vector<int> path);

} // namespace game
