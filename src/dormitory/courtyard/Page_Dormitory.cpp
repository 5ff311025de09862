/*
 * Draws the layer over the courtyard and trades control with its controller. A tap on an area
 * button triggers a turn there, which is reported back through BeginRoation and FadeInList. A tap
 * on a room label starts a flight: OnClickBuild sets entersRoom_ and calls EnterBuild,
 * OnEnterCenter fades to black and shows the room, and EndFlight puts the page back in order.
 * area_ names the overlay on show, and fading_ holds the running fade of Building, so it is ended
 * before a new one starts.
 */
#include "dormitory/courtyard/Page_Dormitory.h"

#include "common/model/Screens.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "dormitory/courtyard/DormitorySceneMgr.h"
#include "dormitory/courtyard/Page_DormitoryMap.h"
#include "dormitory/courtyard/Page_DormitoryTask.h"
#include "dormitory/courtyard/Page_Lounge.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRequstDispatcher.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "engine/ui/Canvas.h"
#include "framework/util/PlayerPreferences.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/widgets/MissionMarkers.h"
#include "social/model/PrivateLetterManager.h"
#include "ui/kit/Toast.h"
#include "ui/masks/Page_BlackMask.h"

namespace game {

ENGINE_COMPONENT(Page_Dormitory);

namespace {

constexpr float kLabelFadeSeconds = 0.5f, kThirdOfASecond = 1.f / 3;
constexpr std::array kCourtyardAreas{DormitoryStatus::idle1, DormitoryStatus::idle2, DormitoryStatus::idle3,
                                     DormitoryStatus::idle4};

// Creates a marker under the parent for each dormitory mission whose place has the number of the
// given area. A marker that can't be created is left out.
template <class Marker>
void PlaceMarkersOf(const auto& manager, DormitoryStatus area, Ref<Node> parent) {
    for (const auto& mission : manager.GetTypeMissions(EventMissionType::DORMITORY)) {
        if (mission.Place()->Index() != static_cast<int>(area)) continue;
        if (const auto marker = UIManagerEx::Instance().OnCreatUI<Marker>(parent)) marker->Init(mission);
    }
}

void RemoveFinishedMissions() {
    if (auto& events = EventMissionManager::Instance(); events.FinishMission) events.RemoveMission();
    if (auto& hidden = HideMissionManager::Instance(); hidden.FinishMission) hidden.RemoveHideMission();
}

// Without a courtyard controller nothing turns, so callers go on as if it stood still.
bool CourtyardTurns() {
    const auto courtyard = DormitorySceneMgr::Instance().Controller();
    return courtyard && courtyard->Turning();
}

} // namespace

// Must run before OnOpenUI, which reads opensWithOdds_. The stored value is set at once, so a
// later call finds 1 and leaves the flag alone.
void Page_Dormitory::InitData() {
    if (MiscUtil::GetInt("DORMITORY_VIEW_RATIO") != 0) return;
    opensWithOdds_ = true;
    MiscUtil::SetInt("DORMITORY_VIEW_RATIO", 1);
}

void Page_Dormitory::BeginRoation(DormitoryStatus target) {
    SelectArea(target);
    // The fade-in of the former area may still be running, and two fades would pull the same alpha
    // in different directions.
    fading_.End();
    fading_.Own(FadeTo(Building, 0, kLabelFadeSeconds).OnComplete([this] { Building->SetActive(false); }));
}

// ShowArea comes first because it sets area_, from which Fill finds the overlay whose labels it
// refreshes. The other way round, the labels of the former area would be filled.
void Page_Dormitory::FadeInList(DormitoryStatus area) {
    ShowArea(area);
    Fill();
}

void Page_Dormitory::ShowArea(DormitoryStatus area) {
    area_ = area;
    Building->SetActive(true);
    // The overlays of the areas are children of Building side by side. Tran_Missions is shared by
    // the areas and therefore stays active with whichever overlay is chosen.
    for (const auto& overlay : Building->Children())
        overlay->SetActive(overlay == Overlay() || overlay == Ref<Node>(Tran_Missions));
    fading_.End();
    // The markers are placed anew after the fade, since a finished mission that has just been
    // removed may still have one.
    fading_.Own(FadeTo(Building, 1, kLabelFadeSeconds).OnComplete([this] {
        RemoveFinishedMissions();
        PlaceMissions();
    }));
}

// Does nothing unless OnClickBuild has begun a flight. With anim the light fades in for two thirds
// of a second and the black mask follows; without it the mask comes at once.
void Page_Dormitory::OnEnterCenter(int roomId, bool anim) {
    if (!entersRoom_) return;
    // EndFlight goes first, so the labels and the light are restored before the room page is
    // shown.
    const Action arrive = WhileOpen().Guard([this, roomId] {
        EndFlight();
        Page_DormitoryRole::Show(roomId);
    });
    const auto fadeToBlack = [arrive] {
        const bool fades = UIManagerEx::Instance().OpenUI<Page_BlackMask>(
            [arrive](auto& mask) { mask.Play(kThirdOfASecond, 2 * kThirdOfASecond, arrive); });
        // If the mask doesn't open, nobody would call arrive, and the page would stay under the
        // light that blocks its taps.
        if (!fades) arrive();
    };
    if (!anim) return fadeToBlack();
    WhileOpen().Own(FadeTo(Img_Enter_Light, 1, 2 * kThirdOfASecond).OnComplete(fadeToBlack));
}

void Page_Dormitory::OnCreate() {
    for (const auto& label : FindChild<DormitoryBuilding>()) {
        label->Init([this](int roomId) {
            // Taps on labels are ignored during a turn. EnterRoomOrEnterTask receives the flight
            // as a callback, so it decides whether the flight takes place.
            if (!CourtyardTurns()) EnterRoomOrEnterTask(roomId, [&] { OnClickBuild(roomId); });
        });
    }
    Tap(GO_MapEnter, [] { UIManagerEx::Instance().OpenUI<Page_DormitoryMap>(); });
    Tap(GO_PrivateLetterEnter, [] {
        if (ModelManager::Instance().Check(pb::DORMITORY_REST_ROOM)) UIManagerEx::Instance().OpenUI<Page_Lounge>();
    });
    Tap(GO_Pick, [this] { CollectRewards(); });
    Tap(Btn_Prosbg, kPlain, [this] { prosperityPanel_.Toggle(); });
    Tap(Btn_RoleTaskNum, kPlain, [this] { oddsPanel_.Toggle(); });
    Tap(Tran_mengban, kPlain, [] {}); // like any tap, it folds the panels
    // The prosperity panel starts folded when the page is created; the odds panel gets its state
    // at each opening.
    prosperityPanel_.JumpTo(false);
}

void Page_Dormitory::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Dormitory_TopName",
                       .back = [] { DormitorySceneMgr::Instance().Close(); },
                       .showExecution = true});
    const auto courtyard = DormitorySceneMgr::Instance().Controller();
    // During a turn the labels are left alone, because FadeInList brings them in when the new area
    // has arrived.
    if (!CourtyardTurns()) ShowArea(courtyard ? courtyard->Status() : area_);
    WatchRedPoint(WhileOpen(), GO_PickRedPoint, [] { return DormitoryManager::Instance().CheckCanPick(); });
    WatchRedPoint(WhileOpen(), GO_redPoint, [] { return PrivateLetterManager::Instance().UnReadLetter(); });
    odds_->CountDown(WhileOpen());
    oddsPanel_.JumpTo(opensWithOdds_);
    // Lets the odds survive the first call of FoldPanels, so the tap that comes first on a first
    // visit doesn't hide them unread.
    oddsOutlastATap_ = opensWithOdds_;

    using namespace SharedEventMsg;
    FillAfter({DormitoryTaskDramaChangeUI, DormitoryNpcChangeUI});
    WhileOpen(DormitoryTaskDramaAcceptAvaliableUI, [](const Event& played) {
        const auto& offer = played.Data<OfferedTask>();
        Page_DormitoryTask::Show(offer.taskId, offer.scenario);
    });
    WhileOpen(MsgHidenDomritoryUI, [this] { FoldPanels(); });
}

