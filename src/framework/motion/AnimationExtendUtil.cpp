/*
 * Finds an animator's clip by name and measures it or the time between its events. The overloads
 * for an animator pass on the clip they find, even a null one, and those for a clip decide what a
 * missing clip means.
 */
#include "framework/motion/AnimationExtendUtil.h"

#include <algorithm>
#include <optional>

#include "engine/base/Text.h"

namespace game::AnimationExtendUtil {

Clip FindAnimationClip(Ref<Animator> animator, std::string_view name) {
    if (!animator) return nullptr;
    for (const Clip& clip : animator->Clips())
        if (EqualIgnoringCase(clip->Name(), name)) return clip;
    return nullptr;
}

bool CheckContainEvent(const Clip& clip, std::string_view event) {
    return clip && std::ranges::any_of(clip->events, [event](const auto& own) { return own.call.starts_with(event); });
}

bool CheckContainEvent(Ref<Animator> animator, std::string_view name, std::string_view event) {
    return CheckContainEvent(FindAnimationClip(animator, name), event);
}

float AnimationTime(const Clip& clip) { return clip ? clip->length : -1; }

float AnimationTime(Ref<Animator> animator, std::string_view name) {
    return AnimationTime(FindAnimationClip(animator, name));
}

float Between2AnimationTime(const Clip& clip, std::string_view ani1, std::string_view ani2, bool isStart) {
    constexpr float kUsualTime = 0.339f;
    if (!clip) return kUsualTime;
    std::optional<float> first, second;
    // With ani1 at 0.2 and 0.5 and ani2 at 0.6 and 0.9, isStart stops at 0.6 and gives 0.1;
    // without it the result is 0.4. If ani2 comes only before ani1, isStart gives the usual time,
    // while without it the result is negative.
    for (const auto& event : clip->events) {
        if (event.call.starts_with(ani1)) first = event.time;
        if (event.call.starts_with(ani2)) second = event.time;
        if (second && isStart) break;
    }
    return first && second ? *second - *first : kUsualTime;
}

float Between2AnimationTime(Ref<Animator> animator, std::string_view name, std::string_view ani1, std::string_view ani2,
                            bool isStart) {
    return Between2AnimationTime(FindAnimationClip(animator, name), ani1, ani2, isStart);
}

} // namespace game::AnimationExtendUtil
