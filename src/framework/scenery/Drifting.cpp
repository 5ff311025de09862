/*
 * Moves scenery by its speed in each frame and sets it back once it has passed a limit. The limits
 * are worked out in OnStart from the widths of the picture and the canvas, so a later change of
 * either doesn't move them. The three components share the step in Drift, and differ in where the
 * limit lies and where they return to. One flag for all clouds adds the second speed.
 */
#include "framework/scenery/Drifting.h"

#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "framework/base/Singleton.h"

namespace game {
namespace {

struct Wind : Singleton<Wind> {
    bool strong = false;
};

float WidthOf(const Ref<SpriteRenderer>& picture) {
    return picture && picture->GetSprite() ? picture->GetSprite()->Size().x : 0;
}

// A figure that has its data goes before a sprite. With neither the width is 0, and OutOfSight
// then gives just half of the canvas.
float WidthOf(const Node& node) {
    const auto figure = node.Get<SkeletonAnimation>();
    return figure && figure->Data() ? figure->Data()->size.x : WidthOf(node.Get<SpriteRenderer>());
}

/// How far from the middle something of this width is just out of sight. Canvas units and not pixels, since a coarser
/// screen shows no less of the world.
float OutOfSight(float width) { return (width + Screen::Get().CanvasSize().x) / 2 / kUnitsPerWorld; }

/// Moves it on by one frame, and gives the x at which it arrives.
float Drift(Node& node, Vec2 speed) {
    node.SetPosition(node.Position() + speed * Engine::Get().DeltaTime());
    return node.Position().x;
}

} // namespace

ENGINE_COMPONENT(CloudsMovement);

void CloudsMovement::SpeedUp() { Wind::Instance().strong = true; }
void CloudsMovement::SpeedDown() { Wind::Instance().strong = false; }

void CloudsMovement::OnStart() { entry_ = {OutOfSight(WidthOf(Owner())), Owner().Position().y}; }

void CloudsMovement::OnFrame() {
    // Only the cloud's own speed counts here: one that has nothing but m_vecSpeedUp sideways stays
    // where it is.
    if (m_vecSpeed.x == 0) return;
    const Vec2 speed = Wind::Instance().strong ? m_vecSpeed + m_vecSpeedUp : m_vecSpeed;
    // The limit mirrors the entry: a cloud that enters at 6 goes back there once it is left of -6.
    // The height is reset as well, so a slanting drift doesn't add up from round to round.
    if (Drift(Owner(), speed) < -entry_.x) Owner().SetPosition(entry_);
}

void CloudsMovement::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<CloudsMovement>("m_vecSpeed", &CloudsMovement::m_vecSpeed)
        .Add<CloudsMovement>("m_vecSpeedUp", &CloudsMovement::m_vecSpeedUp);
}

ENGINE_COMPONENT(BirdsMovement);

void BirdsMovement::OnStart() {
    start_ = Owner().Position();
    // Twice the way to the edge: if 6 is just out of sight, the bird turns back at -12, which
    // leaves the sky empty for a while.
    end_ = -2 * OutOfSight(WidthOf(Owner()));
}

void BirdsMovement::OnFrame() {
    if (m_vecSpeed.x != 0 && Drift(Owner(), m_vecSpeed) < end_) Owner().SetPosition(start_);
}

void BirdsMovement::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<BirdsMovement>("m_vecSpeed", &BirdsMovement::m_vecSpeed);
}

ENGINE_COMPONENT(CloudsMoveLoop);

void CloudsMoveLoop::OnStart() {
    // Replaces whatever height the scene has set in initPos.
    initPos.y = Owner().Position().y;
    // Without parentSpr and with initPos.x at -8 the reach is 8, so something that drifts to the
    // right goes from -8 to 8 and starts over.
    reach_ = std::abs(initPos.x + (parentSpr ? OutOfSight(WidthOf(parentSpr)) : 0));
}

void CloudsMoveLoop::OnFrame() {
    // While IsMove is off, Drift isn't called at all. The distance is taken without its sign, so
    // one test serves both directions.
    if (IsMove && std::abs(Drift(Owner(), speed)) > reach_) Owner().SetPosition(initPos);
}

void CloudsMoveLoop::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<CloudsMoveLoop>("parentSpr", &CloudsMoveLoop::parentSpr)
        .Add<CloudsMoveLoop>("speed", &CloudsMoveLoop::speed)
        .Add<CloudsMoveLoop>("initPos", &CloudsMoveLoop::initPos)
        .Add<CloudsMoveLoop>("IsMove", &CloudsMoveLoop::IsMove);
}

} // namespace game
