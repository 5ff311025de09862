#pragma once
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// Makes its node larger on a screen that is narrower than the design's, so that the scenery below it fills the picture
/// of a camera that keeps its width. It follows when the screen is resized.
class GrowingScenery final : public Component {
public:
    void OnWake() override;

private:
    void Fit();

    Vec3 scale_;
};

} // namespace game
