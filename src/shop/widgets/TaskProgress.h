#pragma once
#include "engine/ui/Image.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One segment of a bar of activity points, which leads to a reward.
class TaskProgress final : public UIBase {
public:
    /// Fills the segment as far as the points have come from `start` to `end`. An empty span is full once it is
    /// reached.
    void Show(int points, int start, int end);
    /// Starts and stops the glow that says that the reward is ready.
    void Play();
    void Pause();

private:
    View<Image> Bar{this, "Bar"}, Effecf{this, "Effecf"};
    View<Node> Full{this, "Full"};
    Scope glowing_;
};

} // namespace game
