#include "guild/Open.h"

#include "common/Open.h"
#include "guild/browse/Page_Guild.h"
#include "guild/hall/Page_GuildHall.h"
#include "guild/model/GuildManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

void OpenGuild() {
    auto& pages = UIManagerEx::Instance();
    GuildManager::Instance().GuildInfo() ? pages.OpenUI<Page_GuildHall>() : pages.OpenUI<Page_Guild>();
}

void OpenFort() { NotBuiltYet("Page_FortMain"); }

void OpenFloatIsland() { NotBuiltYet("Page_FloatIslandMain"); }

void OpenFloatIslandHelp() { NotBuiltYet("Page_FloatIslandHelper"); }

} // namespace game
