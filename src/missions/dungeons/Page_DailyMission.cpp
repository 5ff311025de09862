#include "missions/dungeons/Page_DailyMission.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "missions/dungeons/Page_BossTips.h"
#include "missions/model/DailyDungeonManager.h"
#include "missions/model/DungeonManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_DailyDungeon);
ENGINE_COMPONENT(Com_DailyMission);
ENGINE_COMPONENT(Page_DailyMission);

namespace {

std::vector<const DailyMissionCSVDataInfo*> DailyRowsWith(int DailyMissionCSVDataInfo::* column, int value) {
    std::vector<const DailyMissionCSVDataInfo*> rows;
    for (const auto& row : DailyMissionCSVData::Instance().mDataInfoList())
        if (row.*column == value) rows.push_back(&row);
    return rows;
}

const DailyMission* HeldDailyMission(int missionId) { return DailyDungeonManager::Instance().GetMission(missionId); }

/// A mission is free until it has been won.
bool IsDailyMissionFree(int missionId) {
    const auto* held = HeldDailyMission(missionId);
    return held && held->Status == pb::MISSION_STATUS_OPEN;
}

void OpenTeamForDailyMission(const DailyMissionCSVDataInfo* row) {
    if (!row) return;
    const auto fight = [row](int team) {
        if (!IsDailyMissionFree(row->ID) && !GroupManager::Instance().CheckEnterBattle(team, row->Conumes())) return;
        const auto [index, position] = ChosenAssist();
        // The way back leads to this mission, also when the player has looked at another one since.
        auto& model = DailyDungeonManager::Instance();
        model.curDailyMissonType = row->Type;
        model.curSelectMissonID = row->ID;
        model.SendEnterFightDailyMission(team, row->ID, row->Type, index, position);
    };
    DailyDungeonManager::Instance().curSelectMissonID = row->ID;
    FightEntry{.feature = pb::DAILY_DUNGEON_MODEL,
               .dungeon = pb::DUNGEON_DAILY,
               .subType = row->Type,
               .mission = DungeonManager::GetMission(pb::DUNGEON_DAILY, row->ID),
               .stageId = row->StageId,
               .cost = IsDailyMissionFree(row->ID) ? 0 : StaminaIn(row->Conumes()),
               .fight = fight}
        .Open();
}

} // namespace

void Com_DailyDungeon::Refresh(const DailyMissionCSVDataInfo& kind, bool selected) {
    ShowSprite(Img_Type, kind.BundleTypeImg, kind.TypeImg);
    Txt_Name->SetText(kind.TypeName);
    Txt_Name->SetColor(selected ? dungeon_colors::kSelected : dungeon_colors::kReached);
    Img_Selectkuang->SetActive(selected);
    Img_Clear->SetActive(std::ranges::all_of(DailyRowsWith(&DailyMissionCSVDataInfo::Type, kind.Type),
                                             [](const auto* row) { return IsCleared(HeldDailyMission(row->ID)); }));
}

void Com_DailyMission::Refresh(const DailyMissionCSVDataInfo& mission, bool selected) {
    using namespace dungeon_colors;
    const bool held = HeldDailyMission(mission.ID);
    Txt_Name->SetText(mission.Name);
    Txt_Name->SetColor(selected ? kSelected : held ? kReached : kLocked);
    Img_Lock->SetActive(!held && !selected);
    Tran_Point->SetActive(selected);
}

void Page_DailyMission::OnCreate() {
    kinds_.Bind(
        [this](Com_DailyDungeon& row, Mission kind, int index) { row.Refresh(*kind, kinds_.IsSelected(index)); });
    kinds_.OnTap([this](Mission kind) { OnKindTapped(kind); });
    missions_.Bind([this](Com_DailyMission& row, Mission mission, int index) {
        row.Refresh(*mission, missions_.IsSelected(index));
    });
    missions_.OnTap(
        [this](Mission mission) {
            shown_ = mission;
            Fill();
        },
        {});
    panel_->onFight = [this] { OpenTeamForDailyMission(shown_); };
    panel_->onEnemy = &Page_BossTips::Open;
}

void Page_DailyMission::BeginVisit() {
    const auto repeated = RepeatedMissionId();
    Enter(DailyMissionCSVData::Instance().getInfoByID(
        repeated ? *repeated : DailyDungeonManager::Instance().GetCurTypeMaxMission()));
    kinds_.ScrollTo(std::max(kinds_.SelectedIndex().value_or(0) - 1, 0));
}

void Page_DailyMission::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_DAILY_DUGENON_PAGE"});
    BattleContinuousfighting::Instance().ContinueFromMissionPage(
        [mission = shown_] { OpenTeamForDailyMission(mission); });
}

void Page_DailyMission::Fill() {
    kinds_.Show(DailyRowsWith(&DailyMissionCSVDataInfo::PreId, 0), &DailyMissionCSVDataInfo::Type);
    if (!shown_) return panel_->OfferFight(false);
    kinds_.Select(shown_->Type);
    missions_.Show(DailyRowsWith(&DailyMissionCSVDataInfo::Type, shown_->Type), &DailyMissionCSVDataInfo::ID);
    missions_.Select(shown_->ID);
    ShowMission();
}

void Page_DailyMission::ShowMission() {
    Txt_DungeonName->SetText(shown_->TypeName);
    Txt_Desc->SetText(shown_->TypeDesc);
    ShowSprite(Img_Place, shown_->BundleTypeImg, shown_->TypeImg);
    backdrop_.ShowStage(shown_->StageId);

    const auto* held = HeldDailyMission(shown_->ID);
    panel_->Show({.stageId = shown_->StageId,
                  .recommendedPower = shown_->RecommendPower,
                  .cost = IsCleared(held) ? StaminaIn(shown_->Conumes()) : 0,
                  .drops = DropsOfMission(*shown_),
                  .dropLook = {.cardBubble = false},
                  .won = IsCleared(held)});
    panel_->OfferFight(held);
}

void Page_DailyMission::OnKindTapped(Mission kind) {
    if (PlayerDataManager::Instance().Level < kind->OpenLevel) return Toast("UI_DUNGEON_NOT_OPEN");
    auto& model = DailyDungeonManager::Instance();
    model.curSelectMissonID = 0;
    model.curDailyMissonType = kind->Type;
    Enter(DailyMissionCSVData::Instance().getInfoByID(model.GetCurTypeMaxMission()));
}

void Page_DailyMission::Enter(Mission mission) {
    constexpr int kRowsAboveSelection = 4;
    shown_ = mission;
    Fill();
    missions_.ScrollTo(std::max(missions_.SelectedIndex().value_or(0) - kRowsAboveSelection, 0));
}

} // namespace game
