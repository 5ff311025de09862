#include "maze/Open.h"

#include "common/Open.h"

namespace game {

void OpenMaze() { NotBuiltYet("Page_MarzeInfo"); }

void OpenMazeMap() { NotBuiltYet("Page_MarzeMap"); }

} // namespace game
