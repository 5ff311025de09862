#pragma once
#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

/// How a figure stands at one moment. Begin at rest, lay animations over it, then settle the bones.
class SkeletonPose {
public:
    void Rest(const SkeletonData& data);
    /// Where two animations move the same, the later one wins.
    void Lay(const SkeletonData::Animation& animation, float time);
    /// Leaves an earlier pose: 0 is still there, 1 is this one.
    void Leave(const SkeletonPose& earlier, float share);
    void Settle(const SkeletonData& data);

    /// From the units of a bone to those of the figure.
    const std::vector<Affine>& Bones() const { return bones_; }
    struct SlotLook {
        Color color;
        /// None: the picture of the slot or skin.
        std::optional<std::shared_ptr<const Sprite>> picture;
    };
    const std::vector<SlotLook>& Slots() const { return slots_; }

private:
    /// By bone, what is added to its place of rest.
    std::vector<SkeletonData::Place> moves_;
    std::vector<Affine> bones_;
    std::vector<SlotLook> slots_;
};

} // namespace engine
