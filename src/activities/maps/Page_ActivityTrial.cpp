/*
 * Lists the missions of a trial, shows the selected one in a panel and leads from there to the
 * team page and the fight. Everything that differs between the kinds of trial is reached through
 * the TrialKind that Open stores in the page. BeginVisit fills the list and selects a mission, and
 * Fill then draws whatever is selected. The selection lives in the list and also in the manager's
 * curSelectMissionConf, from which a later visit can take it up again.
 */
#include "activities/maps/Page_ActivityTrial.h"

#include "activities/maps/EventPages.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "ui/effects/UIGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_TrialMission);
ENGINE_COMPONENT(Page_ActivityTrial_1);
ENGINE_COMPONENT(Page_ActivityTrial_2);

namespace {

void OpenTeamForTrial(const TrialKind* kind, const TrialColumns* trial) {
    // A null trial means that nothing is selected. It is treated like a mission that may not be
    // played: a toast, and a repeated run ends.
    if (!trial || !kind->MayPlay(*trial)) {
        Toast("UI_MISSION_NOT_OPEN");
        return AbandonRun();
    }
    // The callback holds the two pointers by value and nothing of the page, so it doesn't need the
    // page to be there when the team is chosen.
    const auto fight = [kind, trial](int team) {
        if (!GroupManager::Instance().CheckEnterBattle(team, trial->consumes())) return;
        // The way back leads to this grade, also when the player has looked at another one since.
        kind->Manager().curSelectMissionConf = trial;
        const auto [index, position] = ChosenAssist();
        kind->SendEnterFight(team, trial->ID, index, position);
    };
    FightEntry{.feature = kind->names.feature,
               .dungeon = kind->names.dungeon,
               .mission = Imission(*kind->Manager().GetActivityTrialMission(trial->ID)),
               .stageId = trial->StageId,
               .element = kind->TeamElement(*trial),
               .fight = fight}
        .Open();
}

} // namespace

void Com_TrialMission::Refresh(const TrialKind& kind, const TrialColumns& trial, bool selected) {
    constexpr Color kNotSelected{105 / 255.f, 121 / 255.f, 137 / 255.f, 1};
    const auto* held = kind.Manager().GetActivityTrialMission(trial.ID);
    ShowSprite(Img_Card, trial.MissionImgBundle, trial.MissionImg);
    ShowElement(Img_AtkEle, trial.GetAtkEle());
    Txt_Name->SetText(trial.DifficultName);
    Txt_Name->SetColor(selected ? kWhite : kNotSelected);
    Img_Select->SetActive(selected);
    // The mission may not be held yet, in which case it counts as not passed.
    Tran_Pass->SetActive(held && held->Finished());
    kind.IsLit(trial) ? UIGray::RecoverySceneObject_Color(Img_Bg) : UIGray::SetSceneObjectGraphicGray_Color(Img_Bg);
}

void Page_ActivityTrial::Open(const TrialKind& kind, int activityId, std::optional<int> selectMission) {
    // The kind is captured by its address. A plain [=] would copy the object behind the reference,
    // and the page would then keep a pointer into the callback. The cast requires that names.page
    // names a class derived from Page_ActivityTrial.
    UIManagerEx::Instance().OpenUI(kind.names.page, [=, kind = &kind](UIBase& opened) {
        auto& page = static_cast<Page_ActivityTrial&>(opened);
        page.kind_ = kind;
        page.activityId_ = activityId;
        page.selectMission_ = selectMission;
    });
}

void Page_ActivityTrial::OnCreate() {
    missions_.Bind([this](Com_TrialMission& row, Trial trial, int index) {
        row.Refresh(*kind_, *trial, missions_.IsSelected(index));
    });
    missions_.OnTap([this](Trial trial) {
        // A refused mission leaves the selection and the panel as they were.
        if (!kind_->MayPlay(*trial)) return Toast("UI_MISSION_NOT_OPEN");
        SelectMission(trial);
        Fill();
    });
    // The selection is read at the tap. Without one, null is passed on and OpenTeamForTrial
    // answers it.
    panel_->onFight = [this] { OpenTeamForTrial(kind_, missions_.SelectedRecord().value_or(nullptr)); };
}

void Page_ActivityTrial::BeginVisit() {
    const auto rows = kind_->Manager().Rows(activityId_);
    // The rows have to be in the list before SelectMission and ScrollTo below, which find the
    // mission among them.
    missions_.Show(rows, &TrialColumns::ID, Scroll::ToStart);
    const Trial selected = FirstSelection(rows);
    // With no rows the panel is hidden and nothing gets selected, which is why the other methods
    // allow for an empty selection.
    panel_->Active(selected != nullptr);
    if (!selected) return;
    SelectMission(selected);
    missions_.ScrollTo(*missions_.SelectedIndex());
}

void Page_ActivityTrial::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = std::string(kind_->names.page)});
    FillAfter({SharedEventMsg::Fresh_Activity_Data});

    const Trial selected = missions_.SelectedRecord().value_or(nullptr);
    // The trial is fixed at this opening, so the callback keeps its mission even if the player
    // taps another row later.
    BattleContinuousfighting::Instance().ContinueFromMissionPage(
        [kind = kind_, selected] { OpenTeamForTrial(kind, selected); });
}

void Page_ActivityTrial::Fill() {
    if (CloseWithActivity(*this, activityId_)) return;
    // Refilling runs the bound row function again, which moves the highlight to the row that is
    // selected now.
    missions_.Refill();
    const auto selected = missions_.SelectedRecord();
    if (!selected) return;
    // The first star opens the optional, the second follows the pointer to the table row.
    const auto& trial = **selected;
    Txt_MissionName->SetText(trial.Name);
    Txt_MissionDesc->SetText(trial.Desc);
    ShowSprite(Img_Trial, trial.MissionImgBundle, trial.MissionImg);
    auto facts = FactsOfEventMission(trial, kind_->Manager().GetActivityTrialMission(trial.ID));
    facts.dropLook = {.suitText = true, .cardBubble = false};
    panel_->Show(facts);
    backdrop_.ShowStage(trial.StageId);
}

Page_ActivityTrial::Trial Page_ActivityTrial::FirstSelection(const std::vector<Trial>& rows) {
    const auto& trials = kind_->Manager();
    // A run stays with its own mission, also when its first win has opened the next one.
    const int repeated = RepeatedMissionId().value_or(0);
    // The remembered mission is left out while IsNewMission is set, so that the manager's usual
    // choice gets its turn.
    const int remembered = !trials.IsNewMission && trials.curSelectMissionConf ? trials.curSelectMissionConf->ID : 0;
    const auto* usual = trials.GetLastActivityTrialMission(activityId_);
    // The first id that is among the rows wins. A source with nothing to offer gives 0 and is
    // passed over, as no row is expected to have that id. With 0, 12, 11 and 13 the result is row
    // 12, or row 11 if 12 isn't listed.
    for (const int id : {repeated, selectMission_.value_or(0), remembered, usual ? usual->MissionId : 0})
        if (const auto row = std::ranges::find(rows, id, &TrialColumns::ID); row != rows.end()) return *row;
    return rows.empty() ? nullptr : rows.front();
}

void Page_ActivityTrial::SelectMission(Trial trial) {
    // The manager and the list must change together: the list drives what is drawn now, the
    // manager what FirstSelection remembers on the next visit.
    kind_->Manager().curSelectMissionConf = trial;
    missions_.Select(trial->ID);
}

} // namespace game
