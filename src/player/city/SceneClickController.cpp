#include "player/city/SceneClickController.h"

#include "activities/Open.h"
#include "activities/model/ActivityModle_SandTable.h"
#include "common/Open.h"
#include "common/model/PlayerGuideManager.h"
#include "engine/input/HitArea.h"
#include "engine/ui/Canvas.h"
#include "player/city/CityManager.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

/// In pixels of the screen. A finger that went further was swiping the city.
constexpr float kLongestTapWay = 60;

/// The assistant takes no hits, so a touch on it also reaches the building behind it.
bool IsOnAFigure(Vec2 screen) {
    const auto camera = UIManagerEx::Instance().UICamera();
    const auto area = camera ? HitArea::At(camera->ScreenToWorld(screen).XY()) : nullptr;
    return area && Canvas::Of(area->Owner());
}

void OpenFirstEventMap() {
    for (const auto& map : kEventMaps)
        if (ActivityModle_SandTable::IsOpenSandTable(map.module)) return OpenActivityMap(map.module);
    Toast("UI_FUNC_NOT_OPEN");
}

} // namespace

ENGINE_COMPONENT(SceneClickController);

void SceneClickController::OnStart() {
    setOnClick([this](const PointerEventPtr& tap, Ref<Node>) { OnTap(*tap); }, Owner());
}

void SceneClickController::OnTap(const PointerEvent& tap) {
    if (std::abs(tap.position.x - tap.pressPosition.x) > kLongestTapWay || IsOnAFigure(tap.pressPosition)) return;
    const auto& building = Owner().Name();
    if (building == "dormitoryimg") return CityManager::Instance().OpenDormitory();
    if (PlayerGuideManager::Instance().DormitoryTouch) return;
    if (building == "activityimg") OpenFirstEventMap();
    if (building == "guildimg") JumpTo(pb::GUILD_MODEL);
}

} // namespace game
