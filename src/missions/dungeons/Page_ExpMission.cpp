#include "missions/dungeons/Page_ExpMission.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/widgets/TopBar.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/ExpDungeonManager.h"
#include "missions/model/MissionDispatchers.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "ui/kit/LoadInto.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_ExpMission);
ENGINE_COMPONENT(Page_ExpMission);

namespace {

void OpenTeamForExpMission(const ExpMissionCSVDataInfo* row) {
    if (!row) return;
    const auto fight = [row](int team) {
        if (!GroupManager::Instance().CheckEnterBattle(team, row->Conumes())) return;
        const auto [index, position] = ChosenAssist();
        ExpMissionDispatcher::Instance().SendEnterFightExpMission(team, row->ID, index, position);
    };
    ExpDungeonManager::Instance().curSelectMissonID = row->ID;
    FightEntry{.feature = pb::EXP_DUNGEON_MODEL,
               .dungeon = pb::DUNGEON_EXP_DUNGEON,
               .mission = DungeonManager::GetMission(pb::DUNGEON_EXP_DUNGEON, row->ID),
               .stageId = row->StageId,
               .cost = StaminaIn(row->Conumes()),
               .fight = fight}
        .Open();
}

} // namespace

void Com_ExpMission::Refresh(const ExpMissionCSVDataInfo& mission, bool selected) {
    using dungeon_colors::kReached, dungeon_colors::kSelected;
    constexpr Color kNotHeld{137 / 255.f, 137 / 255.f, 137 / 255.f, 1};
    const bool held = ExpDungeonManager::Instance().GetMission(mission.ID);
    Txt_Val->SetText(mission.Name);
    Txt_Val->SetColor(selected ? kSelected : held ? kReached : kNotHeld);
    GO_Lock->SetActive(!held);
    Img_bg->SetActive(selected);
}

void Page_ExpMission::OnCreate() {
    missions_.Bind([this](Com_ExpMission& row, Mission mission, int index) {
        row.Refresh(*mission, missions_.IsSelected(index));
    });
    missions_.OnTap(
        [this](Mission mission) {
            if (!ExpDungeonManager::Instance().GetMission(mission->ID)) return Toast("UI_MISSION_NOT_OPEN");
            missions_.Select(mission->ID);
            Fill();
        },
        {});
    panel_->SetCaptions("ui_exp_mission_reward", "ui_exp_mission_enter");
    panel_->onFight = [this] { OpenTeamForExpMission(missions_.SelectedRecord().value_or(nullptr)); };
}

void Page_ExpMission::Refresh() {
    // A run must not go on with another mission than its own.
    const auto repeated = RepeatedMissionId();
    missions_.Select(repeated.value_or(ExpDungeonManager::Instance().GetCurTypeMaxMission()));
    Fill();
    if (!repeated && !missions_.Selected()) {
        missions_.SelectAt(0);
        Fill();
    }
    missions_.ScrollTo(missions_.SelectedIndex().value_or(0));
}

void Page_ExpMission::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_EXP_DUGENON_PAGE"});
    BattleContinuousfighting::Instance().ContinueFromMissionPage(
        [mission = missions_.SelectedRecord().value_or(nullptr)] { OpenTeamForExpMission(mission); });
}

void Page_ExpMission::Fill() {
    std::vector<Mission> rows;
    for (const auto& row : ExpMissionCSVData::Instance().mDataInfoList()) rows.push_back(&row);
    missions_.Show(std::move(rows), &ExpMissionCSVDataInfo::ID);
    const Mission mission = missions_.SelectedRecord().value_or(nullptr);
    if (!mission) return;
    Txt_DungeonName->SetText(mission->Name);
    Txt_Desc->SetText(mission->Desc);
    LoadInto(Raw_Bg, mission->BundleMissionImg, mission->MissionImg);
    panel_->Show({.stageId = mission->StageId,
                  .recommendedPower = mission->RecommendPower,
                  .cost = StaminaIn(mission->Conumes()),
                  .drops = DropsOfMission(*mission),
                  .dropLook = {.cardBubble = false},
                  .won = IsCleared(ExpDungeonManager::Instance().GetMission(mission->ID))});
}

} // namespace game
