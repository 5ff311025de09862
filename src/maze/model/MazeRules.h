#pragma once
#include "maze/model/MarzeMap.h"
#include "tables/maze/Maze.h"
#include "tables/system/Discrete.h"

namespace game {

/// `part` divided by `whole`, or 0 when there is no whole.
float Share(double part, double whole);
/// The share of a maze that so many completed boxes make. The box on which the teams start does not count.
float ExploredShare(const MarzeCSVDataInfo& maze, int completedBoxes);

/// The boxes from `start` to `end`, both included; empty when there is no way. The search is breadth-first and ignores
/// what the boxes hold. The way is not always the shortest: of the neighbours that lead to a box, it takes the last
/// and the first in turn. Every step costs morale, so the rule is part of the game.
std::vector<int> FindMazePath(const MarzeMapBoxCSVData::Graph& graph, int start, int end);
/// The beginning of a path, up to the first box at which the teams have to stop.
std::vector<int> CutAtFirstStop(const MarzeMap& map, std::vector<int> path);
/// Whether a box is explored, or lies next to one that is explored and complete. All others lie in the fog.
bool IsInReach(const MarzeMap& map, const MarzeBoxInfo& box);

/// By how many parts of 10000 the teams are weaker at this morale.
int MoralePenalty(const std::vector<MoraleBand>& bands, int morale);
/// The morale with which so many cards set out.
int StartingMorale(int cards);
/// The diamonds for a revival after so many earlier ones.
int ReviveCost(const Ints& costs, int revivals);

} // namespace game
