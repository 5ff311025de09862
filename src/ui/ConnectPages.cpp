/*
 * Connects the ports of the lower floors to the pages, so that those floors can show messages,
 * masks and toasts without including any page. Each port holds a small function that looks up its
 * manager only when it is called. Most pass straight on, but a message box first waits in a
 * routine until no switch of scenes is about to close the pages.
 */
#include "ui/ConnectPages.h"

#include "battle/BattleTest.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/Prompts.h"
#include "framework/objects/SceneObjects.h"
#include "startup/GameUtil.h"
#include "startup/StartupPorts.h"
#include "startup/scenes/GameSceneManager.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/dialogs/Page_DialogTip.h"
#include "ui/masks/Page_BlackMask.h"
#include "ui/pages/TopPageManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

UIManagerEx& Pages() { return UIManagerEx::Instance(); }

/// A message of the connection may come while scenes are switched, and must not be closed unread.
Routine ShowMessage(std::string text, Action confirm, Action cancel) {
    while (GameSceneManager::Instance().WillClosePages()) co_await NextFrame();
    Page_DialogTip::Show(std::move(text), std::move(confirm), std::move(cancel));
}

} // namespace

void ConnectPages() {
    uiCamera.Set([] { return Pages().UICamera(); });
    startupPorts::initPages.Set([] { Pages().Init(); });
    startupPorts::canvasRoot.Set([] { return Pages().UICanvasRoot(); });
    startupPorts::effectCamera.Set([] { return Pages().UIEffCamera(); });

    battleHidesUI.Set([] { return BattleTest::Instance().IsHideBattleUI; });
    prompts::toast.Set([](const std::string& text) { DialogTipsMgr::Instance().HurryTemplate(text); });
    prompts::messageBox.Set([](const std::string& text, Action confirm, Action cancel) {
        // The routine owns its text and actions, since it may wait for many frames after the
        // caller's string is gone.
        StartAppRoutine(ShowMessage(text, std::move(confirm), std::move(cancel)));
    });
    prompts::waitMask.Set([](bool raised) { Pages().NetWorkMaskUI(raised); });

    GameUtil::ports::fadeToBlack.Set([](float seconds, Action done) {
        // When the mask cannot be opened, nothing would call `done` later. It runs at once then,
        // so that whoever waits for the black screen goes on.
        if (!Pages().OpenUI<Page_BlackMask>([=](auto& mask) { mask.FadeOut(seconds, done); })) done();
    });
    GameUtil::ports::forgetPages.Set([] {
        TopPageManager::Instance().Clear();
        Pages().closeAllUI();
        Pages().removeAllUI();
        // Comes last, so that those who answer find the pages already closed and removed.
        gateResetsOpenPages();
    });
}

} // namespace game
