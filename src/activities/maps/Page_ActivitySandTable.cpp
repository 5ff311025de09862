/*
 * Runs the page of an event map, which shows one area at a time with its missions, roads, stars,
 * extra fights and entries. BeginVisit picks the area and places the figure, OnOpenUI sets up the
 * top bar and the events to listen to, and Fill redraws everything that depends on progress. The
 * extra fights are either trials or bosses, and trialKind_ tells which. What is selected there
 * lives in the managers, outside the page, and decides where the figure stands on the next visit.
 * Arrows and the difficulty switch do not redraw in place, but note the area and open the page
 * again.
 */
#include "activities/maps/Page_ActivitySandTable.h"

#include "activities/maps/ActivitySandtableAnimManager.h"
#include "activities/maps/EventPages.h"
#include "activities/maps/Page_ActivityBossSandtableEnter.h"
#include "activities/maps/Page_ActivitySandtableEnter.h"
#include "activities/maps/Page_ActivityTrial.h"
#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityModle_SandTable.h"
#include "activities/model/MapDispatchers.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/widgets/TopBar.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_ActivitySandTable_1);
ENGINE_COMPONENT(Page_ActivitySandTable_2);
ENGINE_COMPONENT(Page_ActivitySandTable_3);

namespace {

ActivitySandTableManager& EventProgress() { return ActivitySandTableManager::Instance(); }

const ActivitySandTableMissionCSVDataInfo* EventMapMission(int missionId) {
    return ActivitySandTableMissionCSVData::Instance().Lookup(missionId);
}

/// Roads begin and end below the buildings.
Vec2 RoadEndOf(const ActivitySandTableMissionCSVDataInfo& mission) { return mission.PositionFloats() - Vec2{0, 100}; }

// Without a repeated mission the id is 0, which finds no row, and the run ends.
void ReenterEventMission() {
    const auto* row = EventMapMission(RepeatedMissionId().value_or(0));
    row ? Page_ActivitySandtableEnter::Open(*row) : AbandonRun();
}

} // namespace

// The result has to match the name of one of the components registered above, since the page is
// opened by this name and not by its type.
std::string Page_ActivitySandTable::NameOf(const EventMap& map) {
    return fmt::format("Page_ActivitySandTable_{}", static_cast<int>(map.module));
}

bool Page_ActivitySandTable::CheckOpenTrial() {
    // trial_ is only ever set on a map with trials, so testing it first also keeps a null
    // trialKind_ from being used.
    if (!trial_ || !trialKind_->IsOpen(*trial_)) return false;
    map_->PlaceFigure(trial_->PosPosition());
    return true;
}

// The module must have a map, as the result is used without a test. A null trialKind_ makes the
// page show bosses.
Page_ActivitySandTable::Page_ActivitySandTable(ActivityModuleType module)
    : event_(*EventMap::Of(module)), trialKind_(TrialKind::Of(event_.extraFights)) {}

void Page_ActivitySandTable::OnCreate() {
    // The neighbour is worked out at the tap, so one binding serves whichever area is shown.
    Tap(Tran_AreaLeft, [this] { SwitchArea(PreviousArea()); });
    Tap(Tran_AreaRight, [this] { SwitchArea(NextArea()); });
    difficulty_->onSwitch = [this](auto difficulty) { SwitchDifficulty(difficulty); };
    map_->onMission = [this](int missionId) { OnMission(missionId); };
    stars_->chestsExplain = true;
    stars_->claim = [this](int threshold) {
        // Reads area_ when a chest is claimed, and so names the area shown at that time.
        ActivitySandTableDispatcher::Instance().SendReceiveActivitySandStarReward(area_->AreaId, threshold);
    };
    // Stops the change between maps when the page goes, so that it does not outlive the page.
    WhileAlive().AtEnd([] { ActivitySandtableAnimManager::Instance().Abort(); });
}

void Page_ActivitySandTable::BeginVisit() {
    // Without progress no area is chosen here, and Fill then tests the activity with an id of 0
    // unless an earlier visit has set one.
    if (const auto* progress = ActivityModle_SandTable::CheckActivityOpen(event_.feature, false))
        ShowFirstArea(*progress);
}

