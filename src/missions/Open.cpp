/*
 * Opens the world boss page or its ranking page, each chosen by its type.
 */
#include "missions/Open.h"

#include "missions/world_boss/Page_WorldBoss.h"

namespace game {

void OpenWorldBoss() { UIManagerEx::Instance().OpenUI<Page_WorldBoss>(); }

void OpenWorldBossRankLith() { UIManagerEx::Instance().OpenUI<Page_WorldBossRankLith>(); }

} // namespace game
