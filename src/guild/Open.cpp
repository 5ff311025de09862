/*
 * Opens the guild's pages through the shared UIManagerEx, so that callers need not include the
 * page classes.
 */
#include "guild/Open.h"

#include "guild/browse/Page_Guild.h"
#include "guild/float_island/Page_FloatIslandHelper.h"
#include "guild/float_island/Page_FloatIslandMain.h"
#include "guild/fort/Page_FortMain.h"
#include "guild/hall/Page_GuildHall.h"
#include "guild/model/GuildManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

void OpenGuild() {
    auto& pages = UIManagerEx::Instance();
    // The guild is looked up at each call, so the choice follows the current state: the hall when
    // there is guild info, Page_Guild otherwise.
    GuildManager::Instance().GuildInfo() ? pages.OpenUI<Page_GuildHall>() : pages.OpenUI<Page_Guild>();
}

void OpenFort() { UIManagerEx::Instance().OpenUI<Page_FortMain>(); }

void OpenFloatIsland() { UIManagerEx::Instance().OpenUI<Page_FloatIslandMain>(); }

void OpenFloatIslandHelp() { UIManagerEx::Instance().OpenUI<Page_FloatIslandHelper>(); }

} // namespace game