void Page_Dormitory::OnCloseUI() {
    DormitoryManager::Instance().HadEnterDormitory = true;
    UIBase::OnCloseUI();
    // The flag belongs to one opening. If this page object is opened again, the odds start folded.
    opensWithOdds_ = false;
    // Covers a page that closes in the middle of a flight. Otherwise Building could stay faded and
    // the light active at the next opening.
    EndFlight();
}

void Page_Dormitory::Fill() {
    const auto& dormitory = DormitoryManager::Instance();
    RefreshProsperity();
    odds_->Refresh();
    // An area without an overlay is passed over, while the rest of the page is still filled.
    if (const auto overlay = Overlay())
        for (const auto& label : overlay->GetBelow<DormitoryBuilding>()) label->Fresh();
    PlaceMissions();
    Txt_RoleTaskNum->SetText(
        fmt::format("{}/{}", dormitory.TaskList().size(), DormitoryConstant("DEFAULT_DAILY_QUEST_LIMIT")));
    ShowFeatureLock(GO_Pick, Txt_Picklock, pb::DORMITORY_DEFEND_REWARD);
    ShowFeatureLock(GO_PrivateLetterEnter, Txt_PrivateLetterlock, pb::DORMITORY_REST_ROOM);
    const auto courtyard = DormitorySceneMgr::Instance().Controller();
    // The courtyard's own status takes precedence over area_, which changes only when an area is
    // shown and so lags behind during a turn.
    SelectArea(courtyard ? courtyard->Status() : area_);
}