void Page_ActivitySandTable::OnOpenUI() {
    UIBase::OnOpenUI();
    map_->ShowFigure();
    const auto* progress = ActivityModle_SandTable::CheckActivityOpen(event_.feature, false);
    const auto back = [this] {
        // Leaving by the back button drops the area chosen with the arrows, so the next visit
        // follows the player's progress again. Reopening through SwitchArea keeps it.
        designatedAreaId_ = 0;
        Close();
    };
    ShowTopBar(*this, {.title = fmt::format("UI_Activity_SandTable_{}_TopName", static_cast<int>(event_.module)),
                       .back = back,
                       .currencies = CurrenciesOfEvent(progress ? progress->ActivityId : 0)});

    using namespace SharedEventMsg;
    FillAfter({Activity_SandtableAreaStarChange, NOTICE_ACTIVITY_SAND_AREA_STAR_CHANGE,
               NOTICE_ACTIVITY_SAND_MISSION_STAR_CHANGE, NOTICE_ACTIVITY_SAND_MISSION_STATUS_CHANGE,
               NOTICE_ACTIVITY_BOSS_STATUS_CHANGE, NOTICE_UPDATE_ACTIVITY_TASK, Fresh_Activity_Data});

    // The page of a trial carries on a run of its fights by itself.
    auto& run = BattleContinuousfighting::Instance();
    // With a trial or boss selected the map must not resume the run itself, so it drops the noted
    // mission. Otherwise it goes back to the repeated mission.
    SelectedSpot() ? run.Param.reset() : run.ContinueFromMissionPage(ReenterEventMission);
}

void Page_ActivitySandTable::Fill() {
    // Everything below uses area_ without a test, so a page without an area has to end here.
    if (CloseWithActivity(*this, area_ ? area_->ActivityId : 0)) return;
    RefreshMissions();
    // Has to come before RefreshLines, which draws the road to the trial found here.
    trialKind_ ? RefreshTrial() : RefreshBosses();
    RefreshLines();
    RefreshStars();
    RefreshActivityIcons();
    Tran_AreaLeft->SetActive(PreviousArea() != 0);
    Tran_AreaRight->SetActive(NextArea() != 0);
    // Any difficulty other than the hard one is shown as normal.
    difficulty_->Show(area_->Difficulty == pb::MISSION_DIFF_DIFFICULT ? pb::MISSION_DIFF_DIFFICULT
                                                                      : pb::MISSION_DIFF_NORMAL);
}

std::optional<Page_ActivitySandTable::Spot> Page_ActivitySandTable::SelectedSpot() const {
    if (trialKind_) {
        const auto* trial = trialKind_->Manager().mSelectMissionDataInfo;
        return trial ? std::optional(Spot{trialKind_->AreaOf(*trial), trial->PosPosition()}) : std::nullopt;
    }
    const auto* boss = ActivityBossManger::Instance().mSelectMissionDataInfo;
    // An area of 0 means that the spot is not tied to one. ShowFirstArea then accepts it in
    // whichever area it shows.
    return boss ? std::optional(Spot{0, boss->PosPosition()}) : std::nullopt;
}

void Page_ActivitySandTable::ShowFirstArea(const ActivitySandTable& progress) {
    const auto spot = SelectedSpot();
    const auto opening = OpeningOfEventMap(progress);
    // The wanted area counts for a single visit and is emptied as it is read, while the designated
    // one stays. If both are set, the wanted one wins.
    const int chosen = wantedAreaId_ != 0 ? std::exchange(wantedAreaId_, 0) : designatedAreaId_;
    // An area that was asked for goes first, then that of the selected trial, and last the one
    // that progress suggests. With 12 asked for and a trial selected in 11, the map shows 12.
    const int areaId = chosen != 0 ? chosen : spot && spot->areaId != 0 ? spot->areaId : opening.areaId;
    // In that example the figure does not go to the trial, whose position would mean nothing in
    // area 12.
    const bool atSpot = spot && (spot->areaId == 0 || spot->areaId == areaId);
    ShowArea(areaId, atSpot ? std::optional(spot->position) : std::nullopt);

    // The walk belongs to an opening that follows progress alone. Without a mission to walk to,
    // the id is 0 and finds no row.
    const auto* goal = chosen == 0 && !spot ? EventMapMission(opening.walkTo) : nullptr;
    if (!goal) return;
    map_->WalkTo(goal->PositionFloats());
    map_->CenterOn(goal->PositionFloats());
}

