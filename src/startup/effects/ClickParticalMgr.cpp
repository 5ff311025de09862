/*
 * Plays a short skeleton animation where the player presses, with effects taken from a pool that
 * Init fills. OnFrame hands a press to PlayAt, which gets an effect from GetEffect and gives it
 * back through Release when its tween ends. The set of ids says which effects belong to the
 * present pool, so that Release knows whether to park or to destroy.
 */
#include "startup/effects/ClickParticalMgr.h"

#include "engine/assets/Template.h"
#include "engine/input/Touches.h"
#include "engine/motion/TweenValue.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/objects/Util.h"
#include "startup/StartupPorts.h"

namespace game {

void ClickParticalMgr::Init() {
    Reset();
    template_ = AssetLoadManager::LoadAsset<Template>("effect/clickeffect.bundle", "ClickEffect");
    for (int i = 0; i < poolNum; ++i) Release(Make());
}

ClickParticalMgr::Effect ClickParticalMgr::GetEffect() {
    if (parked_.empty()) return Make();
    const auto effect = parked_.back();
    parked_.pop_back();
    Util::SetActive(effect, true);
    return effect;
}

void ClickParticalMgr::Release(Effect effect) {
    if (!effect) return;
    if (!ids_.contains(effect->Id())) return Destroy(Ref<Node>(effect->Owner()));
    Util::SetActive(effect, false);
    Util::SetParent(effect, Owner());
    parked_.push_back(effect);
}

// The ids go first: Release then knows none of the parked effects and destroys them instead of
// parking them again. One that is still playing meets the same end when its tween completes.
void ClickParticalMgr::Reset() {
    ids_.clear();
    for (const auto& effect : std::exchange(parked_, {})) Release(effect);
}

void ClickParticalMgr::OnFrame() {
    if (const auto& touches = Touches::Get(); touches.Pressed()) PlayAt(touches.Position());
}

ClickParticalMgr::Effect ClickParticalMgr::Make() {
    if (!template_ || !template_->Pattern()->Get<SkeletonGraphic>()) return {};
    const auto effect = template_->Instantiate(Owner())->Get<SkeletonGraphic>();
    ids_.insert(effect->Id());
    return effect;
}

void ClickParticalMgr::PlayAt(Vec2 screen) {
    const auto canvas = startupPorts::canvasRoot();
    const auto camera = startupPorts::effectCamera();
    const auto point = canvas && camera ? ScreenToLocal(*canvas, screen, camera) : std::nullopt;
    // Without a point on the canvas no effect is taken, so none leaves the pool for nothing.
    const auto effect = point ? GetEffect() : nullptr;
    if (!effect) return;
    Util::SetParent(effect, canvas);
    effect->Owner().SetLocalPosition({point->x, point->y, 0});
    // A tween moves it, since players also tap while a fight stands still.
    const auto pose = [effect](double time) { effect->PoseAt("animation", static_cast<float>(time)); };
    const float length = effect->Length("animation");
    // A reused effect would otherwise show its last pose for a moment. The value then runs from 0
    // to the length in as many seconds, so an animation of 0.5 seconds takes just that.
    pose(0);
    TweenValue(effect, 0, length, length, pose).Unscaled().Owner(this).OnComplete([this, effect] { Release(effect); });
}

} // namespace game
