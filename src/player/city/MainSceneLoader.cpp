/*
 * Opens the city once its scene is loaded and then takes the player on from there. ReturnFromFight
 * picks the way back from what the fight left in the managers: a finished event mission, a
 * finished hidden one, or the page the fight was started from. After that the caller's action
 * runs, and a mission triggered in the meantime is offered in a dialog. The handler registered in
 * Init is taken back in Release.
 */
#include "player/city/MainSceneLoader.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "dormitory/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "missions/Open.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "player/city/CityManager.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/missions/SandTable.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr std::string_view kMapPage = "Page_SandTable";

bool IsOnTheMap(const MissionPlaceColumns& place) {
    return place.Type == static_cast<int>(EventMissionType::SANDTABLE);
}

void ReturnToDormitory() {
    DormitoryManager::Instance().HadEnterDormitory = true;
    auto& city = CityManager::Instance();
    if (const auto scene = city.SceneMgr()) scene->CanTouch = true;
    city.OpenDormitory();
}

/// `finish` follows once the map is in sight. A mission without a place leaves the player in the city.
void ReturnToMission(const MissionPlaceColumns* place, Action finish) {
    // `finish` is handed on for the map alone; on the way to the dormitory it is dropped without
    // running.
    if (place && IsOnTheMap(*place))
        CityManager::Instance().MoveBack(kMapPage, {}, std::move(finish));
    else if (place)
        ReturnToDormitory();
    ModelManager::Instance().param.clear();
}

void ReturnFromFight() {
    // Who tries again goes on to the same fight, not to the marker of a mission that is done.
    if (ModelManager::Instance().TryAgain) {
        FinishEventMissionOnMap();
        FinishHideMissionOnMap();
    }
    // A run of fights goes on with its own mission.
    const bool repeats = BattleContinuousfighting::Instance().IsFighting();
    // An event mission goes before a hidden one: each branch returns, so at most one way back is
    // taken. SelectMission is set before the map or the dormitory opens.
    if (auto& events = EventMissionManager::Instance(); events.FinishMission && !repeats) {
        events.SelectMission = events.FinishMission;
        return ReturnToMission(events.FinishMission->Place(), FinishEventMissionOnMap);
    }
    if (auto& hidden = HideMissionManager::Instance(); hidden.FinishMission && !repeats) {
        hidden.SelectMission = hidden.FinishMission;
        return ReturnToMission(hidden.FinishMission->Place(), FinishHideMissionOnMap);
    }
    // Reached without a finished mission or during a run of fights. The default source means there
    // is no page to go back to, and the player stays in the city.
    if (ModelManager::Instance().FightSource == pb::MODEL_TYPE_DEFAULT) return;
    JumpToFightSource();
    SchedulerManager::PostTask(SpecialJump);
}

void DropTriggeredMission() { EventMissionManager::Instance().TriggerMission.reset(); }

void GoToTriggeredMission() {
    auto& events = EventMissionManager::Instance();
    // Taking the mission out empties TriggerMission at once, so the offer is spent even if the
    // mission turns out to have no place.
    const auto mission = std::exchange(events.TriggerMission, {});
    const auto* place = mission ? mission->Place() : nullptr;
    if (!place) return;
    events.SelectMission = mission;
    // There are three cases. Off the map, the map page is closed and the dormitory opened. With
    // the map already in sight, the selection is cleared again and the marker is shown directly.
    // Otherwise SelectMission stays set while the map opens.
    if (!IsOnTheMap(*place)) {
        UIManagerEx::Instance().closeUIInRoot(kMapPage);
        ReturnToDormitory();
    } else if (UIManagerEx::Instance().checkTargetUIActive(kMapPage)) {
        events.SelectMission.reset();
        ShowEventMissionOnMap(mission->PositionId);
    } else {
        CityManager::Instance().OpenSandTable();
    }
}

void OfferTriggeredMission() {
    using namespace LocalizationManager;
    const auto& mission = EventMissionManager::Instance().TriggerMission;
    // Returning here leaves TriggerMission as it is; it is emptied by either button of the dialog
    // or by the handler from Init.
    if (BattleContinuousfighting::Instance().IsFighting() || !mission || !mission->Place()) return;
    Page_Dialog::Show(
        GetLocalString("UI_BASIC_HINT"), GetFormatLocalString("TRIGGER_EVENT_MISSION_TIP"),
        {{"UI_CANCLE", [](auto) { DropTriggeredMission(); }}, {"UI_OK", [](auto) { GoToTriggeredMission(); }, true}});
}

} // namespace

void MainSceneLoader::Init() {
    // Only what is triggered while the player is away gets offered.
    EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP, this,
                                                [](const Event&) { DropTriggeredMission(); });
    AddBundle("uiprefab/maincity.bundle", "MainScene", PreloadKind::TEMPLATE);
    AddBundle(UIManagerEx::GetBundleName("Page_MainCity"), "Page_MainCity", PreloadKind::TEMPLATE);
}

// The order matters. The city is opened before ReturnFromFight may lead away from it, and Resume
// comes before the steps that ask IsFighting, so that they see the state it leaves behind. The
// action follows the way back, and the offer comes after the scene has been announced as entered.
void MainSceneLoader::OnAllSceneLoaded() {
    auto& scenes = GameSceneManager::Instance();
    UIManagerEx::Instance().OpenUI("Page_PlayerGuide");
    scenes.HideLoadingUI();
    CityManager::Instance().OpenCity();
    BattleContinuousfighting::Instance().Resume();
    LeaveDormitoryScene();
    ReturnFromFight();
    if (action_) action_();
    scenes.CurrentScene = SceneType::MAIN;
    BeginExperienceTips();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::ENTER_MAIN_SCENE);
    OfferTriggeredMission();
    // The next fight of a run would cut the story off.
    if (!BattleContinuousfighting::Instance().IsFighting()) ModelManager::Instance().TriggerStoryCache();
}

void MainSceneLoader::Release() {
    // The handler was registered under `this` and has to go before the loader does.
    EventManagerEx::Instance().RemoveEventMsg(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP, this);
    CityManager::Instance().Release();
    ReleaseDormitoryScene();
}

} // namespace game
