/*
 * Works out how the bones and slots of a figure stand at one time. Rest sizes the arrays by the
 * data, Lay and Leave change the offsets from rest, and Settle turns them into matrices, so Bones
 * is out of date until Settle has run.
 */
#include "engine/skeleton/SkeletonPose.h"

namespace engine {

void SkeletonPose::Rest(const SkeletonData& data) {
    moves_.assign(data.bones.size(), {});
    slots_.assign(data.slots.size(), {});
}

void SkeletonPose::Lay(const SkeletonData::Animation& animation, float time) {
    for (const auto& lines : animation.bones) {
        auto& move = moves_[static_cast<size_t>(lines.bone)];
        if (!lines.at.Empty()) move.at = lines.at.At(time);
        if (!lines.rot.Empty()) move.rot = lines.rot.At(time);
        if (!lines.scale.Empty()) move.scale = lines.scale.At(time);
    }
    for (const auto& lines : animation.slots) {
        auto& look = slots_[static_cast<size_t>(lines.slot)];
        if (!lines.color.Empty()) look.color = lines.color.At(time);
        // The last key at or before the time wins, which needs keys sorted by time. Before the
        // first key the look stays as it was.
        for (const auto& key : lines.pictures)
            if (key.time <= time) look.picture = key.picture;
    }
}

void SkeletonPose::Leave(const SkeletonPose& earlier, float share) {
    if (earlier.moves_.size() != moves_.size()) return;
    for (size_t i = 0; i < moves_.size(); ++i) {
        const auto& from = earlier.moves_[i];
        auto& to = moves_[i];
        to.at = Lerp(from.at, to.at, share);
        to.scale = Lerp(from.scale, to.scale, share);
        // From 350 to 10 the remainder is 20, so a share of 0.25 gives 10 - 15 = -5, the same
        // angle as 355.
        to.rot -= std::remainder(to.rot - from.rot, 360.f) * (1 - share); // the short way
    }
}

void SkeletonPose::Settle(const SkeletonData& data) {
    bones_.resize(moves_.size());
    for (size_t i = 0; i < moves_.size(); ++i) {
        const auto& bone = data.bones[i];
        const auto& move = moves_[i];
        const auto own = Affine::Of(bone.rest.at + move.at, bone.rest.rot + move.rot, bone.rest.scale * move.scale);
        // The parent's matrix must be ready, so parents have to come before their children in the
        // data.
        bones_[i] = bone.parent < 0 ? own : bones_[static_cast<size_t>(bone.parent)] * own;
    }
}

} // namespace engine
