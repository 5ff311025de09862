#include "missions/dungeons/Page_LineDungeon.h"

#include "activities/model/ActivityManager.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "missions/Open.h"
#include "missions/dungeons/LineRules.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_LineDungeon);
ENGINE_COMPONENT(Page_LineDungeon);

namespace {

bool IsLineOpenNow(const LineDungeonTypeCSVDataInfo& line) { return ActivityManager::Instance().Open(line.ActivityId); }

std::string WinFirstNote(const LineDungeonCSVDataInfo& floor) {
    const auto* line = LineDungeonTypeCSVData::Instance().getInfoByID(floor.Type);
    return LocalizationManager::GetFormatLocalString("UI_LINE_DUGEON_NEED_PASS_MISSION",
                                                     line ? std::string(line->Name) : std::string(), floor.Layer);
}

} // namespace

void Com_LineDungeon::InitItemData(const LineDungeonTypeCSVDataInfo& line) {
    line_ = &line;
    ShowSprite(Img_Glow, line.BundleTypeImg, line.TypeBgImg);
    ShowSprite(Img_Type, line.BundleTypeImg, line.TypeImg);
    Txt_Num->SetText(std::to_string(FloorsPassed(line.ID)));
    Txt_Name->SetText(line.Name);

    const bool open = IsLineOpenNow(line);
    const std::string hours = line.TimeDesc;
    Tran_OpenTime->SetActive(!open);
    Txt_OpenTime->SetText(hours == "0" ? "" : hours);

    const auto* awaited = FloorAwaitedBy(line.ID);
    Img_RedPoint->SetActive(!awaited && open && LineDungeonManager::Instance().hasCompleteTask(line.ID));
    ShowGray(Tran_Body, awaited);
    Tran_Lock->SetActive(awaited);
    if (awaited) Txt_lock->SetText(WinFirstNote(*awaited));
}

void Com_LineDungeon::Select() const {
    if (!line_ || !IsLineOpenNow(*line_)) return;
    const auto* awaited = FloorAwaitedBy(line_->ID);
    awaited ? prompts::toast(WinFirstNote(*awaited)) : OpenLineDungeon(line_->ID);
}

void Page_LineDungeon::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_LINE_DUNGEN_PAGE"});
}

void Page_LineDungeon::Fill() {
    using Line = const LineDungeonTypeCSVDataInfo*;
    std::vector<Line> lines;
    for (const auto& line : LineDungeonTypeCSVData::Instance().mDataInfoList())
        if (LineDungeonCSVData::Instance().OfType.First(line.ID)) lines.push_back(&line);
    lines_.Show(
        lines, [](Com_LineDungeon& entry, Line line) { entry.InitItemData(*line); },
        [this](Line line, int index) {
            if (!IsLineOpenNow(*line)) return Toast("UI_LINE_DUGEON_ACTIVITY_OPEN", std::string(line->TimeDesc));
            lines_.At(index)->Select();
        },
        {});
}

} // namespace game
