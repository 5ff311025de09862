/*
 * Shows the world map and turns a tap on a chapter's sign into a visit to that area. Fill puts the
 * areas of the current difficulty, which InitData or the switch has set, on the blocks that
 * OnCreate collected. A tap plays the zoom, and its end closes the page and hands the area to the
 * chapter map. The touch setting of Img_Flicker doubles as the zoom flag, and Fill does nothing
 * while it is on.
 */
#include "missions/map/Page_SandTableMap.h"

#include "framework/objects/Util.h"
#include "missions/map/Page_SandTable.h"
#include "missions/model/SandTableManager.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_Chapter);
ENGINE_COMPONENT(Page_SandTableMap);

// The number is the place in the table's list plus one, so the third area of a difficulty gets 3.
// The search compares addresses, so `area` has to be the table's own row: with five chapters, a
// copy would be numbered 6.
std::string ChapterTitle(const SandTableAreaCSVDataInfo& area) {
    const auto chapters = SandTableAreaCSVData::Instance().GetAreaIdFromMissionType(area.Difficulty);
    const int number = static_cast<int>(std::ranges::find(chapters, &area) - chapters.begin()) + 1;
    using namespace LocalizationManager;
    return GetFormatLocalString("UI_SANDTABLE_MAP_CHAPTER", number, GetLocalString(area.Name));
}

void Com_Chapter::Refresh(const SandTableAreaCSVDataInfo& area) {
    constexpr Color kLocked{170 / 255.f, 170 / 255.f, 170 / 255.f, 1};
    const auto& map = SandTableManager::Instance();
    const bool held = map.GetArea(area.AreaId);
    const char* open = area.Difficulty == pb::MISSION_DIFF_NORMAL ? "08_pic_nd_pt" : "08_pic_nd_kn";
    Util::SetSprite(Img_type, "atlas/08_sandtable.bundle", held ? open : "08_pic_lock", true);
    Txt_Name->SetText(ChapterTitle(area));
    Txt_Name->SetColor(held ? kWhite : kLocked);
    Img_RedDot->SetActive(map.AreaStarFinish(area.AreaId));
    Owner().SetLocalPosition({area.PositionFloats().x, area.PositionFloats().y, 0});
}

// An id without a row, such as 0, falls back to the normal difficulty.
void Page_SandTableMap::InitData(int areaId) {
    const auto* area = SandTableAreaCSVData::Instance().getInfoByID(areaId);
    shown_ = area ? DifficultyOf(*area) : pb::MISSION_DIFF_NORMAL;
}

void Page_SandTableMap::OnCreate() {
    for (const auto& node : Tran_maskParent->Children()) {
        // The size is read before the block is added, so it is the index of that block. The
        // handler keeps the index because a reference would dangle once the vector grows.
        Tap(node, kPlain, [this, index = blocks_.size()] { OnClickEnterCurMap(blocks_[index]); });
        blocks_.push_back({UIManagerEx::Instance().OnCreatUI<Com_Chapter>(node)});
    }
    Tap(Tran_Back, [this] { Close(); });
    difficulty_->onSwitch = [this](auto difficulty) {
        SandTableManager::Instance().CurSelectMissionId = 0;
        shown_ = difficulty;
        Fill();
    };
}

void Page_SandTableMap::OnOpenUI() {
    UIBase::OnOpenUI();
    // Arrive closes the page without ending the zoom. If the flag were still on at the next
    // opening, Fill would skip the signs and the picture would take every touch.
    SetMoving(false);
    SkeG_WorldMap->Play("idle", true);
    Img_Flicker->SetColor(kWhite.WithAlpha(0));
    WhileOpen().Listen(SkeG_WorldMap->passedEvent, [this](const std::string& event) {
        if (event == "Flicker") WhileOpen().Own(FadeTo(Ref<Graphic>(Img_Flicker), 1, 1 / 3.f));
    });
    const auto drift = [this](Ref<Image> cloud, float seconds) {
        cloud->SetColor(kWhite.WithAlpha(0));
        WhileOpen().Own(FadeTo(Ref<Graphic>(cloud), 1, seconds).Loops(kEndless, Loop::BackAndForth));
    };
    // The two lengths differ so that the clouds don't fade in step.
    drift(Img_2_Cloud, 4);
    drift(Img_6_Cloud, 4.5f);
}

void Page_SandTableMap::Fill() {
    if (IsMoving()) return; // the signs are out of sight
    difficulty_->Show(shown_);
    difficulty_->ShowRedPoints();
    // Without this, a block that has no chapter in the new difficulty would keep the one from the
    // old.
    for (auto& block : blocks_) block.area = nullptr;
    for (const auto* area : SandTableAreaCSVData::Instance().GetAreaIdFromMissionType(shown_)) {
        // The name is a block number counted from 1: "3" goes to blocks_[2]. Text that isn't a
        // number becomes 0 and is logged like a number that is too high.
        const int number = ParseNumber<int>(area->AnimationName).value_or(0);
        if (number >= 1 && number <= std::ssize(blocks_))
            blocks_[number - 1].area = area;
        else
            log::Error("沙盘地图块数量小于配置章节=>请检查配置表SandTableArea");
    }
    for (const auto& [sign, area] : blocks_) {
        sign->Active(area != nullptr);
        if (area) sign->Refresh(*area);
    }
}

// An empty block ignores the tap, and a locked area only gets a message. Area "3" zooms with the
// animation "D3"; where the skeleton has none, the player arrives at once.
void Page_SandTableMap::OnClickEnterCurMap(const Block& block) {
    if (!block.area) return;
    const int areaId = block.area->AreaId;
    if (!SandTableManager::Instance().GetArea(areaId)) return Toast("UI_SANDTABLE_LOCK");
    const std::string zoom = "D" + block.area->AnimationName;
    if (!SkeG_WorldMap->HasAnimation(zoom)) return Arrive(areaId);

    // The flag goes up before the signs are hidden, so that a Fill during the zoom can't bring
    // them back.
    SetMoving(true);
    for (const auto& each : blocks_) each.sign->Active(false);
    WhileOpen().Listen(SkeG_WorldMap->Play(zoom).Completed(), [this, areaId] { Arrive(areaId); });
}

void Page_SandTableMap::Arrive(int areaId) {
    Close();
    if (const auto page = UIManagerEx::Instance().GetUI<Page_SandTable>()) page->EnterArea(areaId);
}

} // namespace game
