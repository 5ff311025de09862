#include "battle_ui/units/CrystalRoleController.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

namespace game {
namespace {

constexpr float kEnterSeconds = 0.5f, kExitSeconds = 0.1f;

} // namespace

ENGINE_COMPONENT(CrystalRoleController);

void CrystalRoleController::OnEnter() {
    for (const auto& sprite : Owner().GetBelow<SpriteRenderer>()) {
        sprite->SetAlpha(0);
        FadeTo(sprite, 1, kEnterSeconds);
    }
}

void CrystalRoleController::OnExit() {
    for (const auto& sprite : Owner().GetBelow<SpriteRenderer>()) FadeTo(sprite, 0, kExitSeconds);
    Sequence().Interval(kExitSeconds).OnComplete([node = Ref(Owner())] { Destroy(node); });
}

} // namespace game
