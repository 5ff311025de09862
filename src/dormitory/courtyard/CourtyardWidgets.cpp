/*
 * Fills the small parts of the courtyard's page: room labels, area buttons, task odds with their
 * countdown, and the locks of features. Fresh and Refresh draw the state of the moment, so they
 * have to be called again after a change. A room label needs Init first, since that finds the row
 * on which its Fresh depends. The countdown renews itself until its scope ends.
 */
#include "dormitory/courtyard/CourtyardWidgets.h"

#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"
#include "net/login/LoginDataManager.h"
#include "ui/effects/ShowGray.h"

namespace game {

ENGINE_COMPONENT(DormitoryBuilding);
ENGINE_COMPONENT(Com_AreaItem);
ENGINE_COMPONENT(Com_DormitoryTaskRatio);
ENGINE_COMPONENT(Com_DormitoryRatioPanel);
ENGINE_COMPONENT(Com_UnlockDesc);

namespace {

// An empty room counts only when CardManager has a card for it. Room labels and area buttons share
// this test for their red points.
bool WaitsForACard(const DormitoryRoom& room) {
    return !room.UnitId && CardManager::Instance().HasCardCanDefend(room.RoomId);
}

} // namespace

void DormitoryBuilding::Init(std::function<void(int roomId)> tapped) {
    // The node tree holds the key: a node "3" below a parent "2" finds the row with AreaID 2 and
    // AreaLocation 3. A name that is no number equals no row, so the label hides.
    const auto area = ParseNumber<int>(Owner().Parent()->Name()), place = ParseNumber<int>(Owner().Name());
    config_ = DormitoryRoomCSVData::Instance().Find(
        [&](const auto& row) { return row.AreaID == area && row.AreaLocation == place; });
    Active(config_);
    if (config_) Tap(Owner(), {.scalsize = 0.95f}, [this, tapped = std::move(tapped)] { tapped(config_->ID); });
}

void DormitoryBuilding::Fresh() {
    if (!config_) return;
    constexpr Color kLockedName{0.875f, 0.875f, 0.875f, 1}, kLockedLeaderFrame{0, 1, 1, 1};
    const auto& dormitory = DormitoryManager::Instance();
    // A null room means that it is still locked. Its name, background and leader's frame then look
    // different, and it shows no red point.
    const auto* room = dormitory.GetDormitoryRoom(config_->ID);
    const bool ofLeader = config_->RoleRoom;
    roomName->SetText(config_->Name.Text());
    roomName->SetColor(room ? kWhite : kLockedName);
    leaderRoom->SetActive(room && ofLeader);
    ShowSprite(bg, atlas::kCourtyard, !room ? "13_bg_csmc02" : ofLeader ? "13_bg_csmc01" : "13_bg_csmc");
    ShowHeadFrame(headFrame, ofLeader);
    headFrame->SetColor(!room && ofLeader ? kLockedLeaderFrame : kWhite);

    const RoomHeads heads = HeadsOfRoom(config_->ID);
    DefendHead->Active(heads.station.has_value());
    if (heads.station) DefendHead->Fresh(*heads.station);
    guests_.Show(heads.guests, &Com_RoleTask::Fresh);
    // The room is tested first because both other conditions read it.
    redPoint->SetActive(room && (WaitsForACard(*room) || !dormitory.GetExperienceList(room->UnitId).empty()));
}

void Com_AreaItem::Fresh(DormitoryStatus area, bool selected) {
    constexpr std::array kNames{"UI_SHENGDIAN", "UI_CHENGGUO", "UI_NANYUAN", "UI_YIZHENGTING"};
    constexpr std::array kIcons{"13_icon_st", "13_icon_cg", "13_icon_ny", "13_icon_yzt"};
    const int areaId = static_cast<int>(area);
    // Areas count from 1 and the arrays from 0, so area 2 takes index 1, "UI_CHENGGUO". A value
    // outside 1 to 4 makes at() throw.
    Name->SetText(LocalizationManager::GetLocalString(kNames.at(areaId - 1)));
    ShowSprite(Building, atlas::kCourtyard, StringUtil::Add(kIcons.at(areaId - 1), selected ? "01" : "02"));
    ShowSprite(Area, atlas::kCourtyard, selected ? "13_btn_bg_icon02" : "13_btn_bg_icon01");
    RedPoint->SetActive(std::ranges::any_of(DormitoryManager::Instance().FindAreaRoom(areaId), WaitsForACard));
}

void Com_DormitoryTaskRatio::Refresh(const DailyQuestRatioData& odds) {
    Txt_Name->SetText(TaskQualityLabel(odds.Quality));
    // Ratio is a share of RANDOM_DENOMINATOR. The cast makes this a division of doubles, which
    // keeps the fraction.
    Txt_Ratio->SetText(MiscUtil::ToPercent(static_cast<double>(odds.Ratio) / MiscUtil::RANDOM_DENOMINATOR, 2));
}

void Com_DormitoryRatioPanel::Refresh() {
    const auto* level = DormitoryLevelExpCSVData::Instance().Lookup(DormitoryManager::Instance().PrrosperityLv());
    // A level without a row clears the strip, so the odds of an earlier level do not stay.
    level ? odds_.Show(TaskOdds(*level), &Com_DormitoryTaskRatio::Refresh) : odds_.Clear();
}

void Com_DormitoryRatioPanel::CountDown(Scope& scope) {
    // Replaces any old text first, since ShowTimeLeft writes nothing when less than a second is
    // left.
    Txt_FlushTime->SetText(MiscUtil::TimeLeftToString(0, 1));
    ShowTimeLeft();
    scope.Every(1, [this] { ShowTimeLeft(); });
}

void Com_DormitoryRatioPanel::ShowTimeLeft() {
    // Computed anew on each tick, so the countdown goes on by itself once the manager has a later
    // time.
    const auto left = MiscUtil::TimeUntil(DormitoryManager::Instance().TaskNextFlushTime());
    if (left >= 1)
        Txt_FlushTime->SetText(MiscUtil::TimeLeftToString(left, 1));
    else if (LoginDataManager::Instance().MayAsk())
        DormitoryManager::SendFlushTime();
}

std::string TaskQualityLabel(int quality) {
    const auto* row = QualityCSVData::Instance().getInfoByID(quality);
    if (!row) return "";
    return LocalizationManager::GetFormatLocalString("UI_DAILY_QUEST_RAITO", row->DailyQuestColor, row->Name.Text());
}

void ShowFeatureLock(Ref<Node> button, Ref<Text> lock, pb::ModelType feature) {
    const bool open = ModelManager::Instance().Check(feature, false);
    Util::SetActive(lock, !open);
    if (!open) lock->SetText(ModelManager::OpenTxt(feature));
    ShowGray(button, !open);
}

} // namespace game
