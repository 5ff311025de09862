#include "battle_ui/Open.h"

#include "common/Open.h"

namespace game {

void OpenArena() { NotBuiltYet("Page_SinglePvpMain"); }

} // namespace game
