#include "missions/widgets/Com_AreaMap.h"

#include "framework/objects/Util.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/LoadInto.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_AreaMap);

void Com_AreaMap::ShowBackground(const AreaColumns& area) {
    const auto slots = Tran_mapBg->Children();
    const Strings& pictures = *area.BgImgs;
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->SetActive(i < pictures.size());
        if (i >= pictures.size()) continue;
        const auto bundle = fmt::format("texture/map/{}/{}.bundle", area.Folder, pictures[i]);
        Util::SetTexture(slots[i]->Get<RawImage>(), bundle, pictures[i]);
        slots[i]->SetWidth(Tran_mapBg->Width() / std::min(pictures.size(), slots.size()));
    }
}

void Com_AreaMap::ShowMissions(const std::vector<MapMission>& missions) {
    missions_.Show(missions, [this](Com_SandMission& node, const MapMission& mission) {
        node.Refresh(mission);
        node.onEnter = [this](const MapMission& entered) {
            const Vec2 position = entered.position;
            if (onMission) onMission(entered.id);
            WalkTo(position);
        };
    });
}

void Com_AreaMap::ShowFigure() {
    const auto art = AnimationUtil::GetAssetInfo(PlayerDataManager::Instance().AssistorId, 0);
    if (!art) return;
    LoadInto(SkeG_animation, art->BundleModel, art->Model, [this, skin = art->PortraitRes] {
        // Units that share a skeleton differ by the skin that has the name of their portrait.
        SkeG_animation->SetSkin("");
        SkeG_animation->SetSkin(skin);
        walk_ ? Stride() : StandStill();
    });
}

void Com_AreaMap::PlaceFigure(Vec2 position) {
    goal_ = position;
    walk_.Kill();
    Tran_role->SetLocalPosition(PlaceBeside(position));
    StandStill();
    CenterOn(position);
}

void Com_AreaMap::CenterOn(Vec2 position) {
    // From this height both rows of islands can be seen whole between the bars at the top and at the bottom.
    constexpr float kMiddleOfBothRows = -30;
    // A spot may lie so far below the middle before the lower bar covers its stars, and so far above it before the
    // upper one covers its arrow.
    constexpr float kLowestInView = 145, kHighestInView = 75;
    const float height = std::clamp(kMiddleOfBothRows, position.y - kHighestInView, position.y + kLowestInView);
    drag_->FreshPosition({position.x, height});
}

void Com_AreaMap::WalkTo(Vec2 position) {
    constexpr float kSeconds = 2;
    if (position == goal_) return;
    goal_ = position;
    const Vec3 place = PlaceBeside(position);
    SkeG_animation->SetFlipped(place.x <= Tran_role->LocalPosition().x);
    Stride();
    walk_.Kill();
    walk_ = MoveTo(Tran_role, place, kSeconds).OnComplete([this] { StandStill(); });
}

void Com_AreaMap::OnCreate() { drag_->Init(Tran_Enlarge, Tran_Narrow, Sli_Map); }

Vec3 Com_AreaMap::PlaceBeside(Vec2 position) const {
    for (int i = 0; i < missions_.Count(); ++i)
        if (missions_.At(i)->Owner().LocalPosition().XY() == position) return {position.x - 140, position.y - 15, 0};
    // The islands of markers are smaller.
    return {position.x - 84, position.y - 56, 0};
}

void Com_AreaMap::Stride() { SkeG_animation->Play(SkeG_animation->HasAnimation("move") ? "move" : "walk", true); }

void Com_AreaMap::StandStill() {
    // It looks at what it stands beside.
    SkeG_animation->SetFlipped(false);
    SkeG_animation->Play("idle", true);
}

} // namespace game