void Page_ActivitySandTable::ShowArea(int areaId, std::optional<Vec2> figure) {
    const auto* area = ActivitySandTableAreaCSVData::Instance().Lookup(areaId);
    // Returns before anything is changed, so an unknown id leaves the area shown before in place.
    if (!area) return log::Error("ActivitySandTableAreaCSVDataInfo not exsit, areaId={}", areaId);
    area_ = area;
    map_->ShowBackground(*area);
    RefreshMissions(); // the figure stands beside its mission

    const auto* mission = FigureMissionOfEventArea(areaId);
    map_->PlaceFigure(figure.value_or(mission ? mission->PositionFloats() : Vec2()));
    // Cleared only after the figure has its place, because FigureMissionOfEventArea reads the flag
    // to prefer the new mission.
    if (auto* progress = EventProgress().GetActivitySandTableFromAarea(areaId)) progress->HaveNewMission = false;
}

void Page_ActivitySandTable::RefreshMissions() {
    std::vector<MapMission> missions;
    for (const auto* row : ActivitySandTableMissionCSVData::Instance().GetCurAreaMissionData(area_->AreaId)) {
        auto& mission = missions.emplace_back(MapMission::Of(*row));
        mission.element = row->GetAtkEle();
        mission.nameSound = kBuildingSound;
        // Missions that the player does not hold are passed on as well, with the status and stars
        // that MapMission::Of gave them.
        if (const auto* held = EventProgress().GetActivitySandMission(row->ID)) {
            mission.status = held->Status;
            mission.stars = held->Star;
        }
    }
    map_->ShowMissions(missions);
}

void Page_ActivitySandTable::RefreshTrial() {
    const auto* activity = ActivityManager::Instance().FirstOpen(event_.extraFights);
    trial_ = activity ? trialKind_->MarkerOn(area_->AreaId, activity->ID) : nullptr;
    // The list holds one trial or none, so an empty one is shown when the area has no marker.
    trialMarker_.Show(
        std::vector(trial_ ? 1 : 0, trial_),
        [this](Com_ActivitySandMissionTrial& marker, const TrialColumns* trial) {
            marker.Refresh(*trialKind_, *trial);
        },
        [this](const TrialColumns* trial) { OnTrial(*trial); });
}

void Page_ActivitySandTable::RefreshBosses() {
    using Boss = const ActivityBossMissionCSVDataInfo*;
    // They stay on the map when their own activity has ended, but can't be fought any more.
    const auto& calendar = ActivityManager::Instance();
    const auto* activity = calendar.FirstOpen(event_.extraFights);
    // Falls back to an activity that is not open, which keeps its bosses in view. Without any, the
    // id is 0.
    if (!activity) activity = calendar.FindActivityOne(event_.extraFights);
    bosses_.Show(
        ActivityBossMissionCSVData::Instance().GetActivityBossMission(activity ? activity->ID : 0),
        [](Com_ActivityBossSandMission& marker, Boss boss) { marker.Refresh(*boss); },
        [this](Boss boss) { OnBoss(*boss); });
}

void Page_ActivitySandTable::RefreshLines() {
    struct Line {
        MapRoad road;
        bool reached;
        pb::AtkElement element;
    };
    std::vector<Line> lines;
    // Adds the road back to the mission before. It is left out if that mission is unknown or lies
    // in another area, and if both ends are the same. A road that is not reached carries no
    // element.
    const auto add = [&](Vec2 start, int beforeId, bool reached, pb::AtkElement element) {
        const auto* before = EventMapMission(beforeId);
        if (!before || before->AreaId != area_->AreaId) return;
        if (const auto road = MapRoad::Between(start, RoadEndOf(*before)))
            lines.push_back({*road, reached, reached ? element : pb::NONE});
    };
    // For a mission at (300, 200) after one at (100, 200), both ends drop by 100, so the road runs
    // from (300, 100) to (100, 100), with length 200 and angle 180.
    for (const auto* row : ActivitySandTableMissionCSVData::Instance().GetCurAreaMissionData(area_->AreaId))
        add(RoadEndOf(*row), row->PreId, EventProgress().GetActivitySandMission(row->ID), row->GetAtkEle());
    // A trial's road starts at its very position, without the drop that buildings get.
    if (trial_) add(trial_->PosPosition(), trialKind_->RoadFrom(*trial_), trialKind_->IsOpen(*trial_), pb::NONE);

    // Only this map tells its roads apart by element. The others turn a road grey until it is
    // reached.
    const bool byElement = event_.module == ActivityModuleType::SandTableActivity3;
    lines_.Show(lines, [byElement](Com_ActivityMapLine& view, const Line& line) {
        byElement ? view.Refresh(line.road, line.element) : view.Refresh(line.road, line.reached);
    });
}

