#include "missions/Open.h"
#include "missions/dungeons/Page_Challenge.h"
#include "missions/dungeons/Page_Dungeon.h"

namespace game {

void OpenDungeons() { UIManagerEx::Instance().OpenUI<Page_Dungeon>(); }

void OpenChallenges() { UIManagerEx::Instance().OpenUI<Page_Challenge>(); }

} // namespace game
