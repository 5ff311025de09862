#pragma once
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// Lets two fingers scale its node. It goes on growing in each frame in which they are farther apart than they began,
/// and shrinking while they are nearer.
class MazeScale final : public Component {
public:
    float maxScale = 1, minScale = 0.5f;

    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    /// The way between the fingers when the second one came down, in pixels.
    float beginDistance_ = 0;
};

} // namespace game
