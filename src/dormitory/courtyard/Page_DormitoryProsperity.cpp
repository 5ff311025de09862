/*
 * Shows a gain of prosperity in one or two views. Refresh stores the numbers, OnOpenUI draws the
 * gain, and a tap leads to the view of the new level if the level has changed, or else closes the
 * page. Both views start through ShowView, which uses Txt_Continue as the sign that taps count.
 */
#include "dormitory/courtyard/Page_DormitoryProsperity.h"

#include "common/widgets/Pictures.h"
#include "dormitory/courtyard/CourtyardWidgets.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "framework/util/Chance.h"

namespace game {

ENGINE_COMPONENT(Com_TaskRatioUp);
ENGINE_COMPONENT(Com_UnlockRoomMark);
ENGINE_COMPONENT(Page_DormitoryProsperity);

void Com_TaskRatioUp::Refresh(const DailyQuestRatioData& odds) {
    const auto percent = [](double parts) { return MiscUtil::ToPercent(parts / MiscUtil::RANDOM_DENOMINATOR, 0); };
    Txt_Name->SetText(TaskQualityLabel(odds.Quality));
    Txt_Ratio->SetText(percent(odds.Ratio));
    // The sign is set apart from the absolute value, so a loss gets a single minus and a change of
    // 0 gets a plus.
    Txt_RatioUp->SetText((odds.RatioUp < 0 ? "-" : "+") + percent(std::abs(odds.RatioUp)));
}

void Com_UnlockRoomMark::Refresh(int roomId) {
    const auto* room = DormitoryRoomCSVData::Instance().getInfoByID(roomId);
    // A room without a row in the table hides its mark instead of showing an empty one.
    Active(room);
    if (!room) return;
    Txt_Name->SetText(room->Name.Text());
    ShowSprite(Img_city, room->BundleRoomLittleImg, room->RoomLittleImg);
}

// Just stores the values. They must be set before OnOpenUI runs, since it draws the gain from
// them.
void Page_DormitoryProsperity::Refresh(int addPros, int oldProsLv, int nowProsLv) {
    addPros_ = addPros;
    oldProsLv_ = oldProsLv;
    nowProsLv_ = nowProsLv;
}

void Page_DormitoryProsperity::OnCreate() {
    Tap(GO_Mask, kPlain, [this] {
        if (!Txt_Continue->ActiveSelf()) return;
        // From level 3 to 4 the first tap shows the new level and the second closes the page. From
        // 4 to 4 the first tap closes it.
        GO_ProsperityUp->ActiveSelf() && oldProsLv_ != nowProsLv_ ? ShowProsUp() : Close();
    });
}

void Page_DormitoryProsperity::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowProsAdd();
}

void Page_DormitoryProsperity::ShowProsAdd() {
    ShowView(false);
    // The bar shows the progress in the level reached, even when the gain has crossed a level.
    const LevelProgress progress = ProsperityProgress(nowProsLv_);
    Txt_ProsName->SetText(ProsperityName(nowProsLv_));
    Txt_ProsVal->SetText(progress.top ? "MAX" : fmt::format("{}/{}", progress.gathered, progress.span));
    Txt_AddVal->SetText(addPros_ >= 1 ? fmt::format("+{}", addPros_) : "");
    Img_Progress->SetFill(progress.Share());
}

void Page_DormitoryProsperity::ShowProsUp() {
    const auto& levels = DormitoryLevelExpCSVData::Instance();
    const auto* now = levels.getInfoByID(nowProsLv_);
    if (!now) return Close();
    ShowView(true);
    Txt_NowPros->SetText(ProsperityName(oldProsLv_));
    Txt_NextPros->SetText(now->Name.Text());
    // The row of the old level is passed along so that the change of the odds can be shown beside
    // their new values.
    odds_.Show(TaskOdds(*now, levels.getInfoByID(oldProsLv_)), &Com_TaskRatioUp::Refresh);
    Tran_Unlock->SetActive(!now->UnlockRoomIDInts().empty());
    rooms_.Show(now->UnlockRoomIDInts(), &Com_UnlockRoomMark::Refresh);
}

// Shows one view and hides the other. The view grows from 0.9 to full size in one second, and
// Txt_Continue appears at the end, which makes OnCreate's tap handler respond.
void Page_DormitoryProsperity::ShowView(bool levelUp) {
    GO_ProsperityUp->SetActive(!levelUp);
    GO_ProsLevelUp->SetActive(levelUp);
    Txt_Continue->SetActive(false);
    const auto view = levelUp ? Ref<Node>(GO_ProsLevelUp) : Ref<Node>(GO_ProsperityUp);
    view->SetLocalScale(0.9f);
    WhileOpen().Own(ScaleTo(view, 1, 1).Ease(Ease::OutBack).OnComplete([this] { Txt_Continue->SetActive(true); }));
}

} // namespace game
