/*
 * Opens the arena's pages and connects the screens ports to them, so that callers elsewhere need
 * not know the page classes.
 */
#include "battle_ui/Open.h"

#include "battle_ui/arena/Page_SinglePvpGroup.h"
#include "battle_ui/arena/Page_SinglePvpMain.h"
#include "battle_ui/arena/Page_SinglePvpOver.h"
#include "battle_ui/arena/SinglePvpSceneLoader.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "startup/scenes/GameSceneManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

namespace {

// The replay port loads a whole scene with a new loader for each call, whereas the other two
// merely open a page.
const AtStart kConnectArena([] {
    screens::openArenaTeam.Set(OpenArenaTeam);
    screens::enterArenaReplay.Set([] { GameSceneManager::Instance().Load(std::make_shared<SinglePvpSceneLoader>()); });
    screens::openSinglePvpOver.Set([] { UIManagerEx::Instance().OpenUI<Page_SinglePvpOver>(); });
});

} // namespace

void OpenArena() { UIManagerEx::Instance().OpenUI<Page_SinglePvpMain>(); }

void OpenArenaTeam() { UIManagerEx::Instance().OpenUI<Page_SinglePvpGroup>(); }

} // namespace game
