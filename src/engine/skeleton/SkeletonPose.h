#pragma once
#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

/// How a figure stands at one moment. Begin at rest, lay animations over it, then settle the bones.
class SkeletonPose {
public:
    void Rest(const SkeletonData& data);
    /// Lays an animation over the pose. Where two animations move the same thing, the later one wins.
    void Lay(const SkeletonData::Animation& animation, float time);
    /// Leaves an earlier pose: 0 is still there, 1 is this one.
    void Leave(const SkeletonPose& earlier, float share);
    void Settle(const SkeletonData& data);

    /// Leads from the units of each bone to those of the figure.
    const std::vector<Affine>& Bones() const { return bones_; }
    struct SlotLook {
        Color color;
        /// The picture of a slot. Without one, the slot or skin decides.
        std::optional<std::shared_ptr<const Sprite>> picture;
    };
    const std::vector<SlotLook>& Slots() const { return slots_; }

private:
    /// What is added to the place of rest of each bone.
    std::vector<SkeletonData::Place> moves_;
    std::vector<Affine> bones_;
    std::vector<SlotLook> slots_;
};

} // namespace engine
