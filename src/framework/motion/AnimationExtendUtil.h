#pragma once
#include <memory>
#include <string_view>

#include "engine/motion/Animator.h"
#include "framework/Namespace.h"

/// What a fight asks about the clips of a unit, so that hits fall together with its movements. An event is named by
/// the beginning of what it calls: "Atk" also means "AtkEnd".
namespace game::AnimationExtendUtil {

using Clip = std::shared_ptr<const AnimationClip>;

/// Upper and lower case are the same here. None when the animator has no such clip.
Clip FindAnimationClip(Ref<Animator> animator, std::string_view name);

bool CheckContainEvent(const Clip& clip, std::string_view event);
bool CheckContainEvent(Ref<Animator> animator, std::string_view name, std::string_view event);

/// Returns the length in seconds, or -1 without a clip.
float AnimationTime(const Clip& clip);
float AnimationTime(Ref<Animator> animator, std::string_view name);

/// The seconds from the last event `ani1` to the last `ani2`; with `isStart` the clip counts only up to its first
/// `ani2`. When either is missing, the time of a usual blow: 0.339.
float Between2AnimationTime(const Clip& clip, std::string_view ani1, std::string_view ani2, bool isStart);
float Between2AnimationTime(Ref<Animator> animator, std::string_view name, std::string_view ani1, std::string_view ani2,
                            bool isStart);

} // namespace game::AnimationExtendUtil
