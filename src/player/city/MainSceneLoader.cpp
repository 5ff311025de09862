#include "player/city/MainSceneLoader.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "player/city/CityManager.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

constexpr std::string_view kMapPage = "Page_SandTable";

CityPorts& Ports() { return CityPorts::Instance(); }

bool IsOnTheMap(const MissionPlaceColumns& place) {
    return place.Type == static_cast<int>(EventMissionType::SANDTABLE);
}

void GoToDormitory() {
    DormitoryManager::Instance().HadEnterDormitory = true;
    auto& city = CityManager::Instance();
    if (const auto scene = city.SceneMgr()) scene->CanTouch = true;
    city.OpenDormitory();
}

/// `finish` follows once the map is in sight. A mission without a place leaves the player in the city.
void ReturnToMission(const MissionPlaceColumns* place, Action finish) {
    if (place && IsOnTheMap(*place))
        CityManager::Instance().MoveBack(kMapPage, {}, std::move(finish));
    else if (place)
        GoToDormitory();
    Ports().gate->ClearJumpParam();
}

void ReturnFromFight() {
    if (auto& events = EventMissionManager::Instance(); events.FinishMission) {
        events.SelectMission = events.FinishMission;
        return ReturnToMission(events.FinishMission->Place(), [] { Ports().sandTable->FinishEventMission(); });
    }
    if (auto& hidden = HideMissionManager::Instance(); hidden.FinishMission) {
        hidden.SelectMission = hidden.FinishMission;
        return ReturnToMission(hidden.FinishMission->Place(), [] { Ports().sandTable->FinishHideMission(); });
    }
    if (const auto gate = Ports().gate; gate->JumpToFightSource())
        SchedulerManager::PostTask([gate] { gate->SpecialJump(); });
}

void DropTriggeredMission() { EventMissionManager::Instance().TriggerMission.reset(); }

void GoToTriggeredMission() {
    auto& events = EventMissionManager::Instance();
    const auto mission = std::exchange(events.TriggerMission, {});
    const auto* place = mission ? mission->Place() : nullptr;
    if (!place) return;
    events.SelectMission = mission;
    if (!IsOnTheMap(*place)) {
        Ports().pages->Close(kMapPage);
        GoToDormitory();
    } else if (Ports().pages->IsOpen(kMapPage)) {
        events.SelectMission.reset();
        Ports().sandTable->JumpToEventMission(mission->PositionId);
    } else {
        CityManager::Instance().OpenSandTable();
    }
}

void OfferTriggeredMission() {
    using namespace LocalizationManager;
    if (BattleContinuousfighting::Instance().IsFighting() || !EventMissionManager::Instance().TriggerMission) return;
    Ports().pages->Ask(
        GetLocalString("UI_BASIC_HINT"), GetFormatLocalString("TRIGGER_EVENT_MISSION_TIP"),
        {{"UI_CANCLE", [](auto) { DropTriggeredMission(); }}, {"UI_OK", [](auto) { GoToTriggeredMission(); }, true}});
}

} // namespace

void MainSceneLoader::Init() {
    // Only what is triggered while the player is away gets offered.
    EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP, this,
                                                [](const Event&) { DropTriggeredMission(); });
    AddBundle("uiprefab/maincity.bundle", "MainScene", PreloadKind::TEMPLATE);
    AddBundle("uiprefab/maincity.bundle", "Page_MainCity", PreloadKind::TEMPLATE);
}

void MainSceneLoader::OnAllSceneLoaded() {
    auto& scenes = GameSceneManager::Instance();
    Ports().pages->Open("Page_PlayerGuide", {});
    scenes.HideLoadingUI();
    CityManager::Instance().OpenCity();
    BattleContinuousfighting::Instance().Resume();
    Ports().dormitory->Leave();
    ReturnFromFight();
    if (action_) action_();
    scenes.CurrentScene = SceneType::MAIN;
    Ports().dormitory->BeginExperienceTips();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::ENTER_MAIN_SCENE);
    OfferTriggeredMission();
    Ports().gate->TriggerStoryCache();
}

void MainSceneLoader::Release() {
    EventManagerEx::Instance().RemoveEventMsg(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP, this);
    CityManager::Instance().Release();
    Ports().dormitory->Release();
}

} // namespace game
