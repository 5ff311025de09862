#pragma once
#include <optional>

#include "engine/motion/Routine.h"
#include "framework/base/Port.h"

namespace game {

/// Shakes its node, such as the background of a story.
class StoryShake final : public Component {
public:
    /// The largest offset on each axis, in units of the world.
    Vec3 shakeRate{0.18f, 0.18f, 0};
    /// The seconds of the whole shake, and of one offset.
    float shakeTime = 0.5f, shakeDertaTime = 0.01f;

    /// `done` is called when the node is back in its place. A new shake ends the one before, without its callback.
    void Shake(Action done = {});
    /// Puts the node back at once.
    void Stop();

    void OnDisabled() override { Stop(); }
    static void Describe(Fields& fields);

private:
    Routine Shaking(Action done);
    void Restore();

    RoutineHandle shaking_;
    /// The local position at rest, while it shakes.
    std::optional<Vec3> rest_;
};

} // namespace game