// Fills the bar from the progress within the present level, for example 30/100, or the text for
// the maximum at the top level.
void Page_Dormitory::RefreshProsperity() {
    const int level = DormitoryManager::Instance().PrrosperityLv();
    const LevelProgress progress = ProsperityProgress(level);
    Img_prosperity->SetFill(progress.Share());
    Txt_prosperity->SetText(progress.top ? LocalizationManager::GetLocalString("UI_BASIC_MAX")
                                         : fmt::format("{}/{}", progress.gathered, progress.span));
    Txt_prosperityName->SetText(ProsperityName(level));
    Txt_NowPros->SetText(ProsperityName(level));

    // The next level is the row with the following number: at level 4 it is row 5. Where there is
    // none, the name and the unlock list are emptied and Tran_maxLv takes the place of Img_point.
    const auto* next = DormitoryLevelExpCSVData::Instance().Lookup(level + 1);
    Txt_NextPros->SetText(next ? next->Name.Text() : "");
    Img_point->SetActive(next);
    Tran_maxLv->SetActive(!next);
    unlocks_.Show(next ? next->UnlockDescStrs() : Strings(), &Com_UnlockDesc::Refresh);
}

void Page_Dormitory::SelectArea(DormitoryStatus selected) {
    const auto fill = [selected](Com_AreaItem& button, const DormitoryStatus& area) {
        button.Fresh(area, area == selected);
    };
    // With a courtyard the tap merely asks for a turn, and the labels follow when it reports back.
    // Without one the area is shown directly.
    const auto turn = [this](const DormitoryStatus& area) {
        const auto courtyard = DormitorySceneMgr::Instance().Controller();
        courtyard ? courtyard->Trigger(area) : FadeInList(area);
    };
    areas_.Show(kCourtyardAreas, fill, turn, {});
}

void Page_Dormitory::PlaceMissions() {
    for (const auto& marker : Tran_Missions->Children()) {
        // Hidden first, so the old markers are out of sight whenever their destruction takes
        // effect.
        marker->SetActive(false);
        Destroy(marker);
    }
    PlaceMarkersOf<Com_EventMission>(EventMissionManager::Instance(), area_, Tran_Missions);
    PlaceMarkersOf<Com_HideMission>(HideMissionManager::Instance(), area_, Tran_Missions);
}

// The exchange reads and clears the flag in one go: on a first visit the first call folds just the
// prosperity panel, the second call folds the odds too.
void Page_Dormitory::FoldPanels() {
    if (!std::exchange(oddsOutlastATap_, false)) oddsPanel_.Fold();
    prosperityPanel_.Fold();
}

void Page_Dormitory::CollectRewards() {
    if (!ModelManager::Instance().Check(pb::DORMITORY_DEFEND_REWARD)) return;
    if (!DormitoryManager::Instance().CheckCanPick()) return Toast("UI_DORMITORY_NONE_PICK");
    // The answer goes to the hook that opens the list of liking gains. It is bound to the life of
    // this page, not to its being open.
    DormitoryRequstDispatcher::Instance().ReqBatchReciveDefendReward(
        WhileAlive().Guard([](const pb::ResBatchReciveDefendReward& answer) { screens::openCardsLikingUp(answer); }));
}

void Page_Dormitory::OnClickBuild(int roomId) {
    // The flight would end in front of a page that doesn't open.
    if (!ModelManager::Instance().CheckCanOpenPage<Page_DormitoryRole>()) return;
    // Must be set before EnterBuild, because OnEnterCenter returns at once without it and the room
    // would never be shown.
    entersRoom_ = true;
    Img_Enter_Light->SetActive(true); // it also keeps all taps off
    // The light is active but still invisible; OnEnterCenter fades it in.
    Img_Enter_Light->GetOrAdd<FadeGroup>()->SetAlpha(0);
    fading_.End();
    fading_.Own(FadeTo(Building, 0, kThirdOfASecond));
    DormitorySceneMgr::Instance().EnterBuild(roomId);
}

// May be called more than once for a flight, on arrival and again on closing. The exchange lets
// the first call through and makes the others harmless.
void Page_Dormitory::EndFlight() {
    if (!std::exchange(entersRoom_, false)) return;
    fading_.End();
    Building->GetOrAdd<FadeGroup>()->SetAlpha(1);
    Img_Enter_Light->SetActive(false);
    if (const auto courtyard = DormitorySceneMgr::Instance().Controller()) courtyard->InitShow();
}

// The overlay is found by the number of its area: an area with the value 2 has its labels under
// the child named "2".
Ref<Node> Page_Dormitory::Overlay() const { return Building->Find(std::to_string(static_cast<int>(area_))); }

} // namespace game
