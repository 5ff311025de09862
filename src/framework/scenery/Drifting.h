#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "framework/Namespace.h"

/// Things that cross the sky of a scene again and again. The view is taken to lie around the origin of the world;
/// speeds are world units in a second.
namespace game {

/// A sprite or figure that drifts to the left, and comes in from the right when it has left the view. One without a
/// speed sideways stands still.
class CloudsMovement final : public Component {
public:
    /// The second is added while the fighters run.
    Vec2 m_vecSpeed, m_vecSpeedUp;

    /// These two change the speed of all clouds at once.
    static void SpeedUp();
    static void SpeedDown();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    /// The place on the right where the cloud comes in, just out of sight.
    Vec2 entry_;
};

/// A cloud that flies on for as far again, before it begins anew where it first stood.
class BirdsMovement final : public Component {
public:
    Vec2 m_vecSpeed;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    Vec3 start_;
    float end_ = 0;
};

/// Moves either way, and jumps to `initPos` when it is too far from the middle.
class CloudsMoveLoop final : public Component {
public:
    /// Too far is the x of `initPos`, plus half of this sprite and half of the screen when there is one.
    Ref<SpriteRenderer> parentSpr;
    Vec2 speed;
    /// The height is that at which it first stood.
    Vec2 initPos;
    bool IsMove = true;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    float reach_ = 0;
};

} // namespace game
