#pragma once
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/motion/PoseTarget.h"
#include "engine/scene/Node.h"

namespace engine {

/// A clip on its way through the values that it moves on one node and below.
class ClipRun {
public:
    /// Begins a clip on a node. What the clip names and the node lacks is left out.
    ClipRun(std::shared_ptr<const AnimationClip> clip, const Node& node);

    const std::shared_ptr<const AnimationClip>& Clip() const { return clip_; }
    /// It stands at its end.
    bool Over() const { return over_; }

    void Show() const;
    /// Moves on and shows the new moment. Gives the events that it passed, in the order of time; each once, however
    /// many rounds it made.
    std::vector<AnimationClip::Event> Advance(double seconds);

private:
    size_t EventsUntil(double time) const;

    std::shared_ptr<const AnimationClip> clip_;
    std::vector<std::pair<const AnimationClip::Curve*, Ref<Object>>> moved_;
    Ref<PoseTarget> skeleton_;
    double time_ = 0;
    /// How many events of this round have passed.
    size_t passed_ = 0;
    bool over_ = false;
};

} // namespace engine
