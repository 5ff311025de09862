/*
 * Offers plain functions for moving between city, dormitory and chapter map and for opening the
 * player's pages, so that callers need none of the classes behind them. The functions hand on to
 * CityManager, the page manager or the scene manager. Where a transition takes actions from the
 * caller, they are wrapped here to fit what the page or CityManager expects.
 */
#include "player/Open.h"

#include "player/city/CityManager.h"
#include "player/city/MainSceneLoader.h"
#include "player/login/Page_Notice.h"
#include "player/profile/Page_ReplaceAssistant.h"
#include "player/profile/Page_SetAssistFight.h"
#include "player/profile/Page_User.h"
#include "player/welcome/Page_MonthSign.h"
#include "player/welcome/Page_NewPlayerBook.h"
#include "startup/scenes/GameSceneManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

/// Hands the steps of a transition to two actions.
struct TransitionSteps final : Component, ITransition {
    Action first, second;

    void OnTransitionIn() override { first(); }
    void OnTransitionOut() override { second(); }
    void OnComplete() override {}
};

} // namespace

void ReturnToCity() { CityManager::Instance().ReturnCity(); }

void GoToDormitory() {
    auto& city = CityManager::Instance();
    // Reset before the move starts, whatever an earlier move left in it.
    city.closeCity = false;
    city.OpenDormitory();
}

void ArriveFromDormitory() { CityManager::Instance().BackCity(); }

void PlayCloudTransition(std::function<void()> first, std::function<void()> second) {
    // The lambda copies both actions instead of moving them, because the fallback below still
    // needs them.
    const bool opens = UIManagerEx::Instance().OpenUI<Page_Transition>([=](Page_Transition& page) {
        // Reuses the component if the page's node has one already, so a later transition
        // overwrites the old steps. They must be set before Play.
        const auto steps = page.Owner().GetOrAdd<TransitionSteps>();
        steps->first = first;
        steps->second = second;
        page.Play(steps);
    });
    if (opens) return;
    // Without the page no cloud would ever call the actions, so both run now, in the same order,
    // and the move still completes.
    first();
    second();
}

void GoToSandTable() { CityManager::Instance().OpenSandTable(); }

void WipeToPage(std::string_view page, std::function<void()> opened, std::function<void()> lifted) {
    // Drops the node that MoveBack passes and allows an empty `opened`; `lifted` goes on
    // unwrapped.
    const auto onOpened = [opened = std::move(opened)](Ref<Node>) {
        if (opened) opened();
    };
    CityManager::Instance().MoveBack(page, onOpened, std::move(lifted));
}

void OpenNotice(Scope& asker) { Page_Notice::NoitceShow(asker); }

void OpenProfile() { UIManagerEx::Instance().OpenUI<Page_User>(); }

void OpenAssistCards() { UIManagerEx::Instance().OpenUI<Page_SetAssistFight>(); }

void OpenReplaceAssistant() { UIManagerEx::Instance().OpenUI<Page_ReplaceAssistant>(); }

void OpenMonthSign() { UIManagerEx::Instance().OpenUI<Page_MonthSign>(); }

void OpenNewPlayerBook() { UIManagerEx::Instance().OpenUI<Page_NewPlayerBook>(); }

void LeaveFightForCity(std::function<void()> arrived) {
    GameSceneManager::Instance().Load(std::make_shared<MainSceneLoader>(std::move(arrived)));
}

bool CityTakesTouches() {
    const auto scene = CityManager::Instance().SceneMgr();
    // False as well while there is no city scene.
    return scene && scene->CanTouch;
}

} // namespace game
