/*
 * Loads the template of a maze's map and moves the marker and the root over it. LoadMap ties the
 * boxes of the table to places in the template and fills items_, from which positions and fog are
 * then read. The marker is set after loading and cleared by Release together with the root, so a
 * marker stands for a loaded map. To follow a box, the root is shifted the opposite way; Overview
 * keeps it at the origin.
 */
#include "maze/map/MazeMapView.h"

#include "framework/assets/AssetPoolManager.h"
#include "ui/effects/UIGray.h"

namespace game {

ENGINE_COMPONENT(MazeMapItemData);

void MazeMapItemData::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<MazeMapItemData>("id", &MazeMapItemData::id)
        .Add<MazeMapItemData>("RoadIcon", &MazeMapItemData::RoadIcon)
        .Add<MazeMapItemData>("AdjoinId", &MazeMapItemData::AdjoinId)
        .Add<MazeMapItemData>("AdjoinRoad", &MazeMapItemData::AdjoinRoad);
}

bool MazeMapView::LoadMap(const MarzeMapCSVDataInfo& map, Ref<Node> parent, const BoxLoaded& loaded) {
    Release();
    const std::string name = map.MapTemplate + (kind_ == Kind::Big ? "" : "_Small");
    root_ = AssetPoolManager::Instance().Load("uiprefab/marze.bundle", name, parent);
    if (!root_) return false;
    // Set only after the template was found, so a failed load leaves 0 and the caller can try
    // again.
    mapId_ = map.MapId;
    root_->ResetPlace();
    root_->SetLocalScale(Scale());

    const auto& boxes = MarzeMapBoxCSVData::Instance().GetCurMapDataInfo(map.MapId);
    for (const auto& child : root_->Children()) {
        const auto item = child->Get<MazeMapItemData>();
        if (!item || !item->RoadIcon) continue;
        const auto box = std::ranges::find(boxes, item->id, &MarzeMapBoxCSVDataInfo::Position);
        if (box == boxes.end())
            log::Error("配置有误  配置表MarzeMapBox 无法找到Position = {}的信息", item->id);
        else if (items_.try_emplace((*box)->ID, item).second)
            loaded((*box)->ID, item->RoadIcon->Owner());
    }
    return true;
}

void MazeMapView::Release() {
    Destroy(std::exchange(root_, {}));
    marker_ = {};
    items_.clear();
    mapId_ = 0;
}

void MazeMapView::JumpToTarget(int boxId) {
    if (!marker_) return;
    // Undoes the turn that Step gave the figure.
    marker_->SetLocalRotation({});
    marker_->SetLocalPosition(PlaceOf(boxId));
    root_->SetLocalPosition(RootPlaceFor(boxId));
}

float MazeMapView::CentringTime(int boxId) const {
    constexpr float kUnitsPerSecond = 3000;
    if (!root_) return 0;
    const Vec3 way = RootPlaceFor(boxId) - root_->LocalPosition();
    // The longer axis sets the time: 1500 across and 600 up take 1500 / 3000 = 0.5 seconds.
    return std::max(std::abs(way.x), std::abs(way.y)) / kUnitsPerSecond;
}

void MazeMapView::Centre(Scope& scope, int boxId, float seconds) {
    if (!marker_) return;
    marker_->SetLocalPosition(PlaceOf(boxId));
    scope.Own(MoveTo(root_, RootPlaceFor(boxId), seconds));
}

void MazeMapView::Step(Scope& scope, int boxId, float seconds) {
    if (!marker_) return;
    const Vec3 goal = PlaceOf(boxId);
    // The figure looks to the right. Straight up and down count as left.
    if (kind_ == Kind::Big) marker_->SetLocalRotation({0, goal.x > marker_->LocalPosition().x ? 0.f : 180.f, 0});
    scope.Own(MoveTo(marker_, goal, seconds));
    scope.Own(MoveTo(root_, RootPlaceFor(boxId), seconds));
}

void MazeMapView::ShowFog(const MarzeMap& map) {
    // canPassBoxs holds box ids while AdjoinId holds item ids, so the passable boxes are first
    // turned into item ids.
    std::set<int> passable;
    for (const auto& [boxId, item] : items_)
        if (map.canPassBoxs.contains(boxId)) passable.insert(item->id);

    for (const auto& [boxId, item] : items_) {
        for (size_t slot = 0; slot < std::min(item->AdjoinId.size(), item->AdjoinRoad.size()); ++slot) {
            if (passable.contains(item->id) && passable.contains(item->AdjoinId[slot]))
                UIGray::Recovery(item->AdjoinRoad[slot]);
            else
                UIGray::SetUIGray(item->AdjoinRoad[slot]);
        }
        if (const MarzeBoxInfo* box = map.Boxs.Find(boxId); box && map.IsInReach(*box))
            UIGray::RecoverySceneObject(item->RoadIcon);
        else
            UIGray::SetSceneObjectGraphicGray(item->RoadIcon);
    }
}

Vec3 MazeMapView::PlaceOf(int boxId) const {
    const auto item = items_.find(boxId);
    return item == items_.end() ? Vec3() : item->second->Owner().LocalPosition();
}

// The offset is scaled because the root's position is measured in the parent, outside its own
// scale: at 0.62 a box at (200, -100) puts the root at (-124, 62).
Vec3 MazeMapView::RootPlaceFor(int boxId) const { return kind_ == Kind::Overview ? Vec3() : PlaceOf(boxId) * -Scale(); }

float MazeMapView::Scale() const { return kind_ == Kind::Big ? 1 : 0.62f; }

} // namespace game
