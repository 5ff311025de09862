// The functions of activities/Open.h that lead to the pages of this folder.
#include "activities/Open.h"
#include "activities/maps/ActivitySandtableAnimManager.h"
#include "activities/maps/EventPages.h"
#include "activities/maps/Page_ActivityBossSandtableEnter.h"
#include "activities/maps/Page_ActivitySandTable.h"
#include "activities/maps/Page_ActivitySandtableEnter.h"
#include "activities/maps/Page_ActivityTrial.h"
#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityModle_SandTable.h"
#include "battle/record/BattleCaches.h"
#include "common/model/ModelManager.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

using EventMapOpened = std::function<void(Page_ActivitySandTable& page)>;

/// Opens the page of the map if that can be entered. `opened` comes before the page's OnOpenUI.
void OpenSandTableActivity(const EventMap& map, EventMapOpened opened = {}) {
    auto* progress = ActivityModle_SandTable::CheckActivityOpen(map.feature);
    if (!progress) return AbandonRun();
    // Forgets an earlier tap, so that the map opens by the last fight or a newly unlocked mission
    // instead.
    progress->CurSelectMissionId = 0;

    const auto name = Page_ActivitySandTable::NameOf(map);
    // Both ways of opening below run this on the page, so the flag and the caller's preparation do
    // not depend on the way taken.
    const auto prepare = [opened = std::move(opened)](UIBase& page) {
        ModelManager::Instance().NeedSandTableLoading = true;
        if (opened) opened(static_cast<Page_ActivitySandTable&>(page));
    };
    // While the flag is unset, the page opens directly. Opening it sets the flag, and from then on
    // the change goes through the animation manager.
    if (ModelManager::Instance().NeedSandTableLoading)
        ActivitySandtableAnimManager::Instance().Move(name, prepare);
    else
        UIManagerEx::Instance().OpenUI(name, prepare);
}

/// Opens a second page when the map is complete, unless the map has been left by then.
void AboveEventMap(Page_ActivitySandTable& map, Action open) {
    // Callers run this while the map is still being prepared, before its OnOpenUI. Posting the
    // task lets the map open first, so that the second page comes to lie above it. The page may be
    // gone by then, hence both tests.
    SchedulerManager::PostTask([page = Ref<UIBase>(&map), open = std::move(open)] {
        if (page && page->IsOpen()) open();
    });
}

void RefuseEventJump() {
    Toast("UI_MISSION_NOT_OPEN");
    AbandonRun();
}

/// The mission of the last fight, if the player has asked to try it again.
std::optional<int> MissionToTryAgain() {
    const int last = BattleGlobalCacheManager::Instance().MissionId;
    return ModelManager::Instance().TryAgain && last != 0 ? std::optional(last) : std::nullopt;
}

// Expects a map whose extra fights are trials, as `kind` is used without a test. OpenMapActivity
// sends maps with bosses elsewhere.
void OpenEventTrial(const EventMap& map, int activityId) {
    const TrialKind* kind = TrialKind::Of(map.extraFights);
    if (!ActivityManager::Instance().Open(activityId)) return RefuseEventJump();
    const auto start = kind->Manager().FindStart(activityId);
    // The first trial can be looked at as soon as its mission of the map is held.
    if (map.extraFights == pb::ACTIVITY_TRIAL2 && !(start && kind->IsOpen(*start->trial))) return RefuseEventJump();
    // Reached without a start only for the other kind of trial, as the line above has already
    // refused ACTIVITY_TRIAL2. It ends the run without a toast.
    if (!start) return AbandonRun();
    if (!ActivitySandTableManager::Instance().GetActivitySandMission(start->sandMissionId)) return RefuseEventJump();

    // `again` is worked out now and copied, so a change of the wish to try again before the page
    // opens has no effect on it.
    OpenSandTableActivity(map, [=, again = MissionToTryAgain()](Page_ActivitySandTable& page) {
        // Must be set before the map opens: SelectedSpot then finds the trial, puts the figure
        // there, and leaves the run of fights to the trial's own page.
        kind->Manager().mSelectMissionDataInfo = start->trial;
        page.InitData(ActivitySandTableMissionCSVData::Instance().getInfoByID(start->sandMissionId)->AreaId);
        AboveEventMap(page, [=] { Page_ActivityTrial::Open(*kind, activityId, again); });
    });
}

