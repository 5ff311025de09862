#pragma once
#include "engine/draw/Renderable.h"
#include "engine/motion/Tween.h"
#include "framework/Namespace.h"

// The small components that templates of effects and models may carry.
namespace game {

/// Lets an effect that is played on a target fly there from the attacker.
class Missile final : public Component {
public:
    /// Starts at the child "Muzzle" of the model, or at the model itself, and points along its way.
    void FlyFrom(const Node& model);

    void OnDisabled() override { flight_.Kill(); }
    static void Describe(Fields& fields);

private:
    float seconds_ = 0.25f;
    Tween flight_;
};

/// Scrolls the texture of the renderer beside it.
class SpriteOffset final : public Component {
public:
    /// The speed in tenths of the texture per second.
    Vec2 m_vecSpeed;
    bool m_bPlayOnAwake = false;

    bool IsPlaying() const { return playing_; }
    bool IsPlayOnAwake() const { return m_bPlayOnAwake; }
    void Play() { playing_ = true; }
    void Pause() { playing_ = false; }
    /// Stops, and puts the texture back where it was at the start.
    void Stop();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    void SetOffset(Vec2 offset);

    Ref<Renderable> renderer_;
    Vec2 startOffset_;
    bool playing_ = false;
};

/// Lets the clip of an effect hide that effect, by the mark "HideEntity".
class EffectsAnimator final : public Component {
public:
    void HideEntity() { Owner().SetActive(false); }
    static void Describe(Fields& fields);
};

/// Marks the model of a role.
class RoleControler final : public Component {};

} // namespace game
