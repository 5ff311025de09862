#include "missions/dungeons/Page_Dungeon.h"

#include "common/model/ModelManager.h"
#include "common/widgets/TopBar.h"
#include "engine/ui/TextOutline.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/StringUtil.h"
#include "maze/Open.h"
#include "missions/Open.h"
#include "missions/model/LineDungeonManager.h"
#include "tables/fights/Stage.h"
#include "tables/system/Discrete.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/LoadInto.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_Dungeon);
ENGINE_COMPONENT(Com_Challenge);
ENGINE_COMPONENT(Page_Dungeon);

namespace {

struct DungeonMode {
    int type;
    pb::ModelType feature;
    void (*open)();
};

constexpr DungeonMode kDungeonModes[] = {{pb::DUNGEON_DAILY, pb::DAILY_DUNGEON_MODEL, [] { OpenDailyMission(); }},
                                         {pb::DUNGEON_LINE, pb::LINE_DUNGEON_MODEL, OpenLineDungeons},
                                         {pb::DUNGEON_MARZE, pb::MARZE_MODEL, OpenMaze},
                                         {pb::DUNGEON_EXP_DUNGEON, pb::EXP_DUNGEON_MODEL, OpenExpMission}};

/// Returns null, and logs an error, for a type that has no card.
const DungeonMode* FindDungeonMode(int type) {
    const auto* mode = std::ranges::find(kDungeonModes, type, &DungeonMode::type);
    if (mode != std::end(kDungeonModes)) return mode;
    log::Error("The hub has no card for the dungeon type {}", type);
    return nullptr;
}

void EnterDungeon(const DungeonTypeCSVDataInfo* row) {
    const auto* mode = FindDungeonMode(row->Type);
    ModelManager::Instance().Check(mode->feature, false) ? mode->open() : Toast("UI_DUNGEON_LOCKED");
}

} // namespace

void Com_Dungeon::InitItemData(const DungeonTypeCSVDataInfo& row) {
    const auto* mode = FindDungeonMode(row.Type);
    if (!mode) return;
    LoadInto(Raw_bg, row.BundleIcon, row.Icon);
    Txt_Title->SetText(row.Text);
    Txt_SecTitle->SetText(row.TextSec);
    for (const Ref<Text> title : {Ref<Text>(Txt_Title), Ref<Text>(Txt_SecTitle)})
        if (const auto outline = title->Owner().Get<TextOutline>())
            outline->SetColor(MiscUtil::ParseHexToColor(row.Color));
    Tran_RedPoint->SetActive(row.Type == pb::DUNGEON_LINE && LineDungeonManager::Instance().HasRedPoint());

    const bool open = ModelManager::Instance().Check(mode->feature, false);
    ShowGray(Tran_Dungeon, !open);
    Tran_Lock->SetActive(!open);
    if (!open) Txt_lock->SetText(ModelManager::OpenTxt(mode->feature));
}

void Page_Dungeon::OnCreate() {
    const auto* listed = DiscreteCSVData::Instance().getInfoByID("DUNGEON_PAGE_VIEW");
    if (!listed) return;
    for (const int type : StringUtil::ToIntArray(listed->Value, ';'))
        if (const auto* row = DungeonTypeCSVData::Instance().getInfoByID(type); row && FindDungeonMode(type))
            rows_.push_back(row);
}

void Page_Dungeon::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_DUNGEN_PAGE"});
}

void Page_Dungeon::Fill() {
    cards_.Show(rows_, [](Com_Dungeon& card, const DungeonTypeCSVDataInfo* row) { card.InitItemData(*row); },
                EnterDungeon, {.scalsize = 0.95f});
}

} // namespace game
