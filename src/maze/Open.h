#pragma once

/// The ways into the maze.
namespace game {

/// Opens the entrance, where a maze is chosen.
void OpenMaze();
/// Opens the map of the maze that is being explored.
void OpenMazeMap();

} // namespace game
