#pragma once
#include "tables/maze/Maze.h"
#include "tables/system/Discrete.h"

/// The numbers of the maze that follow from the tables alone.
namespace game {

/// A whole number of the table Discrete; 0 when it is missing or no number.
int MazeSetting(std::string_view key);

/// The share of a maze that so many completed boxes make. The box on which the teams start does not count.
float ExploredShare(const MarzeCSVDataInfo& maze, int completedBoxes);

/// Returns by how many parts of 10000 the teams are weaker at this morale.
int MoralePenalty(const std::vector<MoraleBand>& bands, int morale);
/// The morale with which so many cards set out.
int StartingMorale(int cards);
/// The diamonds for a revival after so many earlier ones.
int ReviveCost(const Ints& costs, int revivals);

} // namespace game
