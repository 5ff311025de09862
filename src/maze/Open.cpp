/*
 * Opens the pages of the maze, and falls back to the entrance when there is no map.
 */
#include "maze/Open.h"

#include "maze/entrance/Page_MarzeInfo.h"
#include "maze/map/Page_MarzeMap.h"

namespace game {

void OpenMaze() { UIManagerEx::Instance().OpenUI<Page_MarzeInfo>(); }

void OpenMazeMap() {
    if (!MarzeManager::Instance().Map()) return OpenMaze();
    UIManagerEx::Instance().OpenUI<Page_MarzeMap>();
}

} // namespace game
