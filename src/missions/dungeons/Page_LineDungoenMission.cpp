#include "missions/dungeons/Page_LineDungoenMission.h"

#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/input/EventTriggerListener.h"
#include "framework/util/MiscUtil.h"
#include "missions/dungeons/LineRules.h"
#include "missions/dungeons/Page_LineDungeonTask.h"
#include "missions/model/MissionDispatchers.h"
#include "player/model/PlayerDataManager.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "tables/fights/Enemy.h"

namespace game {

ENGINE_COMPONENT(Com_LineMission);
ENGINE_COMPONENT(Page_LineDungoenMission);

namespace {

constexpr std::string_view kLineAtlas = "atlas/15_hurdle.bundle";

std::string FloorLabel(const LineDungeonCSVDataInfo& floor) {
    return LocalizationManager::GetFormatLocalString("UI_LINE_DUNGEON_MISSION_LAYER", floor.Layer);
}

void EnterLineFight(const LineDungeonTypeCSVDataInfo& line, int missionId, int teamId) {
    using Guards::Need;
    const auto team = GroupManager::Instance().GetGroup(teamId);
    if (!GroupManager::Instance().CheckEnterBattle(teamId, {}) ||
        !Need(team && team->HasCards(), "UI_GROUP_CARD_CANNOT_NONE") ||
        !Need(FitsLine(*team, line), "UI_GROUP_CARD_PROP_ERROR", std::string(line.Name)))
        return;
    const auto [index, position] = ChosenAssist();
    LineDungeonRequestDispatcher::Instance().sendEnterLineMission(teamId, missionId, index, position);
}

} // namespace

void Com_LineMission::Refresh(const LineDungeonCSVDataInfo& floor) {
    passed_ = IsFloorPassed(floor.ID);
    Txt_Layer->SetText(FloorLabel(floor));
    ShowSprite(Img_Status, kLineAtlas, passed_ ? "15_qy_pic_g" : "15_qy_pic_suo");

    const bool current = !passed_ && LineDungeonManager::Instance().GetMission(floor.ID);
    const auto* boss = current ? EnemyCSVData::Instance().getInfoByID(floor.BossID) : nullptr;
    Tran_Boss->SetActive(boss);
    if (!boss) return;
    ShowSprite(Img_Boss, boss->BundlePortraitRes, boss->PortraitRes);
    ShowElement(Img_AtkType, boss->AtkElement());
}

void Com_LineMission::Select(bool selected) {
    using namespace dungeon_colors;
    Img_Select->SetActive(selected);
    ShowSprite(Img_StatusBg, kLineAtlas, selected ? "15_bg_qy_xz" : "15_bg_qy_wxz");
    Txt_Layer->SetColor(selected ? kSelected : passed_ ? kReached : kLocked);
}

void Page_LineDungoenMission::Open(int typeId) {
    if (const auto* line = LineDungeonTypeCSVData::Instance().getInfoByID(typeId))
        UIManagerEx::Instance().OpenUI<Page_LineDungoenMission>([line](auto& page) { page.line_ = line; });
}

void Page_LineDungoenMission::SweepMission(const LineMission& mission) {
    using namespace Guards;
    const auto* floor = LineDungeonCSVData::Instance().getInfoByID(mission.MissionId);
    if (floor && Need(IsCleared(&mission), "UI_MISSION_NOT_PASS") && RoomFor(floor->sweepRward()))
        LineDungeonRequestDispatcher::Instance().sendSweepLineMission(floor->ID);
}

void Page_LineDungoenMission::OnCreate() {
    floors_.Bind([this](Com_LineMission& row, Floor floor, int index) { FillRow(row, floor, index); });
    floors_.OnTap([this](Floor floor) { Select(floor); });
    EventTriggerListener::Get(floors_.Widget()->GetScrollView()->Owner())->onBeginDrag.Set([this](auto...) {
        Btn_Locate->SetActive(true);
    });
    Tap(Btn_Fight, [this] { OnGroup(); });
    Tap(Btn_Task, [this] { Page_LineDungeonTask::Open(line_->ID); });
    Tap(Btn_Locate, [this] { Locate(); });
}

void Page_LineDungoenMission::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_LINE_DUNGEN_PAGE"});
    WatchRedPoint(WhileOpen(), Img_TaskRed,
                  [this] { return LineDungeonManager::Instance().hasCompleteTask(line_->ID); });
    Txt_DungeonName->SetText(line_->Name);
    ShowSprite(Img_Place, line_->BundleTypeImg, line_->TypeImg);

