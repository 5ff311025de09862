/*
 * Gives templates their small behaviours: a flight from the attacker, a scrolling texture and
 * marks for clips. Describe registers the fields and calls that templates and clips reach by name.
 */
#include "battle_ui/stage/EffectParts.h"

#include <numbers>

#include "engine/Engine.h"
#include "engine/scene/Node.h"

namespace game {

ENGINE_COMPONENT(Missile);
ENGINE_COMPONENT(SpriteOffset);
ENGINE_COMPONENT(EffectsAnimator);
ENGINE_COMPONENT(RoleControler);

void Missile::FlyFrom(const Node& model) {
    const auto muzzle = model.Find("Muzzle");
    // Read before the node moves, as this is the place on the target that BattleEffect::Play gave
    // it. The start is set in world space and read back as local, so both ends compare.
    const Vec3 goal = Owner().LocalPosition();
    Owner().SetPosition(muzzle ? muzzle->Position() : model.Position());
    const Vec3 way = goal - Owner().LocalPosition();
    // Its art points to the right, and the node is mirrored where it has to fly to the left.
    if (way.x != 0) Owner().SetLocalRotation({0, 0, std::atan(way.y / way.x) * 180 / std::numbers::pi_v<float>});
    // The slope alone sets the angle: a way of (4, 4) gives 45 degrees, and (-4, 4) gives -45,
    // which on a mirrored node points up and to the left.
    flight_ = MoveTo(Owner(), goal, seconds_);
}

void Missile::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Missile>("seconds", &Missile::seconds_);
}

void SpriteOffset::Stop() {
    Pause();
    SetOffset(startOffset_);
}

void SpriteOffset::OnStart() {
    renderer_ = Owner().Get<Renderable>();
    // Noted before playing can begin, so Stop has the unscrolled offset to return to.
    if (renderer_) startOffset_ = renderer_->OwnMaterial().Get().offset;
    if (m_bPlayOnAwake) Play();
}

void SpriteOffset::OnFrame() {
    // A speed of 5 over a frame of 0.1 s adds 5 * 0.1 * 0.1 = 0.05 to the offset.
    if (playing_ && renderer_)
        SetOffset(renderer_->OwnMaterial().Get().offset + m_vecSpeed * (Engine::Get().DeltaTime() * 0.1f));
}

void SpriteOffset::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<SpriteOffset>("m_vecSpeed", &SpriteOffset::m_vecSpeed)
        .Add<SpriteOffset>("m_bPlayOnAwake", &SpriteOffset::m_bPlayOnAwake)
        .AddCall<SpriteOffset>("Play", &SpriteOffset::Play)
        .AddCall<SpriteOffset>("Pause", &SpriteOffset::Pause)
        .AddCall<SpriteOffset>("Stop", &SpriteOffset::Stop);
}

void SpriteOffset::SetOffset(Vec2 offset) {
    // Before OnStart, or without a renderer beside it, Stop merely pauses.
    if (!renderer_) return;
    auto values = renderer_->OwnMaterial().Get();
    values.offset = offset;
    renderer_->OwnMaterial().Set(values);
}

void EffectsAnimator::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.AddCall<EffectsAnimator>("HideEntity", &EffectsAnimator::HideEntity);
}

} // namespace game
