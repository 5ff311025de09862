#include "guild/Open.h"

#include "common/Open.h"

namespace game {

void OpenGuild() { NotBuiltYet("Page_Guild"); }

void OpenFort() { NotBuiltYet("Page_FortMain"); }

void OpenFloatIsland() { NotBuiltYet("Page_FloatIslandMain"); }

void OpenFloatIslandHelp() { NotBuiltYet("Page_FloatIslandHelper"); }

} // namespace game
