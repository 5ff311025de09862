// The functions of missions/Open.h that lead to the pages of this folder.
#include "framework/base/AtStart.h"
#include "missions/Open.h"
#include "missions/map/Page_EventMissionEnter.h"
#include "missions/map/Page_SandTable.h"
#include "missions/map/Page_SandtableEnter.h"
#include "missions/map/Page_SweepReward.h"
#include "missions/map/SandtableAnimManager.h"
#include "missions/map/SweepPages.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/model/SandTableManager.h"

namespace game {
namespace {

// The result may be empty, so callers test it before use.
Ref<Page_SandTable> OpenChapterMap() { return UIManagerEx::Instance().GetUI<Page_SandTable>(); }

// Registers at start how others learn the position of the figure. The answer is none while the map
// doesn't exist or isn't open.
const AtStart kChapterMapFocus([] {
    chapterMapFocus.Set([]() -> std::optional<Vec2> {
        const auto page = OpenChapterMap();
        if (!page || !page->IsOpen()) return {};
        return page->GetInitRolePos();
    });
});

} // namespace

void OpenSandTable() { UIManagerEx::Instance().OpenUI<Page_SandTable>(); }

void MoveToSandTable() { SandtableAnimManager::Instance().Move(); }

void OpenSandTableMission(int missionId) {
    UIManagerEx::Instance().OpenUI<Page_SandTable>([missionId](Page_SandTable& page) {
        // JumpMission is set for the opening alone: ShowFirstArea takes the area from it and
        // MissionOfFigure the place of the figure. The posted task clears it afterwards, so that
        // later openings follow their own rules. Clearing it right here would take the target away
        // before the map has read it.
        SandTableManager::Instance().JumpMission = missionId;
        SchedulerManager::PostTask([missionId, page = Ref(&page)] {
            SandTableManager::Instance().JumpMission = 0;
            // The page may be gone or closed by the time the task runs, and then the mission isn't
            // opened on top of something else.
            if (page && page->IsOpen()) Page_SandtableEnter::Open(missionId);
        });
    });
}

void ShowEventMissionOnMap(int positionId) {
    // Does nothing without a map page. An id without a row gives a null place, for which the map
    // looks for the best mission itself.
    if (const auto page = OpenChapterMap())
        page->JumpToEventMission(EventMissionPositionCSVData::Instance().Lookup(positionId));
}

void FinishEventMissionOnMap() { EventMissionManager::Instance().RemoveMission(); }

void FinishHideMissionOnMap() {
    HideMissionManager::Instance().RemoveHideMission();
    // So that the map drops the marker.
    EventManager::Instance().PostNotification(SharedEventMsg::HIDE_MISSION_REFRESH);
}

void OpenMissionEntry(const EventMission& mission) { Page_EventMissionEnter::Open(mission); }

void OpenMissionEntry(const HideMission& mission) { Page_EventMissionEnter::Open(mission); }

void OpenSweep(const ImssionConf& mission) {
    // The mission is captured by value, so the callback doesn't depend on the caller's reference.
    UIManagerEx::Instance().OpenUI<Page_SweepMission>([mission](auto& page) { page.Init(mission); });
}

void OpenSweepBatch(const ImssionConf& mission, const ResourceItem& target, int sourceId) {
    // The batch is built before the page opens, and the callback just hands it over.
    const auto sweep = SweepData::Create(target, sourceId, mission);
    UIManagerEx::Instance().OpenUI<Page_SweepBatch>([sweep](auto& page) { page.InitData(sweep); });
}

void OpenSweepReward(const pb::ResSweepMission& result) {
    UIManagerEx::Instance().OpenUI<Page_SweepReward>([result](auto& page) { page.InitData(result); });
}

} // namespace game