void Page_ActivitySandTable::RefreshStars() {
    const auto* held = EventProgress().GetActivitySandArea(area_->AreaId);
    // An area that the player does not hold shows 0 stars and no claimed chests.
    if (!held) return stars_->Show(*area_, 0, {});
    stars_->Show(*area_, held->TotalStar, std::set(held->FinishStar.begin(), held->FinishStar.end()));
}

void Page_ActivitySandTable::RefreshActivityIcons() {
    ActivityModle_SandTable::OpenActivity(event_.module);
    // No tap is bound here, since each entry binds its own when it is created.
    icons_.Show(
        ActivityModuleDataCSVData::Instance().GetCurModuleChildActivity(static_cast<int>(event_.instance)),
        [](Com_SandTableIconItem& icon, const ActivityModuleDataCSVDataInfo* part) { icon.FreshItemData(*part); });
}

void Page_ActivitySandTable::OnMission(int missionId) {
    // A reconnect may have taken the mission away since its building was drawn.
    if (!EventProgress().GetActivitySandMission(missionId)) return Toast("UI_MISSION_NOT_OPEN");
    // Remembers the tap, so that the figure is placed at this mission when the area is shown
    // again.
    EventProgress().GetActivitySandTableOfMission(missionId)->CurSelectMissionId = missionId;
    // A selected trial or boss would otherwise go before the mission just noted.
    ForgetSelectedSpot();
    const auto& row = *EventMapMission(missionId);
    Page_ActivitySandtableEnter::Open(
        row, event_.module == ActivityModuleType::SandTableActivity3 ? row.GetAtkEle() : pb::NONE);
}

void Page_ActivitySandTable::OnTrial(const TrialColumns& trial) {
    if (!trialKind_->IsOpen(trial)) return Toast(trialKind_->names.lockedKey);
    // Set before the page opens, as the map looks here for the figure's place when it is shown
    // again. The trial's page opens at once and does not wait for the walk.
    trialKind_->Manager().mSelectMissionDataInfo = &trial;
    map_->WalkTo(trial.PosPosition());
    Page_ActivityTrial::Open(*trialKind_, trial.ActivityId);
}

void Page_ActivitySandTable::OnBoss(const ActivityBossMissionCSVDataInfo& boss) {
    // Tested at the tap, because bosses stay drawn when they can't be fought.
    if (!ActivityBossManger::Instance().CanOpen(boss)) return Toast("UI_MISSION_NOT_OPEN");
    ActivityBossManger::Instance().mSelectMissionDataInfo = &boss;
    map_->WalkTo(boss.PosPosition());
    Page_ActivityBossSandtableEnter::Open(boss);
}

// Gives 0 both when there is no area before and when the player does not hold it. That hides the
// arrow, and SwitchArea ignores it.
int Page_ActivitySandTable::PreviousArea() const {
    return area_ && area_->PreId != 0 && EventProgress().GetActivitySandArea(area_->PreId) ? area_->PreId : 0;
}

int Page_ActivitySandTable::NextArea() const {
    if (!area_) return 0;
    // Areas only name the one before them, so the next is found by searching for the row that
    // points back here. If area 12 has a PreId of 11, it follows 11.
    const auto* next =
        ActivitySandTableAreaCSVData::Instance().Find([this](const auto& area) { return area.PreId == area_->AreaId; });
    return next && EventProgress().GetActivitySandArea(next->AreaId) ? next->AreaId : 0;
}

// Both directions end in SwitchArea, so a target of 0 leaves the map as it is.
void Page_ActivitySandTable::SwitchDifficulty(pb::MissionDifficultyType difficulty) {
    if (!area_) return;
    if (difficulty == pb::MISSION_DIFF_DIFFICULT)
        return SwitchArea(EventProgress().GetNewsetArea(area_->ActivityId, difficulty));
    const auto* firstHard = ActivitySandTableAreaCSVData::Instance().GetDifficultyFirstArea(pb::MISSION_DIFF_DIFFICULT);
    if (firstHard) SwitchArea(firstHard->PreId);
}

void Page_ActivitySandTable::SwitchArea(int areaId) {
    auto& wipe = ActivitySandtableAnimManager::Instance();
    // Ignoring taps while the change is playing keeps its target from being replaced halfway.
    if (areaId == 0 || wipe.IsPlayingAnime()) return;
    // Noted before the page is opened again, because ShowFirstArea reads it to choose the area.
    designatedAreaId_ = areaId;
    wipe.Move(NameOf(event_));
}

} // namespace game