void OpenEventBoss(const EventMap& map, int activityId) {
    const auto& bosses = ActivityBossManger::Instance();
    // Bosses are reached through the one selected last, so without a selection there is nothing to
    // open.
    if (!bosses.mSelectMissionDataInfo) return;
    const auto again = MissionToTryAgain();
    // A wish to try again replaces the selected boss with the one fought last. The test of the
    // activity below is then skipped.
    const int id = again.value_or(bosses.mSelectMissionDataInfo->ID);
    const auto* boss = bosses.GetActivityBossMission(id) ? ActivityBossMissionCSVData::Instance().Lookup(id) : nullptr;
    if (!boss || (!again && boss->ActivityId != activityId)) return RefuseEventJump();

    OpenSandTableActivity(map, [boss](Page_ActivitySandTable& page) {
        ActivityBossManger::Instance().mSelectMissionDataInfo = boss;
        AboveEventMap(page, [boss] { Page_ActivityBossSandtableEnter::Open(*boss); });
    });
}

// A marker of 0 takes the mark away again. Without progress for the mission, nothing happens.
void MarkEventJump(int missionId, int marker) {
    if (auto* progress = ActivitySandTableManager::Instance().GetActivitySandTableOfMission(missionId))
        progress->JumpMission = marker;
}

void OpenEventMission(const EventMap& map, int missionId) {
    // The mission to try again goes before the one asked for, and must be held by the player just
    // the same.
    const int id = MissionToTryAgain().value_or(missionId);
    if (!ActivitySandTableManager::Instance().GetActivitySandMission(id)) return RefuseEventJump();
    const auto* row = ActivitySandTableMissionCSVData::Instance().getInfoByID(id);

    OpenSandTableActivity(map, [=](Page_ActivitySandTable& page) {
        // A trial or boss that is still selected would take the figure, as the map prefers that
        // spot to its missions.
        ForgetSelectedSpot();
        // The mark comes first in the choice of the figure's mission, so it must be set before the
        // map shows its area.
        MarkEventJump(id, id);
        page.InitData(row->AreaId);
        AboveEventMap(page, [row] { Page_ActivitySandtableEnter::Open(*row); });
        // The mark serves this one opening. If it stayed, the figure would go back to this mission
        // on later visits, whatever was tapped or fought since.
        SchedulerManager::PostTask([id] { MarkEventJump(id, 0); });
    });
}

} // namespace

void OpenActivityMap(ActivityModuleType module) {
    if (const auto* map = EventMap::Of(module)) OpenSandTableActivity(*map);
}

void OpenMapActivity(int activityId, int param) {
    const auto* map = EventMap::OfActivity(activityId);
    if (!map || !ActivityModule::Instance().GetActivityModule(static_cast<int>(map->instance))) return;
    const auto* activity = ActivityCSVData::Instance().getInfoByID(activityId);
    if (!activity) return;
    if (activity->Type == pb::ACTIVITY_TYPE_SANDTABLE) return OpenEventMission(*map, param);
    // Beside its missions, a map leads only to the one type of extra fights that it is set up
    // with.
    if (activity->Type != map->extraFights) return;
    map->extraFights == pb::ACTIVITY_BOSS ? OpenEventBoss(*map, param) : OpenEventTrial(*map, param);
}

void CloseActivitySandTable() { UIManagerEx::Instance().closeUIInRoot<Page_ActivitySandTable_1>(); }

// True means that the figure has also been moved to the trial, and not only that the trial is
// open. A page that is closed gives false.
bool MoveToOpenTrial() {
    const auto page = UIManagerEx::Instance().GetUI<Page_ActivitySandTable_1>();
    return page && page->IsOpen() && page->CheckOpenTrial();
}

} // namespace game
