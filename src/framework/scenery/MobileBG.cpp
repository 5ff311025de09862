/*
 * Scrolls a layer by moving its node, and hides the end of the picture by setting the sprite back
 * by whole widths. OnStart adds the copies that fill the sides, OnFrame moves the node, and Wrap
 * then corrects the sprite below it. Stopping goes through one shared flag, which each layer reads
 * in its own frame. A stopped layer has switched itself off and no longer reads it, so AllStart
 * must enable the layers as well as clear the flag.
 */
#include "framework/scenery/MobileBG.h"

#include "framework/base/Singleton.h"

namespace game {
namespace {

struct Scrolling : Singleton<Scrolling> {
    bool stopped = false;
};

} // namespace

ENGINE_COMPONENT(MobileBG);

void MobileBG::AllStart() {
    Scrolling::Instance().stopped = false;
    if (const auto stage = currentStage())
        for (const auto& layer : stage->GetBelow<MobileBG>()) layer->SetEnabled(true);
}

void MobileBG::AllStop() { Scrolling::Instance().stopped = true; }

void MobileBG::Play() {
    // Home is a place in the world, so the sprite returns to it however far the node has scrolled.
    // The copies hang on the sprite and come along.
    if (sprite_) sprite_->Owner().SetPosition(home_);
    offset_ = 0;
    SetEnabled(true);
}

void MobileBG::Stop() {
    // Clouds stay enabled, since they need OnFrame to drift on at m_CloudSpeed.
    if (!cloud_) SetEnabled(false);
}

void MobileBG::SetPos(SpriteRenderer& target, const SpriteRenderer& reference, bool isPositive) {
    // Half of both widths: 20 and 10 put the two positions 15 apart, so that the edges meet.
    const float apart = (reference.Bounds().Width() + target.Bounds().Width()) / 2;
    Node& node = target.Owner();
    node.SetPosition({reference.Owner().Position().x + (isPositive ? -apart : apart), node.Position().y});
}

void MobileBG::OnStart() {
    cloud_ = Owner().Name().find("Cloud") != std::string::npos;
    const auto sprites = Owner().GetBelow<SpriteRenderer>();
    // Without a picture moves_ stays false, and OnFrame leaves the node where it is.
    if (sprites.empty() || !sprites.front()->GetSprite()) return;
    sprite_ = sprites.front();
    home_ = sprite_->Owner().Position().XY();
    moves_ = m_vecSpeed != Vec2();

    if (m_vecSpeed.y != 0) {
        // The copy goes on the side against the movement: a layer that sinks gets it above, one
        // that rises gets it below.
        const float above = std::copysign(sprite_->Bounds().Height(), -m_vecSpeed.y);
        AddCopy()->Owner().SetPosition({home_.x, home_.y + above});
    }
    // This copy takes the one above along, which fills the corner.
    if (m_vecSpeed.x != 0) {
        beside_ = AddCopy();
        SetPos(*beside_, *sprite_, m_vecSpeed.x > 0);
    }
    m_bPlayOnAwake || cloud_ ? Play() : Stop();
}

void MobileBG::OnFrame() {
    const bool stopped = Scrolling::Instance().stopped;
    if (stopped) Stop();
    // Judged by m_vecSpeed alone: a cloud that has only m_CloudSpeed doesn't move.
    if (!moves_) return;
    const Vec2 way = (stopped && cloud_ ? m_CloudSpeed : m_vecSpeed) * Engine::Get().DeltaTime();
    Owner().SetPosition(Owner().Position() + way);
    if (sprite_ && beside_) Wrap(way.x);
}

Ref<SpriteRenderer> MobileBG::AddCopy() {
    const auto copy = Clone(sprite_->Owner(), sprite_->Owner());
    // If the sprite sits on the layer's own node, the clone carries this component too, and would
    // scroll and copy itself in turn.
    for (const auto& layer : copy->GetBelow<MobileBG>()) Destroy(layer);
    copy->ResetPlace();
    return copy->Get<SpriteRenderer>();
}

void MobileBG::Wrap(float way) {
    // Since the copy looks the same, nobody sees the sprite jump back by whole widths.
    const float reached = offset_ + way;
    // With a width of 20, an offset of 19 and a step of 3, 22 is reached: the offset becomes 2 and
    // the sprite goes back by 20. The remainder keeps its sign, so -22 gives -2 and a move of 20
    // to the right.
    offset_ = Finite(std::fmod(reached, sprite_->Bounds().Width()));
    Node& node = sprite_->Owner();
    node.SetPosition(node.Position() + Vec3{offset_ - reached, 0});
    // By where it is, not by where it goes: clouds may drift against the way they scroll.
    if (offset_ != 0) SetPos(*beside_, *sprite_, offset_ > 0);
}

void MobileBG::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<MobileBG>("m_bPlayOnAwake", &MobileBG::m_bPlayOnAwake)
        .Add<MobileBG>("m_vecSpeed", &MobileBG::m_vecSpeed)
        .Add<MobileBG>("m_CloudSpeed", &MobileBG::m_CloudSpeed);
}

} // namespace game