    selected_ = nullptr;
    Fill();
    Locate();
}

void Page_LineDungoenMission::Fill() {
    current_ = CurrentFloorIndex(line_->ID);
    const auto& floors = LineDungeonCSVData::Instance().OfType(line_->ID);
    const Floor selected = std::exchange(selected_, nullptr);
    floors_.Show({floors.begin(), floors.end()});
    if (selected) Select(selected);
}

void Page_LineDungoenMission::FillRow(Com_LineMission& row, Floor floor, int index) {
    row.Refresh(*floor);
    // The current floor takes the selection back whenever it comes into view.
    if (index == current_) Select(floor);
    row.Select(floor == selected_);
}

void Page_LineDungoenMission::Locate() {
    Btn_Locate->SetActive(false);
    if (floors_.Count() == 0) return;
    floors_.ScrollTo(current_.value_or(0));
    Select(floors_.Records()[current_.value_or(0)]);
}

void Page_LineDungoenMission::Select(Floor floor) {
    if (std::exchange(selected_, floor) == floor) return;
    for (int index = 0; index < floors_.Count(); ++index)
        if (const auto row = floors_.RowAt(index)) row->Select(floors_.Records()[index] == floor);
    ShowFloor();
}

void Page_LineDungoenMission::ShowFloor() {
    Txt_Floor->SetText(FloorLabel(*selected_));
    Txt_Desc->SetText(selected_->Desc);
    ShowPower(selected_->RecommendPower);
    if (current_) backdrop_.ShowStage(selected_->StageId);

    ResourceItems rewards;
    Resource::AddToViewListItem(selected_->First(), rewards, true);
    const bool received = IsCleared(LineDungeonManager::Instance().GetMission(selected_->ID));
    rewards_.Show(
        rewards, [received](Com_Item& icon, const ResourceItem& item) { icon.Refresh(item, {.received = received}); },
        [](const ResourceItem& item) { OpenItemTip(item); });
}

void Page_LineDungoenMission::ShowPower(int recommended) {
    auto& teams = GroupManager::Instance();
    const bool hard = teams.GetMaxTeamPower() < recommended;
    Txt_Power->SetText(std::to_string(recommended));
    ShowSprite(Img_PowerBoard, kLineAtlas, hard ? "15_bg_tjzl_difficulty" : "15_bg_tjzl_simple");
    Txt_Recommend->SetColor(MiscUtil::ParseHexToColor(hard ? "fec1a9" : "99ffdb"));
}

void Page_LineDungoenMission::OnGroup() const {
    using Guards::Need;
    if (!selected_) return;
    const auto* held = LineDungeonManager::Instance().GetMission(selected_->ID);
    if (!Need(PlayerDataManager::Instance().CheckEnough(selected_->Consumes()), "UI_Resource_Not_Enough") ||
        !Need(held, "UI_MISSION_NOT_OPEN") || !Need(!IsCleared(held), "MISSION_IS_PASS"))
        return;
    FightEntry{.dungeon = pb::DUNGEON_LINE,
               .subType = selected_->Type,
               .mission = *held,
               .stageId = selected_->StageId,
               .element = *line_->AtkElemix,
               .cost = 0,
               .fight = [line = line_, id = selected_->ID](int team) { EnterLineFight(*line, id, team); }}
        .Open();
}

} // namespace game
