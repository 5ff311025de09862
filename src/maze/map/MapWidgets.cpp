/*
 * Fills the widgets of the exploration maps: the walking figure, the boxes of the big map and
 * those of the small ones. The box widgets take their look from the MarzeBoxInfo given to Refresh,
 * so a change in the model shows only after another Refresh. SmallMazeMap ties the small ones
 * together: Show loads the template when the map differs, makes the icons, then refreshes them and
 * places the marker.
 */
#include "maze/map/MapWidgets.h"

#include "framework/assets/AssetPoolManager.h"
#include "maze/boxes/MazeFight.h"
#include "player/model/PlayerDataManager.h"
#include "tables/dormitory/Units.h"
#include "ui/kit/LoadInto.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

namespace {

/// Shows the picture of a function at its own size. A bundle of "0" is none.
void ShowFuncIcon(Ref<Image> image, std::string_view bundle, std::string_view asset) {
    // Hidden until the load calls back, so the picture of an earlier function is not seen and a
    // box without one stays bare.
    image->Owner().SetActive(false);
    LoadInto(image, bundle, asset, [image] {
        image->Owner().SetActive(true);
        image->SetNativeSize();
    });
}

} // namespace

ENGINE_COMPONENT(Com_MarzeRole);
ENGINE_COMPONENT(Com_MarzeBoxFunc);
ENGINE_COMPONENT(Com_MarzeMiniRole);
ENGINE_COMPONENT(Com_MarzeBoxMiniFunc);

void Com_MarzeRole::Refresh() {
    auto unit = GetAsset(PlayerDataManager::Instance().AssistorId);
    if (unit) unit = AnimationUtil::GetAssetInfo(*unit, 0);
    if (!unit) return;
    // The skin is copied into the callback, because unit is gone once this method returns.
    LoadInto(SkeG_Role, unit->BundleModel, unit->Model, [this, skin = unit->PortraitRes] {
        SkeG_Role->SetSkin(skin);
        MoveStop();
    });
}

// A figure that is made for fights has only their "walk".
void Com_MarzeRole::MoveStart() { SkeG_Role->Play(SkeG_Role->HasAnimation("move") ? "move" : "walk", true); }

void Com_MarzeRole::MoveStop() { SkeG_Role->Play("idle", true); }

void Com_MarzeBoxFunc::Refresh(const MarzeMap& map, const MarzeBoxInfo& box, bool targeted) {
    const auto* func = box.GetBoxFunc();
    // A fight shows its monster only when it has no picture of its own; a mission with a bundle
    // other than "0" gets the icon instead.
    const bool showsMonster = func && func->BundleImg == "0" && func->Type == pb::MARZE_FUNC_MISSION;
    ShowFuncIcon(Img_Info, func ? func->BundleImg : "0", func ? func->Img : "0");
    Tran_Prefab->SetActive(showsMonster);
    if (showsMonster) ShowMonster(*func);
    GO_Select->SetActive(targeted);
    Img_Fog->SetActive(!map.IsInReach(box));
}

void Com_MarzeBoxFunc::ShowMonster(const MarzeBoxFuncitionCSVDataInfo& fight) {
    // The prefab is loaded once and kept for later calls. After a failed load the reference stays
    // empty, so the next fight shown here tries again.
    if (!comMission_) {
        const auto node = AssetPoolManager::Instance().Load(fight.BundleTemplate, fight.Template, Tran_Prefab);
        if (node) comMission_ = node->Get<Com_MarzeFuncMission>();
    }
    if (comMission_) comMission_->Refresh(fight);
}

void Com_MarzeBoxMiniFunc::Refresh(const MarzeBoxInfo& box) {
    const auto* func = box.GetBoxFunc();
    ShowFuncIcon(Img_Func, func ? func->BundleMiniImg : "0", func ? func->MiniImg : "0");
    Img_Gray->SetActive(!box.Explored);
}

void SmallMazeMap::Show(const MarzeCSVDataInfo& maze, Ref<Node> parent,
                        const std::function<void(int, Com_MarzeBoxMiniFunc&)>& made) {
    auto& pages = UIManagerEx::Instance();
    const auto* row = MarzeMapCSVData::Instance().getInfoByID(maze.MapId);
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!row || !map) return;
    if (MapId() != row->MapId) {
        // LoadMap destroys the old icons with their root, so the references to them go first.
        icons_.clear();
        const auto addIcon = [&](int boxId, Ref<Node> spot) {
            const auto icon = icons_[boxId] = pages.OnCreatUI<Com_MarzeBoxMiniFunc>(spot);
            if (!icon) return;
            icon->Owner().SetName(fmt::format("MiniBox{}", boxId));
            if (made) made(boxId, *icon);
        };
        if (!LoadMap(*row, parent, addIcon)) return;
        if (const auto marker = pages.OnCreatUI<Com_MarzeMiniRole>(Root())) SetMarker(marker->Owner());
    }
    RefreshBoxes();
    JumpToTarget(map->CurBoxId);
}

void SmallMazeMap::RefreshBoxes() {
    for (const auto& [boxId, icon] : icons_)
        if (const MarzeBoxInfo* box = MarzeManager::Instance().GetBox(boxId); box && icon) icon->Refresh(*box);
}

} // namespace game
