/*
 * Runs the chapter map: it chooses an area, draws its missions, markers and stars, and moves the
 * figure. ShowFirstArea tries a jump, then a wanted event or hidden mission, then the ordinary
 * opening, and each way ends in ShowArea, which sets the area that Fill and the refresh methods
 * work on. Moves to another area mostly leave a wish in the page, such as designatedAreaId_ or
 * arrival_, and start a transition, after which the opening picks it up. The selected, jumped-to
 * and newly unlocked missions are shared with the rest of the game through SandTableManager.
 */
#include "missions/map/Page_SandTable.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/widgets/TopBar.h"
#include "missions/map/Page_SandTableMap.h"
#include "missions/map/Page_SandtableEnter.h"
#include "missions/map/SandtableAnimManager.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/ExploreEventManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/model/MissionDispatchers.h"
#include "missions/model/SandTableManager.h"
#include "player/Open.h"

namespace game {

ENGINE_COMPONENT(Page_SandTable);

namespace {

bool IsRepeatingFights() { return BattleContinuousfighting::Instance().State != ContinuousFightType::None; }

Vec2 PositionOfMission(int missionId) {
    const auto* row = SandTableMissionCSVData::Instance().Lookup(missionId);
    // An id without a row, such as 0 for no mission, gives a default position.
    return row ? row->PositionFloats() : Vec2();
}

void SelectMapMission(int missionId) {
    // The selection outlives the enter page: OrdinaryOpening and MissionOfFigure read it to come
    // back to the same area and mission.
    SandTableManager::Instance().CurSelectMissionId = missionId;
    Page_SandtableEnter::Open(missionId);
}

void ReenterRepeatedMission() {
    if (const auto mission = RepeatedMissionId()) Page_SandtableEnter::Open(*mission);
}

} // namespace

void Page_SandTable::EnterArea(int areaId) {
    designatedAreaId_ = areaId;
    // The position is passed explicitly, so the figure stands at the best mission of the area and
    // not where MissionOfFigure would put it.
    ShowArea(areaId, PositionOfMission(SandTableManager::Instance().GetBestMission(areaId)));
    // ShowArea refreshes the missions alone. The title, markers and stars of the new area need
    // this fill.
    Fill();
}

void Page_SandTable::JumpToEventMission(const MissionPlaceColumns* place) {
    const int shown = area_ ? area_->AreaId : 0;
    // A place that was given but isn't on this map yields no spot. The search for the best mission
    // is for a null place.
    const auto spot = place ? SpotOnMap(place) : FindBestCommMission(shown);
    if (!spot) return log::Error("commMission is null, please check it!");
    // In the area already shown, the figure walks there and the map centres on it. For another
    // area the spot waits in arrival_, and TakeWantedSpot hands it out when the map opens on it.
    if (spot->areaId == shown) {
        map_->WalkTo(spot->position);
        return map_->CenterOn(spot->position);
    }
    arrival_ = spot;
    WipeToPage("Page_SandTable");
}

void Page_SandTable::OnCreate() {
    Tap(Tran_AreaLeft, [this] { SwitchArea(PreviousArea()); });
    Tap(Tran_AreaRight, [this] { SwitchArea(NextArea()); });
    Tap(Img_CurrChapter, [this] {
        if (area_)
            UIManagerEx::Instance().OpenUI<Page_SandTableMap>(
                [id = area_->AreaId](auto& world) { world.InitData(id); });
    });
    map_->onMission = SelectMapMission;
    difficulty_->onSwitch = [this](auto difficulty) { SwitchDifficulty(difficulty); };
    stars_->claim = [this](int threshold) {
        if (SandTableManager::Instance().GetArea(area_->AreaId))
            SandTableDataDispatcher::SendReceiveSandTableStarReward(area_->AreaId, threshold);
    };
    // The transition is run by a singleton, so it is aborted when this page goes away.
    WhileAlive().AtEnd([] { SandtableAnimManager::Instance().Abort(); });
}

void Page_SandTable::OnOpenUI() {
    UIBase::OnOpenUI();
    map_->ShowFigure();
    tasks_->Rst();
    // The list is held through a Ref and tested, as it may no longer exist when the closing step
    // runs.
    WhileOpen().AtEnd([tasks = Ref<Com_TaskList>(tasks_)] {
        if (tasks) tasks->Rst();
    });

    using namespace SharedEventMsg;
    // Each of these events can change the missions, markers or stars on show, so they lead to a
    // new fill.
    FillAfter({SAND_TABLE_MISSION_CHANGE, EVENT_MISSION_FRESH, HIDE_MISSION_REFRESH, SandtableAreaStarChange,
               SANDTABLE_AREA_STAR_CHANGE});
    WhileOpen().Listen(EventManagerEx::Instance(), EXPLORE_EVENT_FRESH, [this] { Fill(); });
    BattleContinuousfighting::Instance().ContinueFromMissionPage(ReenterRepeatedMission);
}

void Page_SandTable::Fill() {
    const auto back = [this] {
        // Leaving by the back button drops the chosen area, so the next ordinary opening isn't
        // tied to it.
        designatedAreaId_ = 0;
        Close();
    };
    ShowTopBar(*this, {.title = area_ ? area_->Name : "UI_TOOLBAR_ADVENTURE", .back = back});
    tasks_->Fill();
    // Before an area is chosen, just the top bar and the tasks can be filled. The refresh methods
    // below read area_ without testing it.
    if (!area_) return;
    Txt_ChapterName->SetText(ChapterTitle(*area_));
    RefreshMissions();
    RefreshMarkers();
    RefreshStars();
}

std::optional<MapSpot> Page_SandTable::TakeWantedSpot() {
    // The exchange empties arrival_, so a spot is used for one opening.
    if (arrival_) return std::exchange(arrival_, {});
    // The badge's wish is for this opening alone, also when another one goes before it.
    const bool wantsBest = std::exchange(SandTableManager::Instance().IsLocationEnentOrHideMission, false);
    // A mission of the dormitory has no spot here, and doesn't count.
    const auto takeFrom = [](auto& manager) {
        // Taking the selection also clears it, so that a later opening doesn't return to the same
        // mission.
        const auto mission = std::exchange(manager.SelectMission, {});
        return mission ? SpotOnMap(mission->Place()) : std::nullopt;
    };
    if (const auto spot = takeFrom(EventMissionManager::Instance())) return spot;
    if (const auto spot = takeFrom(HideMissionManager::Instance())) return spot;
    return wantsBest ? FindBestCommMission(0) : std::nullopt;
}

void Page_SandTable::ShowFirstArea() {
    // A jump goes first. No position is passed, because MissionOfFigure also prefers JumpMission
    // and puts the figure there.
    if (const int jumpArea = AreaOfMission(SandTableManager::Instance().JumpMission)) return ShowArea(jumpArea);
    if (const auto spot = TakeWantedSpot()) return ShowArea(spot->areaId, spot->position);

    const auto [areaId, walkTo] = OrdinaryOpening(designatedAreaId_, IsRepeatingFights());
    ShowArea(areaId);
    // ShowArea has already placed the figure, so without a newly unlocked mission nothing more is
    // needed. Otherwise it walks on from that place.
    if (walkTo == 0) return;
    map_->WalkTo(PositionOfMission(walkTo));
    map_->CenterOn(PositionOfMission(walkTo));
}

void Page_SandTable::ShowArea(int areaId, std::optional<Vec2> figure) {
    const auto* area = SandTableAreaCSVData::Instance().Lookup(areaId);
    // An unknown id leaves the former area in place, as area_ is set after this test.
    if (!area) return log::Error("SandTableAreaCSVDataInfo not exsit, areaId={}", areaId);
    area_ = area;

    map_->ShowBackground(*area);
    RefreshMissions(); // the figure looks for its place among them
    map_->PlaceFigure(figure.value_or(PositionOfMission(MissionOfFigure(areaId, IsRepeatingFights()))));
    // This is cleared last, because MissionOfFigure reads it just above to put the figure at the
    // new mission. Later calls then ignore that mission as a new one.
    SandTableManager::Instance().HaveNewMission = false;
}

void Page_SandTable::RefreshMissions() {
    std::vector<MapMission> missions;
    for (const auto* row : SandTableMissionCSVData::Instance().OfArea(area_->AreaId)) {
        auto& mission = missions.emplace_back(MapMission::Of(*row));
        mission.hard = area_->Difficulty == pb::MISSION_DIFF_DIFFICULT;
        // A mission that the player doesn't hold keeps the status and stars that MapMission::Of
        // gave it.
        if (const auto* held = SandTableManager::Instance().GetMission(row->ID)) {
            mission.status = held->Status;
            mission.stars = held->Star;
        }
    }
    map_->ShowMissions(missions);
    // An arrow without an area to lead to is drawn at half opacity. It can still be tapped, but
    // SwitchArea ignores the 0 it gets.
    Tran_AreaLeft->SetAlpha(PreviousArea() != 0 ? 1 : 0.5f);
    Tran_AreaRight->SetAlpha(NextArea() != 0 ? 1 : 0.5f);
}

void Page_SandTable::RefreshMarkers() {
    // One function serves both kinds of mission. It takes a copy of the manager's missions and
    // keeps those of the shown area, so the marker count matches what is visible here.
    const auto show = [this](auto& markers, const auto& manager) {
        auto missions = manager.GetTypeMissions(EventMissionType::SANDTABLE);
        std::erase_if(missions, [this](const auto& mission) { return mission.Place()->Index() != area_->AreaId; });
        markers.Show(static_cast<int>(missions.size()), [&](auto& marker, int index) {
            marker.Init(missions[index]);
            marker.onEntered = [this](Vec2 position) { map_->WalkTo(position); };
        });
    };
    show(eventMissions_, EventMissionManager::Instance());
    show(hideMissions_, HideMissionManager::Instance());
    exploreEvents_.Show(
        ExploreEventManager::Instance().GetExploreEvent(area_->AreaId),
        [](Com_ExploreEvent& marker, const std::shared_ptr<ExploreEvent>& event) { marker.Init(event->Config); });
}

void Page_SandTable::RefreshStars() {
    const auto& map = SandTableManager::Instance();
    const auto* held = map.GetArea(area_->AreaId);
    // An area that the player doesn't hold shows 0 stars and an empty set of finished thresholds.
    stars_->Show(*area_, held ? held->Star : 0, held ? held->FinishStar : std::set<int>());
    Img_ChapterRedDot->SetActive(map.HasCanReciveStarRewards());
    difficulty_->Show(DifficultyOf(*area_));
}

int Page_SandTable::PreviousArea() const {
    // Gives 0 when the player doesn't hold the area before this one, which the arrows take as the
    // end of the road.
    return area_ && SandTableManager::Instance().GetArea(area_->PreId) ? area_->PreId : 0;
}

int Page_SandTable::NextArea() const {
    if (!area_) return 0;
    // Rows name just their predecessor, so the next area is found backwards: from area 11, it is
    // the one whose PreId is 11. It counts once the player holds it.
    const auto* next =
        SandTableAreaCSVData::Instance().Find([this](const auto& area) { return area.PreId == area_->AreaId; });
    return next && SandTableManager::Instance().GetArea(next->AreaId) ? next->AreaId : 0;
}

void Page_SandTable::SwitchArea(int areaId) {
    if (areaId == 0) return;
    // With a mission still selected, OrdinaryOpening would leave out the walk to a newly unlocked
    // one in the area.
    SandTableManager::Instance().CurSelectMissionId = 0;
    designatedAreaId_ = areaId;
    WipeToPage("Page_SandTable");
}

void Page_SandTable::SwitchDifficulty(pb::MissionDifficultyType difficulty) {
    auto& map = SandTableManager::Instance();
    const auto* firstHard = SandTableAreaCSVData::Instance().GetDifficultyFirstArea(pb::MISSION_DIFF_DIFFICULT);
    // A switch during a transition is ignored, so it can't change the chosen area halfway. Without
    // a first hard area, neither direction has a target.
    if (SandtableAnimManager::Instance().IsPlayingAnime() || !firstHard) return;
    // Normal leads to the area just before the first hard one: if that is 21 with a PreId of 10,
    // the map goes to 10. Hard leads to the newest area of that difficulty, or to the first one
    // when the manager has none.
    if (difficulty == pb::MISSION_DIFF_NORMAL)
        designatedAreaId_ = firstHard->PreId;
    else
        designatedAreaId_ = map.GetNewsetArea(difficulty) != 0 ? map.GetNewsetArea(difficulty) : firstHard->AreaId;
    map.CurSelectMissionId = 0;
    // The switch shows the new difficulty at once, while area_ still belongs to the old one until
    // the map has moved.
    difficulty_->Show(difficulty);
    SandtableAnimManager::Instance().Move();
}

} // namespace game
