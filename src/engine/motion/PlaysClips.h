#pragma once
#include <memory>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/scene/Component.h"

namespace engine {

class ClipRun;

/// What ClipPlayer and Animator have in common: one clip at a time moves the node and those below, in the Clips phase.
/// While the component is disabled or its node inactive the clip stands still; then it goes on.
class PlaysClips : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    /// Puts the clip in the place of the one before, and shows its first moment at once. None leaves all as it stands.
    void Begin(std::shared_ptr<const AnimationClip> clip);
    /// The one that began last, also when it is over.
    std::shared_ptr<const AnimationClip> Newest() const;
    bool Over() const;

    /// Moves the clip on. The events that it passes are called once all clips have taken their poses: each of them,
    /// also when another clip has begun meanwhile. False when the clip was over before.
    bool Advance(double seconds);
    /// Asks for Update in each frame until it answers false.
    void GoOn();

private:
    friend class ClipSteps;
    virtual bool Update(float seconds) = 0;
    void CallPassed();

    std::shared_ptr<ClipRun> run_;
    std::vector<AnimationClip::Event> passed_;
};

} // namespace engine
